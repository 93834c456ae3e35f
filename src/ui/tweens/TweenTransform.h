#pragma once
#include "engine/core/Math.h"
#include "ui/tweens/UITweener.h"

// Leads the target to the position, rotation and scale of another transform.
class TweenTransform : public UITweener {
    COMPONENT(TweenTransform, UITweener)
public:
    static TweenTransform& Begin(const Ref<SceneObject>& object, float duration, const Ref<Transform>& to)
    {
        return Begin(object, duration, nullptr, to);
    }
    static TweenTransform& Begin(const Ref<SceneObject>& object, float duration, const Ref<Transform>& from, const Ref<Transform>& to);
    void OnUpdate(float factor, bool isFinished) override;

    Ref<Transform> from, to; // without `from` it begins where the target was at first

private:
    bool mCached = false;
    Vector3 mPosition, mScale;
    Quaternion mRotation;
};
