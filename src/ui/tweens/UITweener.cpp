#include "ui/tweens/UITweener.h"

#include "core/OptionalFields.h"
#include "engine/scene/SendMessage.h"
#include "engine/system/Clock.h"
#include "engine/ui/RectTransform.h"

#include <cmath>

static constexpr double MaxDelta = 1.0 / 15; // the longest step; a slow frame makes no tween jump
static constexpr float kNoWait = 99999;

DESCRIBE(UITweener)
{
    FIELDS(target, method, style, animationCurve, ignoreTimeScale, delay, duration, disableWhenFinished, onFinished)
    OPTIONAL_FIELDS(steeperCurves, tweenGroup, eventReceiver, callWhenFinished)
}

static Curve DefaultCurve() { return Curve({{0, 0, 0, 1}, {1, 1, 1, 0}}); }

UITweener::UITweener() : animationCurve(DefaultCurve()) {}

SceneObject& UITweener::TargetObject() const { return target ? target->GetObject() : GetObject(); }
double UITweener::Now() const { return ignoreTimeScale ? Clock::Real() : Clock::Game(); }

float UITweener::amountPerDelta()
{
    if (mDuration != duration) {
        mDuration = duration;
        mAmountPerDelta = std::copysign(duration > 0 ? 1 / duration : 1000, mAmountPerDelta);
    }
    return mAmountPerDelta;
}

// ---- Advancing

void UITweener::Step()
{
    if (!IsComponentEnabled() && !StepsWhileOff()) return;
    const double now = Now();
    const double previous = prevTime < 0 ? now : prevTime;
    const double delta = now - previous;
    double advance = 0;
    prevTime = now;
    if (!mStarted) {
        mStarted = true;
        mStartTime = now + delay;
    } else {
        advance = std::min(delta, MaxDelta);
        if (delta > MaxDelta && previous + MaxDelta < mStartTime) mStartTime += delta - MaxDelta;
    }
    if (now < mStartTime) return;

    mFactor += amountPerDelta() * float(advance);
    if (style == Style::Once) {
        if (duration != 0 && mFactor >= 0 && mFactor <= 1) return Sample(mFactor, false);
        mFactor = std::clamp(mFactor, 0.0f, 1.0f);
        Sample(mFactor, true);
        if (duration == 0 || (mFactor == 1 && mAmountPerDelta > 0) || (mFactor == 0 && mAmountPerDelta < 0)) SetComponentEnabled(false);
        CallEvents();
        return;
    }
    if (style == Style::Loop) {
        if (mFactor > 1) mFactor -= std::floor(mFactor);
    } else if (mFactor > 1) {
        mFactor = 1 - (mFactor - std::floor(mFactor));
        mAmountPerDelta = -mAmountPerDelta;
    } else if (mFactor < 0) {
        mFactor = -mFactor - std::floor(-mFactor);
        mAmountPerDelta = -mAmountPerDelta;
    }
    Sample(mFactor, false);
}

static float Bounce(float x)
{
    // Four arcs, each lower than the one before.
    auto parabola = [x](float middle, float height) { return 7.5625f * (x - middle) * (x - middle) + height; };
    if (x < 0.363636f) return 7.5685f * x * x;
    if (x < 0.727272f) return parabola(0.545454f, 0.75f);
    if (x < 0.90909f) return parabola(0.818181f, 0.9375f);
    return parabola(0.9545454f, 0.984375f);
}

static float Eased(UITweener::Method method, float v, bool steeper)
{
    switch (method) {
    case UITweener::Method::EaseIn: v = 1 - std::sin(kPi / 2 * (1 - v)); return steeper ? v * v : v;
    case UITweener::Method::EaseOut: v = std::sin(kPi / 2 * v); return steeper ? 1 - (1 - v) * (1 - v) : v;
    case UITweener::Method::EaseInOut: {
        v -= std::sin(2 * kPi * v) / (2 * kPi);
        if (!steeper) return v;
        const float w = 2 * v - 1, rest = 1 - std::abs(w);
        return std::copysign(1 - rest * rest, w) * 0.5f + 0.5f;
    }
    case UITweener::Method::BounceIn: return Bounce(v);
    case UITweener::Method::BounceOut: return 1 - Bounce(1 - v);
    default: return v;
    }
}

