#include "sdk/core/CommonConfig.h"

#include "engine/core/Json.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "sdk/core/QVLogger.h"

static Ptr<CommonConfig> s_config;

static std::string TextOf(const Value& fields, std::string_view key, std::string_view otherwise = "")
{
    const Value* value = fields.IsMap() ? fields.Find(key) : nullptr;
    return value && value->IsText() ? value->Text() : std::string(otherwise);
}

Ptr<CommonConfig> CommonConfig::GetConfig(bool reload)
{
    if (s_config && !reload) return s_config;
    const Value file = SdkFiles::ReadShipped("Norvane/CommonConfig");
    if (!file.IsMap()) return s_config = nullptr;
    return s_config = New<CommonConfig>(CommonConfig{
               TextOf(file, "buildType", "Production"), TextOf(file, "appKey"), TextOf(file, "apiKey"), TextOf(file, "nonMobileBundleId")});
}

std::string CommonConfig::GetApiKey()
{
    if (const Ptr<CommonConfig> config = GetConfig(false); config && !config->apiKey.empty()) return config->apiKey;
    QVLogger::LogError("There's no apiKey setup. Please follow the documentation to load the a valid SDK config.");
    return "";
}

void CommonConfig::Load(const std::string& appConfig, const Value& appConfigJson)
{
    appKey = appConfig;
    apiKey = TextOf(appConfigJson, "HalcyonKey");
}

BuildType CommonConfig::ParseBuildType() const
{
    const std::optional<BuildType> type = Parse<BuildType>(buildType);
    if (!type)
        QVLogger::LogError(buildType + ": Failed to parse analytics build type - please check that this is valid in the Norvane "
                                       "Configuration Window");
    return type.value_or(BuildType::Production);
}

Value SdkFiles::ReadShipped(std::string_view path)
{
    std::string text;
    return Files::TryRead(Files::Packaged(std::string(path) + ".json"), text) ? Json::Parse(text) : Value();
}

std::string SdkFiles::ServiceUrl(std::string_view path)
{
    const bool isOffline = Device::Facts().reachability == Reachability::None; // nobody needs to wait for a failure
    return isOffline ? "" : ServicePage(path);
}

// The SDK starts before the game has read its settings.
static std::string PageBelow(std::string_view setting, std::string_view path)
{
    std::string text;
    if (!Files::TryRead(Files::Packaged("server_settings.json"), text)) return "";
    const std::string base = TextOf(Json::Parse(text), setting);
    return base.empty() ? "" : base + std::string(path);
}

std::string SdkFiles::ServicePage(std::string_view path) { return PageBelow("services_url", path); }
std::string SdkFiles::SupportPage(std::string_view path) { return PageBelow("support_url", path); }
