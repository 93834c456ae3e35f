#include "gacha/GrabBagModalScript_r25.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(GrabBagModalScript_r25) {}

void GrabBagModalScript_r25::Populate(const Ptr<GrabBagInfo>&, const List<GrabBagInfo::PoolGroup>&) { NOT_BUILT(); }