void UITweener::Sample(float factor, bool isFinished)
{
    float v = Eased(method, std::clamp(factor, 0.0f, 1.0f), steeperCurves);
    if (!mRestoreValueSet) StoreInitialValue();
    if (!animationCurve.IsEmpty()) v = animationCurve.At(v);
    OnUpdate(v, isFinished);
}

void UITweener::CallEvents()
{
    if (current) return onSkipped();
    current = this;
    mTemp = std::exchange(onFinished, {});
    EventDelegate::Execute(mTemp);
    for (EventDelegate& entry : std::exchange(mTemp, {})) EventDelegate::Add(onFinished, std::move(entry));
    if (eventReceiver && !callWhenFinished.empty()) SendMessage(eventReceiver, callWhenFinished, Ref<Object>(this));
    current = nullptr;
}

void UITweener::RemoveOnFinished(const EventDelegate& entry)
{
    EventDelegate::Remove(onFinished, entry);
    EventDelegate::Remove(mTemp, entry);
}

// ---- Control

void UITweener::Play(bool forward)
{
    mAmountPerDelta = std::copysign(amountPerDelta(), forward ? 1.0f : -1.0f);
    SetComponentEnabled(true);
    Step();
}

void UITweener::Toggle()
{
    mAmountPerDelta = std::copysign(amountPerDelta(), mFactor > 0 ? -1.0f : 1.0f);
    SetComponentEnabled(true);
}

void UITweener::End()
{
    if (!mStarted || !IsComponentEnabled()) return;
    isEnding = true;
    mFactor = amountPerDelta() < 0 ? 0 : 1;
    mStartTime = ignoreTimeScale ? Clock::Unscaled() : Clock::Game();
    Step();
    isEnding = false;
}

void UITweener::OnDisabled()
{
    if (!mStarted || isEnding) return;
    const Ref<UITweener> running = std::exchange(current, nullptr); // this end is no part of its callbacks
    End();
    current = running;
    mStarted = false;
}

void UITweener::ResetToBeginning()
{
    mStarted = false;
    mFactor = amountPerDelta() < 0 ? 1 : 0;
    Sample(mFactor, false);
}

void UITweener::ResetToZero()
{
    mStarted = false;
    mFactor = 0;
    Sample(0, false);
}

void UITweener::DisableParentObject() { TargetObject().SetActive(false); }

float UITweener::RemainingTimeToStart() const
{
    const double wait = mStartTime - Now();
    return wait > 0 ? float(wait) : kNoWait;
}

void UITweener::UpdateStartTime(float smallestTimeDelay, float newDelayTime)
{
    if (mStartTime > Now()) mStartTime += newDelayTime - smallestTimeDelay;
}

UITweener& UITweener::Begin(SceneObject& object, const ClassInfo& kind, float duration)
{
    UITweener* tween = nullptr;
    for (Component* component : object.ComponentsInPlace()) {
        if (&component->GetClass() != &kind || static_cast<UITweener*>(component)->tweenGroup != 0) continue;
        tween = static_cast<UITweener*>(component);
        break;
    }
    if (!tween) tween = static_cast<UITweener*>(&object.AddComponent(kind));
    tween->mStarted = false;
    tween->duration = duration;
    tween->mFactor = 0;
    tween->mAmountPerDelta = std::abs(tween->amountPerDelta());
    tween->style = Style::Once;
    tween->animationCurve = DefaultCurve();
    tween->eventReceiver = nullptr;
    tween->callWhenFinished.clear();
    tween->SetComponentEnabled(true);
    if (duration <= 0) {
        tween->Sample(1, true);
        tween->SetComponentEnabled(false);
    }
    return *tween;
}
