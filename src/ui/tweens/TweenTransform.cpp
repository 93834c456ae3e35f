#include "ui/tweens/TweenTransform.h"

#include "engine/scene/Transform.h"

DESCRIBE(TweenTransform) { FIELDS(from, to) }

TweenTransform& TweenTransform::Begin(const Ref<SceneObject>& object, float duration, const Ref<Transform>& from, const Ref<Transform>& to)
{
    TweenTransform& tween = UITweener::Begin<TweenTransform>(object, duration);
    tween.from = from;
    tween.to = to;
    if (duration <= 0) tween.Sample(1, true); // now that it knows where to
    return tween;
}

void TweenTransform::OnUpdate(float factor, bool)
{
    if (!to) return;
    Transform& place = TargetObject().GetTransform();
    if (!mCached) {
        mCached = true;
        mPosition = place.GetPosition();
        mRotation = place.GetRotation();
        mScale = place.GetLocalScale();
    }
    const Vector3 position = from ? from->GetPosition() : mPosition;
    const Vector3 scale = from ? from->GetLocalScale() : mScale;
    place.SetPosition(position * (1 - factor) + to->GetPosition() * factor);
    place.SetLocalScale(scale * (1 - factor) + to->GetLocalScale() * factor);
    place.SetRotation(Slerp(from ? from->GetRotation() : mRotation, to->GetRotation(), factor));
}
