#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"

ENUM(CriticalLogType, CriticalLog = 0, CriticalWarning, CriticalError, CriticalException)

// Reports that deserve somebody's attention. They reach the listeners with the calls that led there.
class ZQXDebug {
public:
    static void LogCritical(std::string_view message);
    static void LogCriticalWarning(std::string_view message);
    static void LogCriticalError(std::string_view message);
    static void LogCriticalException(const std::exception& error);
    static void OnCriticalLog(const std::string& message, const std::string& stackTrace, CriticalLogType type);

    static Event<const std::string&, const std::string&, CriticalLogType> critcalMessageRecieved;
};
