#pragma once
#include "engine/scene/Component.h"

// Gives the tallest screens a balance of their own.
class CanvasScalerFixed : public Component {
    COMPONENT(CanvasScalerFixed, Component)
public:
    void OnCreated() override;
};
