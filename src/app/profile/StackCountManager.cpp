#include "app/profile/StackCountManager.h"

DESCRIBE(StackCountManager) {}
