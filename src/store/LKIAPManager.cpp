#include "store/LKIAPManager.h"

DESCRIBE(LKIAPManager) {}
