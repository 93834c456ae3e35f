#pragma once
#include "engine/scene/Component.h"

// A movement along one axis that others read and apply.
class ZQXMotion1D : public Component {
    COMPONENT(ZQXMotion1D, Component)
public:
    virtual float GetPosition() const { return 0; }
    virtual void Reset() {}
};

// Swings around 0 after a push, less and less. Gems bounce on two of them.
class ZQXSpring : public ZQXMotion1D {
    COMPONENT(ZQXSpring, ZQXMotion1D)
public:
    void AddForce(float force) { vel += force; }
    float GetPosition() const override { return pos; }
    void SetPosition(float position) { pos = position; }
    void Reset() override { pos = vel = 0; }

    void OnPhysics() override;

    float springConstant = 55;
    float springDampening = 0.87f;

private:
    float pos = 0, vel = 0;
};
