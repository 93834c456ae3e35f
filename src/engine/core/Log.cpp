#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>
#include <vector>

namespace {
struct Listener {
    LogListener call;
    void* user;
};
std::recursive_mutex s_lock; // a listener may log itself
std::vector<Listener> s_listeners;
Severity s_least = Severity::Info;

void LogFrom(Severity severity, std::string_view text, const std::source_location& from)
{
    std::string_view file = from.file_name();
    file.remove_prefix(file.rfind('/') + 1);
    Log(severity, text, std::string(file) + ":" + std::to_string(from.line()));
}
}

void Log(Severity severity, std::string_view text, std::string_view origin)
{
    std::lock_guard hold(s_lock);
    if (severity >= s_least) {
        static constexpr const char* kMarks[] = {"", "warning: ", "ERROR: "};
        std::fprintf(stderr, "%s%.*s [%.*s]\n", kMarks[int(severity)], int(text.size()), text.data(), int(origin.size()), origin.data());
    }
    LogEntry entry{severity, text, origin};
    for (size_t i = 0; i < s_listeners.size(); ++i) s_listeners[i].call(entry, s_listeners[i].user);
}
void LogInfo(std::string_view text, std::source_location from) { LogFrom(Severity::Info, text, from); }
void LogWarning(std::string_view text, std::source_location from) { LogFrom(Severity::Warning, text, from); }
void LogError(std::string_view text, std::source_location from) { LogFrom(Severity::Error, text, from); }
void SetLogLevel(Severity least) { s_least = least; }

LogSubscription::LogSubscription(LogListener listener, void* user) : m_listener(listener), m_user(user)
{
    std::lock_guard hold(s_lock);
    s_listeners.push_back({listener, user});
}
LogSubscription::~LogSubscription()
{
    std::lock_guard hold(s_lock);
    std::erase_if(s_listeners, [this](const Listener& l) { return l.call == m_listener && l.user == m_user; });
}
