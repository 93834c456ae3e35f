#include "factions/headquarters/FactionLockboxDetailController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(FactionLockboxDetailController) {}

void FactionLockboxDetailController::Populate(const Ptr<AllianceData>&) { NOT_BUILT(); }
