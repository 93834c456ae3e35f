#include "gacha/boxes/progress/SBGLevelBar.h"

#include "core/ZQXLocalization.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(SBGLevelBar)
{
    FIELDS(slider)
    FIELD(numbers).Size(1);
}

void SBGLevelBar::Show(const SBGSegmentData::LevelData& level, int points)
{
    slider->SetLimits(float(level.start), float(level.end));
    slider->SetValue(float(std::min(points, level.end)));
    Refresh();
}

void SBGLevelBar::Refresh()
{
    const int reached = int(slider->GetValue() - slider->GetMinValue()), all = int(slider->GetMaxValue() - slider->GetMinValue());
    for (const Ref<Text>& label : numbers) Write(label, Grouped(reached) + "/" + Grouped(all));
}

void SBGLevelBar::WriteMaxLevel()
{
    for (const Ref<Text>& label : numbers) Write(label, ZQXLocalization::Get("!!R32_SBG_MAX_LEVEL"));
}

float SBGLevelBar::PartOf(float points) const
{
    const float all = slider->GetMaxValue() - slider->GetMinValue();
    return all > 0 ? std::clamp((points - slider->GetMinValue()) / all, 0.0f, 1.0f) : 1;
}
