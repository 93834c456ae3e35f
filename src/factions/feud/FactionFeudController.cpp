#include "factions/feud/FactionFeudController.h"

#include "analytics/RedRingTrackerManager.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Tween.h"
#include "engine/core/HoldFlag.h"
#include "engine/ui/CanvasGroup.h"
#include "factions/feud/FactionFeudBrawlTileScript.h"
#include "factions/feud/FactionFeudChatController.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudModalsScript.h"
#include "factions/feud/FactionFeudOpponentSelectionController.h"
#include "factions/feud/FactionFeudWarAnimsScript.h"
#include "factions/feud/FeudBanner.h"
#include "factions/feud/FeudFront.h"
#include "factions/feud/FeudMessages.h"
#include "factions/feud/FeudTeamInfo.h"
#include "factions/members/AllianceManager.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static std::string GetFeudScreenTitle()
{
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    const Ptr<FactionFeudData> feud = feuds ? feuds->curFactionFeud : nullptr;
    if (!feud || feud->Name.empty()) return "!!NAV_TITLE_FACTION_FEUD";
    return feuds->IsBrawling() ? "!!FF_BRAWL2" : feud->Name;
}
static const ScreenFacts s_feudFacts(
    FactionFeudController::templateName, {.menusOnTop = {{MenuType::RBEEvent}}, .title = &GetFeudScreenTitle});

DESCRIBE(FactionFeudController)
{
    TEMPLATE("Prefabs/frontEnd_factionFeud");
    FIELDS(TopBarRoot, banner, front, brawlTileParent, brawlTilePrefab, page, val_StatsScores, fightButton, val_Fight)
    FIELDS(scoresButton, chatButton, ranksButton, lineUpButton, joinButton, leaveButton, teamInfo)
    OPTIONAL_FIELDS(ffChatController)
    BUTTONS(OnClickGo, OnClickLeave, OnClickMyTeam, OnClickFight, OnClickLeaderboard, OnClickStatsScores, OnClickShowTeamChat)
    BUTTONS(OnClickTeamInfo)
}

using Feuds = FactionFeudManager;

Routine FactionFeudController::PushRoutine(Ptr<ScreenInfo> info)
{
    if (currentDisplayMode == DisplayMode::Unset) {
        currentDisplayMode = DisplayMode::Init;
        if (info) routing = info->TryGet<std::string>("routing");
        Draw();
    }
    co_await UIScreen::PushRoutine(info);
}

void FactionFeudController::PostTween() { m_isStale = m_isReady = true; }

void FactionFeudController::OnEnabled()
{
    Switch(teamInfo, false);
    EverySecond(this, &FactionFeudController::ShowTime);
}

// A feud asks the server more than other screens do. The makers want to know when its players wait too much.
void FactionFeudController::OnCreated()
{
    UIScreen::OnCreated();
    RedRingTrackerManager::FrequencyRegister(templateName, "red-ring-tm-ff-location", 10, 3);
    RedRingTrackerManager::TimeRegister(templateName, "red-ring-tl-ff-location", 15);
}
void FactionFeudController::OnDestroyed()
{
    for (const RedRingTrackerType type : {RedRingTrackerType::Frequency, RedRingTrackerType::Time})
        RedRingTrackerManager::UnRegister(templateName, type);
    UIScreen::OnDestroyed();
}

void FactionFeudController::OnFocus()
{
    UIScreen::OnFocus();
    m_isStale = true;
}

// ---- What is shown

static bool IsBrawl(FactionFeudController::DisplayMode mode)
{
    using enum FactionFeudController::DisplayMode;
    return mode == BrawlingClaimedOpp || mode == BrawlingNoOpp;
}

void FactionFeudController::Draw()
{
    PlayerInfoScript::State().IsLoadingFFHome = false;
    lastKnownState = Feuds::Instance()->curState();
    const DisplayMode before = std::exchange(currentDisplayMode, FindDisplayMode());
    if (m_isReady && IsBrawl(before) != IsBrawl(currentDisplayMode)) StartRoutine(SwitchLayout());
    else ShowParts();
}

Routine FactionFeudController::SwitchLayout()
{
    const HoldFlag busy(m_isBusy);
    co_await Tween::Alpha(page, 0, 0.15f).InRealTime();
    ShowParts();
    if (const Ref<TopMenuTitleBarController>& bar = TopMenuTitleBarController::Instance()) bar->ShowTitleBar(templateName);
    co_await Tween::Alpha(page, 1, 0.2f).InRealTime();
}

