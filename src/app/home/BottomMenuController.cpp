#include "app/home/BottomMenuController.h"

#include "analytics/PaymentFunnel.h"
#include "analytics/PrimerManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/MainMenuController.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/home/MenuBaseScript.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/core/Format.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/ui/Canvas.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/home/FactionHomeController_r47.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/club/FightClubController.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusRequests.h"
#include "social/ChatStackController.h"
#include "social/JumpSteps.h"
#include "store/screen/StoreMain.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/stage/WrestlerScreenFadeController.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/popups/ToastController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BottomMenuController)
{
    SCENE("FrontEndScene");
    TEMPLATE("Prefabs/UI_FrontEnd_BottomMenu");
    FIELDS(ShowTween, HideTween, lockButtonBottom, rbeBadgeIconR48, factionBadge, lootBadge, rosterBadge, fightBadge)
    OPTIONAL_FIELDS(FactionShopRefreshTimer)
    BUTTONS(OnClickTab, OnClickAllianceMenu, OnClickRBEMenu)
}

static constexpr double kLongestWait = 15; // s, for the screen that a change waits for

bool BottomMenuController::IsBossTabOpen()
{
    const Ref<FactionHomeController_r47> home = FindScreen<FactionHomeController_r47>();
    return home && home->currentTabIndex == FactionHomeController_r47::kBossTab;
}

// ---- Where menus lead

std::string BottomMenuController::GetTemplateID(MenuType menu) { return GameConstants::GetMenuTypeDynamicPrefabs(menu); }

void BottomMenuController::FillNewNavigation()
{
    for (const auto& [shortName, facts] : ScreenFacts::All())
        for (const MenuOnTop& onTop : facts.menusOnTop) m_NewBottomUIScreensAvailable.Make(onTop.menu).Add({shortName, onTop.isAllowed});
}

bool BottomMenuController::IsScreenUsedForNewLogic(MenuType menu, std::string_view shortName) const
{
    const List<BottomMenuStackData>* screens = m_NewBottomUIScreensAvailable.Find(menu);
    return screens && !shortName.empty() && screens->Any([&](const BottomMenuStackData& screen) { return screen.CanPush(shortName); });
}

bool BottomMenuController::CanPushMenuLogic_R45(MenuType menu) const { return IsScreenUsedForNewLogic(menu, TopScreenName()); }

static FeatureGating GateOf(MenuType menu)
{
    switch (menu) {
    case MenuType::Alliance: return FeatureGating::Faction;
    case MenuType::PVPHub: return FeatureGating::DailyShowdown;
    case MenuType::RBEEvent: return FeatureGating::LeagueTriggerRBE;
    case MenuType::FightCard: return FeatureGating::LOBlitz;
    default: return FeatureGating::None;
    }
}

bool BottomMenuController::IsFeatureUnlocked(MenuType menu) const { return PlayerInfoScript::League().IsFeatureUnlocked(GateOf(menu)); }

void BottomMenuController::HandleOnClickLockedMenu(MenuType menu)
{
    constexpr float kSeconds = 0.5f;
    PlayErrorSound();
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (!popup) return;
    const std::string notice = PlayerLeagueManager::WhenOpens(GateOf(menu));
    if (const Ref<SceneObject> tab = menu == MenuType::Alliance ? FindBelow(GetObject(), "Factions") : nullptr) {
        const Rect safe = Device::SafeArea();
        const bool hasNotch = safe.y > 0 || safe.height < float(Device::ScreenHeight());
        popup->ShowNoticeManualPosSet(tab->GetTransform().GetPosition(), notice, kSeconds, 50, hasNotch ? 40.0f : 0.0f);
        return;
    }
    const Vector2 touch = Input::Touches().empty() ? Input::MousePosition() : Input::Touches()[0].position;
    popup->ShowNotice({touch.x + (menu == MenuType::RBEEvent ? 30.0f : 0.0f), touch.y + 50, 0}, notice, kSeconds);
}

bool BottomMenuController::IsHeldInBossLobby()
{
    if (!IsBossTabOpen()) return false;
    const Ref<FBLobbyUI_R53>& lobby = FindScreen<FactionHomeController_r47>()->m_FBLobby;
    return lobby && !lobby->CanLeave();
}

