#pragma once
#include "engine/scene/Component.h"

// Switches its object off in every frame, so it never shows for longer than one.
class AutoDisableObject : public Component {
    COMPONENT(AutoDisableObject, Component)
public:
    void OnFrame() override { GetObject().SetActive(false); }
};
