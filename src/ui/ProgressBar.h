#pragma once
#include "engine/scene/Component.h"

class Image;
class Slider;
class Text;

class ProgressBar : public Component {
    COMPONENT(ProgressBar, Component)
public:
    void SetFillAmount(float value); // the slider's value
    void SetText(std::string_view text);
    void SetSliderActive(bool value); // its filling
    const Ref<Slider>& GetSlider() const { return slider; }
    const Ref<Text>& GetValueText() const { return valueText; }

private:
    Ref<Text> valueText;
    Ref<Slider> slider;
};

// The plain one: a filled picture.
class MyProgressBar : public Component {
    COMPONENT(MyProgressBar, Component)
public:
    void SetValue(float value); // 0 to 1

private:
    Ref<Image> foregroundImage;
};
