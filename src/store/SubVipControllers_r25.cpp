#include "store/SubVipControllers_r25.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(SubVipHealthPackController_r25) {}
DESCRIBE(SubVipPromotionBarController_r25) {}

void SubVipHealthPackController_r25::PopulateUI() { NOT_BUILT(); }
void SubVipPromotionBarController_r25::SetPromotionIsLTVTargeting(bool) { NOT_BUILT(); }
