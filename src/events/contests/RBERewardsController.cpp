#include "events/contests/RBERewardsController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/ui/Text.h"
#include "events/contests/ContestRow.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBELeaderboardData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEMilestoneController_R44.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEUser.h"
#include "items/tiles/RankRewardList.h"
#include "store/vip/SubVipPromotionBarController_r25.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"

static std::string GetTitle() { return "!!HOME_TAB_CONTESTS"; }
static const ScreenFacts s_facts("frontEnd_rbe_rewards", {.menus = {MenuType::RBEEvent_Rewards}, .title = &GetTitle});

DESCRIBE(RBERewardsController)
{
    TEMPLATE("Prefabs/frontEnd_rbe_rewards");
    FIELDS(title, milestones, ranks)
    OPTIONAL_FIELDS(bottomBanner, vipBar)
}

Routine RBERewardsController::PushRoutine(Ptr<ScreenInfo> info)
{
    mEvent = info ? info->TryGet<Ptr<RBEEventData>>("Event") : nullptr;
    const bool isRanks = info && info->TryGet<RBEPanelMode>("PanelMode") == RBEPanelMode::Leaderboard;
    Write(title, ZQXLocalization::Get(isRanks ? "!!RBE_LEADERBOARD_REWARD_SECTION_TITLE" : "!!RBE_MILESTONE_REWARD_SECTION_TITLE"));
    Switch(bottomBanner, mEvent && mEvent->VipReq > 0 && !PlayerInfoScript::Player().HasFunction(mEvent->VipReq));
    if (vipBar && mEvent && mEvent->VipReq > 0) vipBar->Populate(mEvent->VipReq);
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideBottomMenuButtons(); // the offer lies there
    Switch(ranks, isRanks);
    Switch(milestones, !isRanks);
    if (isRanks) ShowRanks();
    else ShowMilestones();
    return UIScreen::PushRoutine(std::move(info));
}

void RBERewardsController::ShowRanks()
{
    const Ptr<RBEUser> user = mEvent ? RBEManager::Instance()->GetRBEUser(mEvent->ID) : nullptr;
    List<RankRewards> ranges;
    if (user && user->LeaderboardReward)
        for (const Ptr<RBELeaderboardEntry>& range : user->LeaderboardReward->LeaderboardEntries)
            ranges.Add({range->LeaderboardMin, range->LeaderboardMax, range->RewardEntries()});
    StableSort(ranges, [](const RankRewards& a, const RankRewards& b) { return a.min < b.min; });
    ranks->Show(ranges, user ? user->Rank : 0);
}

// The one that can be claimed next, or else the one that comes next, is in view.
void RBERewardsController::ShowMilestones()
{
    const Ptr<RBEUser> user = mEvent ? RBEManager::Instance()->GetRBEUser(mEvent->ID) : nullptr;
    List<Ptr<ScrollerDataBase>> rows;
    Ptr<ScrollerDataBase> next;
    if (user) {
        const Ptr<RBEMilestoneEntry> claimable = user->GetNextClaimable();
        for (const Ptr<RBEMilestoneEntry>& milestone : user->GetMileStoneEntries()) {
            const RBEMilestoneRewardRow_R44::State state{
                milestone->MilestonePoint <= user->Score, user->ClaimableMilestones.Contains(milestone)};
            const auto fill = [milestone, event = mEvent, state, user](SceneObject& cell) {
                const auto claim = [user] { user->R44ClaimMilestoneReward(nullptr, ""); };
                if (const auto row = cell.GetComponent<RBEMilestoneRewardRow_R44>()) row->Populate(milestone, event, state, claim);
            };
            rows.Insert(0, New<ContestRow>("ufe_rbe_milestone_reward_row", fill));
            if (claimable ? milestone == claimable : !next && milestone->MilestonePoint > user->Score) next = rows[0];
        }
    }
    milestones->SetData(rows);
    milestones->Reset();
    if (next) milestones->CenteringCell(next);
}
