// BottomMenuController: what it does when the front end comes up.
#include "app/home/BottomMenuController.h"

#include "analytics/StartupCompleteTracker.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/HomeVisit.h"
#include "app/home/MainMenuController.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/home/MenuBaseScript.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/StackCountManager.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/ServerHours.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "events/contests/RBEManager.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossTabBadgeScript.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/headquarters/FactionTiersData.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "gacha/GachaEventDataManager.h"
#include "net/ICMultiplayerEvent.h"
#include "net/Player.h"
#include "sdk/CustomerSupportPackage.h"
#include "social/FactionChatChannel.h"
#include "superstars/rows/EvoTableData.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"

// The help desk only fetches its news when it is asked.
static Routine AskHelpDeskNowAndThen()
{
    for (;; co_await Seconds(60))
        if (const Ptr<ICustomerSupportApi> desk = CustomerSupportPackage::CustomerSupportApi())
            desk->GetPendingNotificationsCount([](int) {});
}

void BottomMenuController::OnCreated()
{
    Singleton::OnCreated();
    m_CurrentMenu = MenuType::Main;
    FillNewNavigation();
    playerLeagueManager = PlayerInfoScript::Resources().GetPlayerLeagueManager();
    if (FactionFeudManager::Instance()) FactionFeudManager::Instance()->CheckAndDisplayFactionFeudStartNotification();
    if (const Ref<BossEventManager> boss = BossEventManager::Instance())
        for (Event<>* event : {&boss->OnScoutMissionPhaseStart, &boss->OnBattleBossPhaseStart, &boss->OnBattleBossPhaseEnd})
            *event += Bind(this, &BottomMenuController::RefreshBossBadge);
    RefreshBossBadge();
    ICMultiplayerEvent::onLeagueUp += Bind(this, &BottomMenuController::OnLeagueUpHandler);
    UIManager::Instance()->onScreenPostPushed += Bind(this, &BottomMenuController::OnScreenPostPushed);
    for (const Ref<MenuBaseScript>& panel : FindEvery<MenuBaseScript>(Inactive::Include)) AddMenuBase(panel); // those of the scene
}

void BottomMenuController::OnDestroyed()
{
    if (const Ref<BossEventManager> boss = BossEventManager::Instance())
        for (Event<>* event : {&boss->OnScoutMissionPhaseStart, &boss->OnBattleBossPhaseStart, &boss->OnBattleBossPhaseEnd})
            *event -= Bind(this, &BottomMenuController::RefreshBossBadge);
    ICMultiplayerEvent::onLeagueUp -= Bind(this, &BottomMenuController::OnLeagueUpHandler);
    if (UIManager::HasInstance()) UIManager::Instance()->onScreenPostPushed -= Bind(this, &BottomMenuController::OnScreenPostPushed);
    Singleton::OnDestroyed();
}

void BottomMenuController::OnEnabled()
{
    if (!mAllianceHelpRout) mAllianceHelpRout = StartRoutine(UpdateAllianceHelpRemaining());
    namespace Hub = ICMultiplayerEvent;
    for (Event<>* news : std::initializer_list<Event<>*>{
             &Hub::OnGetActiveBossEvent, &Hub::OnGetBossEventData, &Hub::OnBossEventUnlocked, &ServerHours::onNewHour})
        Follow(this, *news, &BottomMenuController::RefreshBossBadge);
}

void BottomMenuController::OnFirstFrame()
{
    const Ptr<Player> player = SpindleSessionManager::HasInstance() ? SpindleSessionManager::Instance()->ThePlayer : nullptr;
    if (player && std::exchange(player->isJustConnectRewarded, false)) SimplePopupController::Instance()->ShowConnectReward(nullptr);
    else CheckShowTierUpMissionMessage(); // one piece of news at a time
    CheckShowRBEToast();
    StartRoutine(UpdateFightBadgeOnceProgressIsThere());
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->RefreshTorvoQuestBadgesUI();
    StartRoutine(CheckBadgeStatus());
    StartRoutine(PreloadUIScreens());
    StartRoutine(AskHelpDeskNowAndThen());
}

