#include "store/vip/SubVipHealthPackController_r25.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(SubVipHealthPackController_r25) {}

void SubVipHealthPackController_r25::PopulateUI() { NOT_BUILT(); }
