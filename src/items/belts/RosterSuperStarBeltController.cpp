#include "items/belts/RosterSuperStarBeltController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(RosterSuperStarBeltController) {}

void RosterSuperStarBeltController::Populate() { NOT_BUILT(); }
