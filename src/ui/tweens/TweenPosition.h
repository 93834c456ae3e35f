#pragma once
#include "ui/tweens/ValueTween.h"

// Moves the target by its anchored position.
class TweenPosition : public ValueTween<TweenPosition, Vector3> {
    COMPONENT(TweenPosition, UITweener)
public:
    TweenPosition() : ValueTween(Vector3()) {}
    Vector3 GetValue() override;
    void SetValue(const Vector3& position) override;
};
