#pragma once
#include "core/Singleton.h"
#include "engine/core/Value.h"

// What the player has chosen in battles. It is kept by the server, so that it is there on each device.
class SpindleSettingManager : public Singleton<SpindleSettingManager> {
    COMPONENT(SpindleSettingManager, Singleton<SpindleSettingManager>)
public:
    struct Settings {
        bool AutoPlay = false;
        float SpeedUp = 0;
        bool isActiveVibrate = true;
    };
    static Settings Saved(); // the defaults until the server has answered

    // "auto_play", "speed_up" or "auto_vibrate"
    static void SetSetting(const std::string& key, const Value& value);

    void OnCreated() override;

private:
    void Read();

    Settings m_saved;
    Value m_settings = ValueMap();
};
