#include "factions/boss/FBLeaderboardManager_R55.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "factions/boss/FactionBossBoostData.h"

DESCRIBE(FBLeaderboardManager_R55)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads); // battles ask it, too
}

void FBLeaderboardManager_R55::PopulateFactionFeudRewardBoost(std::string_view boostSetID)
{
    if (boostSetID.empty()) return;
    if (const Ptr<FactionBossBoostData> row = FactionBossBoostDataManager::Instance().GetData(boostSetID))
        factionFeudBoostRewardIDs = row->BoostIDs;
}

BuffList FBLeaderboardManager_R55::GetFactionBossBuffData() const
{
    BuffList buffs;
    for (const std::string& id : factionFeudBoostRewardIDs)
        if (const Ptr<BoostData> row = BoostDataManager::Instance().GetData(id)) buffs.Add(New<BuffData>(BoostItem(row)));
    return buffs;
}
