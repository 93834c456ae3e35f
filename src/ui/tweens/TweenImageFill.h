#pragma once
#include "ui/tweens/ValueTween.h"

class Image;

// Changes how much of the target's picture is filled.
class TweenImageFill : public ValueTween<TweenImageFill, float, Overshoot::Cut> {
    COMPONENT(TweenImageFill, UITweener)
public:
    TweenImageFill() : ValueTween(0, 1) {}
    float GetValue() override;
    void SetValue(const float& amount) override;
    void Cache() override;

private:
    bool mCached = false;
    Ref<Image> mImage;
};
