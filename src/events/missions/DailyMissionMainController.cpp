#include "events/missions/DailyMissionMainController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "events/missions/DailyMissionTileController.h"
#include "events/missions/MissionMainController.h"
#include "events/missions/MissionManager.h"
#include "events/missions/MissionRewardTile.h"
#include "events/missions/MissionTiles.h"
#include "items/tiles/ItemManager.h"
#include "ui/effects/PaintGrey.h"
#include "ui/PlaySound.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

using Screen_ = DailyMissionMainController;

static const ScreenFacts s_facts(Screen_::kShortName, {.menus = {MenuType::Missions}, .barWhenLeft = TitleBarStays::WhenScreenComes});

DESCRIBE(DailyMissionMainController)
{
    TEMPLATE("Prefabs/frontEnd_daily_mission_main");
    FIELDS(progressBar, progressText, resetTimeText, missionTile, missionListGrid, progressUI, claimUI, claimedUI, rewardSpawnPoint,
        claimButton, grayRewardTextColor, normalRewardTextColor)
    OPTIONAL_FIELDS(claimEffect, claimTween, ClaimSound, bagName, bagImage, bagEffect, empty)
    BUTTONS(OnClickClaim, OnClickBag)
}

void Screen_::OnEnabled()
{
    Follow(this, MissionManager::Instance()->OnRewardUpdate, &Screen_::OnRewardUpdate);
    EverySecond(this, &Screen_::UpdateTime);
}

Routine Screen_::PushRoutine(Ptr<ScreenInfo> info)
{
    isClaiming = false;
    m_asksAgainAt = 0;
    PlayerInfoScript::State().SetFactionFeudBattleMode(false);
    MissionManager::Instance()->GetMissionsNow();
    Refresh();
    return UIScreen::PushRoutine(std::move(info));
}

// The tabs of the home would lie over the last job.
void Screen_::PostPush()
{
    UIScreen::PostPush();
    BottomMenuController& tabs = *BottomMenuController::Instance();
    m_hasHiddenTabs = tabs.mStatus == BottomMenuStatus::Show;
    tabs.HideBottomMenuButtons();
}

Routine Screen_::PopRoutine()
{
    if (std::exchange(m_hasHiddenTabs, false)) BottomMenuController::Instance()->ShowBottomMenuButtons();
    return UIScreen::PopRoutine();
}

void Screen_::Refresh()
{
    if (const Ptr<MissionRewardInfo>& info = MissionManager::Instance()->currentMissionInfo()) OnRewardUpdate(info);
}

void Screen_::OnRewardUpdate(const Ptr<MissionRewardInfo>& info)
{
    if (isClaiming || !info) return;
    Preferences::SetText(MissionManager::DAILY_MISSION_RESET_TIME_KEY, std::to_string(info->resetTime));
    const bool isNew = !missionInfo || missionInfo->ID != info->ID; // otherwise its reward stays as it is
    missionInfo = info;
    m_asksAgainAt = 0;
    UpdateTime();
    progressBar->SetNormalizedValue(info->TotalMission > 0 ? std::clamp(float(info->Progress) / float(info->TotalMission), 0.0f, 1.0f) : 0);
    Write(progressText, Grouped(std::max(info->Progress, 0)) + "/" + Grouped(std::max(info->TotalMission, 0)));
    if (isNew) Empty(rewardSpawnPoint);
    if (isNew && info->RewardEntry)
        ItemManager::Instance()->PopulateRewardForDailyMission(
            rewardSpawnPoint, info->RewardEntry, /*isDailyMissionAll=*/false, {.posterMode = PosterTileMode::PostMatch});
    using enum DailyMissionMainState;
    SetState(info->Claimed ? CLAIMED : info->CanClaim ? COMPLETED : PROGRESS);
    MissionMainController::ShowBagPicture(*info, bagName, bagImage);
    Switch(bagEffect, !info->RewardID.empty() && info->Progress >= info->TotalMission);
    Switch(empty, info->Missions.empty());
    MatchTiles(
        tileCtrls, info->Missions, missionTile, missionListGrid,
        [](DailyMissionTileController& tile, const Ptr<MissionInfo>& mission, bool) { tile.Populate(mission); },
        [](DailyMissionTileController& tile) { DestroySoon(&tile.GetObject()); });
}

void Screen_::SetState(DailyMissionMainState state)
{
    using enum DailyMissionMainState;
    Switch(progressUI, state == PROGRESS);
    Switch(claimUI, state == COMPLETED);
    Switch(claimedUI, state == CLAIMED);
    Switch(claimEffect, state == COMPLETED);
    claimButton->SetInteractable(state == COMPLETED);
    PaintGrey(*rewardSpawnPoint, state == CLAIMED);
    if (const Ref<MissionRewardTile> reward = rewardSpawnPoint->GetComponentBelow<MissionRewardTile>())
        reward->Amount->SetColor(state == CLAIMED ? grayRewardTextColor : normalRewardTextColor);
}

// ---- The end of the day, or of one of them

void Screen_::UpdateTime()
{
    constexpr double kFirst = 5, kAgain = 60; // s
    if (!missionInfo) return;
    for (const Ref<DailyMissionTileController>& tile : tileCtrls)
        if (tile) tile->UpdateWait();
    const int64_t left = int64_t(missionInfo->resetTime) - TFUtils::EpochTime();
    Write(resetTimeText, PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(left, 0)));
    if (left > 0 && !tileCtrls.Any([](const Ref<DailyMissionTileController>& tile) { return tile && tile->IsOver(); })) return;
    if (m_asksAgainAt == 0) m_asksAgainAt = Clock::Real() + kFirst;
    if (Clock::Real() < m_asksAgainAt) return;
    m_asksAgainAt = Clock::Real() + kAgain;
    MissionManager::GetMissions()->Execute();
}

// ---- What all of them pay

void Screen_::OnClickClaim()
{
    if (isClaiming || !missionInfo || !missionInfo->IsClaimable()) return;
    isClaiming = true;
    MissionManager::Instance()->ClaimMissionAll(missionInfo->ID, Bind(this, [](Screen_& self, bool success, const Value&) {
        self.isClaiming = false;
        if (success) {
            PlaySound(self.ClaimSound);
            Switch(self.claimTween, true);
            PlayTween(self.claimTween);
            MissionRewardTile::Collect(self.rewardSpawnPoint); // before it turns grey
        }
        self.Refresh();
    }));
}

void Screen_::OnClickBag()
{
    if (missionInfo)
        MissionMainController::OpenBag(*missionInfo, missionInfo->TotalMission, ZQXLocalization::Get("!!QUEST_REWARD_COMP"), false);
}

// ---- For lessons

Ref<DailyMissionTileController> Screen_::FindTile(const std::string& missionId) const
{
    return tileCtrls.Find([&](const Ref<DailyMissionTileController>& tile) { return tile && tile->mission()->ID == missionId; });
}

Ref<SceneObject> Screen_::GetGoButtonForTutorial(const std::string& missionId) const
{
    const Ref<DailyMissionTileController> tile = FindTile(missionId);
    return tile ? Ref<SceneObject>(&tile->buttonGo->GetObject()) : nullptr;
}

void Screen_::PrevenLockForGoButton(const std::string& missionId)
{
    if (const Ref<SceneObject> button = GetGoButtonForTutorial(missionId)) button->SetTag("PreventLock");
}
