#pragma once
#include "engine/scene/Component.h"

// Holds its object at the origin of the world.
class FX_ResetTransform : public Component {
    COMPONENT(FX_ResetTransform, Component)
public:
    void OnFirstFrame() override;
    void OnFrame() override;
    bool resetPosition = false, resetScale = false;
};
