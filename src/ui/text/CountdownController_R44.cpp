#include "ui/text/CountdownController_R44.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "engine/ui/Text.h"

DESCRIBE(CountdownController_R44)
{
    FIELDS(label)
    OPTIONAL_FIELDS(onTimedCallback, EndTime)
}

static constexpr int kMargin = 1; // second after the end, by when the server has changed, too

void CountdownController_R44::SetEndTime(const DateTime& date) { Restart(int(EngineExtensions::UnixTimestamp(date))); }
void CountdownController_R44::SetEndTime(int timeLeft) { Restart(TFUtils::EpochTime() + timeLeft); }

void CountdownController_R44::Restart(int end)
{
    if (std::exchange(EndTime, end) != end) m_countdown = Countdown::Until(int64_t(end) + kMargin, Countdown::Source::ServerClock);
}

void CountdownController_R44::OnFrame()
{
    if (!m_countdown.IsSet() || !m_countdown.TakeNewSecond()) return;
    if (label) label->SetText(PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(m_countdown.SecondsLeft() - kMargin, 0)));
    if (!m_countdown.IsOver()) return;
    m_countdown = {};
    RunAll(onTimedCallback);
    timed();
}
