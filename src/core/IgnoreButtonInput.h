#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

// Keeps pointers from its object.
class IgnoreButtonInput : public Component, public HitFilter {
    COMPONENT(IgnoreButtonInput, Component)
public:
    bool IsHitValid(Vector2, const Camera*) override { return !Lock; }
    bool Lock = false;
};
