#pragma once
#include "engine/animation/Animator.h"
#include "engine/input/PointerEvent.h"

// Takes taps on the box in the room.
class GachaBoxEventTrigger : public Component, public PointerClickHandler {
    COMPONENT(GachaBoxEventTrigger, Component)
public:
    void OnPointerClick(PointerEvent& event) override;
};

// On the states in which the box is busy.
class GachaBoxSmb : public StateBehaviour {
    COMPONENT(GachaBoxSmb, StateBehaviour)
public:
    void OnStateEnter(Animator& animator, const StateInfo& state, int layer) override;
    void OnStateExit(Animator& animator, const StateInfo& state, int layer) override;
};
