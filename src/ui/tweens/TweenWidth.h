#pragma once
#include "ui/tweens/ValueTween.h"

// Changes the width of the target's rectangle.
class TweenWidth : public ValueTween<TweenWidth, float> {
    COMPONENT(TweenWidth, UITweener)
public:
    TweenWidth() : ValueTween(100) {}
    float GetValue() override;
    void SetValue(const float& width) override;
};
