#include "superstars/moves/RosterSuperstarMoveUpgradeController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(RosterSuperstarMoveUpgradeController) { TEMPLATE("Prefabs/frontEnd_roster_move_upgrade"); }

void RosterSuperstarMoveUpgradeController::Setup() { NOT_BUILT(); }
int RosterSuperstarMoveUpgradeController::GetTotalXP(int, const AbilityItem&)
{
    NOT_BUILT();
    return 0;
}
void RosterSuperstarMoveUpgradeController::OnEquipped() { NOT_BUILT(); }
