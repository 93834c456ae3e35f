#pragma once
#include "engine/scene/Component.h"

// Stands in "AppReloadScene": ends the running game and loads the start-up scene again.
class DestroyAndReload : public Component {
    COMPONENT(DestroyAndReload, Component)
public:
    void OnFirstFrame() override;
    void OnDestroyed() override;
};
