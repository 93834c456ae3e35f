#include "items/belts/StrapInfoController_R48.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(StrapInfoController_R48) {}

void StrapInfoController_R48::PopulateData(const Ptr<BeltItem_R39>&, const Ptr<WrestlerItem>&) { NOT_BUILT(); }
