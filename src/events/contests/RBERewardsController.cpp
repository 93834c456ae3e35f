#include "events/contests/RBERewardsController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "engine/ui/Text.h"
#include "events/contests/ContestRow.h"
#include "events/contests/MilestoneOffers.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBELeaderboard.h"
#include "events/contests/RBELeaderboardData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEMilestoneController_R44.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEUser.h"
#include "events/SeasonEvents.h"
#include "items/tiles/RankRewardList.h"
#include "store/vip/SubVipPromotionBarController_r25.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

static constexpr const char* kScreen = "frontEnd_rbe_rewards";

static std::string GetTitle() { return "!!CONTEST_PRIZES"; }
static const ScreenFacts s_facts(kScreen, {.menus = {MenuType::RBEEvent_Rewards}, .title = &GetTitle});

DESCRIBE(RBERewardsController)
{
    TEMPLATE("Prefabs/frontEnd_rbe_rewards");
    FIELDS(title, tabManager, milestones, ranks)
    OPTIONAL_FIELDS(bottomBanner, vipBar)
    OPERATIONS(OnTabSelected)
}

void RBERewardsController::Open(const Ptr<RBEEventData>& event, RBEPanelMode mode)
{
    UIManager::Instance()->QueuePush(kScreen, New<ScreenInfo>(ScreenInfo{{"Event", event}, {"PanelMode", mode}}));
}

void RBERewardsController::Setup()
{
    constexpr int kOrder = 54; // above the other pages of contests
    BottomMenuController::Instance()->SetSortingOrderForNewRBEBottomLogic(&GetObject(), kOrder);
}

void RBERewardsController::OnEnabled() { Follow(this, ICMultiplayerEvent::onRefreshRBEProgress, &RBERewardsController::Refresh); }

Routine RBERewardsController::PushRoutine(Ptr<ScreenInfo> info)
{
    mEvent = info ? info->TryGet<Ptr<RBEEventData>>("Event") : nullptr;
    m_mode = info ? info->TryGet<RBEPanelMode>("PanelMode") : RBEPanelMode::Milestone;
    const int vipLevel = mEvent ? mEvent->VipReq : 0;
    Switch(bottomBanner, vipLevel > 0 && !PlayerInfoScript::Player().HasFunction(vipLevel));
    if (vipBar && vipLevel > 0) vipBar->Populate(vipLevel);
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideBottomMenuButtons(); // the offer lies there
    tabManager->SetDefaultOnTab(int(m_mode));
    Show(/*keepPos*/ false);
    co_await UIScreen::PushRoutine(info);
    if (!mEvent) StartRoutine(CloseWhenOnTop(this));
}

void RBERewardsController::OnTabSelected(int mode)
{
    m_mode = RBEPanelMode(mode);
    Show(/*keepPos*/ false);
}

void RBERewardsController::Show(bool keepPos)
{
    const bool isRanks = m_mode == RBEPanelMode::Leaderboard;
    Write(title, ZQXLocalization::Get(isRanks ? "!!RBE_LEADERBOARD_REWARD_SECTION_TITLE" : "!!RBE_MILESTONE_REWARD_SECTION_TITLE"));
    Switch(ranks, isRanks);
    Switch(milestones, !isRanks);
    const Ptr<RBEUser> user = mEvent ? RBEManager::Instance()->GetRBEUser(mEvent->ID) : nullptr;
    if (!isRanks) ShowMilestones(user, keepPos);
    else ShowRanks(user ? *user : RBEUser());
}

// The progress may know no rank yet where the ranking has one.
static int RankOf(const RBEUser& user)
{
    const Ptr<RBELeaderboard> board = RBEManager::Instance()->lastRBELeaderboard;
    if (user.Rank != 0 || !board || board->EventID != user.EventID) return user.Rank;
    const Ptr<RBEEntry> own = board->Find(PlayerInfoScript::Player().Name);
    return own ? own->Rank : 0;
}

void RBERewardsController::ShowRanks(const RBEUser& user)
{
    List<RankRewards> ranges;
    if (user.LeaderboardReward)
        for (const Ptr<RBELeaderboardEntry>& range : user.LeaderboardReward->LeaderboardEntries)
            ranges.Add({range->LeaderboardMin, range->LeaderboardMax, range->RewardEntries()});
    StableSort(ranges, [](const RankRewards& a, const RankRewards& b) { return a.min < b.min; });
    ranks->Show(ranges, RankOf(user));
}

// One claim brings all that are reached.
static void ClaimAllOf(const Ptr<RBEUser>& user)
{
    const auto done = [event = user->EventID, claimed = user->ClaimableMilestones](bool success, const Value&) {
        if (success) OfferForMilestones(claimed);
        RBEManager::Instance()->presented.SaveRBEProgressionToPlayerPref(event);
    };
    user->R44ClaimMilestoneReward(done);
}

static std::string TitleOf(const RBEMilestoneEntry& milestone, bool isNext, bool isClaimable)
{
    if (milestone.IsChaseMileStone()) return ZQXLocalization::Get("!!R42_CHASE_MILESTONE_NAME");
    if (isNext) return ZQXLocalization::Get(isClaimable ? "!!PVP_CURRENT_AWARD" : "!!PVP_NEXT_AWARD");
    return ZQXLocalization::Get("!!PVP_AWARD") + " " + std::to_string(milestone.MilestoneIndex);
}

// The one that can be claimed next, or else the one that comes next, is in view.
void RBERewardsController::ShowMilestones(const Ptr<RBEUser>& user, bool keepPos)
{
    List<Ptr<ScrollerDataBase>> rows;
    Ptr<ScrollerDataBase> next;
    const Ptr<RBEMilestoneEntry> claimable = user ? user->GetNextClaimable() : nullptr;
    for (const Ptr<RBEMilestoneEntry>& milestone : user ? user->GetMileStoneEntries() : List<Ptr<RBEMilestoneEntry>>()) {
        const bool isReached = milestone->MilestonePoint <= user->Score, isClaimable = user->ClaimableMilestones.Contains(milestone);
        const bool isNext = claimable ? milestone == claimable : !next && !isReached;
        const RBEMilestoneRewardRow_R44::State state{
            isReached, isClaimable, isReached ? 1.0f : 0.0f, TitleOf(*milestone, isNext, isClaimable)};
        const auto fill = [milestone, event = mEvent, state, user](SceneObject& cell) {
            if (const auto row = cell.GetComponent<RBEMilestoneRewardRow_R44>())
                row->Populate(milestone, event, state, [user] { ClaimAllOf(user); });
        };
        rows.Insert(0, New<ContestRow>("ufe_rbe_milestone_reward_row", fill));
        if (isNext) next = rows[0];
    }
    milestones->SetData(rows);
    milestones->Reset(keepPos);
    if (next && !keepPos) milestones->CenteringCell(next);
}
