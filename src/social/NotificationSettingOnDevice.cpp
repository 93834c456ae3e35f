#include "social/NotificationSettingOnDevice.h"

#include "engine/system/Services.h"

bool NotificationSettingOnDevice::IsPushNotificationEnabled() { return Services::Get().notifications.AreAllowed(); }
void NotificationSettingOnDevice::OpenNotificationSetting() { Services::Get().notifications.OpenSettings(); }