// ---- Clicks

bool BottomMenuController::OnClickButton(MenuType menu) { return OnClickButtonScreenInfo(menu); }

bool BottomMenuController::OnClickButton(const std::string& menu)
{
    if (menu == "Roster" && TutorialController::Instance() && !TutorialController::Instance()->IsBlockComplete("Shard_Introduce") &&
        ShardDataManager::IsAlreadyGotShard()) {
        StartRoutine(ShowShardWelcome());
        return false;
    }
    if (menu == "Store") {
        PrimerManager::Instance()->CheckPrimerIDFA(PrimerLocation::Store, Bind(this, &BottomMenuController::OnStoreClick));
        return IsMenuChanging();
    }
    const bool hasBegun = OnClickButtonScreenInfo(menu);
    if (hasBegun && menu == "Gacha" && BadgingSystemManager_R48::HasInstance()) {
        BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
        badges.SetBadgeState(BadgeGroup::Gacha, "Loot", false);
        badges.DispatchGachaBadgeChanged(0);
    }
    return hasBegun;
}

void BottomMenuController::OnStoreClick()
{
    if (OnClickButton(MenuType::Store)) PaymentFunnel::SetCategory(PaymentFunnel::Category::StoreHomeScreen);
}

static Routine CloseChat()
{
    const Ref<ChatStackController> chat = FindOnStack<ChatStackController>();
    if (!chat) co_return;
    if (UIManager::Instance()->TopScreen() == Ref<UIScreen>(chat)) chat->CloseScreen();
    else UIManager::Instance()->QueuePop(chat->GetClass()); // with all that it has opened
    co_await Until([] { return !FindOnStack<ChatStackController>(); });
}

Routine BottomMenuController::ShowShardWelcome()
{
    co_await CloseChat();
    UIManager::Instance()->QueuePush("frontEnd_shard_welcome_prompt");
}

bool BottomMenuController::OnClickButtonScreenInfo(
    const std::string& menu, Ptr<ScreenInfo> info, const std::string& screenToWaitFor, bool ignoreBossLobby)
{
    const std::optional<MenuType> kind = Parse<MenuType>(menu);
    return kind && OnClickButtonScreenInfo(*kind, std::move(info), screenToWaitFor, ignoreBossLobby);
}

bool BottomMenuController::OnClickButtonScreenInfo(
    MenuType menu, Ptr<ScreenInfo> info, const std::string& screenToWaitFor, bool ignoreBossLobby)
{
    if (IsMenuChanging() || MenuLocked || InputLock::IsLocked()) return false;
    const bool isCampaign = menu == MenuType::Career || menu == MenuType::Events;
    if (isCampaign && SpindleStartUpScene::HasInstance() && SpindleStartUpScene::Instance()->PVEDataError) {
        Tell("!!R48_PVE_DATA_ERROR_TITLE", "!!R48_PVE_DATA_ERROR_CONTENT");
        return false;
    }
    if (!ignoreBossLobby && IsHeldInBossLobby()) return false;
    HandleBackButtonTransition();
    if (menu == MenuType::Main && MainMenuController::HasInstance()) MainMenuController::Instance()->IsbackHomeScreen = true;
    if (IsFeatureUnlocked(menu)) {
        const Ref<FightClubController> club = FindScreen<FightClubController>();
        if (club && club->CheckAndShowWarning(menu, info)) return false; // it goes on once the player has confirmed
        // A link may name a menu that has no page. The home stays for it.
        if (menu != MenuType::Main && !GetMenuBase(menu) && GetTemplateID(menu).empty()) return false;
    }
    DoChangeMenuRout(menu, std::move(info), screenToWaitFor);
    return true;
}

void BottomMenuController::DoChangeMenuRout(MenuType menu, Ptr<ScreenInfo> info, const std::string& screenToWaitFor)
{
    mChangeMenuRout = StartRoutine(DoMenuChange(menu, std::move(info), screenToWaitFor));
}

