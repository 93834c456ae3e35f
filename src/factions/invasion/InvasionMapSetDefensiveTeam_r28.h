#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

// The superstars with whom the player defends a place of the invasion.
class InvasionMapSetDefensiveTeam_r28 : public UIScreen {
    COMPONENT(InvasionMapSetDefensiveTeam_r28, UIScreen)
public:
    void Setup() override;
    void SetSelectedDefensiveSS(const Ptr<WrestlerItem>& wrestler);

    int SelectedSlot = 1; // that the roster fills, from 1
};
