#include "campaign/MapCylinderStackController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(MapCylinderStackController) {}

void MapCylinderStackController::Setup() { NOT_BUILT(); }
