#include "ui/text/CountDownTimerWithAction.h"

#include "core/TFUtils.h"
#include "engine/system/Clock.h"

DESCRIBE(CountDownTimerWithAction) {}

void CountDownTimerWithAction::SetTime(int epochTimeInseconds, Callback<> callback)
{
    _targetEpochTime = epochTimeInseconds;
    _action = std::move(callback);
    _seconds = float(std::max(_targetEpochTime - TFUtils::EpochTime(), 0));
}

void CountDownTimerWithAction::OnEnabled()
{
    if (_targetEpochTime > 0) _seconds = float(std::max(_targetEpochTime - TFUtils::EpochTime(), 0));
}

void CountDownTimerWithAction::OnFrame()
{
    if (_seconds < 0) return;
    _seconds -= Clock::GameDelta();
    if (_seconds > 0) return;
    _seconds = -1;
    _action();
}
