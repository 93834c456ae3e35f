#include "app/profile/RankupRewardNoticeNode.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRankupController.h"
#include "app/profile/PlayerRankupControllerLoader.h"
#include "app/profile/PlayerReports.h"
#include "campaign/PlayerRankRewardsData.h"
#include "core/TFUtils.h"
#include "items/RewardEntry.h"

void RankupRewardNoticeNode::CreateRankupRewardNotice(int rank, float wait)
{
    auto notice = New<RankupRewardNoticeNode>();
    notice->ID = std::to_string(rank);
    notice->Rank = rank;
    notice->WaitSec = wait;
    PlayerInfoScript::Player().AddNotice(notice);
}

void RankupRewardNoticeNode::PopulateAndStart()
{
    const Ptr<PlayerRankRewardsData> row = PlayerRankRewardsDataManager::Instance().GetRewardData(Rank);
    const Ref<PlayerRankupControllerLoader>& loader = PlayerRankupControllerLoader::Instance();
    const Ref<PlayerRankupController> panel = row && loader ? loader->GetController() : nullptr;
    if (!panel) return GiveReward(); // there is nothing to show
    Active = true;
    panel->ShowReward(Self(this), row);
    const Ptr<LKAnalyticsTransaction> why = LKAnalyticsTransaction::Make("rewards", "player_profile_level_up");
    for (const Ptr<RewardEntry>& reward : row->Rewards()) LKAnalyticsManager::TrackLevelUpEvent(Rank, reward->itemID, reward->Amount, why);
}

void RankupRewardNoticeNode::GiveReward()
{
    PlayerInfoScript::Player().RemoveNotice(Self(this));
    PlayerInfoScript::Instance()->SaveLK();
    Active = false;
}

void RankupRewardNoticeNode::Deserialize(const Value& record) { Rank = TFUtils::LoadInt(record, "RankupReward_Level", 0); }
