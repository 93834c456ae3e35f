#pragma once
#include "ui/tweens/ValueTween.h"

// Changes the local scale of the target.
class TweenScale : public ValueTween<TweenScale, Vector3> {
    COMPONENT(TweenScale, UITweener)
public:
    TweenScale() : ValueTween(Vector3(1, 1, 1)) {}
    Vector3 GetValue() override;
    void SetValue(const Vector3& scale) override;
};
