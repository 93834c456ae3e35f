#pragma once
#include "factions/members/FactionScreen.h"

// The members of the player's faction, as its home opens them, with nudges for those who sleep.
class FactionMemberController_r47 : public FactionScreen {
    COMPONENT(FactionMemberController_r47, FactionScreen)
public:
    void OnClickMassMessage() override;
};
