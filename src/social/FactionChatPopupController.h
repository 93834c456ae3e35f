#pragma once
#include "ui/stack/UIScreen.h"

// The chat of the player's faction.
class FactionChatPopupController : public UIScreen {
    COMPONENT(FactionChatPopupController, UIScreen)
public:
    void UpdateWrestlerHelp(); // the superstars for whom the player may ask help
};
