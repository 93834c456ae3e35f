// BottomMenuController: the way into the faction's screens.
#include "app/home/BottomMenuController.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudRequests.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/members/AllianceManager.h"
#include "net/RequestBuilder.h"
#include "social/ChatStackController.h"
#include "social/JumpSteps.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"
#include "ui/text/CountdownController_R44.h"

static constexpr double kLongestWait = 15; // s of real time, for what the server says of the faction

static bool HasJoinedFaction() { return AllianceManager::Instance() && AllianceManager::Instance()->HasJoinedFaction(); }

// In the first seconds the game knows neither the player's league nor his faction.
static bool WaitsForServer()
{
    const Ref<SpindleStartUpScene>& start = SpindleStartUpScene::Instance();
    const Ref<AllianceManager>& alliance = AllianceManager::Instance();
    return (start && start->ShouldWaitForLeagueData) || (alliance && alliance->SentGetPlayerFaction && !alliance->PlayerAllianceLoaded);
}

void BottomMenuController::OnClickAllianceMenu()
{
    if (!IsMenuChanging()) StartRoutine(EnterFaction()); // a hasty second press
}

Routine BottomMenuController::EnterFaction()
{
    if (WaitsForServer()) {
        const ICWaitIndicator::Hold ring;
        const double end = Clock::Real() + kLongestWait;
        while (WaitsForServer() && Clock::Real() < end) co_await Seconds(0.369);
    }
    const Ref<FactionManager_r47> headquarters = FactionManager_r47::Instance();
    const Ref<BadgingSystemManager_R48> badges = BadgingSystemManager_R48::Instance();
    if (badges && badges->GetBadgeState(BadgeGroup::Faction, "FactionUnlocked")) {
        if (headquarters) headquarters->SHOULD_SHOW_FACTION_UNLOCKED = false;
        badges->SetBadgeState(BadgeGroup::Faction, "FactionUnlocked", false);
        badges->SetBadgeState(BadgeGroup::Faction, "FactionHomeBottom", false);
        badges->DispatchFactionBadgeChangedEvent(int(FactionTarget::FactionHomeBottom));
    }
    if (FactionInvasionManager_R28::Instance()) FactionInvasionManager_R28::Instance()->StartCalculateInvasion();
    if (AllianceManager::Instance()) AllianceManager::Instance()->CleanupAllianceUserData();
    if (!IsFeatureUnlocked(MenuType::Alliance)) {
        HandleOnClickLockedMenu(MenuType::Alliance);
        co_return;
    }
    FactionManager::MakeInstance();
    co_await Jump::UntilCalm(); // on the days of an invasion its state was just asked for, and a menu does not open under a lock
    if (HasJoinedFaction()) OpenFactionOfPlayer();
    else OpenFactionSearch();
}

void BottomMenuController::OpenFactionOfPlayer()
{
    UIManager& stack = *UIManager::Instance();
    const Ref<FactionManager_r47> headquarters = FactionManager_r47::Instance();
    const Ref<BadgingSystemManager_R48> badges = BadgingSystemManager_R48::Instance();
    if (badges && badges->GetBadgeState(BadgeGroup::Faction, "FactionRequestAccepted")) {
        if (headquarters) headquarters->SENDING_APPLY_TO_JOIN_ALLIANCE = false;
        badges->SetBadgeState(BadgeGroup::Faction, "FactionRequestAccepted", false);
    }

    const bool knowsHome = !TutorialController::Instance() || TutorialController::Instance()->IsBlockComplete("FactionR47_Home");
    if (!knowsHome && !_showWelcomePromptThisSession && !isOpenFactionAfter && !(headquarters && headquarters->IgnoreWelcomePrompt)) {
        _showWelcomePromptThisSession = true;
        UIManager::Instance()->QueuePush("frontEnd_faction_welcome_prompt", New<ScreenInfo>(ScreenInfo{{"openLastPage", true}}));
        return;
    }

    const Ref<FactionHomeController_r47> home = FindOnStack<FactionHomeController_r47>();
    if (home && stack.TopScreen() == Ref<UIScreen>(home)) return HideBottomMenuButtons();
    if (!home) {
        RequestFactionData();
    } else {
        HideBottomMenuButtons();
        stack.QueuePopToScreen<FactionHomeController_r47>();
    }
    if (const Ref<FactionFeudManager> feud = FactionFeudManager::Instance(); feud && !feud->firstReceiveGetFeudState) {
        feud->forceRequestGetFeudState = true;
        Multiplayer::ExecuteWithBlocking(Multiplayer::GetFeudStateR56());
    }
}

void BottomMenuController::OpenFactionSearch()
{
    const Ref<FactionManager_r47> headquarters = FactionManager_r47::Instance();
    if (IsFirstTimeOpenAlliance() && !isOpenFactionAfter && !(headquarters && headquarters->IgnoreWelcomePrompt)) {
        UIManager::Instance()->QueuePush("frontEnd_faction_welcome_prompt");
        SetFirstTimeOpenAlliance(false);
        return;
    }
    OnClickButton(MenuType::No_Alliance);
    const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
    if (top && As<ChatStackController>(top)) top->CloseScreen();
    if (ICWaitIndicator::HasInstance() && ICWaitIndicator::Instance()->ShownDarkPanel)
        ICWaitIndicator::Instance()->HideDarkPanelWithoutInputlock(false);
}

