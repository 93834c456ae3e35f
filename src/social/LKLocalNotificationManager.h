#pragma once
#include "core/Singleton.h"

// Notifications that the device shows while the game is away.
class LKLocalNotificationManager : public ZQXSingleton<LKLocalNotificationManager> {
    COMPONENT(LKLocalNotificationManager, ZQXSingleton<LKLocalNotificationManager>)
public:
    void ScheduleLocalNotifications();
    void CancelLocalNotifications();
    void ScheduleLocalNotification(int64_t seconds, const std::string& text, const std::string& extra);
    bool IsEnabledNotification(const std::string& category);
};
