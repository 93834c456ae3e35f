#include "ui/tweens/TweenActive.h"

DESCRIBE(TweenActive) { FIELDS(activeTarget) }

TweenActive& TweenActive::Begin(const Ref<SceneObject>& object, float duration) { return UITweener::Begin<TweenActive>(object, duration); }

void TweenActive::OnUpdate(float, bool)
{
    if (HasStarted()) TargetObject().SetActive(activeTarget);
}
