#include "social/LKLocalNotificationManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(LKLocalNotificationManager) {}

void LKLocalNotificationManager::ScheduleLocalNotifications() { NOT_BUILT(); }
void LKLocalNotificationManager::CancelLocalNotifications() { NOT_BUILT(); }
void LKLocalNotificationManager::ScheduleLocalNotification(int64_t seconds, const std::string& text, const std::string& extra)
{
    NOT_BUILT();
}
bool LKLocalNotificationManager::IsEnabledNotification(const std::string& category)
{
    NOT_BUILT();
    return false;
}
