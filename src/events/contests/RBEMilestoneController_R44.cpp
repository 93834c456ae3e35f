/*
 * Shows the milestones of one contest as a scrolling track and lets the player claim what is due.
 * The screen takes the contest from the pushed info, looks up the player's progress in RBEManager
 * and builds one list: a head row, then a row per milestone, each with a function that fills its
 * cell. A tap on a claimable row runs the callback that the screen gave it, which leads back to
 * ClaimMilestoneReward. When the claim is answered, or progress is refreshed, the list is built
 * again with its position kept.
 */
#include "events/contests/RBEMilestoneController_R44.h"

#include "app/home/BottomMenuController.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/contests/ContestPictures.h"
#include "events/contests/ContestRow.h"
#include "events/contests/MilestoneOffers.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEEventTile_R44.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEUser.h"
#include "events/SeasonEvents.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/PlaySound.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(RBEMilestoneController_R44)
{
    TEMPLATE("Prefabs/frontEnd_rbe_event_milestone_r44");
    FIELDS(mMultiScroller, claimAllButton, claimAllLabel)
    OPTIONAL_FIELDS(claimSound)
    BUTTONS(OnClickClaimAll)
}
DESCRIBE(UIRBEMilestoneStaticRow_R44) { FIELDS(eventTile, currencyIcon, reachedLabel, pointsLabel) }
DESCRIBE(RBEMilestoneRewardRow_R44)
{
    FIELDS(rewardTile, rewardImage, stone, pointsText, amountLabel, claimedSection, claimableBackground, claimEffect, stoneReached,
        stoneAhead, pointsReached, pointsAhead)
    OPTIONAL_FIELDS(highlightBackground, walked)
    BUTTONS(OnClick, OnClickPoints)
}

static std::string GetTitle() { return "!!CONTEST_MILESTONES"; }
static const ScreenFacts s_facts("frontEnd_rbe_event_milestone_r44", {.title = &GetTitle});

void RBEMilestoneController_R44::Setup()
{
    constexpr int kOrder = 54;
    BottomMenuController::Instance()->SetSortingOrderForNewRBEBottomLogic(&GetObject(), kOrder);
}

void RBEMilestoneController_R44::OnEnabled()
{
    // Refresh works out all rows from the current record and adds nothing to the old ones, so this
    // event and an answered claim may each call it.
    Follow(this, ICMultiplayerEvent::onRefreshRBEProgress, &RBEMilestoneController_R44::Refresh);
}

Routine RBEMilestoneController_R44::PushRoutine(Ptr<ScreenInfo> info)
{
    rbeEvent = info ? info->TryGet<Ptr<RBEEventData>>("Event") : nullptr;
    // Filled before the base push, from the top of the list. Without info or its "Event" there is
    // no user, and the list stays empty.
    Populate(/*keepPos*/ false);
    co_await UIScreen::PushRoutine(info);
    if (!user) StartRoutine(CloseWhenOnTop(this)); // no milestones without progress
}

