#include "events/contests/UICSSBonusIconStore_R44.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(UICSSBonusIconStore_R44) {}

void UICSSBonusIconStore_R44::Populate(const List<Ptr<RBEEventData>>&, bool, UICSSIconLocation) { NOT_BUILT(); }
