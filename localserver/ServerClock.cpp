// The server's clock, which may be ahead of the machine's.
#include "engine/system/MachineClock.h"
#include "localserver/Answers.h"

#include <atomic>

static std::atomic<int> s_hoursAhead;
void SetHoursAhead(int hours) { s_hoursAhead = hours; }
int HoursAhead() { return s_hoursAhead; }

static std::atomic<int64_t> s_given;
void SetClock(int64_t milliseconds) { s_given = milliseconds; }

int64_t NowMilliseconds()
{
    const int64_t given = s_given;
    return (given ? given : MachineClock::Microseconds() / 1000) + s_hoursAhead * 3'600'000ll;
}

int64_t NowSeconds() { return NowMilliseconds() / 1000; }
