#pragma once
#include "engine/scene/Component.h"

// Destroys an object `timer` seconds after its first frame.
class FX_Destroy : public Component {
    COMPONENT(FX_Destroy, Component)
public:
    void OnFirstFrame() override;

    Ref<SceneObject> obj; // itself unless set
    float timer = 0;
};
