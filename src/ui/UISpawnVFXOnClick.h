#pragma once
#include "engine/scene/Component.h"

// Shows an effect when its button is clicked or a tween controller beside it plays.
class UISpawnVFXOnClick : public Component {
    COMPONENT(UISpawnVFXOnClick, Component)
public:
    void OnClick() { Trigger(); }
    void Trigger();
};
