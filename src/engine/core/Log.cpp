#include "engine/core/Log.h"
#include "engine/core/Guard.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Any.h"
#include <cstdio>
#include <cxxabi.h>
#include <mutex>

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

std::string TypeName(const char* mangled)
{
    int status = 0;
    char* name = abi::__cxa_demangle(mangled, nullptr, nullptr, &status);
    std::string text = status == 0 ? name : mangled;
    std::free(name);
    return text;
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

void ReportException(std::string_view origin)
{
    try {
        throw;
    } catch (const std::exception& error) {
        Log(Severity::Error, TypeName(typeid(error).name()) + ": " + error.what(), origin);
    } catch (...) {
        Log(Severity::Error, "unknown exception", origin);
    }
}

bool ReportNotBuilt(const char* function)
{
    Log(Severity::Info, "not built yet", function);
    return true;
}

void ThrowMissing(const char* function)
{
    // "void ThrowMissing() [T = Image]" names the class that was missing, complete or not.
    std::string_view text = function;
    size_t start = text.find("T = ");
    std::string name(start == text.npos ? text : text.substr(start + 4, text.size() - start - 5));
    throw MissingReference("no " + name);
}
void ThrowNotInside(long long index, size_t size) { throw NotInside("no position " + std::to_string(index) + " in a list of " + std::to_string(size)); }
void ThrowNoKey(std::string_view key) { throw NotInside("no key '" + std::string(key) + "'"); }
void ThrowKeyExists(std::string_view key) { throw std::invalid_argument("key '" + std::string(key) + "' exists already"); }
void ThrowWrongType(const std::type_info& held, const std::type_info& asked)
{
    throw WrongType("holds " + TypeName(held.name()) + ", asked for " + TypeName(asked.name()));
}
