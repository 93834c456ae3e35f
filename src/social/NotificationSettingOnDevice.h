#pragma once

// Whether the device lets the game notify the player.
class NotificationSettingOnDevice {
public:
    static bool IsPushNotificationEnabled();
    static void OpenNotificationSetting();
};
