#pragma once
#include "engine/scene/Component.h"

// Spins its object around the x or else the y axis, and also around z if asked.
class FX_GeoRoation : public Component {
    COMPONENT(FX_GeoRoation, Component)
public:
    void OnFrame() override;
    float speed = 10; // degrees a second
    bool rotX = false, rotY = false, rotZ = false;
};
