// The server's clock, which may be ahead of the machine's.
#include "engine/system/MachineClock.h"
#include "localserver/Answers.h"

#include <algorithm>
#include <atomic>

static std::atomic<int> s_hoursAhead;
void SetHoursAhead(int hours) { s_hoursAhead = hours; }
int HoursAhead() { return s_hoursAhead; }

static std::atomic<int64_t> s_given;
void SetClock(int64_t milliseconds) { s_given = milliseconds; }

static thread_local int64_t s_secondsBack;
ClockAt::ClockAt(int64_t seconds) : m_before(s_secondsBack) { s_secondsBack += std::max<int64_t>(NowSeconds() - seconds, 0); }
ClockAt::~ClockAt() { s_secondsBack = m_before; }
int64_t ClockAt::SecondsBack() { return s_secondsBack; }

int64_t NowMilliseconds()
{
    const int64_t given = s_given;
    return (given ? given : MachineClock::Microseconds() / 1000) + s_hoursAhead * 3'600'000ll - s_secondsBack * 1000;
}

int64_t NowSeconds() { return NowMilliseconds() / 1000; }
