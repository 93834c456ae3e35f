#include "sdk/core/GameConfigManager.h"

#include "engine/system/Preferences.h"
#include "sdk/core/NorvaneServiceFactory.h"

Ptr<GameConfigManager> GameConfigManager::Instance() { return NorvaneServiceFactory::GetService<GameConfigManager>(); }

std::string GameConfigManager::GetOrDefault(const std::string& key, const std::string& defaultValue) const
{
    const std::string value = m_configProvider ? m_configProvider->GetConfigForKey(key) : "";
    return value.empty() ? defaultValue : value;
}

void GameConfigManager::PersistConfig(const std::string& key, const std::string& value)
{
    m_cachedConfig.Set(key, value);
    Preferences::SetText(key, value);
}
std::optional<std::string> GameConfigManager::GetFromLocalCache(const std::string& key)
{
    if (!m_cachedConfig.Contains(key) && Preferences::Has(key)) m_cachedConfig.Set(key, Preferences::GetText(key));
    const std::string* value = m_cachedConfig.Find(key);
    return value ? std::optional(*value) : std::nullopt;
}
void GameConfigManager::OnApplicationFocusChanged(bool hasFocus)
{
    if (!hasFocus) Flush();
}
void GameConfigManager::Flush() { Preferences::Save(); }
