#include "events/hubs/EventsTimer.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(EventsTimer)
{
    FIELDS(txtTimer)
    OPTIONAL_FIELDS(updateFrequency)
}
DESCRIBE(SimplifyTimer) { FIELDS(formatCountdownString) }

uint32_t EventsTimer::GetTime() const
{
    return Saturate<uint32_t>(std::max(0.0, std::ceil((m_end - TFUtils::ServerTimeUtc()).TotalSeconds())));
}
std::string EventsTimer::EndStringFormat() const { return ZQXLocalization::Get("!!R42_FACTIONFEUD_ENDED"); }

void EventsTimer::UpdateTimer(uint32_t seconds, Callback<> done)
{
    m_end = TFUtils::ServerTimeUtc().AddSeconds(seconds);
    m_done = std::move(done);
    m_isReady = true;
}

void EventsTimer::Refresh()
{
    StopUpdateTimer();
    if (GetObject().IsActive()) m_run = StartRoutine(Run());
}

Routine EventsTimer::Run()
{
    co_await Until([this] { return m_isReady; });
    if (GetTime() == 0) { // over before it began to show
        m_done();
        co_return;
    }
    while (const uint32_t left = GetTime()) {
        Write(txtTimer, CountdownStringFormat(PlayerInfoScript::BuildSeasonDaysString(left)));
        co_await Seconds(std::max(updateFrequency, 1));
    }
    Write(txtTimer, EndStringFormat());
    m_done();
}

void SimplifyTimer::UpdateTimer(uint32_t seconds, const std::string& format, Callback<> done)
{
    EventsTimer::UpdateTimer(seconds, std::move(done));
    formatCountdownString = format;
}

std::string SimplifyTimer::CountdownStringFormat(const std::string& timer) const
{
    return Trim(formatCountdownString).empty() ? timer : Format(formatCountdownString, timer);
}
