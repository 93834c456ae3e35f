#pragma once
#include "engine/scene/Component.h"

// Spins its object around the z axis.
class FX_Rotation : public Component {
    COMPONENT(FX_Rotation, Component)
public:
    void OnFrame() override;
    float speed = 10; // turns a minute
};
