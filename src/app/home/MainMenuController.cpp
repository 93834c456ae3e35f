#include "app/home/MainMenuController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(MainMenuController) { SCENE("FrontEndScene"); }

void MainMenuController::PopulateEventAdvertisement() { NOT_BUILT(); }
void MainMenuController::FocusHome() { NOT_BUILT(); }
