#pragma once
#include "engine/scene/Component.h"

// On the tallest screens, changes how far the canvas scales with the height rather than the width.
class CanvasScalerFixed : public Component {
    COMPONENT(CanvasScalerFixed, Component)
public:
    void OnCreated() override;
};
