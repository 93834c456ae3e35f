#include "sdk/core/QVLogger.h"

#include "engine/core/Log.h"
#include "sdk/core/CommonConfig.h"

#include <source_location>

static constexpr char kOrigin[] = "NORVANE-SDK";

static bool IsQuiet()
{
    const Ptr<CommonConfig> config = CommonConfig::GetConfig(false);
    return config && config->IsProductionMode();
}

static void Write(Severity severity, const std::string& text)
{
    if (!text.empty() && (severity == Severity::Error || !IsQuiet())) ::Log(severity, "[NORVANE-SDK] " + text, kOrigin);
}

void QVLogger::LogError(const std::string& text) { Write(Severity::Error, text); }
void QVLogger::LogWarning(const std::string& text) { Write(Severity::Warning, text); }
void QVLogger::Log(const std::string& text) { Write(Severity::Info, text); }

std::string WithoutQuery(const std::string& address) { return address.substr(0, address.find_first_of("?#")); }
