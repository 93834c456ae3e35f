#include "store/vip/SubscriptionViewAllJQVS.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(SubscriptionViewAllJQVS) {}

void SubscriptionViewAllJQVS::PlayVipRoomTween() { NOT_BUILT(); }
