#include "engine/system/Frame.h"

#include "engine/core/Guard.h"
#include "engine/core/Post.h"
#include "engine/system/Clock.h"

#include <vector>

static std::vector<void (*)()>& WorkOf(FrameStep step)
{
    static std::vector<void (*)()> work[int(FrameStep::Count)];
    return work[int(step)];
}

bool OnStep(FrameStep step, void (*work)())
{
    WorkOf(step).push_back(work);
    return true;
}

static const bool hooked = OnStep(FrameStep::Arrivals, RunPosted);

void RunFrame()
{
    Clock::BeginFrame();
    for (int step = 0; step < int(FrameStep::Count); step++) {
        int times = step == int(FrameStep::Physics) ? Clock::PhysicsSteps() : 1;
        for (; times > 0; times--)
            for (void (*work)() : WorkOf(FrameStep(step))) Guarded("frame", work);
    }
}
