#include "campaign/MapCylinderController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(MapCylinderController)
{
    SCENE("FrontEndScene");
}

void MapCylinderController::ForceStart() { NOT_BUILT(); }
