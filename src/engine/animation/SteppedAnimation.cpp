#include "engine/animation/SteppedAnimation.h"

#include "engine/core/Guard.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

DESCRIBE(SteppedAnimation) { FIELDS(m_ignoresTimeScale) }

static std::vector<Ref<SteppedAnimation>> s_running;

void SteppedAnimation::OnEnabled()
{
    if (!m_listed) s_running.push_back(this);
    m_listed = true;
}

void SteppedAnimation::StepAll()
{
    for (size_t i = 0; i < s_running.size(); i++) { // a step may switch others on and off
        Ref<SteppedAnimation> animation = s_running[i];
        if (!animation || !animation->IsComponentRunning()) continue;
        float seconds = animation->m_ignoresTimeScale ? Clock::UnscaledDelta() : Clock::GameDelta();
        Guarded(animation->GetClass().Name(), [&] { animation->Step(seconds); });
    }
    std::erase_if(s_running, [](const Ref<SteppedAnimation>& animation) {
        if (animation && animation->IsComponentRunning()) return false;
        if (animation) animation->m_listed = false;
        return true;
    });
}

const bool SteppedAnimation::s_hooked = OnStep(FrameStep::Animators, StepAll);
