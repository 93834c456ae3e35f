// The server's clock, which may be ahead of the machine's.
#include "localserver/Answers.h"

#include <atomic>
#include <chrono>

static std::atomic<int> s_hoursAhead;
void SetHoursAhead(int hours) { s_hoursAhead = hours; }
int HoursAhead() { return s_hoursAhead; }

int64_t NowMilliseconds()
{
    const auto now = std::chrono::system_clock::now().time_since_epoch() + std::chrono::hours(s_hoursAhead);
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

int64_t NowSeconds() { return NowMilliseconds() / 1000; }
