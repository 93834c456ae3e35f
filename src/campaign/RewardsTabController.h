#pragma once
#include "campaign/Chapter_R46.h"
#include "items/tiles/RankRewardList.h"

// What the ranks of a chapter's ranking earn, and where the player stands.
class RewardsTabController : public RankRewardList {
    COMPONENT(RewardsTabController, RankRewardList)
public:
    void Populate(const List<PVELeaderboardRewardItem>& rewards, int rank); // -1: the player has none
};

class LeaderboardRewardRowR46 : public RankRewardRow {
    COMPONENT(LeaderboardRewardRowR46, RankRewardRow)
};
