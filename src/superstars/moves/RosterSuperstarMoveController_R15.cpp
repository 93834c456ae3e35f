#include "superstars/moves/RosterSuperstarMoveController_R15.h"

#include "core/OptionalFields.h"
#include "engine/core/NotBuilt.h"
#include "ui/lists/MultiViewScrollerController.h"

DESCRIBE(RosterSuperstarMoveController_R15)
{
    TEMPLATE("Prefabs/frontEnd_roster_move_default");
    OPTIONAL_FIELDS(mScroller)
}

void RosterSuperstarMoveController_R15::Populate(Ptr<ScreenInfo>) { NOT_BUILT(); }
void RosterSuperstarMoveController_R15::OnIntroFinished() {}
