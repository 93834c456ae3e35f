#include "factions/headquarters/MerchStoreFullscreenController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(MerchStoreFullscreenController) {}

void MerchStoreFullscreenController::Setup() { NOT_BUILT(); }