// ---- The faction's home opens once the server has told about quests, invasion and members.

void BottomMenuController::RequestFactionData()
{
    isClickAlliance = true;
    if (ICWaitIndicator::HasInstance() && !std::exchange(m_showsFactionRing, true)) ICWaitIndicator::Instance()->Show();
    if (FactionManager_r47::Instance()) FactionManager_r47::Instance()->ResetFactionUIVars();
    if (const Ref<FactionInvasionManager_R28> invasion = FactionInvasionManager_R28::Instance()) {
        invasion->curUpdateFlag = InvasionUpdateFlag::BottomMenu;
        invasion->GetInvasionData();
    }
    GetPlayerFaction();
    Multiplayer::GetFactionQuests(Bind(this, &BottomMenuController::FactionMenuCallback))->AlsoIfLost()->Execute();
}

void BottomMenuController::GetPlayerFaction()
{
    const Ref<FactionInvasionManager_R28> invasion = FactionInvasionManager_R28::Instance();
    if (!isClickAlliance || !invasion || invasion->curUpdateFlag != InvasionUpdateFlag::BottomMenu) return;
    isClickAlliance = false;
    if (PlayerInfoScript::State().IsLoadingFFHome) Multiplayer::GetPlayerFactionAndSyndicate()->Execute();
    else Multiplayer::GetPlayerFaction()->Execute();
    lockButtonBottom->SetCatchesTouches(true);
}

void BottomMenuController::FactionMenuCallback(bool success, const Value&)
{
    if (success) return void(StartRoutine(WaitForFactionData()));
    ReleaseFactionClick();
    if (!HasJoinedFaction()) OnClickAllianceMenu(); // he is in none any more: to the search
}

Routine BottomMenuController::WaitForFactionData()
{
    const double end = Clock::Real() + kLongestWait;
    const Ref<FactionManager_r47> headquarters = FactionManager_r47::Instance();
    while (headquarters && !headquarters->CanOpenFactionUI()) {
        if (Clock::Real() > end) {
            ReleaseFactionClick();
            co_return;
        }
        co_await Seconds(0.3);
    }
    isGetFactionDataCompleted = true;
    HideFactionRing();
}

void BottomMenuController::HideFactionRing()
{
    if (std::exchange(m_showsFactionRing, false) && ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Hide();
}

// The faction's data does not come: the tabs take touches again.
void BottomMenuController::ReleaseFactionClick()
{
    isClickAlliance = isGetFactionDataCompleted = false;
    lockButtonBottom->SetCatchesTouches(false);
    HideFactionRing();
}

void BottomMenuController::LoadIntoFactionScreen()
{
    if (!std::exchange(isGetFactionDataCompleted, false)) return;
    if (PlayerInfoScript::State().IsLoadingFFHome || !AllianceManager::Instance()) StartRoutine(OpenFactionHome());
    else
        AllianceManager::Instance()->UpdateHealRequestData(
            Bind(this, [](BottomMenuController& self, bool, const Value&) { self.StartRoutine(self.OpenFactionHome()); }));
}

// Meanwhile something else may hold the input, such as a feud that has just begun.
Routine BottomMenuController::OpenFactionHome()
{
    co_await Jump::UntilCalm();
    lockButtonBottom->SetCatchesTouches(false);
    if (FactionManager_r47::Instance() && FactionManager_r47::Instance()->HasErrors()) co_return;
    const bool isSeen = OnClickButton(MenuType::Alliance) && !PlayerInfoScript::State().IsLoadingFFHome;
    if (const Ref<FactionFeudManager> feud = FactionFeudManager::Instance();
        isSeen && feud && feud->curFactionFeud && !feud->HasSeenStartNotification(feud->curFactionFeud->ID))
        feud->SeenFeudStartNotification(feud->curFactionFeud->ID);
}

// ---- Marks

static std::string FirstVisitKey() { return PlayerInfoScript::Player().ID + "_FTOA"; }

bool BottomMenuController::IsFirstTimeOpenAlliance() const { return Preferences::GetText(FirstVisitKey(), "True") == "True"; }

void BottomMenuController::SetFirstTimeOpenAlliance(bool first)
{
    Preferences::SetText(FirstVisitKey(), first ? "True" : "False");
    TFUtils::SavePlayerPrefs();
}

void BottomMenuController::UpdateFactionShopRefreshTimer()
{
    const int left = Preferences::GetInt("NEXT_FACTION_SHOP_REFRESH_TIME") - TFUtils::EpochTime();
    if (left <= 0 || !FactionShopRefreshTimer) return;
    const Callback<> refreshed = Bind(this, [](BottomMenuController&) {
        const Ref<BadgingSystemManager_R48> badges = BadgingSystemManager_R48::Instance();
        if (!badges) return;
        badges->SetBadgeState(BadgeGroup::Faction, "FactionShopRefreshed", true);
        badges->FactionBottomBadgeChildChanged();
    });
    FactionShopRefreshTimer->timed -= refreshed;
    FactionShopRefreshTimer->timed += refreshed;
    FactionShopRefreshTimer->SetEndTime(left);
}
