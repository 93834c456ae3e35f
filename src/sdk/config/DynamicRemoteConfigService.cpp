#include "sdk/config/DynamicRemoteConfigService.h"

#include "engine/core/Json.h"
#include "engine/core/Uri.h"
#include "engine/net/WebRequest.h"
#include "engine/system/Files.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/QVLogger.h"

static std::string CacheFile() { return Files::Join(Files::PersistentFolder(), "dynamic_remote_config_cache.json"); }

DynamicRemoteConfigService::DynamicRemoteConfigService()
{
    Load(SdkFiles::ReadShipped("NorvaneConfig/" + CommonConfig::GetApiKey() + "/default-config"));
    std::string text;
    if (!Files::TryRead(CacheFile(), text)) return;
    const Value kept = Json::Parse(text);
    if (kept.IsMap()) Load(kept);
    else QVLogger::LogWarning("Could not parse stored cache entries.");
}

static std::string TextOf(const Value& record, std::string_view key)
{
    const Value* value = record.Find(key);
    return value ? value->To<std::string>() : "";
}

static ConfigProperty ReadProperty(const Value& record)
{
    ConfigProperty property{.key = TextOf(record, "key"),
        .id = TextOf(record, "id"),
        .description = TextOf(record, "description"),
        .value = TextOf(record, "value"),
        .configType = TextOf(record, "configType")};
    if (const Value* version = record.Find("version")) property.version = version->To<int>();
    if (const Value* tags = record.Find("tags"); tags && tags->IsList()) {
        property.tags.emplace();
        for (const Value& tag : tags->List()) property.tags->Add(tag.To<std::string>());
    }
    return property;
}

void DynamicRemoteConfigService::Load(const Value& kept)
{
    if (!kept.IsMap()) return;
    for (const auto& [type, record] : kept.Map()) {
        try {
            Entry entry;
            if (!DateTime::TryParse(TextOf(record, "timestamp"), entry.timestamp)) continue;
            entry.timestamp = entry.timestamp.ToUtc();
            if (const Value* properties = record.Find("properties"); properties && properties->IsList())
                for (const Value& property : properties->List()) entry.properties.Add(ReadProperty(property));
            m_cache.Set(type, std::move(entry));
        } catch (const std::exception& error) {
            QVLogger::LogWarning("Could not parse the stored cache entry " + type + ": " + error.what());
        }
    }
}

void DynamicRemoteConfigService::Store() const
{
    ValueMap all;
    for (const auto& [type, entry] : m_cache) {
        ValueList properties;
        for (const ConfigProperty& property : entry.properties) {
            ValueMap record{{"key", property.key}, {"value", property.value}, {"configType", property.configType}};
            if (property.tags) record.Set("tags", ValueList(property.tags->begin(), property.tags->end()));
            properties.push_back(std::move(record));
        }
        all.Set(type, ValueMap{{"properties", std::move(properties)}, {"timestamp", entry.timestamp.ToText("o")}});
    }
    try {
        Files::Write(CacheFile(), Json::Write(all));
    } catch (const FileError& error) {
        QVLogger::LogWarning(std::string("Failed to persist: ") + error.what());
    }
}

Task<std::string> DynamicRemoteConfigService::FetchConfigurations(List<std::string> types, int cacheMinutes)
{
    constexpr int kTimeout = 5;          // s
    constexpr uint64_t kLimit = 4 << 20; // bytes
    ValueList needed;
    for (const std::string& type : types) {
        const Entry* known = m_cache.Find(type);
        const double age = known ? (DateTime::UtcNow() - known->timestamp).TotalMinutes() : -1;
        if (age < 0 || age > cacheMinutes) needed.push_back(type);
    }
    if (needed.empty()) co_return "";

    const std::string address = SdkFiles::ServiceUrl("resolver/v1/apps/" + EscapeUri(CommonConfig::GetApiKey()) + "/configuration");
    if (address.empty()) co_return "no service is known";
    const ValueMap body{{"configTypes", needed}, {"userId", NorvaneServiceFactory::GetService<UserIdProvider>()->UserId},
        {"deviceToken", NorvaneServiceFactory::GetService<DeviceTokenProvider>()->DeviceToken}};
    const Ptr<WebRequest> request = WebRequest::Post(address, Json::Write(body), "application/json");
    if (const Value keys = SdkFiles::ReadShipped("Norvane/ServiceKeys"); keys.IsMap())
        request->SetHeader("Authorization", "Bearer " + TextOf(keys, "resolver"));
    request->SetTimeout(kTimeout);
    request->SetLimit(kLimit);
    co_await request->Send();
    if (!request->Error().empty()) co_return WithoutQuery(request->Error());

    const Value answer = Json::Parse(request->Data());
    if (!answer.IsList()) co_return "the answer is no list of properties";
    Map<std::string, Entry> fetched;
    try {
        for (const Value& record : answer.List()) {
            ConfigProperty property = ReadProperty(record);
            fetched.Make(property.configType).properties.Add(std::move(property));
        }
    } catch (const std::exception& error) {
        co_return error.what();
    }
    for (auto& [type, entry] : fetched) {
        entry.timestamp = DateTime::UtcNow();
        m_cache.Set(type, std::move(entry));
    }
    Store();
    co_return "";
}

List<ConfigProperty> DynamicRemoteConfigService::GetConfigType(const std::string& type) const
{
    const Entry* entry = m_cache.Find(type);
    return entry ? entry->properties : List<ConfigProperty>();
}
