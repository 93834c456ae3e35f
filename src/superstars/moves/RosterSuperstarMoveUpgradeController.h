#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class MoveTileCell;

// One move and the training points that make it stronger: the superstar's own, and those of the move's colour.
// Pushed as "frontEnd_roster_move_upgrade" with the row of the move as "moveTile".
class RosterSuperstarMoveUpgradeController : public UIScreen {
    COMPONENT(RosterSuperstarMoveUpgradeController, UIScreen)
public:
    void Setup() override;

    static int GetTotalXP(int rarity, const AbilityItem& move); // all points that are in it
    void OnEquipped();                                          // the move has got a place

    Ptr<AbilityItem> Ability;
    Ptr<WrestlerItem> mWrestler;
    Ptr<MoveTileCell> MoveTile;
    bool bUpdateOnFocus = true; // what was chosen is forgotten when another screen has covered this one
};
