#include "battle/preparation/PVESidebarController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(PVESidebarController) { SCENE("FrontEndScene"); }

void PVESidebarController::ResetLinkData() { NOT_BUILT(); }
