#include "events/contests/UICSSBonusIconCylinder_R44.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(UICSSBonusIconCylinder_R44) {}

void UICSSBonusIconCylinder_R44::UpdateCSSBonusIcon(const Ptr<QuestData>&) { NOT_BUILT(); }
