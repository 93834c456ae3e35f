// TFUtils: the servers' clocks and dates.
#include "core/TFUtils.h"
#include "engine/core/Format.h"
#include "engine/system/Clock.h"

#include <atomic>
#include <cmath>

const DateTime TFUtils::EPOCH = DateTime(1970, 1, 1, 0, 0, 0, Zone::Utc);

// How far each server's clock is ahead of the device's. A reload keeps them. The worker that loads the tables reads them too.
static std::atomic<Duration> serverTimeDiff, battleServerTimeDiff;
// The moment of the last MyTime(true), in the seconds of Clock::Real.
static double myTime = 0;

// Replies arrive now faster and now slower; a second more or less does not move a clock.
static void Follow(const DateTime& serverTime, std::atomic<Duration>& difference)
{
    // Positive when the server is ahead of the device.
    const Duration now = serverTime.ToUtc() - DateTime::UtcNow();
    // The comparison is with the stored difference, not with the last reply, so slow drift cannot
    // build up unnoticed. With 5.0 s stored, a reply that gives 5.6 s is ignored and one that
    // gives 6.2 s replaces it.
    if (std::abs((now - difference.load()).Ticks()) > Duration::kSecond) difference = now;
}

void TFUtils::UpdateServerTime(const DateTime& serverTime) { Follow(serverTime, serverTimeDiff); }
// The battle server's time comes as whole Unix seconds.
void TFUtils::UpdateBattleServerTime(int timeData) { Follow(EpochToDateTime(timeData), battleServerTimeDiff); }
DateTime TFUtils::ServerTimeUtc() { return DateTime::UtcNow() + serverTimeDiff.load(); }
DateTime TFUtils::BattleServerTimeUtc() { return DateTime::UtcNow() + battleServerTimeDiff.load(); }
DateTime TFUtils::ServerTimePST() { return ConvertTimeToPST(ServerTimeUtc()); }

DateTime TFUtils::ServerTimeNextDate(WeekDay day, int hour, int minute)
{
    const DateTime now = ServerTimeUtc();
    int delta = int(day) - int(now.DayOfWeek());
    // Today never counts as the next such day: asked for Wednesday on a Wednesday, 0 becomes 7.
    // Asked for Monday on a Wednesday, -2 becomes 5.
    if (delta <= 0) delta += 7;
    return DateTime(now.Year(), now.Month(), now.Day(), hour, minute).AddDays(delta).Date();
}

// With true it restarts the stopwatch and returns the clock's own reading; with false it returns
// the seconds since that restart.
float TFUtils::MyTime(bool setTime)
{
    const double now = Clock::Real();
    if (!setTime) return float(now - myTime);
    myTime = now;
    return float(now);
}

int TFUtils::EpochTime(const DateTime& dt) { return int(dt.ToUnix()); }

DateTime TFUtils::EpochTimeMillisToUTC(int64_t milliSecs)
{
    try {
        return DateTime::FromUnixMilliseconds(milliSecs);
    } catch (const OverflowError&) {
        return {};
    }
}

DateTime TFUtils::ServerTimestamp(double timestamp) { return EPOCH.AddSeconds(timestamp * 0.001); }

DateTime TFUtils::ParseDateTime(std::string_view value, std::string_view format)
{
    return DateTime::ParseExact(value, format.empty() ? "%M/%d/yyyy %h:%m tt" : format);
}

std::string TFUtils::DurationToString(int duration)
{
    // Shows the two largest units and drops the second when it is zero: 3600 gives "1h", and 3905
    // gives "1h 5m" without its last 5 seconds.
    auto parts = [](int large, char largeUnit, int small, char smallUnit) {
        const std::string text = std::to_string(large) + largeUnit;
        return small ? text + " " + std::to_string(small) + smallUnit : text;
    };
    if (duration < 60) return std::to_string(duration) + "s";
    if (duration < 3600) return parts(duration / 60, 'm', duration % 60, 's');
    if (duration < 86400) return parts(duration / 3600, 'h', duration / 60 % 60, 'm');
    return parts(duration / 86400, 'd', duration / 3600 % 24, 'h');
}
