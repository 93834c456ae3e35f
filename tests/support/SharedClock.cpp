#include "tests/support/SharedClock.h"

#include "engine/core/DateTime.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"
#include "engine/system/MachineClock.h"
#include "localserver/Answers.h"
#include "localserver/RunningWeeks.h"

#include <cctype>
#include <utility>

static constexpr int64_t kHour = 3'600'000'000; // microseconds

static bool s_isShared;
static int64_t s_ahead; // microseconds that the device's clock is ahead of the server's
static int64_t s_began; // of the server that keeps the game's time; 0: there is none
static void LetServerFollow()
{
    if (s_isShared) SetClock((Clock::DeviceMicroseconds() - s_ahead) / 1000);
    else if (s_began) SetClock(s_began + int64_t(Clock::Real() * 1000));
}
static const bool s_follows = OnStep(FrameStep::Clocks, LetServerFollow);

SharedClock::SharedClock()
{
    s_isShared = true;
    Set(MachineClock::Microseconds());
}

SharedClock::~SharedClock()
{
    s_isShared = false;
    s_ahead = 0;
    SetClock(0);
    LetServerFollow();
}

void SharedClock::LetServerKeepTime(bool keeps)
{
    SetClock(0);
    s_began = keeps ? MachineClock::Microseconds() / 1000 - int64_t(Clock::Real() * 1000) : 0;
    LetServerFollow();
}

void SharedClock::Set(int64_t microseconds)
{
    Clock::SetDevice(microseconds);
    LetServerFollow();
}

void SharedClock::GoAhead(double hours) { Set(Clock::DeviceMicroseconds() + int64_t(hours * double(kHour))); }

void SharedClock::SetDeviceAhead(double seconds)
{
    const int64_t before = std::exchange(s_ahead, int64_t(seconds * 1e6));
    Set(Clock::DeviceMicroseconds() + s_ahead - before);
}

void SharedClock::GoNear(const std::string& moment, double seconds)
{
    const int64_t after = std::isdigit(moment[0]) ? DateTime::Parse(moment).ToUnix() * 1'000'000
                                                  : Clock::DeviceMicroseconds() + RunningWeeks::HoursUntil(moment) * kHour;
    Set(after / kHour * kHour - int64_t(seconds * 1e6));
}
