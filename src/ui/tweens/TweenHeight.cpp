#include "ui/tweens/TweenHeight.h"

#include "engine/ui/RectTransform.h"

DESCRIBE(TweenHeight) { FIELDS(from, to) }

float TweenHeight::GetValue()
{
    const Ref<RectTransform> rect = TargetObject().GetComponent<RectTransform>();
    return rect ? rect->GetSize().y : 0;
}

void TweenHeight::SetValue(const float& height)
{
    if (const Ref<RectTransform> rect = TargetObject().GetComponent<RectTransform>()) rect->SetHeight(height);
}
