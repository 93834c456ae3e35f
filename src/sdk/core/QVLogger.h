#pragma once
#include <string>

// The SDK's lines in the log. A production build tells errors only.
namespace QVLogger {
void LogError(const std::string& text);
void LogWarning(const std::string& text);
void Log(const std::string& text);
inline void LogTrace(const std::string& text) { Log(text); }
}

// An address without its query, which may hold tokens.
std::string WithoutQuery(const std::string& address);
