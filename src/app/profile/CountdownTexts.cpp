// PlayerInfoScript: countdowns as texts.
#include "app/profile/PlayerInfoScript.h"

#include "core/Language.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"

static constexpr int64_t kMinute = 60, kHour = 3600, kDay = 86400;

static std::string TwoDigits(int64_t number) { return (number < 10 ? "0" : "") + std::to_string(number); }

static std::string WithTimer(std::string_view key, const std::string& timer) { return ZQXLocalization::FillTag(key, "<timer>", timer); }

std::string PlayerInfoScript::BuildSeasonDaysString(int64_t seconds)
{
    static constexpr struct {
        int64_t seconds;
        std::string_view unit;
    } kUnits[] = {{kDay, "!!DAY_ABBREV"}, {kHour, "!!HR_ABBREV"}, {kMinute, "!!MIN_ABBREV"}, {1, "!!SEC_ABBREV"}};
    const LanguageCode language = ZQXLocalization::ReturnLang();
    const bool twoDigits = language == LanguageCode::EN || language == LanguageCode::JA;
    auto write = [&](int64_t number, std::string_view unit) {
        return (twoDigits ? TwoDigits(number) : std::to_string(number)) + ZQXLocalization::Get(unit);
    };
    constexpr size_t kLast = std::size(kUnits) - 1;
    size_t first = 0;
    while (first < kLast && seconds < kUnits[first].seconds) ++first;
    std::string text = write(seconds / kUnits[first].seconds, kUnits[first].unit);
    if (first == kLast) return text;
    const int64_t rest = seconds % kUnits[first].seconds / kUnits[first + 1].seconds;
    return rest ? text + " " + write(rest, kUnits[first + 1].unit) : text;
}

std::string PlayerInfoScript::BuildTimerString(int64_t seconds) { return WithTimer("!!TIMER_COUNTDOWN", BuildSeasonDaysString(seconds)); }

std::string PlayerInfoScript::BuildTimerString2(int64_t seconds)
{
    return std::to_string(seconds / kHour) + ":" + TwoDigits(seconds / kMinute % 60) + ":" + TwoDigits(seconds % 60);
}

std::string PlayerInfoScript::BuildTimerStringForHealthPack(int64_t seconds)
{
    if (seconds < kHour) return std::to_string(seconds / kMinute) + ":" + TwoDigits(seconds % 60);
    if (seconds < kDay) return std::to_string(seconds / kHour) + ":" + TwoDigits(seconds / kMinute % 60);
    return std::to_string(seconds / kDay) + ZQXLocalization::Get("!!DAY_ABBREV") + ":" + TwoDigits(seconds / kHour % 24);
}

std::string PlayerInfoScript::BuildTimerStringForDailyGacha(int64_t seconds)
{
    return seconds ? WithTimer("!!DAILY_GACHA_COUNTDOWN", BuildSeasonDaysString(seconds)) : ZQXLocalization::Get("!!BUTTON_COLLECT") + "!";
}
