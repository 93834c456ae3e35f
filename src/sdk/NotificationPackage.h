#pragma once
#include "engine/core/NotBuilt.h"

// The notifications that the SDK shows by itself.
class NotificationPackage {
public:
    static void ClearLocalNotifications() { NOT_BUILT(); }
};
