#pragma once
#include "ui/tweens/ValueTween.h"

// Turns the target. Each Euler angle, in degrees, changes by itself.
class TweenRotation : public ValueTween<TweenRotation, Vector3, Overshoot::Cut> {
    COMPONENT(TweenRotation, UITweener)
public:
    TweenRotation() : ValueTween(Vector3()) {}
    Vector3 GetValue() override;
    void SetValue(const Vector3& degrees) override;
};
