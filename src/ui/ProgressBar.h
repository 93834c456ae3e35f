#pragma once
#include "engine/scene/Component.h"

// A bar with a text.
class ProgressBar : public Component {
    COMPONENT(ProgressBar, Component)
public:
    void SetSliderActive(bool active);
    void SetText(const std::string& text);
    void SetFillAmount(float amount); // may be above 1
};
