#include "events/league/DailyMissionTabContentController_r42.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/MenuType.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "engine/animation/Tween.h"
#include "engine/render/Sprite.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "events/league/DailyMissionTabScrollerTileCellView.h"
#include "events/league/HubPageContent.h"
#include "events/league/LeagueRequests.h"
#include "events/league/PlayerLeagueData.h"
#include "events/missions/DailyMission.h"
#include "events/missions/DailyMissionData.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "events/SeasonEvents.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "net/RequestBuilder.h"
#include "ui/effects/IconFlight.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(DailyMissionTabContentController_r42)
{
    FIELDS(scroller, pfbDailyMissionTileCellView, rowHeight, timerCountDown, currentDailyMissionPoint, dailyMissionSlider,
        dailyMileStonePointIcon)
    FIELD(listMilestonePoint).Size(5);
    FIELD(listImgMilestonePoint).Size(5);
    FIELD(listObjMilestoneClaimed).Size(5);
    FIELD(listObjRewardGlow).Size(5);
    OPTIONAL_FIELDS(
        tweenReachMilestone, listAnimatorRewardJumping, listVFXMilestoneRewardClaimed, milestoneAhead, milestoneReached, vfxProgressBar)
    BUTTONS(OnCurrencyClicked, OnDailyMissionMilestoneRewardClicked)
}

// ---- Rules

float DailyMissionTabContentController_r42::BarValueOf(int points, const List<int>& thresholds)
{
    constexpr float kStep = 20;
    if (thresholds.empty() || points >= thresholds.back()) return 100;
    size_t last = 0; // the milestone behind which the points lie
    while (last + 2 < thresholds.size() && thresholds[last + 1] <= points) ++last;
    const int from = thresholds[last], way = last + 1 < thresholds.size() ? thresholds[last + 1] - from : from;
    return way > 0 ? std::clamp((float(points - from) / float(way) + float(last + 1)) * kStep, 0.0f, 100.0f) : 0;
}

List<Ptr<DailyMission>> DailyMissionTabContentController_r42::InOrder(const Map<std::string, Ptr<DailyMission>>& missions)
{
    List<Ptr<DailyMission>> completed, begun, claimed;
    for (const auto& [id, mission] : missions) {
        if (mission->state == MissionState::Completed) completed.Insert(0, mission); // the last one on top
        else (mission->state == MissionState::Claimed ? claimed : begun).Add(mission);
    }
    completed.AddAll(begun);
    completed.AddAll(claimed);
    return completed;
}

// ---- Coming and going

void DailyMissionTabContentController_r42::OnEnabled()
{
    using namespace ICMultiplayerEvent;
    Follow(this, onLeagueDataUpdated, &DailyMissionTabContentController_r42::OnLeagueDataUpdated);
    Follow(this, onLeagueDataIsNotUpdated, &DailyMissionTabContentController_r42::OnLeagueDataIsNotUpdated);
    lastMissionPoint = Preferences::GetInt(kLastPoints);
    m_timer.Restart();
}
void DailyMissionTabContentController_r42::OnDisabled()
{
    Preferences::SetInt(kLastPoints, lastMissionPoint);
    isBlockPopulateData = startProgressVFX = false; // what would have ended them has stopped with the page
    delayReloadScroller = 0;
    Switch(vfxProgressBar, false);
}

void DailyMissionTabContentController_r42::OnFrame()
{
    if (playerDailyMissionManager)
        m_timer.OnFrame(playerDailyMissionManager->resetTime,
            {playerDailyMissionManager->LastDMUpdateCalled, playerDailyMissionManager->TotalDMUpdateCalled}, timerCountDown);
}

void DailyMissionTabContentController_r42::OnLeagueDataUpdated()
{
    m_timer.Restart();
    if (!m_populating) m_populating = StartRoutine(PopulateWhenFree());
}
Routine DailyMissionTabContentController_r42::PopulateWhenFree()
{
    co_await Until([this] { return !isBlockPopulateData; });
    Populate();
}

// ---- Showing

const List<int>& DailyMissionTabContentController_r42::Thresholds() const
{
    static const List<int> none;
    return playerDailyMissionManager && playerDailyMissionManager->LeagueRow ? playerDailyMissionManager->LeagueRow->MilestonePoint : none;
}

void DailyMissionTabContentController_r42::Populate()
{
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        badges->SetBadgeState(BadgeGroup::DailyMission, "DailyMissionDailyReset", false);
    playerDailyMissionManager = PlayerInfoScript::League().GetDailyMissionManager();
    lastMissionPoint = std::min(lastMissionPoint, playerDailyMissionManager->MissionPoint); // fewer: it is a new day
    ShowMilestones();
    ShowCurrency(dailyMileStonePointIcon);
    MoveBar();
    if (delayReloadScroller < 0.1f) ReloadList();
    else if (!m_reloading) m_reloading = StartRoutine(ReloadListLater(std::exchange(delayReloadScroller, 0.0f)));
}