void RBEMilestoneController_R44::Populate(bool keepPos)
{
    // Looked up anew on each pass, since the manager can put another record in place of the one
    // held here.
    user = rbeEvent ? RBEManager::Instance()->GetRBEUser(rbeEvent->ID) : nullptr;
    List<Ptr<ScrollerDataBase>> rows;
    if (user) {
        rows.Add(New<ContestRow>("ufe_rbe_milestone_static_row", [event = rbeEvent, progress = user](SceneObject& cell) {
            if (const auto row = cell.GetComponent<UIRBEMilestoneStaticRow_R44>()) row->Populate(event, *progress);
        }));
        const List<Ptr<RBEMilestoneEntry>> milestones = user->GetMileStoneEntries();
        for (int i = 0; i < milestones.Count(); ++i) {
            const Ptr<RBEMilestoneEntry>& milestone = milestones[size_t(i)];
            // Reached includes the exact number: a milestone at 200 counts with a Score of 200.
            // The row takes reached but not claimable to mean that it has been claimed.
            const RBEMilestoneRewardRow_R44::State state{milestone->MilestonePoint <= user->Score,
                user->ClaimableMilestones.Contains(milestone), RBEMilestoneRewardRow_R44::WalkedAlong(i, *user),
                milestone->IsChaseMileStone() ? ZQXLocalization::Get("!!R42_CHASE_MILESTONE_NAME") : ""};
            rows.Add(
                New<ContestRow>("ufe_rbe_milestone_reward_row", [self = Ref(this), milestone, event = rbeEvent, state](SceneObject& cell) {
                    // The row may still hold this when the screen is gone, so the screen is
                    // checked before the call.
                    const auto claim = [self, milestone] {
                        if (self) self->ClaimMilestoneReward({milestone});
                    };
                    if (const auto row = cell.GetComponent<RBEMilestoneRewardRow_R44>()) row->Populate(milestone, event, state, claim);
                }));
        }
    }
    mMultiScroller->SetData(rows);
    mMultiScroller->Reset(keepPos);
    const int claimable = user ? user->ClaimableMilestones.Count() : 0;
    // A lone claimable milestone is claimed on its own row; this button appears from two on.
    Switch(claimAllButton, claimable > 1);
    Write(claimAllLabel, ZQXLocalization::Fill("!!R44_MILESTONE_CLAIMALL", claimable));
}

void RBEMilestoneController_R44::ClaimMilestoneReward(const List<Ptr<RBEMilestoneEntry>>& milestones)
{
    if (!user || milestones.empty()) return;
    PlaySound(claimSound);
    // Keeps its own copy of the list, as the caller's may be gone when the answer comes. The offer
    // is made even if the screen has closed by then. The refresh needs the screen, and runs after
    // a failure too.
    const auto done = [self = Ref(this), milestones](bool success, const Value&) {
        if (success) OfferForMilestones(milestones);
        if (self) self->Refresh();
    };
    // Only a single milestone is named, by its MilestoneNumID, so number 12 is passed as "12".
    // With several, the list itself serves just for the offers.
    user->R44ClaimMilestoneReward(done, milestones.size() == 1 ? std::to_string(milestones[0]->MilestoneNumID) : "");
}

void RBEMilestoneController_R44::OnClickClaimAll()
{
    // With nothing to claim the list is empty, and ClaimMilestoneReward returns before the sound.
    if (user) ClaimMilestoneReward(List<Ptr<RBEMilestoneEntry>>(user->ClaimableMilestones));
}

// ---- Above the track

void UIRBEMilestoneStaticRow_R44::Populate(const Ptr<RBEEventData>& event, const RBEUser& progress)
{
    eventTile->Populate(event, nullptr, {.onlyShowBaseInfo = true});
    event->LoadRBECurrencyID(currencyIcon);
    Write(pointsLabel, ZQXLocalization::GetFormattedNumber(progress.Score));
    Write(reachedLabel, ZQXLocalization::Fill("!!R44_MILESTONE_HEADER", progress.CurrentMilestoneIndex(), progress.MilestoneCount()));
}

// ---- A milestone

// Each stands in the middle of its row, so the way to the first is half as long.
float RBEMilestoneRewardRow_R44::WalkedAlong(int row, const RBEUser& progress)
{
    // With 4 milestones and a progress of 0.625, way is 2.5, halfway from the second to the third.
    // Less the half row at the top that makes 2.0, so rows 0 and 1 are full and row 2 is
    // untouched. A way of 0.5 gives 0.25, a quarter of the first row. Both formulas give 0.5 at a
    // way of 1, so the road does not jump there. Once all are reached nothing is taken off, and
    // the last row fills to its end.
    const int count = progress.MilestoneCount();
    const float way = progress.currentProgress() * float(count);
    const float rows = way < 1 ? way / 2 : progress.CurrentMilestoneIndex() < count ? way - 0.5f : way;
    return std::clamp(rows - float(row), 0.0f, 1.0f);
}

