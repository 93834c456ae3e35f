#include "campaign/PVECircuitSelectController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(PVECircuitSelectController) {}

void PVECircuitSelectController::Setup() { NOT_BUILT(); }