void DailyMissionTabContentController_r42::ReloadList()
{
    data = InOrder(playerDailyMissionManager->dictDailyMission);
    data.RemoveIf([](const Ptr<DailyMission>& mission) { return !mission->Form; }); // of a newer version of the game
    scroller->source = this;
    scroller->ReloadInPlace();
}
Routine DailyMissionTabContentController_r42::ReloadListLater(float seconds)
{
    co_await Seconds(seconds);
    ReloadList();
}

Ref<RecyclingCell> DailyMissionTabContentController_r42::GetCellView(RecyclingList& list, int dataIndex, int)
{
    const Ref<DailyMissionTabScrollerTileCellView> cell =
        As<DailyMissionTabScrollerTileCellView>(list.GetCell(pfbDailyMissionTileCellView));
    cell->dailyMissionTabController = this;
    cell->SetData(data[size_t(dataIndex)]);
    return cell;
}

void DailyMissionTabContentController_r42::ShowMilestones()
{
    for (size_t i = 0; i < listMilestonePoint.size(); ++i) {
        const bool exists = i < Thresholds().size();
        listMilestonePoint[i]->GetObject().GetParent()->SetActive(exists);
        if (!exists) continue;
        listMilestonePoint[i]->SetText(Grouped(Thresholds()[i]));
        // One that is reached only now is announced by the bar, when it gets there.
        const bool isReachedBefore = lastMissionPoint >= Thresholds()[i];
        ShowMilestone(i, isReachedBefore, playerDailyMissionManager->IsDailyMilestoneClaimed(int(i)));
    }
}

void DailyMissionTabContentController_r42::ShowMilestone(size_t milestone, bool isReached, bool isClaimed)
{
    static constexpr Color kDone = {0.54f, 0.58f, 0.67f, 1};
    if (milestone < listImgMilestonePoint.size()) {
        const Ref<Image>& picture = listImgMilestonePoint[milestone];
        if (const Ptr<Sprite>& look = isReached && !isClaimed ? milestoneReached : milestoneAhead) picture->SetSprite(look);
        picture->SetColor(isClaimed ? kDone : Color{1, 1, 1, 1});
    }
    if (milestone < listObjMilestoneClaimed.size()) Switch(listObjMilestoneClaimed[milestone], isClaimed);
    if (milestone < listObjRewardGlow.size()) Switch(listObjRewardGlow[milestone], isReached && !isClaimed);
    if (milestone < listAnimatorRewardJumping.size()) PlayWhile(listAnimatorRewardJumping[milestone], isReached && !isClaimed);
}

void DailyMissionTabContentController_r42::ShowCurrency(const Ref<Image>& icon) const
{
    const Ptr<CurrencyData>& points = playerDailyMissionManager->DailyMissionPointCurrency();
    if (icon && points && (!icon->GetSprite() || icon->GetSprite()->GetName() != points->IconTexture)) points->LoadTextureToImage(icon);
}

void DailyMissionTabContentController_r42::OnCurrencyClicked()
{
    ExplainPoints(dailyMileStonePointIcon, playerDailyMissionManager->MissionPoint);
}
void DailyMissionTabContentController_r42::ExplainPoints(const Ref<Image>& icon, int amount) const
{
    if (const Ptr<CurrencyData>& points = playerDailyMissionManager->DailyMissionPointCurrency())
        InventoryModalsScript::ShowGeneric({.picture = icon->GetSprite(),
            .title = points->CurrencyNameUnlocalized(),
            .description = points->Description,
            .amount = amount});
}

void DailyMissionTabContentController_r42::CollectPoints(const Ref<Image>& icon) const { FlyIcons(icon, dailyMileStonePointIcon); }

// ---- The bar

void DailyMissionTabContentController_r42::MoveBar()
{
    constexpr float kUnitsPerSecond = 50, kShortest = 0.5f;
    const int points = playerDailyMissionManager->MissionPoint;
    currentDailyMissionPoint->SetText(Grouped(points));
    dailyMissionSlider->SetLimits(0, 100);
    if (startProgressVFX && lastMissionPoint == points) return; // it is on the way there
    if (startProgressVFX) Tween::Stop(dailyMissionSlider);      // it goes on from where it is
    else dailyMissionSlider->SetValue(BarValueOf(lastMissionPoint, Thresholds()));
    if (lastMissionPoint == points) return;
    lastMissionPoint = points;
    const float target = BarValueOf(points, Thresholds());
    isReached = false;
    startProgressVFX = true;
    Switch(vfxProgressBar, true);
    Tween::Slide(dailyMissionSlider, target, std::max(kShortest, (target - dailyMissionSlider->GetValue()) / kUnitsPerSecond))
        .OnStep(Bind(this, &DailyMissionTabContentController_r42::OnBarMoved))
        .OnEnd(Bind(this, &DailyMissionTabContentController_r42::OnBarArrived));
}

