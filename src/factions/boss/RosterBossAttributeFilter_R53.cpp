#include "factions/boss/RosterBossAttributeFilter_R53.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(RosterBossAttributeFilter_R53) {}

void RosterBossAttributeFilter_R53::Populate(const Ptr<BossItem>&, const Ref<RosterInventoryController>&) { NOT_BUILT(); }
