#pragma once
#include "engine/scene/Component.h"

class Image;

// A bar for the start as a whole, which glides to the share of the steps that are done. It is hidden on later loading screens.
class StartProgress : public Component {
    COMPONENT(StartProgress, Component)
public:
    void OnEnabled() override;
    void OnFrame() override;

    Ref<SceneObject> bar;
    Ref<Image> fill;
};
