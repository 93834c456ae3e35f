#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class InvasionElementData_R28;
class LKOpponentData;

// The superstars with whom the player defends a place of the invasion.
class InvasionMapSetDefensiveTeam_r28 : public UIScreen {
    COMPONENT(InvasionMapSetDefensiveTeam_r28, UIScreen)
public:
    void Setup() override;
    void SetSelectedDefensiveSS(const Ptr<WrestlerItem>& wrestler);
    void OnBookButtonPressed(int slot); // chooses a superstar for it in the roster

    int SelectedSlot = 1;                             // that the roster fills, from 1
    Ptr<InvasionElementData_R28> InvasionElementData; // the city
    Ptr<LKOpponentData> selectedOpponent;             // who defends the place in view; may be none
};
