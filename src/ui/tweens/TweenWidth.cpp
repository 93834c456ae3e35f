#include "ui/tweens/TweenWidth.h"

#include "engine/ui/RectTransform.h"

DESCRIBE(TweenWidth) { FIELDS(from, to) }

float TweenWidth::GetValue()
{
    const Ref<RectTransform> rect = TargetObject().GetComponent<RectTransform>();
    return rect ? rect->GetSize().x : 0;
}

void TweenWidth::SetValue(const float& width)
{
    if (const Ref<RectTransform> rect = TargetObject().GetComponent<RectTransform>()) rect->SetWidth(width);
}
