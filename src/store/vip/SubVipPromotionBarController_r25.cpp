#include "store/vip/SubVipPromotionBarController_r25.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(SubVipPromotionBarController_r25) {}

void SubVipPromotionBarController_r25::SetPromotionIsLTVTargeting(bool) { NOT_BUILT(); }
