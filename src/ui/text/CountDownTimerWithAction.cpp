#include "ui/text/CountDownTimerWithAction.h"

DESCRIBE(CountDownTimerWithAction) {}

void CountDownTimerWithAction::SetTime(int epochTimeInseconds, Callback<> callback)
{
    m_countdown = Countdown::Until(epochTimeInseconds, Countdown::Source::ServerClock);
    _action = std::move(callback);
}

void CountDownTimerWithAction::OnFrame()
{
    if (!m_countdown.IsSet() || !m_countdown.IsOver()) return;
    m_countdown = {};
    const Callback<> action = _action; // it may set the next time
    action();
}
