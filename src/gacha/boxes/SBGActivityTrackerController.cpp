#include "gacha/boxes/SBGActivityTrackerController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(SBGActivityTrackerController) { SCENE("FrontEndScene"); }

void SBGActivityTrackerController::AddEarnLTC(const Value&) { NOT_BUILT(); }
void SBGActivityTrackerController::AddSharedBoosts(const List<Ptr<SBGBoostActive>>&) { NOT_BUILT(); }
