#pragma once
#include "ui/tweens/UITweener.h"

// Switches the target's object on or off.
class TweenActive : public UITweener {
    COMPONENT(TweenActive, UITweener)
public:
    static TweenActive& Begin(const Ref<SceneObject>& object, float duration);
    void OnUpdate(float factor, bool isFinished) override;

    bool activeTarget = true;

protected:
    bool StepsWhileOff() const override { return true; }
};
