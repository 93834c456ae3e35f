#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"

// Countdowns and texts that began with the factions. Counts are unsigned seconds of server time: what has passed wraps.
class FactionR23Util {
public:
    static uint32_t GetTimeLeft(uint32_t startTimeStamp, uint32_t endTimeStamp); // to the start, and from then on to the end
    static uint32_t GetTimeLeft(const DateTime& startTime, const DateTime& endTime);
    static uint32_t GetTimeLeft(const DateTime& endTime);
    static uint32_t GetTimePassed(const DateTime& startTime);
    static std::string BuildSeasonDaysString(uint32_t seconds); // "1d 02h"
    static std::string GetLastOnlineText(int64_t LastOnline);   // Unix milliseconds; 0 online, below 0 offline

    static std::string ApplyColorToString(const std::string& text, std::string_view colorType); // red, lime or orange
    static std::string MultiReplaceString(std::string str, const List<std::string>& find, const List<std::string>& replaceWith);
    template <class... A>
    static bool IsEventHandlerRegistered(const Event<A...>& eventAction, const Callback<A...>& handler)
    {
        return eventAction.Contains(handler);
    }
};
