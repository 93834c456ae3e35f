#pragma once
#include <source_location>
#include <string>
#include <string_view>

enum class Severity { Info, Warning, Error, None };

struct LogEntry {
    Severity severity;
    std::string_view text;
    std::string_view origin; // "File.cpp:12", or what an engine call was running
};

// The log of the game; any thread may write to it.
void LogInfo(std::string_view text, std::source_location from = std::source_location::current());
void LogWarning(std::string_view text, std::source_location from = std::source_location::current());
void LogError(std::string_view text, std::source_location from = std::source_location::current());
void Log(Severity severity, std::string_view text, std::string_view origin);

// Listeners hear every entry, on the thread that logs it. The handle removes the listener when it goes.
using LogListener = void (*)(const LogEntry& entry, void* user);
class LogSubscription {
public:
    LogSubscription(LogListener listener, void* user);
    LogSubscription(const LogSubscription&) = delete;
    ~LogSubscription();

private:
    LogListener m_listener;
    void* m_user;
};

// What is printed, None for nothing; listeners hear all.
void SetLogLevel(Severity least);
