#include "factions/headquarters/FactionStoreController.h"

DESCRIBE(FactionStoreController) {}
DESCRIBE(FactionWarehouseController) {}
DESCRIBE(FactionItemPopupController) {}
