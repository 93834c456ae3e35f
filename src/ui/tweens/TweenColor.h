#pragma once
#include "ui/tweens/ValueTween.h"

class Image;
class Text;

// Changes the colour of the text and the picture of the target.
class TweenColor : public ValueTween<TweenColor, Color, Overshoot::Cut> {
    COMPONENT(TweenColor, UITweener)
public:
    TweenColor() : ValueTween(Color()) {}
    Color GetValue() override;
    void SetValue(const Color& color) override;
    void Cache() override;

private:
    bool mCached = false;
    Ref<Text> mText;
    Ref<Image> mImage;
};
