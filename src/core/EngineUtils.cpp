#include "core/EngineUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"

double EngineUtils::GetCurrentTimeStamp() { return (DateTime::UtcNow() - DateTime::FromUnix(0)).TotalSeconds(); }
DateTime EngineUtils::UnixTimeStampToDateTime(double unixTimeStamp) { return DateTime::FromUnix(0).AddSeconds(unixTimeStamp).ToLocal(); }
int64_t EngineUtils::DateTimeToUnixTimeStamp(const DateTime& localTime)
{
    return (localTime - DateTime::FromUnix(0).ToLocal()).Ticks() / Duration::kSecond;
}

std::string EngineUtils::FormatSecondsToHMS(int64_t seconds)
{
    if (seconds < 1) return "";
    const std::pair<int64_t, char> parts[] = {
        {seconds / 86400, 'd'}, {seconds / 3600 % 24, 'h'}, {seconds / 60 % 60, 'm'}, {seconds % 60, 's'}};
    std::string text;
    for (const auto& [count, unit] : parts) {
        if (count) text += (text.empty() ? "" : " ") + std::to_string(count) + unit;
    }
    return text;
}

std::string EngineUtils::FormatTruncateLargeNum(double number)
{
    constexpr const char* kSuffixes[] = {"", "!!NUM_ABBREV_THOUSAND", "!!NUM_ABBREV_MILLION", "!!NUM_ABBREV_BILLION"};
    const std::string text = NumberText(number, "N0");
    if (text.size() <= 3) return text;
    const size_t groupEnd = text.find(',');
    if (groupEnd == text.npos) return text;
    std::string second = text.substr(groupEnd + 1, 3);
    second.erase(second.find_last_not_of('0') + 1);
    return text.substr(0, groupEnd) + (second.empty() ? "" : "." + second) +
           ZQXLocalization::Get(kSuffixes[std::min<size_t>(text.size() / 4, 3)]);
}
