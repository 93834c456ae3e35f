#include "events/hubs/CareerMenuController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(CareerMenuController) {}

void CareerMenuController::OnClickBattleNow() { NOT_BUILT(); }

void CareerMenuController::Setup() { NOT_BUILT(); }
