#include "ui/text/Countdown.h"

#include "core/TFUtils.h"
#include "engine/system/Clock.h"

Countdown Countdown::Until(int64_t endTime, Source source)
{
    Countdown countdown;
    countdown.m_endTime = endTime;
    countdown.m_source = source;
    return countdown;
}

Countdown Countdown::For(float seconds)
{
    Countdown countdown;
    if (seconds > 0) countdown.m_remaining = seconds;
    return countdown;
}

int64_t Countdown::SecondsLeft() const
{
    if (m_endTime < 1) return int64_t(std::max(m_remaining, 0.0f));
    const int64_t now = m_source == Source::ServerClock ? int64_t(TFUtils::EpochTime()) : Clock::DeviceMicroseconds() / 1'000'000;
    return std::max<int64_t>(m_endTime - now, 0);
}

void Countdown::Advance()
{
    if (m_remaining > 0) m_remaining = std::max(m_remaining - Clock::GameDelta(), 0.0f);
}

bool Countdown::TakeNewSecond()
{
    const int64_t left = SecondsLeft();
    return std::exchange(m_lastTaken, left) != left;
}
