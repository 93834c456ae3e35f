#include "app/home/TopMenuController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(TopMenuController) { SCENE("FrontEndScene"); }

void TopMenuController::OnClickHome() { NOT_BUILT(); }
