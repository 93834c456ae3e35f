#include "app/profile/PlayerProfileR34Controler.h"

#include "app/profile/inventory/InventoryController.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(PlayerProfileR34Controler) { FIELDS(inventoryController) }

void PlayerProfileR34Controler::OnClickInventory()
{
    NOT_BUILT(); // the other tabs
    if (inventoryController) inventoryController->OnInventoryTabOpen();
}
