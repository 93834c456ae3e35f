#pragma once
#include "engine/core/Math.h"
#include "ui/tweens/UITweener.h"

enum class Overshoot { Allowed, Cut }; // what happens where a curve leads beyond the ends

// The base of the tweens that lead one value of the target from `from` to `to`.
template <class Self, class T, Overshoot overshoot = Overshoot::Allowed>
class ValueTween : public UITweener {
public:
    // Plays a tween of this kind on the object, from its present value to the given one.
    static Self& Begin(const Ref<SceneObject>& object, float duration, const T& value)
    {
        Self& tween = UITweener::Begin<Self>(object, duration);
        tween.from = tween.GetValue();
        tween.to = value;
        if (duration <= 0) {
            tween.Sample(1, true);
            tween.SetComponentEnabled(false);
        }
        return tween;
    }

    virtual T GetValue() = 0;
    virtual void SetValue(const T& value) = 0;

    void SetStartToCurrentValue() override { from = GetValue(); }
    void SetEndToCurrentValue() override { to = GetValue(); }
    void SetCurrentValueToStart() { SetValue(from); }
    void SetCurrentValueToEnd() { SetValue(to); }
    void StoreInitialValue() override
    {
        mRestoreValue = GetValue();
        mRestoreValueSet = true;
    }
    void RestorePrevious() override
    {
        if (!mRestoreValueSet) StoreInitialValue();
        SetValue(mRestoreValue);
    }
    void OnUpdate(float factor, bool) override
    {
        if constexpr (overshoot == Overshoot::Cut) SetValue(Lerp(from, to, factor));
        else SetValue(from * (1 - factor) + to * factor);
    }

    T from{}, to{};

protected:
    explicit ValueTween(const T& both) : from(both), to(both) {}
    ValueTween(const T& from, const T& to) : from(from), to(to) {}

private:
    T mRestoreValue{};
};
