#include "ui/tweens/TweenEvent.h"

#include "engine/ui/RectTransform.h"

DESCRIBE(TweenEvent) { FIELDS(callback) }

void TweenEvent::OnCreated()
{
    if (!target) target = GetComponentAbove<RectTransform>(Inactive::Include);
}

void TweenEvent::OnFirstFrame()
{
    mEventStarted = true;
    OnEnabled();
}

void TweenEvent::OnEnabled()
{
    if (mEventStarted && !mRoutine) mRoutine = StartRoutine(Fire());
}

Routine TweenEvent::Fire()
{
    const double start = Now();
    // Compared with the time of the frame before, as the delays in the templates expect.
    double elapsed = 0;
    while (elapsed < delay) {
        elapsed = Now() - start;
        co_await NextFrame();
    }
    RunAll(callback);
    CallEvents();
    mRoutine = nullptr;
    SetComponentEnabled(false);
}

void TweenEvent::UpdateStartTime(float smallestTimeDelay, float newDelayTime)
{
    delayTimeBackup = delay;
    delay += newDelayTime - smallestTimeDelay;
}

void TweenEvent::OnDisabled()
{
    if (mRoutine) mRoutine.Stop();
    mRoutine = nullptr;
    if (delayTimeBackup != 0) delay = std::exchange(delayTimeBackup, 0.0f);
}
