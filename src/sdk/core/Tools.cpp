#include "sdk/core/Tools.h"

#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/system/Device.h"
#include "engine/system/Preferences.h"
#include "sdk/core/NorvaneServiceFactory.h"

std::string MakeUniqueId()
{
    std::string id = Random::Guid();
    std::erase(id, '-');
    return id;
}

std::string LongToMinutes(int64_t milliseconds)
{
    const int64_t seconds = std::max<int64_t>(milliseconds, 0) / 1000;
    return Format("{0:D2}:{1:D2}", seconds / 60 % 60, seconds % 60);
}

bool ShouldEnableFeature(const std::string& featureName, int reportPercentage, bool forceRefresh)
{
    constexpr int kDraws = 99;
    const std::string key = "Norvane.FeatureFlag." + featureName;
    if (forceRefresh || !Preferences::Has(key)) {
        Preferences::SetInt(key, Random::Below(kDraws));
        Preferences::Save();
    }
    return Preferences::GetInt(key) < reportPercentage;
}

CommandLineArgsProvider::CommandLineArgsProvider()
{
    std::string last;
    for (const std::string& argument : Device::CommandLine()) {
        if (argument.starts_with('-')) m_arguments.Set(last = argument, "");
        else if (!last.empty()) m_arguments.Set(last, argument);
    }
}

std::optional<std::string> CommandLineArgsProvider::GetArgument(const std::string& key) const
{
    const std::string* value = m_arguments.Find(key);
    return value ? std::optional(*value) : std::nullopt;
}

List<std::string> CommandLineArgsProvider::GetArguments() const
{
    List<std::string> keys;
    for (const auto& [key, value] : m_arguments) keys.Add(key);
    return keys;
}

static DateTime DeviceTime()
{
    const Ptr<IClockProvider> clock = NorvaneServiceFactory::GetServiceIfExists<IClockProvider>();
    return clock ? clock->GetDeviceTime() : DateTime::UtcNow();
}

ThrottledAction::ThrottledAction(Callback<> action, Duration cooldown, bool waitsFirst)
    : m_action(std::move(action)), m_cooldown(cooldown), m_last(waitsFirst ? DeviceTime() : DateTime())
{
}

bool ThrottledAction::UpdateIfNeeded(bool force)
{
    const DateTime now = DeviceTime();
    if (!force && now - m_last <= m_cooldown) return false;
    m_last = now;
    m_action();
    return true;
}
