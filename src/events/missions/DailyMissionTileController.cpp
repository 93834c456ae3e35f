#include "events/missions/DailyMissionTileController.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostController.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "events/missions/DailyMissionMainController.h"
#include "events/missions/MissionData.h"
#include "events/missions/MissionInfo.h"
#include "events/missions/MissionManager.h"
#include "events/missions/MissionRewardTile.h"
#include "items/tiles/ItemManager.h"
#include "pvp/club/FightClubController.h"
#include "social/DeepLinkManager.h"
#include "store/screen/StorePackOfferPopup.h"
#include "superstars/model/WrestlerItem.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/Tell.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

using Tile = DailyMissionTileController;
using enum DailyMissionTileController::DailyMissionTileState;

DESCRIBE(DailyMissionTileController)
{
    FIELDS(missionTitle, missionDesc, progress, unlockText, buttonGo, buttonClaim, rewardSpawnPoint, claimedImage, fadeUI)
    OPTIONAL_FIELDS(claimEffect, claimTween, ClaimSound, progressBar, buttonSwap, buttonRush, rushCost, limit, limitText)
    BUTTONS(OnClickClaim, OnClickGo, OnClickSwap, OnClickRush)
}

Tile::DailyMissionTileState Tile::StateOf(const MissionInfo& mission)
{
    if (mission.Claimed) return CLAIMED;
    if (mission.Locked) return PlayerInfoScript::Player().GetPlayerRank() < mission.Data->LvlRequire ? LOCKED_BY_LEVEL : AVAILABLE_ON_RESET;
    if (!mission.CanClaim && int64_t(mission.DumpTimer) > TFUtils::EpochTime()) return TIMEOUT;
    return mission.CanClaim ? COMPLETED : PROGRESS;
}

void Tile::Populate(const Ptr<MissionInfo>& mission)
{
    const bool isNew = !m_Mission || m_Mission->ID != mission->ID; // otherwise its reward stays as it is
    if (isNew) Empty(rewardSpawnPoint);
    m_Mission = mission;
    Write(missionTitle, mission->Data->Title());
    Write(missionDesc, mission->Data->Description());
    Write(progress, Grouped(std::min(mission->Progress, mission->Target)) + "/" + Grouped(mission->Target));
    if (progressBar)
        progressBar->SetNormalizedValue(std::clamp(float(mission->Progress) / float(std::max(mission->Target, 1)), 0.0f, 1.0f));
    if (isNew && mission->rewardEntry)
        ItemManager::Instance()->PopulateRewardForDailyMission(
            rewardSpawnPoint, mission->rewardEntry, /*isDailyMissionAll=*/false, {.posterMode = PosterTileMode::PostMatch});
    ShowState(StateOf(*mission));
}

void Tile::ShowState(DailyMissionTileState state)
{
    m_CurrState = state;
    const bool isLocked = state == LOCKED_BY_LEVEL || state == AVAILABLE_ON_RESET || state == TIMEOUT;
    Switch(buttonGo, state == PROGRESS && !m_Mission->Data->MissionDeepLink.empty());
    Switch(buttonSwap, state == PROGRESS && !m_Mission->IsLimitedTime && !m_Mission->Data->IsBase());
    Switch(buttonRush, state == TIMEOUT && m_Mission->SpeedupCost > 0);
    Switch(limit, state == PROGRESS && m_Mission->IsLimitedTime);
    Write(rushCost, Grouped(m_Mission->SpeedupCost));
    Switch(buttonClaim, state == COMPLETED);
    Switch(claimEffect, state == COMPLETED);
    Switch(claimTween, false);
    Switch(claimedImage, state == CLAIMED);
    Switch(fadeUI, state == CLAIMED || isLocked);
    Switch(unlockText, isLocked);
    if (state == LOCKED_BY_LEVEL) Write(unlockText, ZQXLocalization::Fill("!!DAILY_MISSION_LOCKED", m_Mission->Data->LvlRequire));
    if (state == AVAILABLE_ON_RESET) Write(unlockText, ZQXLocalization::Get("!!DAILY_MISSION_UNAVAILABLE"));
    UpdateWait();
}

