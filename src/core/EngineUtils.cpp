#include "core/EngineUtils.h"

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
