#include "engine/system/MachineClock.h"

#include <atomic>
#include <ctime>

static std::atomic<int64_t> s_held; // 0: it goes on

int64_t MachineClock::Microseconds()
{
    if (const int64_t held = s_held) return held;
    timespec now;
    clock_gettime(CLOCK_REALTIME, &now);
    return now.tv_sec * 1'000'000LL + now.tv_nsec / 1000;
}

void MachineClock::Hold(int64_t microseconds) { s_held = microseconds; }
