#include "app/profile/UserSuspensionManager.h"

DESCRIBE(UserSuspensionManager) {}
