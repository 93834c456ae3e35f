#include "items/AsReceived.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "items/RewardEntry.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

Ptr<RewardEntry> AsReceived(const Ptr<RewardEntry>& reward)
{
    const Ptr<WrestlerData> recruit = reward ? reward->GetRecruit() : nullptr;
    if (!recruit || !recruit->SSGroup() || !PlayerInfoScript::HasInstance()) return reward;
    const PosterUsageType usage = reward->ItemRewarded->PosterUsage; // None: it has not been given yet, or nobody has told
    if (usage == PosterUsageType::New || usage == PosterUsageType::Fuse) return reward;
    if (reward->ConvertedToItem) return reward->ConvertSSPosterRewardToShardReward(reward->ConvertedToItem->Amount);
    const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestlerFromGroupId(recruit->GroupID());
    const PosterData& poster = *reward->ItemRewarded->Poster;
    const int shards = poster.TrainingPoint() * std::max(reward->Amount, 1);
    return owned && !owned->CanFuse(poster) && shards > 0 ? reward->ConvertSSPosterRewardToShardReward(shards) : reward;
}

int64_t AmountReceived(const RewardEntry& reward)
{
    const int each = reward.IsTPPoster() ? reward.ItemRewarded->Poster->TrainingPoint() : 1;
    return int64_t(reward.Amount) * std::max(each, 1);
}
