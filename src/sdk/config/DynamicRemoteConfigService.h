#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Map.h"
#include "engine/core/Task.h"

#include <optional>
#include <string>

struct ConfigProperty {
    std::string key, id, description;
    int version = 0;
    std::string value, configType;
    std::optional<List<std::string>> tags;
};

// Settings for this player and device, by type. What was fetched is kept over restarts; the first ones ship with the game.
//
//     const std::string error = co_await service->FetchConfigurations({"AdsConfig-android"}, 60);
//     for (const ConfigProperty& property : service->GetConfigType("AdsConfig-android")) ...
class DynamicRemoteConfigService : public Shared {
public:
    DynamicRemoteConfigService();
    // Brings up to date what is older than so many minutes. Answers what went wrong; empty when all is well.
    Task<std::string> FetchConfigurations(List<std::string> types, int cacheMinutes);
    List<ConfigProperty> GetConfigType(const std::string& type) const; // of any age

private:
    struct Entry {
        List<ConfigProperty> properties;
        DateTime timestamp;
    };
    void Load(const Value& kept);
    void Store() const;

    Map<std::string, Entry> m_cache;
};
