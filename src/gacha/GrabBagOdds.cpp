#include "gacha/GrabBagOdds.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(GrabBagModalScript_r25) {}
DESCRIBE(GrabBagToolTipController_r25) {}

void GrabBagModalScript_r25::Populate(const Ptr<GrabBagInfo>&, const List<GrabBagInfo::PoolGroup>&) { NOT_BUILT(); }
void GrabBagToolTipController_r25::Populate(const List<ToolTipItem>&) { NOT_BUILT(); }
