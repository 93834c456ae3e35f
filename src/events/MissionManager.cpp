#include "events/MissionManager.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(MissionManager) { SCENE("SpindleStartUpScene"); }

void MissionManager::ClaimMissionGrabBag(Callback<bool>) { NOT_BUILT(); }
