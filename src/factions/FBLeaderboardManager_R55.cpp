#include "factions/FBLeaderboardManager_R55.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "data/FlatTable.h"
#include "data/tables/FactionBossBoost_generated.h"

FLAT_TABLE(0, FactionBossBoostDataManager, "db_FactionBossBoost.bin", FactionBossBoostFlatBuffer, ID)

void FactionBossBoostData::Populate(const FactionBossBoostFlatBufferDataRaw& raw)
{
    BoostIDs = ListOf(raw.A0());
    Icon = View(raw.A1());
}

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
