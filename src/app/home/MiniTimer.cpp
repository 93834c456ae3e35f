#include "app/home/MiniTimer.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/ui/Text.h"

DESCRIBE(MiniTimer) { FIELDS(label) }

void MiniTimer::StartCountDown(int64_t end, int64_t start)
{
    m_countdown = Countdown::Until(start ? end : TFUtils::EpochTime() + end, Countdown::Source::ServerClock);
    isRunning = true;
    if (IsComponentRunning()) OnFrame();
}

void MiniTimer::OnFrame()
{
    if (!isRunning || !m_countdown.TakeNewSecond()) return;
    const int64_t left = m_countdown.SecondsLeft();
    if (label) label->SetText(PlayerInfoScript::BuildSeasonDaysString(left));
    if (left > 0) return;
    isRunning = false;
    const Callback<> finish = onTimerFinish; // it may start the timer again
    finish();
}
