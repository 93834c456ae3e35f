#include "app/profile/inventory/InventoryController.h"

DESCRIBE(InventoryController) {}
