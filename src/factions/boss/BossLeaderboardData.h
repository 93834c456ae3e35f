#pragma once
#include "data/DataManager.h"

struct BossLeaderboardFlatBufferDataRaw;

// What the ranks from MinRank to MaxRank of the boss's leaderboard bring a faction.
class BossLeaderboardData {
public:
    std::string ID;
    int MinRank = 0, MaxRank = 0;
    List<std::string> Rewards;     // "item:amount"
    std::string FactionWarBoostID; // of FactionBossBoostData; empty: none
    void Populate(const BossLeaderboardFlatBufferDataRaw& raw);
};
class BossLeaderboardDataManager : public DataManager<BossLeaderboardData> {
    BINARY_TABLE_MANAGER(BossLeaderboardDataManager)
};
