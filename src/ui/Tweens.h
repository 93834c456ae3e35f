#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "ui/UITweener.h"

class CanvasGroup;
class Image;
class LayoutElement;
class RawImage;
class Text;

// The kinds of tweens. Most lead one value of the target from `from` to `to`.

enum class Overshoot { Allowed, Cut }; // where a curve leads beyond the ends

template <class Self, class T, Overshoot overshoot = Overshoot::Allowed> class ValueTween : public UITweener {
public:
    // A tween of this kind on the object from its present value to that one.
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

class TweenAlpha : public ValueTween<TweenAlpha, float, Overshoot::Cut> {
    COMPONENT(TweenAlpha, UITweener)
public:
    TweenAlpha() : ValueTween(1) {}
    float GetValue() override;
    void SetValue(const float& alpha) override;
    void Cache() override;

private:
    bool mCached = false;
    Ref<CanvasGroup> mGroup; // added when there is nothing else to fade
    Ref<Text> mText;
    Ref<Image> mImage;
    Ref<RawImage> mRawImage;
};

class TweenColor : public ValueTween<TweenColor, Color, Overshoot::Cut> {
    COMPONENT(TweenColor, UITweener)
public:
    TweenColor() : ValueTween(Color()) {}
    Color GetValue() override;
    void SetValue(const Color& color) override;
    void Cache() override;

private:
    bool mCached = false;
    Ref<Text> mText;
    Ref<Image> mImage;
};

class TweenWidth : public ValueTween<TweenWidth, float> {
    COMPONENT(TweenWidth, UITweener)
public:
    TweenWidth() : ValueTween(100) {}
    float GetValue() override;
    void SetValue(const float& width) override;
};

class TweenHeight : public ValueTween<TweenHeight, float> {
    COMPONENT(TweenHeight, UITweener)
public:
    TweenHeight() : ValueTween(100) {}
    float GetValue() override;
    void SetValue(const float& height) override;
};

// The anchored position.
class TweenPosition : public ValueTween<TweenPosition, Vector3> {
    COMPONENT(TweenPosition, UITweener)
public:
    TweenPosition() : ValueTween(Vector3()) {}
    Vector3 GetValue() override;
    void SetValue(const Vector3& position) override;
};

// The Euler angles in degrees, each by itself.
class TweenRotation : public ValueTween<TweenRotation, Vector3, Overshoot::Cut> {
    COMPONENT(TweenRotation, UITweener)
public:
    TweenRotation() : ValueTween(Vector3()) {}
    Vector3 GetValue() override;
    void SetValue(const Vector3& degrees) override;
};

class TweenScale : public ValueTween<TweenScale, Vector3> {
    COMPONENT(TweenScale, UITweener)
public:
    TweenScale() : ValueTween(Vector3(1, 1, 1)) {}
    Vector3 GetValue() override;
    void SetValue(const Vector3& scale) override;
};

class TweenImageFill : public ValueTween<TweenImageFill, float, Overshoot::Cut> {
    COMPONENT(TweenImageFill, UITweener)
public:
    TweenImageFill() : ValueTween(0, 1) {}
    float GetValue() override;
    void SetValue(const float& amount) override;
    void Cache() override;

private:
    bool mCached = false;
    Ref<Image> mImage;
};

// Place, turn and size of another transform.
class TweenTransform : public UITweener {
    COMPONENT(TweenTransform, UITweener)
public:
    static TweenTransform& Begin(const Ref<SceneObject>& object, float duration, const Ref<Transform>& to) { return Begin(object, duration, nullptr, to); }
    static TweenTransform& Begin(const Ref<SceneObject>& object, float duration, const Ref<Transform>& from, const Ref<Transform>& to);
    void OnUpdate(float factor, bool isFinished) override;

    Ref<Transform> from, to; // without `from` it begins where the target was at first

private:
    bool mCached = false;
    Vector3 mPosition, mScale;
    Quaternion mRotation;
};

class TweenLayoutElementPreferredSize : public UITweener {
    COMPONENT(TweenLayoutElementPreferredSize, UITweener)
public:
    void SetStartToCurrentValue() override;
    void SetEndToCurrentValue() override;
    void StoreInitialValue() override;
    void RestorePrevious() override;
    void Cache() override;
    void OnUpdate(float factor, bool isFinished) override;

    bool useWidth = false, useHeight = false;
    float fromWidth = 0, fromHeight = 0, toWidth = 0, toHeight = 0;

private:
    Vector2 GetSize();
    void SetSize(float width, float height);

    bool mCached = false;
    Ref<LayoutElement> mElement;
    float mRestoreWidth = 0, mRestoreHeight = 0;
};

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

// Calls what its template binds after the delay.
class TweenEvent : public UITweener {
    COMPONENT(TweenEvent, UITweener)
public:
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override {}
    void OnUpdate(float, bool) override {}
    void UpdateStartTime(float smallestTimeDelay, float newDelayTime) override; // until it is switched off

    List<BoundCall> callback;

private:
    Routine Fire();

    bool mEventStarted = false;
    RoutineHandle mRoutine;
    float delayTimeBackup = 0;
};
