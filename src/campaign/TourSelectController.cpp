#include "campaign/TourSelectController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(TourSelectController) {}

void TourSelectController::UpdateShopBadging() { NOT_BUILT(); }

void TourSelectController::Setup() { NOT_BUILT(); }
