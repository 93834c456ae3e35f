#include "gacha/GrabBagToolTipController_r25.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(GrabBagToolTipController_r25) {}

void GrabBagToolTipController_r25::Populate(const List<ToolTipItem>&) { NOT_BUILT(); }
