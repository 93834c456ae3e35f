#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

#include <string>

class RewardEntry;

// One report about a battle: each reward has its own, and the end of the battle has one without.
struct BattleDataTrack {
    bool isVictory = false;
    int stars = 0, lootGems = 0;
    int64_t warScore = 0;
    Value scoreBreakdown;
    std::string fightCardTransactionID;
    Ptr<RewardEntry> reward;
    std::string rewardType, mvpTitle;
    List<Ptr<RewardEntry>> mentorRewards;
};
