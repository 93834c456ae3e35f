#pragma once
#include "ui/tweens/ValueTween.h"

// Changes the height of the target's rectangle.
class TweenHeight : public ValueTween<TweenHeight, float> {
    COMPONENT(TweenHeight, UITweener)
public:
    TweenHeight() : ValueTween(100) {}
    float GetValue() override;
    void SetValue(const float& height) override;
};
