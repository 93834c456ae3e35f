#pragma once
#include "battle/rules/BoostQuery.h"
#include "core/Singleton.h"
#include "data/DataManager.h"

struct FactionBossBoostFlatBufferDataRaw;

// The boosts that a rank against the boss earns a faction for its feuds.
class FactionBossBoostData {
public:
    std::string ID, Icon;
    List<std::string> BoostIDs;
    void Populate(const FactionBossBoostFlatBufferDataRaw& raw);
};
class FactionBossBoostDataManager : public DataManager<FactionBossBoostData> {
    BINARY_TABLE_MANAGER(FactionBossBoostDataManager)
};

// Where factions stand against the boss, and what that brings.
class FBLeaderboardManager_R55 : public Singleton<FBLeaderboardManager_R55> {
    COMPONENT(FBLeaderboardManager_R55, Singleton<FBLeaderboardManager_R55>)
public:
    void PopulateFactionFeudRewardBoost(std::string_view boostSetID);
    BuffList GetFactionBossBuffData() const;

    List<std::string> factionFeudBoostRewardIDs;
};
