#include "campaign/MapCylinderController.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Reset.h"

static const OnReload s_reset([] { MapCylinderController::QuestMapDirectJumpInProcess = false; });

DESCRIBE(MapCylinderController) { SCENE("FrontEndScene"); }

void MapCylinderController::ForceStart() { NOT_BUILT(); }
