#include "factions/feud/FactionFeudController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(FactionFeudController) {}

void FactionFeudController::Setup() { NOT_BUILT(); }
