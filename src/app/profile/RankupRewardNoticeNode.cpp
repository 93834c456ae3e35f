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

static constexpr const char* kLastTold = "Last_Told_Rank";

void RankupRewardNoticeNode::CreateRankupRewardNotice(int rank, float wait)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    if (player.GetAccumulatedExperience(kLastTold) >= rank) return;
    player.SetExperience(kLastTold, rank);
    auto notice = New<RankupRewardNoticeNode>();
    notice->ID = std::to_string(rank);
    notice->Rank = rank;
    notice->WaitSec = wait;
    player.AddNotice(notice);
}

void RankupRewardNoticeNode::CatchUp()
{
    LKPlayerData& player = PlayerInfoScript::Player();
    const auto told = int(player.GetAccumulatedExperience(kLastTold)), rank = player.GetPlayerRank();
    for (int missed = told + 1; told > 0 && missed <= rank; ++missed) CreateRankupRewardNotice(missed, 0.5f);
    if (told == rank) return;
    player.SetExperience(kLastTold, rank);
    PlayerInfoScript::Instance()->SaveLK();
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