void BottomMenuController::OnFrame()
{
    if (isOpenFactionAfter && MainMenuStackRoot::isTop() && !IsMenuChanging()) {
        isOpenFactionAfter = false;
        OnClickAllianceMenu();
    }
    if (!InputLock::IsLocked()) LoadIntoFactionScreen();
}

void BottomMenuController::OnLeagueUpHandler(int)
{
    GachaEventDataManager::Instance().ForceRefreshEvents();
    if (playerLeagueManager->IsFeatureUnlocked(FeatureGating::MomentPoster)) PlayerInfoScript::Resources().GetMomentPosters();
}

// The faction's tab says when its boss can be scouted or fought.
void BottomMenuController::RefreshBossBadge()
{
    const Ref<BossTabBadgeScript> badge = GetComponentBelow<BossTabBadgeScript>(Inactive::Include);
    if (!badge) return;
    const Ref<BossEventManager> boss = BossEventManager::Instance();
    const bool isOn = boss && boss->currentBossEvent && boss->BossEventUnlocked;
    const bool isFought = isOn && boss->InBattleBossPhase(),
               isScouted = isOn && boss->GetCurrentEventPhase() == BossEventManager::Phase::ScoutMission;
    badge->GetObject().SetActive(isFought || isScouted);
    if (isFought) badge->Populate(ZQXLocalization::Get("!!HOME_BOSS_FIGHT"), BossTabBadgeScript::BGColorEnum::Red);
    else if (isScouted) badge->Populate(ZQXLocalization::Get("!!HOME_BOSS_SCOUT"), BossTabBadgeScript::BGColorEnum::Yellow);
}

// ---- Badges

Routine BottomMenuController::UpdateFightBadgeOnceProgressIsThere()
{
    if (LKPVEProgressionData::IsAwaited()) co_await Until([] { return !LKPVEProgressionData::IsAwaited(); });
    UpdateFightStackCount();
}

Routine BottomMenuController::CheckBadgeStatus()
{
    OnContestButtonBadgeChanged(false);
    OnFactionButtonBadgeChanged(false);
    if (BadgingSystemManager_R48::HasInstance())
        BadgingSystemManager_R48::Instance()->SetBadgeState(BadgeGroup::Faction, "FactionHomeBottom", false);
    co_await Until([] { return BadgingSystemManager_R48::Instance() && StartupCompleteTracker::HasTrackedStartupComplete; });
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    badges.SubscribeBadgeChanged(
        BadgeGroup::RBE, int(RBETarget::All), Bind(this, &BottomMenuController::OnContestButtonBadgeChanged), /*checkAsDefault=*/true);
    badges.SubscribeBadgeChanged(
        BadgeGroup::Faction, 0, Bind(this, &BottomMenuController::OnFactionButtonBadgeChanged), /*checkAsDefault=*/true);
    badges.MarkGachasWithTickets(); // the morning may have brought one
    badges.SubscribeBadgeChanged(
        BadgeGroup::Gacha, 0, Bind(this, &BottomMenuController::OnLootButtonBadgeChanged), /*checkAsDefault=*/true);
    badges.SubscribeBadgeChanged(
        BadgeGroup::Roster, 0, Bind(this, &BottomMenuController::OnRosterButtonBadgeChanged), /*checkAsDefault=*/true);
}

// ---- Screens that most players open soon

// Read after them: what they put together only when they open, and what else is one press away.
static constexpr const char* kSoonSeen[] = {"UI_FrontEnd_Tooltip", "UI_Server_Wait_R33", "SharedSpriteHolder",
    "frontEnd_generic_tab_button", "frontEnd_roster_inventory_section", "frontEnd_roster_inventory_row", "frontEnd_player_profile_r34",
    "frontEnd_league_hub_screen", "frontEnd_chat", "frontEnd_store", "UI_FrontEnd_Store", "frontEnd_store_v2_row_title",
    "frontEnd_store_v2_row_big_banner", "frontEnd_store_v2_row_combo_three", "frontEnd_rbe_event_list", "frontEnd_rbe_runing_tile",
    "frontEnd_rbe_upcoming_tile", "frontEnd_inventory_grid", "frontEnd_profile_inventory_row_r50", "frontEnd_career_popup",
    "FrontEnd_MapCylinder"};

