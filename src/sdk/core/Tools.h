#pragma once
#include "engine/core/Callback.h"
#include "engine/core/DateTime.h"
#include "engine/core/Map.h"

#include <optional>
#include <string>

// Small things that the packages of the SDK share.

std::string MakeUniqueId(); // 32 lower-case hexadecimal digits

std::string LongToMinutes(int64_t milliseconds); // "02:05": minutes and seconds, without the hours
inline std::string IntToMinutes(int milliseconds) { return LongToMinutes(milliseconds); }

// The time that rules and caps go by. The game may put its server's in place of the device's.
class IClockProvider {
public:
    virtual ~IClockProvider() = default;
    virtual DateTime GetServerTime() const = 0;
    virtual DateTime GetDeviceTime() const = 0;
};
class DefaultClock : public IClockProvider {
public:
    DateTime GetServerTime() const override { return DateTime::UtcNow(); }
    DateTime GetDeviceTime() const override { return DateTime::UtcNow(); }
};

// Whether this installation is among the first `reportPercentage` of a hundred. Drawn once, then always the same.
bool ShouldEnableFeature(const std::string& featureName, int reportPercentage, bool forceRefresh = false);

// "-mode fast -x": "-mode" with "fast", "-x" without a value.
class CommandLineArgsProvider {
public:
    CommandLineArgsProvider();
    bool Contains(const std::string& key) const { return m_arguments.Contains(key); }
    std::optional<std::string> GetArgument(const std::string& key) const;
    List<std::string> GetArguments() const; // all keys

private:
    Map<std::string, std::string> m_arguments;
};

// Does something at most once in a while.
class ThrottledAction {
public:
    ThrottledAction(Callback<> action, Duration cooldown, bool waitsFirst = false);
    bool UpdateIfNeeded(bool force = false); // whether it ran
    void SetCooldown(Duration cooldown) { m_cooldown = cooldown; }

private:
    Callback<> m_action;
    Duration m_cooldown;
    DateTime m_last;
};