void FactionFeudController::ManagedUpdate()
{
    const UIManager& screens = *UIManager::Instance();
    if (!m_isReady || m_isBusy || !screens.IsIdle() || IsClosing()) return;
    if (screens.TopScreen() != Ref<UIScreen>(this)) return CloseWhatLiesAbove();
    m_closing = nullptr;
    if (std::exchange(m_isStale, false)) {
        if (Announce()) return;
        if (FindDisplayMode() == DisplayMode::Ended) { // the last word have the ranks, once the server has them
            if (IsBeingSettled()) m_isStale = true;
            if (m_isStale) return;
            CloseScreen();
            if (AllianceManager::IsInFaction()) Feuds::Instance()->DisplayFactionFeudLeaderboardScreen(); // else he has been shown the door
            return;
        }
        Draw();
    }
    // What the player asked for goes before the rules.
    if (!routing.empty()) Route();
    else if (!std::exchange(m_hasOfferedRules, true)) CheckToDisplayRulePopup();
    else if (IsBrawl(currentDisplayMode)) OfferHealing();
}

// Before his first fight of a brawl, once.
void FactionFeudController::OfferHealing()
{
    const Feuds& feuds = *Feuds::Instance();
    const std::string brawl = feuds.curAllianceMatchup ? feuds.curAllianceMatchup->brawlID : "";
    if (std::exchange(m_offeredHealingIn, brawl) != brawl && feuds.ShouldShowHealthPopup()) ShowHealthPopup();
}

// What belongs to the state before. The store, a chat or an announcement stay.
void FactionFeudController::CloseWhatLiesAbove()
{
    static constexpr std::string_view kParts[] = {"frontEnd_factionfeud_fightcard", FactionFeudOpponentSelectionController::templateName,
        FactionFeudModalsScript::templateName, "frontEnd_heal_modals", "frontEnd_event"};
    if (Feuds::Instance()->curState() == lastKnownState) return;
    const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
    if (!top || top == m_closing || std::ranges::find(kParts, top->m_PrefabShortName) == std::end(kParts)) return;
    m_closing = top;
    top->CloseScreen();
}

bool FactionFeudController::IsBeingSettled()
{
    constexpr int64_t kLongestWait = 12; // s
    const Ptr<FactionFeudData>& feud = Feuds::Instance()->curFactionFeud;
    return feud && !Feuds::Instance()->IsSettled(*feud) && TFUtils::EpochTime() < feud->endTime + kLongestWait;
}

// ---- Announcements, in the order of what has happened

bool FactionFeudController::Announce()
{
    using Anims = FactionFeudWarAnimsScript;
    const Feuds& feuds = *Feuds::Instance();
    const Ptr<FactionFeudMatchup>&last = feuds.prevAllianceMatchup, &present = feuds.curAllianceMatchup;
    const auto isOf = [&](const Ptr<FactionFeudData>& feud) { return feud && last->feudID == feud->ID; };
    if (last && !last->brawlID.empty() && feuds.prevOpponentMatchup && (isOf(feuds.curFactionFeud) || isOf(feuds.prevFactionFeud)) &&
        !feuds.HasSeenBrawlEndBrawlAnim(last->brawlID))
        return Anims::Show(Anims::WarAnimModes::END_OF_BRAWL, last->brawlID);
    if (present && !present->brawlID.empty() && feuds.curOpponentMatchup && CheckIfJoined() &&
        !feuds.HasSeenBrawlMatchMakeAnim(present->brawlID))
        return Anims::Show(Anims::WarAnimModes::OPPONENT_FOUND, present->brawlID);
    return Anims::ShowEndOfFeud();
}

// ---- Time

void FactionFeudController::ShowTime()
{
    const Feuds& feuds = *Feuds::Instance();
    if (!feuds.curFactionFeud || currentDisplayMode == DisplayMode::Unset) return;
    if (feuds.curState() != lastKnownState) m_isStale = true;
    if (feuds.curState() != Feuds::Searching) {
        countLeaveSearchingTime = 0;
        return;
    }
    const MiscParams& tunables = MiscParams::Instance();
    const int64_t longest = tunables.FactionFeudLeaveSearchingIntervalSeconds +
                            int64_t(countLeaveSearchingTime) * tunables.FactionFeudWaitingTimeToLeaveSearching;
    if (feuds.searchElapsedTime() >= longest) LeaveSearching();
}

void FactionFeudController::LeaveSearching()
{
    Feuds& feuds = *Feuds::Instance();
    feuds.isLeavingSearching = true;
    ++countLeaveSearchingTime;
    FeudMessages::LeaveFeudChat();
    ToastController::ShowActionableToast(ZQXLocalization::Get("!!FF_TOAST_NO_OPPONENT_FOUND"), Feuds::kLink);
    feuds.UpdateTeam();
}
