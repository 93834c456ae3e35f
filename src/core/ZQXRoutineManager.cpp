#include "core/ZQXRoutineManager.h"

#include "engine/system/Clock.h"

DESCRIBE(ZQXRoutineManager) { ORDER(-1000); }

// Real time of the last pause, or of the start of the frame; below 0 before the first frame.
static double s_begin = -1;
static constexpr double kInterval = 1.0 / 60;

void ZQXRoutineManager::BeginFrame() { s_begin = Clock::Real(); }

bool ZQXRoutineManager::ShouldYield()
{
    Instance(); // which marks the beginning of each frame
    const double now = Clock::Real();
    const bool first = s_begin < 0, over = now - s_begin >= kInterval;
    if (first || over) s_begin = now;
    return over && !first;
}
