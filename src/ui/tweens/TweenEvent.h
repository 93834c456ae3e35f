#pragma once
#include "engine/core/Routine.h"
#include "ui/tweens/UITweener.h"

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
