#include "app/profile/inventory/InventoryOpenController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(InventoryOpenController) { SCENE("FrontEndScene"); }

void InventoryOpenController::GrabBag(const Ptr<::GrabBag>&, int, bool) { NOT_BUILT(); }
