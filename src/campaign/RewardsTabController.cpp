#include "campaign/RewardsTabController.h"

#include "campaign/PVERewards.h"
#include "items/RewardEntry.h"

DESCRIBE(RewardsTabController) {}
DESCRIBE(LeaderboardRewardRowR46) {}

void RewardsTabController::Populate(const List<PVELeaderboardRewardItem>& rewards, int rank)
{
    List<RankRewards> ranges;
    for (const PVELeaderboardRewardItem& range : rewards) ranges.Add({range.Min, range.Max, ParseLeaderboardRewards(range.Reward)});
    Show(ranges, rank);
}
