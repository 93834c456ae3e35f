#pragma once
#include "engine/core/DateTime.h"

class EngineUtils {
public:
    static double GetCurrentTimeStamp();                           // of the device, in seconds since 1970
    static DateTime UnixTimeStampToDateTime(double unixTimeStamp); // device-local
    static int64_t DateTimeToUnixTimeStamp(const DateTime& localTime);
    static std::string FormatTruncateLargeNum(double number); // "1.25K", "3M"
    static std::string FormatSecondsToHMS(int64_t seconds);   // "1d 2h 3m 4s", empty below a second
};
