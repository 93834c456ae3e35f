#pragma once
#include "engine/scene/Component.h"

// Hides or destroys decoration on slow devices.
class HideLowrezObjectScript : public Component {
    COMPONENT(HideLowrezObjectScript, Component)
public:
    void OnEnabled() override;

    List<Ref<SceneObject>> ObjectsToHide;
    bool ShouldDestroy = false;
};
