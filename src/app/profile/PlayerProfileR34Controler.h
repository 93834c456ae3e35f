#pragma once
#include "ui/UIScreen.h"

class InventoryController;

// The player's profile; the inventory is one of its tabs.
class PlayerProfileR34Controler : public UIScreen {
    COMPONENT(PlayerProfileR34Controler, UIScreen)
public:
    void Setup() override {}
    void OnClickInventory();

    Ref<InventoryController> inventoryController;
};
