#include "factions/ScoutMissionManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(ScoutMissionManager)
{
    SCENE("FrontEndScene");
}

void ScoutMissionManager::UpdateAssignedSS(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
