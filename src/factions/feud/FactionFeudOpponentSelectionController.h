#pragma once
#include "ui/stack/UIScreen.h"

// Whom the player fights in a feud: first a member of the other team, then one of that member's superstars.
class FactionFeudOpponentSelectionController : public UIScreen {
    COMPONENT(FactionFeudOpponentSelectionController, UIScreen)
public:
    void Setup() override {}
    void onClickNext(); // shows the next member who can be claimed
};
