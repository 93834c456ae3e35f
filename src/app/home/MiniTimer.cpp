#include "app/home/MiniTimer.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/ui/Text.h"

DESCRIBE(MiniTimer) { FIELDS(label) }

void MiniTimer::StartCountDown(int64_t end, int64_t start)
{
    m_end = start ? end : TFUtils::EpochTime() + end;
    m_shown = -1;
    isRunning = true;
    if (IsComponentRunning()) OnFrame();
}

void MiniTimer::OnFrame()
{
    if (!isRunning) return;
    const int64_t left = std::max<int64_t>(m_end - TFUtils::EpochTime(), 0);
    if (std::exchange(m_shown, left) == left) return;
    if (label) label->SetText(PlayerInfoScript::BuildSeasonDaysString(left));
    if (left > 0) return;
    isRunning = false;
    const Callback<> finish = onTimerFinish; // it may start the timer again
    finish();
}
