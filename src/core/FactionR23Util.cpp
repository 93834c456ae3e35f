#include "core/FactionR23Util.h"

#include "core/EngineExtensions.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionRosterController.h"

static uint32_t Now() { return EngineExtensions::UnixTimestamp(TFUtils::ServerTimeUtc()); }

uint32_t FactionR23Util::GetTimeLeft(uint32_t startTimeStamp, uint32_t endTimeStamp)
{
    const uint32_t now = Now();
    return (now < startTimeStamp ? startTimeStamp : endTimeStamp) - now;
}

uint32_t FactionR23Util::GetTimeLeft(const DateTime& startTime, const DateTime& endTime)
{
    return GetTimeLeft(EngineExtensions::UnixTimestamp(startTime), EngineExtensions::UnixTimestamp(endTime));
}

uint32_t FactionR23Util::GetTimeLeft(const DateTime& endTime) { return GetTimeLeft(0, EngineExtensions::UnixTimestamp(endTime)); }
uint32_t FactionR23Util::GetTimePassed(const DateTime& startTime) { return Now() - EngineExtensions::UnixTimestamp(startTime); }

std::string FactionR23Util::BuildSeasonDaysString(uint32_t seconds)
{
    if (int32_t(seconds) < 0) seconds = 0; // it has passed
    const uint32_t days = seconds / 86400, hours = seconds / 3600 % 24, minutes = seconds / 60 % 60, rest = seconds % 60;
    const std::string d = ZQXLocalization::Get("!!DAY_ABBREV"), h = ZQXLocalization::Get("!!HR_ABBREV"),
                      m = ZQXLocalization::Get("!!MIN_ABBREV"), s = ZQXLocalization::Get("!!SEC_ABBREV");
    if (days) return Format("{0}{1} {2:00}{3}", days, d, hours, h);
    if (hours) return Format("{0}{1} {2:00}{3}", hours, h, minutes, m);
    if (minutes) return Format("{0}{1} {2:00}{3}", minutes, m, rest, s);
    return Format("{0:00}{1}", rest, s);
}

std::string FactionR23Util::GetLastOnlineText(int64_t LastOnline)
{
    if (LastOnline < 0) return ZQXLocalization::Get("!!OFFLINE");
    const DateTime seen = TFUtils::EpochTimeMillisToUTC(LastOnline);
    const double age = (TFUtils::ServerTimeUtc() - seen).TotalSeconds();
    if (LastOnline == 0 || age < AllianceManager::PlayerFactionUpdateCycle() + 30) return ZQXLocalization::Get("!!ONLINE");
    return ZQXLocalization::Get("!!LAST_ONLINE") + ": " + FactionRosterController::GetTimeAgo(seen);
}

std::string FactionR23Util::ApplyColorToString(const std::string& text, std::string_view colorType)
{
    if (colorType != "red" && colorType != "lime" && colorType != "orange") return text;
    return "<color=" + std::string(colorType) + ">" + text + "</color>";
}

std::string FactionR23Util::MultiReplaceString(std::string str, const List<std::string>& find, const List<std::string>& replaceWith)
{
    if (find.size() != replaceWith.size()) return str;
    for (size_t i = 0; i < find.size(); ++i) str = ReplaceAll(str, find[i], replaceWith[i]);
    return str;
}
