#include "ui/text/CountdownController_R44.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/EngineExtensions.h"
#include "core/TFUtils.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"

DESCRIBE(CountdownController_R44) { FIELDS(label, onTimedCallback, EndTime) }

void CountdownController_R44::SetEndTime(const DateTime& date) { Restart(int(EngineExtensions::UnixTimestamp(date))); }
void CountdownController_R44::SetEndTime(int timeLeft) { Restart(TFUtils::EpochTime() + timeLeft); }

void CountdownController_R44::Restart(int end)
{
    if (std::exchange(EndTime, end) == end) return;
    interval = 0;
    isStopCountDown = false;
}

// The text shows the two largest units only, so it changes seldom while much time is left.
static int SecondsBetweenTexts(int left)
{
    constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;
    if (left > kDay) return kHour;
    return left > kHour ? kMinute : 1;
}

void CountdownController_R44::OnFrame()
{
    if (isStopCountDown) return;
    timer += Clock::GameDelta();
    if (timer < float(interval)) return;
    timer = 0;
    const int left = EndTime - TFUtils::EpochTime();
    interval = SecondsBetweenTexts(left);
    isStopCountDown = left < 0;
    if (label) label->SetText(PlayerInfoScript::BuildSeasonDaysString(std::max(left, 0)));
    if (!isStopCountDown) return;
    RunAll(onTimedCallback);
    timed();
}
