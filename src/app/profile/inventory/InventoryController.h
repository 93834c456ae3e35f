#pragma once
#include "ui/UIScreen.h"

// What the player owns, by kind.
class InventoryController : public UIScreen {
    COMPONENT(InventoryController, UIScreen)
public:
    void Setup() override {}

    std::string InventoryTitle; // a text key
};
