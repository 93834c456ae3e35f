#include "factions/headquarters/ScoutMissionManager.h"
#include "engine/core/NotBuilt.h"
#include "factions/boss/ScoutMissionInfo.h"
#include "factions/headquarters/ScoutBoostItem.h"

DESCRIBE(ScoutMissionManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads); // battles ask it, too
}

void ScoutMissionManager::UpdateAssignedSS(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
List<ScoutBoostInfo> ScoutMissionManager::GetScoutBoostInfo() const
{
    List<ScoutBoostInfo> boosts;
    for (const Ptr<ScoutMissionInfo>& mission : allMissions) {
        if (!mission->scoutBoostItem) continue;
        const bool isMissing = !mission->assignedWrestler || mission->mileStoneIdx < 0 || !mission->tiedFactionName.empty();
        boosts.Add({mission->scoutBoostItem, isMissing});
    }
    return boosts;
}
