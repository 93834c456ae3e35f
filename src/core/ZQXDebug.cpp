#include "core/ZQXDebug.h"

#include <execinfo.h>
#include <memory>

Event<const std::string&, const std::string&, CriticalLogType> ZQXDebug::critcalMessageRecieved;

// The calls that led here, without the two of this class.
static std::string StackTrace()
{
    void* calls[64];
    const int count = backtrace(calls, 64);
    const std::unique_ptr<char*, void (*)(void*)> names(backtrace_symbols(calls, count), free);
    std::string text;
    for (int i = 2; i < count && names; ++i) text += std::string(names.get()[i]) + "\n";
    return text;
}

static void Report(std::string_view message, CriticalLogType type)
{
    if (ZQXDebug::critcalMessageRecieved.HasListeners()) ZQXDebug::OnCriticalLog(std::string(message), StackTrace(), type);
}

void ZQXDebug::LogCritical(std::string_view message) { Report(message, CriticalLogType::CriticalLog); }
void ZQXDebug::LogCriticalWarning(std::string_view message) { Report(message, CriticalLogType::CriticalWarning); }
void ZQXDebug::LogCriticalError(std::string_view message) { Report(message, CriticalLogType::CriticalError); }
void ZQXDebug::LogCriticalException(const std::exception& error) { Report(error.what(), CriticalLogType::CriticalException); }
void ZQXDebug::OnCriticalLog(const std::string& message, const std::string& stackTrace, CriticalLogType type)
{
    critcalMessageRecieved(message, stackTrace, type);
}