Routine BottomMenuController::PreloadUIScreens()
{
    for (const std::string& shortName : ScreenFacts::InPreloadOrder()) co_await UITemplates::PreloadPrefab(shortName);
    StartRoutine(CheckToast());
    isPreloadScreensDone = true;
    for (const char* shortName : kSoonSeen) {
        co_await NextFrame();
        UITemplates::GetPrefab(shortName);
    }
    co_await NextFrame();
    EvoTableDataManager::Instance(); // asked for by the tile of each superstar who has reached his highest level
}

// ---- News

Routine BottomMenuController::CheckToast()
{
    co_await Until([] { return SceneFlowManager::InFrontEnd(); });
    if (playerLeagueManager) {
        if (const Ptr<PlayerDailyMissionManager> missions = playerLeagueManager->GetDailyMissionManager())
            missions->CheckDailyMissionToast();
        playerLeagueManager->ShowObjectiveToast();
    }
    if (FactionManager_r47::Instance()) FactionManager_r47::Instance()->ShowQueueToast();
}

void BottomMenuController::CheckShowRBEToast() { StartRoutine(IE_CheckShowRBEToast()); }

Routine BottomMenuController::IE_CheckShowRBEToast()
{
    RBEManager& contests = *RBEManager::Instance();
    co_await Seconds(3);
    const ValueList news = std::exchange(contests.shouldShowRBEToast, false) ? std::exchange(contests.dataForToast, {}) : ValueList();
    for (const Value& progress : news) {
        ValueMap data;
        for (const char* key : {"event_id", "current", "added", "max"}) data.Set(key, progress[key]);
        ToastController::ShowProgressToast(R26_ProgressToastType::RBE, data);
    }
    if (BadgingSystemManager_R48::HasInstance()) BadgingSystemManager_R48::Instance()->DispatchRBEBadgeChanged(int(RBETarget::All));
}

void BottomMenuController::CheckShowTierUpMissionMessage() { StartRoutine(IE_CheckShowTierUpMissionMessage()); }

// The tier that the player's faction nearly has, as long as nobody has told him of the mission before it; 0 for none.
static int NextTierWithMission()
{
    constexpr float kNearlyThere = 0.99f;
    const Ptr<AllianceData> faction = AllianceManager::Instance() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    const FactionTiersDataManager& tiers = FactionTiersDataManager::Instance();
    if (!TutorialController::IsFTUEComplete() || !faction || tiers.showedTierUpMissionAvailable) return 0;
    return tiers.isFactionAtTierUpLevel(faction->Level + 1) && faction->GetExpPercent() >= kNearlyThere ? faction->Level + 1 : 0;
}

Routine BottomMenuController::IE_CheckShowTierUpMissionMessage()
{
    co_await Seconds(1);
    co_await Until([] { // its button leads away from all others
        return MainMenuStackRoot::isTop() && UIManager::Instance()->IsIdle() && (!NextTierWithMission() || HomeVisit::MayTell("tier up"));
    });
    const int next = NextTierWithMission();
    if (!next) co_return;
    FactionTiersDataManager::Instance().showedTierUpMissionAvailable = true;
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!TIER_UP_MISSION_AVAILABLE_MESSAGE_TITLE"),
        ZQXLocalization::Fill("!!TIER_UP_MISSION_AVAILABLE_MESSAGE_CONTENT", next), Bind(this, &BottomMenuController::OnClickAllianceMenu),
        ZQXLocalization::Get("!!BUTTON_VIEW"), SimplePopupController::PopupPriority::Normal, false, true);
}

Routine BottomMenuController::CR_ProcessBackToHome()
{
    co_await Until([] { return !InputLock::IsLocked(); });
    BackToHomeMenu();
}

Routine BottomMenuController::UpdateAllianceHelpRemaining()
{
    for (;; co_await Seconds(3.69))
        if (const Ptr<FactionChatChannel> chat = FactionChatChannel::Find(); chat && StackCountManager::HasInstance())
            StackCountManager::Instance()->Set(StackCountType::Stack_AllianceHelp, chat->GetActiveHelpEntryCount());
}
