#include "ui/ProgressBar.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

DESCRIBE(ProgressBar) { FIELDS(valueText, slider) }

void ProgressBar::SetFillAmount(float value)
{
    if (slider) slider->SetValue(value);
}

void ProgressBar::SetText(std::string_view text)
{
    if (valueText) valueText->SetText(text);
}

void ProgressBar::SetSliderActive(bool value)
{
    if (slider && slider->GetFill()) slider->GetFill()->GetObject().SetActive(value);
}