void DailyMissionTabContentController_r42::OnBarMoved() { OnSliderMilestoneValueChanged(dailyMissionSlider->GetValue()); }
void DailyMissionTabContentController_r42::OnBarArrived()
{
    startProgressVFX = false;
    Switch(vfxProgressBar, false);
    ShowMilestones();
}

// Milestones stand at every 20th part of the bar. One is announced when the bar has come there, and again only after it has gone on.
void DailyMissionTabContentController_r42::OnSliderMilestoneValueChanged(float value)
{
    constexpr int kStep = 20, kWithin = 4, kPast = 6;
    if (value < kStep - 2 || !startProgressVFX) return;
    const int place = int(value) % kStep, milestone = int(value) / kStep - 1;
    if (isReached) {
        isReached = place < kPast;
    } else if (place <= kWithin) {
        isReached = true;
        if (playerDailyMissionManager->IsDailyMilestoneClaimed(milestone)) return;
        ShowMilestone(size_t(milestone), true, false);
        if (milestone < tweenReachMilestone.Count()) PlayTween(tweenReachMilestone[size_t(milestone)]);
    }
}

// ---- Claims. Only what the server has accepted is celebrated; after a refusal the league is asked how things are.

void DailyMissionTabContentController_r42::ClaimMission(
    const Ptr<DailyMission>& mission, const Ref<DailyMissionTabScrollerTileCellView>& tile)
{
    isBlockPopulateData = true;
    const std::string id = mission->Form->ID;
    const Ptr<TFServerOp> request = Multiplayer::ClaimDailyMissionR42(id,
        Bind(this, [id, tile](DailyMissionTabContentController_r42& self, bool ok, const Value&) { self.OnMissionClaimed(ok, id, tile); }));
    request->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}

void DailyMissionTabContentController_r42::OnMissionClaimed(
    bool ok, const std::string& mission, const Ref<DailyMissionTabScrollerTileCellView>& tile)
{
    constexpr float kInView = 5, kCelebration = 1;
    if (tile) tile->ClaimDailyMissionCallback(ok, mission);
    if (!IsComponentRunning()) return; // the player has left the page meanwhile
    if (ok) {
        delayReloadScroller = kInView;
        PlaySound("Sounds/Claim");
        if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
            badges->ClaimingRewards(int(MenuType::DailyMissions));
    }
    m_endingClaim.Stop();
    m_endingClaim = StartRoutine(EndClaim(ok ? kCelebration : 0));
}

Routine DailyMissionTabContentController_r42::EndClaim(float seconds)
{
    co_await Seconds(seconds);
    isBlockPopulateData = false;
    scroller->Refresh();
}

void DailyMissionTabContentController_r42::OnDailyMissionMilestoneRewardClicked(int milestone)
{
    if (isClaiming || !playerDailyMissionManager->LeagueRow || milestone >= Thresholds().Count()) return;
    const auto& rewards = playerDailyMissionManager->LeagueRow->DailyMissionMilestoneReward();
    if (!playerDailyMissionManager->IsMilestoneReached(milestone) || playerDailyMissionManager->IsDailyMilestoneClaimed(milestone)) {
        if (milestone < rewards.Count())
            UIToolTipController::Instance()->Show(&listMilestonePoint[size_t(milestone)]->GetObject(),
                {.tailDirection = UIToolTipController::TailDirection::AutoUpDown}, rewards[size_t(milestone)]);
        return;
    }
    isClaiming = isBlockPopulateData = true;
    const Ptr<TFServerOp> request = Multiplayer::ClaimDailyMilestone(milestone,
        Bind(this,
            [milestone](DailyMissionTabContentController_r42& self, bool ok, const Value&) { self.OnMilestoneClaimed(ok, milestone); }));
    request->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}

void DailyMissionTabContentController_r42::OnMilestoneClaimed(bool ok, int milestone)
{
    isClaiming = false;
    if (!IsComponentRunning()) return;
    if (ok) {
        ShowMilestone(size_t(milestone), true, true);
        if (milestone < listVFXMilestoneRewardClaimed.Count()) PlayTween(listVFXMilestoneRewardClaimed[size_t(milestone)]);
        PlaySound("Sounds/Claim");
        const auto& rewards = playerDailyMissionManager->LeagueRow->DailyMissionMilestoneReward();
        List<Ptr<RewardEntry>> entries;
        if (milestone < rewards.Count())
            for (const auto& [item, amount] : rewards[size_t(milestone)]) entries.Add(New<RewardEntry>(item, amount));
        UIManager::Instance()->QueuePush(
            "frontEnd_reward_popup_r42", New<ScreenInfo>(ScreenInfo{{"key_PopupTitle", std::string("!!R42_POPUP_REWARD_TITLE")},
                                             {"key_ButtonLabel", std::string("!!BUTTON_OK")}, {"key_ListRewardEntry", entries}}));
    }
    m_endingClaim.Stop();
    m_endingClaim = StartRoutine(EndClaim(ok ? 1 : 0));
}
