#include "core/ZQXRoutineManager.h"

#include "engine/system/Clock.h"

DESCRIBE(ZQXRoutineManager) { ORDER(-1000); }

static constexpr double kInterval = 1.0 / 60;

// Real time of the start of the frame, or of the last yield; below 0 before the first frame.
static double s_begin = -1;

void ZQXRoutineManager::BeginFrame() { s_begin = Clock::Real(); }

bool ZQXRoutineManager::ShouldYield()
{
    Instance(); // the component marks the start of each frame
    const double now = Clock::Real();
    if (s_begin < 0) s_begin = now;
    if (now - s_begin < kInterval) return false;
    s_begin = now;
    return true;
}
