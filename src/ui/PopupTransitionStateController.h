#pragma once
#include "engine/animation/Animator.h"

// On the states by which a UIScreenR42 comes and goes: tells the screen when one has been left.
class PopupTransitionStateController : public StateBehaviour {
    COMPONENT(PopupTransitionStateController, StateBehaviour)
public:
    void OnStateExit(Animator& animator, const StateInfo& state, int layer) override;
};