void Tile::UpdateWait()
{
    const auto until = [](uint32_t time) { return int64_t(time) - TFUtils::EpochTime(); };
    if (m_CurrState == PROGRESS && m_Mission->IsLimitedTime)
        Write(limitText, PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(until(m_Mission->TimeLimit), 0)));
    if (m_CurrState != TIMEOUT) return;
    const int64_t left = until(m_Mission->DumpTimer);
    if (left <= 0) return ShowState(PROGRESS);
    Write(unlockText, PlayerInfoScript::BuildSeasonDaysString(left));
}

bool Tile::IsOver() const
{
    return m_CurrState == PROGRESS && m_Mission->IsLimitedTime && int64_t(m_Mission->TimeLimit) <= TFUtils::EpochTime();
}

// ---- Claiming

void Tile::OnClickClaim()
{
    if (m_IsWaitingForServerCallback || m_CurrState != COMPLETED) return;
    m_IsWaitingForServerCallback = true;
    MissionManager::Instance()->ClaimMission(
        m_Mission->ID, Bind(this, [](Tile& self, bool success, const Value&) { self.OnAnswer(success); }));
}

// The new list has filled the tile already.
void Tile::OnAnswer(bool success)
{
    m_IsWaitingForServerCallback = false;
    if (!success || m_CurrState != CLAIMED) return;
    PlaySound(ClaimSound);
    Switch(claimTween, true);
    PlayTween(claimTween);
    MissionRewardTile::Collect(rewardSpawnPoint);
}

// ---- Another one in its place. One request at a time; the new list fills the tile.

void Tile::Send(void (MissionManager::*request)(const std::string& id, MessageCallback done))
{
    if (std::exchange(m_IsWaitingForServerCallback, true)) return;
    (*MissionManager::Instance().*request)(m_Mission->ID, Bind(this, [request](Tile& self, bool, const Value&) {
        if (request == &MissionManager::DumpMission) ReadingPause::BeginAtFinger(); // a price comes to where "Go" was
        self.m_IsWaitingForServerCallback = false;
    }));
}

void Tile::OnClickSwap()
{
    if (m_CurrState == PROGRESS) Send(&MissionManager::DumpMission);
}

void Tile::OnClickRush()
{
    if (m_IsWaitingForServerCallback || m_CurrState != TIMEOUT) return;
    const int64_t missing = m_Mission->SpeedupCost - PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency");
    if (missing <= 0) return Send(&MissionManager::RushMission);
    StorePackOfferPopup::ShowCashPackOffer(missing, Bind(this, [](Tile& self) { self.Send(&MissionManager::RushMission); }), nullptr);
}

// ---- The way to it

static bool IsAnybodyHurt()
{
    return PlayerInfoScript::Resources().Wrestlers.Any([](const Ptr<WrestlerItem>& superstar) {
        int current = 0, maximum = 0;
        BoostController::GetWrestlerHealthWithTrainerBuffR15(*superstar, current, maximum, /*viewOnly=*/true);
        return current < maximum;
    });
}

void Tile::OnClickGo()
{
    if (TutorialController::IsFTUEComplete()) {
        // A changed line-up below is not lost without a question.
        if (const Ref<FightClubController> club = FindOnStack<FightClubController>())
            return club->Back(Bind(this, &Tile::OnClickGoProcess), /*isHomeButton=*/false);
        return OnClickGoProcess();
    }
    if (const Ref<DailyMissionMainController> screen = FindOnStack<DailyMissionMainController>()) screen->CloseScreen();
}

void Tile::OnClickGoProcess()
{
    if (m_Mission->ID == "DM_HP" && !IsAnybodyHurt()) return Toast("!!DAILY_MISSION_TOAST_HP_FULL");
    const std::string link = "larkspur://" + m_Mission->Data->MissionDeepLink;
    if (const Ref<DailyMissionMainController> screen = FindOnStack<DailyMissionMainController>()) screen->CloseScreen();
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested(link);
}
