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
std::string RosterInventoryController::GetTaskTitle() const
{
    NOT_BUILT();
    return {};
}
