#pragma once
#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"
#include "ui/EventDelegate.h"

class RectTransform;

// Changes one value of a target over time. A controller beside it plays all tweens of an object as one; see UITweenController.
class UITweener : public Component {
    COMPONENT(UITweener, Component)
public:
    ENUM_IN_CLASS(Method, Linear = 0, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut)
    ENUM_IN_CLASS(Style, Once = 0, Loop, PingPong)
    ENUM_IN_CLASS(Direction, Reverse = -1, Toggle = 0, Forward = 1)

    UITweener();

    void Play(bool forward = true);
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void Toggle();
    void End(); // jumps to the end of its direction
    void ResetToBeginning();
    void ResetToZero();
    void Sample(float factor, bool isFinished);
    void DisableParentObject();         // the target's object
    float RemainingTimeToStart() const; // 99999 when it does not wait
    // Moves a start that is still to come.
    virtual void UpdateStartTime(float smallestTimeDelay, float newDelayTime);

    void SetOnFinished(EventDelegate entry) { EventDelegate::Set(onFinished, std::move(entry)); }
    void AddOnFinished(EventDelegate entry) { EventDelegate::Add(onFinished, std::move(entry)); }
    void RemoveOnFinished(const EventDelegate& entry);

    float amountPerDelta(); // speed in factors per second, negative backwards
    float tweenFactor() const { return mFactor; }
    Direction direction() { return amountPerDelta() < 0 ? Direction::Reverse : Direction::Forward; }

    // The tween of that kind on the object, made when it is missing, played over so many seconds.
    template <class T>
    static T& Begin(const Ref<SceneObject>& object, float duration)
    {
        return static_cast<T&>(Begin(*object, ClassOf<T>(), duration));
    }

    virtual void OnUpdate(float factor, bool isFinished) = 0;
    virtual void SetStartToCurrentValue() {}
    virtual void SetEndToCurrentValue() {}
    virtual void StoreInitialValue() {}
    virtual void RestorePrevious() {} // the value that the target had before the first sample
    virtual void Cache() {}

    void OnFirstFrame() override { Step(); }
    void OnFrame() override { Step(); }
    void OnDisabled() override;

    static inline Ref<UITweener> current; // whose callbacks are running

    Ref<RectTransform> target; // none: the own object
    Method method = Method::Linear;
    Style style = Style::Once;
    Curve animationCurve;
    bool ignoreTimeScale = true;
    float delay = 0;
    float duration = 1;
    bool steeperCurves = false;
    int tweenGroup = 0;
    bool disableWhenFinished = false;
    List<EventDelegate> onFinished;
    Callback<> onSkipped; // runs in their place when the tween ends within the callbacks of another one
    Ref<SceneObject> eventReceiver;
    std::string callWhenFinished; // a message to the receiver

protected:
    virtual bool StepsWhileOff() const { return false; }
    SceneObject& TargetObject() const;
    void Step();
    void CallEvents();
    double Now() const; // by the clock that ignoreTimeScale chooses
    bool HasStarted() const { return mStarted; }

    bool mRestoreValueSet = false;

private:
    static UITweener& Begin(SceneObject& object, const ClassInfo& kind, float duration);

    bool mStarted = false;
    bool isEnding = false;
    double mStartTime = 0;
    double prevTime = -1;
    float mDuration = 0;
    float mAmountPerDelta = 1000;
    float mFactor = 0;
    List<EventDelegate> mTemp; // the finished callbacks while they run
};
