#pragma once
#include "engine/scene/Component.h"

class Slider;
class Text;

// A slider that shows progress, with a text beside it.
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
