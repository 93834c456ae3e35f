// The server's clock, which may be ahead of the machine's.
#include "localserver/Answers.h"

#include <atomic>
#include <chrono>

static std::atomic<int> s_hoursAhead;
void SetHoursAhead(int hours) { s_hoursAhead = hours; }
int HoursAhead() { return s_hoursAhead; }

static std::atomic<int64_t> s_given;
void SetClock(int64_t milliseconds) { s_given = milliseconds; }

int64_t NowMilliseconds()
{
    const auto now = std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch());
    const int64_t given = s_given;
    return (given ? given : now.count()) + s_hoursAhead * 3'600'000ll;
}

int64_t NowSeconds() { return NowMilliseconds() / 1000; }
