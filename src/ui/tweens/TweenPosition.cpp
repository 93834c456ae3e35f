#include "ui/tweens/TweenPosition.h"

#include "engine/ui/RectTransform.h"

DESCRIBE(TweenPosition) { FIELDS(from, to) }

Vector3 TweenPosition::GetValue()
{
    const Ref<RectTransform> rect = TargetObject().GetComponent<RectTransform>();
    if (!rect) return {};
    const Vector2 position = rect->GetAnchoredPosition();
    return {position.x, position.y, rect->GetLocalPosition().z};
}

void TweenPosition::SetValue(const Vector3& position)
{
    const Ref<RectTransform> rect = TargetObject().GetComponent<RectTransform>();
    if (!rect) return;
    rect->SetAnchoredPosition(position);
    if (const Vector3 local = rect->GetLocalPosition(); local.z != position.z) rect->SetLocalPosition({local.x, local.y, position.z});
}
