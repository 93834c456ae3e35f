#pragma once
#include "engine/animation/Animator.h"
#include "engine/core/Callback.h"

// On the ringing bell with which a member of the faction is called: tells when it has fallen silent.
class ContextualNudgeAnimSmb : public StateBehaviour {
    COMPONENT(ContextualNudgeAnimSmb, StateBehaviour)
public:
    static constexpr const char *RUN_ANIM = "RunBell", *STOP_ANIM = "StopBell"; // triggers

    void OnStateExit(Animator&, const StateInfo&, int) override { OnStateExitCallback(); }

    Callback<> OnStateExitCallback;
};
