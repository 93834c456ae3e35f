#include "events/missions/MissionManager.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(MissionManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void MissionManager::ClaimMissionGrabBag(Callback<bool> done)
{
    NOT_BUILT();
    done(false);
}