void BottomMenuController::OpenOnceCalm(MenuType menu, Ptr<ScreenInfo> info) { StartRoutine(Jump::ToMenu(menu, std::move(info))); }

void BottomMenuController::BackToHomeMenu() { OpenOnceCalm(MenuType::Main); }

void BottomMenuController::OnClickRBEMenu()
{
    if (IsMenuChanging() || MenuLocked || InputLock::IsLocked() || IsHeldInBossLobby()) return;
    if (!IsFeatureUnlocked(MenuType::RBEEvent)) return HandleOnClickLockedMenu(MenuType::RBEEvent);
    if (!PVPHubController::HasVersusData()) {
        // The contests show the tournaments of the versus mode, too.
        const Ptr<TFServerOp> request = Multiplayer::GetVersusTourneyDataAll(
            Bind(this, [](BottomMenuController& self, bool, const Value&) { self.OpenOnceCalm(MenuType::RBEEvent); }));
        Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
        return;
    }
    OnClickButton(MenuType::RBEEvent);
}

void BottomMenuController::OpenFightCard(const Ptr<FightCard>& card)
{
    if (card && FightCardManager::Instance()) FightCardManager::Instance()->OpenFightCard(card);
}

// ---- The change

// Gives up on a screen that does not come.
static Routine WaitUntilScreenStands(std::string shortName)
{
    const double end = Clock::Real() + kLongestWait;
    co_await Until([&] { return TopScreenName() == shortName || Clock::Real() > end; });
    if (TopScreenName() != shortName) co_return;
    const Ref<UIScreen> screen = UIManager::Instance()->TopScreen();
    co_await Seconds(0.5f);
    co_await Until([&] { return !screen || !screen->IntroTween || !screen->IntroTween->AnyTweenPlaying(); });
}

Routine BottomMenuController::DoMenuChange(MenuType menu, Ptr<ScreenInfo> info, std::string screenToWaitFor)
{
    if (!IsFeatureUnlocked(menu)) {
        HandleOnClickLockedMenu(menu);
        co_return;
    }
    const ICWaitIndicator::DarkPanel dark(!screenToWaitFor.empty());
    co_await CloseChat();

    const bool opensOnTop = USE_NEW_UI_BOTTOM_LOGIC_R45 && CanPushMenuLogic_R45(menu);
    if (!opensOnTop && menu == MenuType::Store && StoreMain::HasInstance() && StoreMain::Instance()->IsStoreMenuActive()) co_return;
    if (menu == MenuType::Main && TopMenuTitleBarController::Instance())
        TopMenuTitleBarController::Instance()->HideTitleBar(/*goBackward=*/true, std::string(TopMenuTitleBarController::HomeScreenName));
    if (opensOnTop) HandleButtonNavigation_R45(menu, info);
    else co_await NavigateByWayOfHome(menu, info);

    if (FindOnStack<RosterSuperstarHubController>()) {
        const Ref<WrestlerScreenFadeController> fade = WrestlerScreenFadeController::Instance();
        if (fade) fade->ShowBlackFade(Bind(this, &BottomMenuController::DelayBrightenGlobalBG), false, 0.5f);
    }
    if (!screenToWaitFor.empty()) co_await WaitUntilScreenStands(screenToWaitFor);
}

// The top screen and the home's panel each get the time to leave first.
Routine BottomMenuController::NavigateByWayOfHome(MenuType menu, Ptr<ScreenInfo> info)
{
    const bool usingStackFlag = !MainMenuStackRoot::isTop();
    if (const Ref<UIScreen> top = usingStackFlag ? UIManager::Instance()->TopScreen() : nullptr) {
        m_hasLeft = false;
        top->OnMenuChange(Bind(this, &BottomMenuController::OnLeft));
        co_await Until([&] { return m_hasLeft || !top; });
    }
    if (m_MainMenuBaseScript && m_MainMenuBaseScript->menuType != menu) {
        m_hasLeft = false;
        m_MainMenuBaseScript->EnableRaycaster(false); // a second press there would open another screen beside this one
        m_MainMenuBaseScript->Hide(Bind(this, &BottomMenuController::OnLeft));
        co_await Until([&] { return m_hasLeft || !m_MainMenuBaseScript; });
    }
    HandleButtonNavigation(usingStackFlag, menu, info);
}

