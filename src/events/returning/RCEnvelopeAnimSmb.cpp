#include "app/home/ScreenQueries.h"
#include "engine/animation/Animator.h"
#include "events/returning/ReactivationEnvelopeController_R55.h"

// On the states of the letter: tells its screen once when one of them is as good as over.
class RCEnvelopeAnimSmb : public StateBehaviour {
    COMPONENT(RCEnvelopeAnimSmb, StateBehaviour)
public:
    void OnStateEnter(Animator&, const StateInfo&, int) override { mAnimCompleted = false; }
    void OnStateUpdate(Animator&, const StateInfo& state, int) override
    {
        constexpr float kEnd = 0.99f;
        if (mAnimCompleted || state.normalizedTime < kEnd) return;
        mAnimCompleted = true;
        const Ref<ReactivationEnvelopeController_R55> screen = FindOnStack<ReactivationEnvelopeController_R55>();
        if (!screen) return;
        screen->TriggerPostTween();
        screen->TriggerTutorial();
    }

private:
    bool mAnimCompleted = false;
};
DESCRIBE(RCEnvelopeAnimSmb) {}
