#include "ui/tweens/iphoneXTweenHelper.h"

#include "core/OptionalFields.h"
#include "engine/ui/RectTransform.h"
#include "ui/tweens/TweenPosition.h"

DESCRIBE(iphoneXTweenHelper::Item)
{
    FIELDS(path, instanceId, from, to)
    OPTIONAL_FIELDS(tweenPosition)
}

DESCRIBE(iphoneXTweenHelper) { FIELDS(actionType, items) }

void iphoneXTweenHelper::CacheObject()
{
    for (const Ref<TweenPosition>& tween : GetComponentsBelow<TweenPosition>(Inactive::Include)) {
        const SceneObject& moved = tween->target ? tween->target->GetObject() : tween->GetObject();
        for (Item& item : items) {
            if (moved.GetUniqueId() == item.instanceId) item.tweenPosition = tween;
        }
    }
}

void iphoneXTweenHelper::ChangePosition()
{
    for (Item& item : items) {
        if (!item.tweenPosition) continue;
        item.tweenPosition->from = item.from;
        item.tweenPosition->to = item.to;
    }
}