void RBEMilestoneRewardRow_R44::Populate(
    const Ptr<RBEMilestoneEntry>& milestone, const Ptr<RBEEventData>& event, State state, Callback<> claim)
{
    msEntry = milestone;
    m_currencyID = event->CurrencyID;
    m_state = state;
    m_claim = std::move(claim);
    Write(pointsText, ZQXLocalization::GetFormattedNumber(milestone->MilestonePoint));
    stone->SetColor(state.isReached ? stoneReached : stoneAhead);
    pointsText->SetColor(state.isReached ? pointsReached : pointsAhead);
    Switch(walked, state.walked > 0);
    // Hangs from the top edge: 0.25 walked gives anchors from 0.75 to 1, the upper quarter of the
    // row.
    if (walked) walked->SetAnchors({0, 1 - state.walked}, {1, 1});
    Switch(claimableBackground, state.isClaimable);
    Switch(claimEffect, state.isClaimable);
    Switch(claimedSection, state.isReached && !state.isClaimable);
    Switch(highlightBackground, !milestone->HighlightType.empty());
    milestone->LoadMilestoneHighlightBackgroundToImage(highlightBackground);
    ShowRewards(*event);
}

void RBEMilestoneRewardRow_R44::ShowRewards(const RBEEventData& event)
{
    const List<Ptr<RewardEntry>>& rewards = msEntry->RewardEntries();
    const bool isOne = rewards.size() == 1;
    const std::string title = m_state.title.empty() ? "" : "<color=@amber>" + m_state.title + "</color>\n";
    // Without rewards both the tile and the picture are off, and the label tells a count of 0.
    Switch(rewardTile, isOne);
    Switch(rewardImage, rewards.size() > 1);
    if (isOne) {
        rewardTile->Populate(rewards[0], {.rootScale = 0.75f});
        Write(amountLabel, title + rewards[0]->GetItemName());
        return;
    }
    Write(amountLabel, title + ZQXLocalization::Fill("!!CONTEST_REWARDS", rewards.Count()));
    // Remembered before the first load can replace it, so that the same cell can go back to it
    // when it is filled again for another milestone.
    if (!m_chest) m_chest = rewardImage->GetSprite();
    using ContestPictures::Load;
    // The milestone's own picture comes first, then the one of the contest, then the template's.
    if (!Load(msEntry->MilestoneODL, rewardImage) && !Load(event.MilestoneChestODL, rewardImage)) rewardImage->SetSprite(m_chest);
}

void RBEMilestoneRewardRow_R44::OnClickPoints()
{
    // The tile is used only for its way of showing details, even while it is switched off; the
    // amount of 1 makes a reward out of the currency.
    if (CurrencyDataManager::Instance().ContainsKey(m_currencyID)) rewardTile->OnClickDefault(New<RewardEntry>(m_currencyID, 1));
}

void RBEMilestoneRewardRow_R44::OnClick()
{
    if (m_state.isClaimable) {
        // Called through a copy, because a claim can lead to a refresh that fills this row again
        // and overwrites m_claim while it is still running.
        const Callback<> claim = m_claim;
        return claim();
    }
    const List<Ptr<RewardEntry>>& rewards = msEntry->RewardEntries();
    if (rewards.size() == 1) return rewardTile->OnClickDefault(rewards[0]);
    if (rewards.empty()) return;
    UIManager::Instance()->QueuePush("ufe_view_reward_popup",
        New<ScreenInfo>(ScreenInfo{{"title", ZQXLocalization::Get("!!R44_MILESTONE_PREVIEW_TITLE")},
            {"desc", ZQXLocalization::Get("!!R44_MILESTONE_PREVIEW_DESCRIPT")}, {"rewards", rewards}}),
        /*showOnTop*/ true);
}
