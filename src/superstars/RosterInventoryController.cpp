#include "superstars/RosterInventoryController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(RosterInventoryController) {}

RosterInventoryController::TabMode RosterInventoryController::GetTabMode() const
{
    NOT_BUILT(); // tag matches have their own
    return mTabMode;
}
