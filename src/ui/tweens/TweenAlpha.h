#pragma once
#include "ui/tweens/ValueTween.h"

class CanvasGroup;
class Image;
class RawImage;
class Text;

// Fades the canvas group, text or picture of the target.
class TweenAlpha : public ValueTween<TweenAlpha, float, Overshoot::Cut> {
    COMPONENT(TweenAlpha, UITweener)
public:
    TweenAlpha() : ValueTween(1) {}
    float GetValue() override;
    void SetValue(const float& alpha) override;
    void Cache() override;

private:
    bool mCached = false;
    Ref<CanvasGroup> mGroup; // added when there is nothing else to fade
    Ref<Text> mText;
    Ref<Image> mImage;
    Ref<RawImage> mRawImage;
};
