#include "store/screen/HomeOffersPopupController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(HomeOffersPopupController) {}

void HomeOffersPopupController::Setup() { NOT_BUILT(); }
