#pragma once
#include "battle/rules/BoostQuery.h"
#include "core/Singleton.h"

// Where factions stand against the boss, and what that brings.
class FBLeaderboardManager_R55 : public Singleton<FBLeaderboardManager_R55> {
    COMPONENT(FBLeaderboardManager_R55, Singleton<FBLeaderboardManager_R55>)
public:
    void PopulateFactionFeudRewardBoost(std::string_view boostSetID);
    BuffList GetFactionBossBuffData() const;

    List<std::string> factionFeudBoostRewardIDs;
};
