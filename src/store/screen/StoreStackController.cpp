#include "store/screen/StoreStackController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(StoreStackController) {}

void StoreStackController::Setup() { NOT_BUILT(); }
