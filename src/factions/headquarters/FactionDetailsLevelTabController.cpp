#include "factions/headquarters/FactionDetailsLevelTabController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(FactionDetailsLevelTabController) {}

void FactionDetailsLevelTabController::Populate(const Ptr<AllianceData>&) { NOT_BUILT(); }
