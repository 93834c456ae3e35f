#pragma once
#include "campaign/RewardTexts.h"
#include "data/DataManager.h"

// What a feud's leaderboard brings to the factions of one band of ranks. The band ends before the next tier's; the last one has no end.
struct FactionFeudLeaderboardTierData {
    int MinimumRank = 0;
    std::string TrophyID;
    List<Ptr<RewardEntry>> SeasonEndRewards() const { return GenerateRewards(rewards); }

    RewardTexts rewards;
};

class FactionFeudLeaderboardData {
public:
    const FactionFeudLeaderboardTierData* GetTier(int rank) const; // none for a rank that wins nothing

    std::string ID, gate;
    List<FactionFeudLeaderboardTierData> Tiers; // the best first
};

class FactionFeudLeaderboardDataManager : public DataManager<FactionFeudLeaderboardData> {
    BINARY_TABLE_MANAGER(FactionFeudLeaderboardDataManager)
};
