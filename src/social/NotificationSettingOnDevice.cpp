#include "social/NotificationSettingOnDevice.h"
#include "engine/core/NotBuilt.h"

bool NotificationSettingOnDevice::IsPushNotificationEnabled()
{
    NOT_BUILT();
    return true;
}
void NotificationSettingOnDevice::OpenNotificationSetting() { NOT_BUILT(); }
