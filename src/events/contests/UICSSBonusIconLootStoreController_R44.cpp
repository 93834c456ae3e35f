#include "events/contests/UICSSBonusIconLootStoreController_R44.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(UICSSBonusIconLootStoreController_R44) {}

void UICSSBonusIconLootStoreController_R44::Populate(const List<Ptr<RBEEventData>>&, bool) { NOT_BUILT(); }
