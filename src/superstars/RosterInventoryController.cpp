#include "superstars/RosterInventoryController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(RosterInventoryController) {}

RosterInventoryController::TabMode RosterInventoryController::GetTabMode() const
{
    NOT_BUILT(); // tag matches have their own
    return mTabMode;
}
void RosterInventoryController::ShowEverybody() { NOT_BUILT(); }
void RosterInventoryController::UpdateTitleTabBadge() { NOT_BUILT(); }
void RosterInventoryController::SortRefreshRoster() { NOT_BUILT(); }
void RosterInventoryController::UpdateEnforcerScroll() { NOT_BUILT(); }
Map<std::string, std::string> RosterInventoryController::GetAvailableWrestlerListInLoot()
{
    NOT_BUILT();
    return {};
}
std::string RosterInventoryController::GetTaskTitle() const
{
    NOT_BUILT();
    return {};
}
