#include "factions/headquarters/ScoutMissionManager.h"
#include "engine/core/NotBuilt.h"
#include "factions/headquarters/ScoutBoostItem.h"

DESCRIBE(ScoutMissionManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads); // battles ask it, too
}

void ScoutMissionManager::UpdateAssignedSS(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
List<ScoutBoostInfo> ScoutMissionManager::GetScoutBoostInfo() const
{
    NOT_BUILT();
    return {};
}
