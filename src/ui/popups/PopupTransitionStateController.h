#pragma once
#include "engine/animation/Animator.h"

// On the states by which a UIScreenR42 comes and goes: tells the screen when one has been left.
class PopupTransitionStateController : public StateBehaviour {
    COMPONENT(PopupTransitionStateController, StateBehaviour)
public:
    // The states, named by where the screen comes from and goes to: up, down, left, right.
    static constexpr char IN_UD[] = "IN_U_to_D", IN_LR[] = "IN_L_to_R", IN_RL[] = "IN_R_to_L";
    static constexpr char OUT_DU[] = "OUT_D_to_U", OUT_LR[] = "OUT_L_to_R", OUT_RL[] = "OUT_R_to_L";

    void OnStateExit(Animator& animator, const StateInfo& state, int layer) override;
};
