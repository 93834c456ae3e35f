#include "app/profile/SpindleSettingManager.h"

#include "app/profile/ClientEvents.h"
#include "app/profile/PlayerRequests.h"
#include "core/TFUtils.h"

DESCRIBE(SpindleSettingManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void SpindleSettingManager::OnCreated()
{
    Singleton::OnCreated();
    ICMultiplayerEvent::onGetClientSetting += Bind(this, [](SpindleSettingManager& self, const Value& settings) {
        if (!settings.IsMap()) return;
        for (const auto& [key, value] : settings.Map()) self.m_settings.Set(key, value);
        self.Read();
    });
}

SpindleSettingManager::Settings SpindleSettingManager::Saved() { return Instance() ? Instance()->m_saved : Settings(); }

void SpindleSettingManager::SetSetting(const std::string& key, const Value& value)
{
    if (key.empty() || !value || !Instance()) return;
    Instance()->m_settings.Set(key, value);
    Instance()->Read();
    Multiplayer::SetClientSetting(ValueMap{{key, value}})->Execute();
}

void SpindleSettingManager::Read()
{
    m_saved.AutoPlay = TFUtils::LoadBool(m_settings, "auto_play", false);
    m_saved.SpeedUp = TFUtils::LoadFloat(m_settings, "speed_up", 0);
    m_saved.isActiveVibrate = TFUtils::LoadBool(m_settings, "auto_vibrate", true);
}