// ---- The navigation: to the home first, or on top of what is there

void BottomMenuController::SwitchPanelInput(MenuType menu)
{
    if (const Ref<MenuBaseScript> now = GetMenuBase(m_CurrentMenu)) now->EnableRaycaster(false);
    if (const Ref<MenuBaseScript> next = GetMenuBase(menu)) next->EnableRaycaster(true);
}

void BottomMenuController::PushScreen(MenuType menu, const std::string& shortName, Ptr<ScreenInfo> info)
{
    const Ref<RosterInventoryController> roster = FindScreen<RosterInventoryController>();
    if (roster && menu == MenuType::Roster) {
        roster->mRequiredSSGroupIDs.clear();
        roster->mSSStableRequirements.clear();
        roster->FlagForFullRefresh();
    }
    UIManager::Instance()->QueuePush(shortName, info ? info : New<ScreenInfo>());
}

void BottomMenuController::OnScreenPostPushed(Ref<UIScreen>)
{
    if (std::exchange(m_hidesAfterPush, false)) HideBottomMenuButtons();
}

void BottomMenuController::HandleButtonNavigation(bool usingStackFlag, MenuType menu, Ptr<ScreenInfo> info)
{
    const HoldFlag lock(MenuLocked);
    if (usingStackFlag) UIManager::Instance()->QueuePopToScreen<MainMenuStackRoot>();
    const Ref<MenuBaseScript> panel = GetMenuBase(menu);
    if (menu == MenuType::Store || menu != m_CurrentMenu) {
        SwitchPanelInput(menu);
        if (panel && menu != MenuType::Store) {
            panel->Show();
            if (!panel->mForceHideBottomMenu) return;
            HideMenuIfShowing();
        } else {
            m_CurrentMenu = MenuType::Main;
            if (const Ref<MenuBaseScript> home = GetMenuBase(MenuType::Main)) home->EnableRaycaster(true); // the screen only lies above it
            const std::string shortName = GetTemplateID(menu);
            if (shortName.empty()) return;
            PushScreen(menu, shortName, std::move(info));
            if (menu == MenuType::Chat || menu == MenuType::Main) return;
            m_hidesAfterPush = true;
        }
    }
    if (menu == m_CurrentMenu && usingStackFlag && panel) panel->ForceShow();
}

void BottomMenuController::HandleButtonNavigation_R45(MenuType menu, Ptr<ScreenInfo> info)
{
    const HoldFlag lock(MenuLocked);
    if (menu == MenuType::Main) UIManager::Instance()->QueuePopToScreen<MainMenuStackRoot>();
    SwitchPanelInput(menu);
    const Ref<MenuBaseScript> panel = GetMenuBase(menu);
    // A screen without a panel of its own only lies above the home.
    if (const Ref<MenuBaseScript> home = panel ? nullptr : GetMenuBase(MenuType::Main)) home->EnableRaycaster(true);
    if (panel && menu != MenuType::Store) return panel->Show();

    const std::string shortName = GetTemplateID(menu);
    const bool isOnTop = menu != MenuType::Main && shortName == TopScreenName();
    if (!isOnTop && !shortName.empty()) PushScreen(menu, shortName, std::move(info));
    if (isOnTop || menu == MenuType::Main || menu == MenuType::Chat) return;
    if (panel) HideMenuIfShowing();
    else m_hidesAfterPush = true;
}

void BottomMenuController::SetSortingOrderForNewRBEBottomLogic(const Ref<SceneObject>& canvas, int order)
{
    const Ref<Canvas> found = USE_NEW_UI_BOTTOM_LOGIC_R45 && canvas ? canvas->GetComponent<Canvas>() : nullptr;
    if (found) found->SetSortingOrder(order);
}

void BottomMenuController::HandleBackButtonTransition()
{
    const Ref<UIToolTipController> tip = UIToolTipController::Instance();
    if (tip && tip->IsActive()) tip->OnClickClose();
}

void BottomMenuController::HandleBackButtonStack() { UIManager::Instance()->QueuePop(false); }
