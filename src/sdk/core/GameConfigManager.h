#pragma once
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

#include <optional>
#include <string>

class IConfigProvider {
public:
    virtual ~IConfigProvider() = default;
    virtual std::string GetConfigForKey(const std::string& key) = 0; // empty: none
};

// Values that the game gives the SDK: an advert's unit that is being tried, for example, or keywords for the networks.
//
//     GameConfigManager::Instance()->SetConfigProvider(New<SegmentValues>());
class GameConfigManager {
public:
    static Ptr<GameConfigManager> Instance();

    void SetConfigProvider(Ptr<IConfigProvider> provider) { m_configProvider = std::move(provider); }
    std::string GetOrDefault(const std::string& key, const std::string& defaultValue) const;

    // What is kept for the next start.
    void PersistConfig(const std::string& key, const std::string& value);
    std::optional<std::string> GetFromLocalCache(const std::string& key);
    void OnApplicationFocusChanged(bool hasFocus);
    void Flush();

private:
    Ptr<IConfigProvider> m_configProvider;
    Map<std::string, std::string> m_cachedConfig;
};
