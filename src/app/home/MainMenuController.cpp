#include "app/home/MainMenuController.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/assets/ZQXMusicController.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/home/MenuBaseScript.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/home/SidebarContractButton.h"
#include "app/home/SidebarLinkButton.h"
#include "app/home/TopMenuController.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/inventory/InventoryOpenController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "app/startup/BusyIcon3DController.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/LoadingScreenController.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "campaign/MapCylinderController.h"
#include "campaign/MapCylinderStackController.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "campaign/PVECircuitSelectController.h"
#include "campaign/QuestData.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ServerHours.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "events/contests/ContestReports.h"
#include "events/contests/RBEManager.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagManager.h"
#include "net/ICMultiplayerEvent.h"
#include "social/DeepLinkManager.h"
#include "social/InAppMessageManager.h"
#include "social/NotificationSettingOnDevice.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/widgets/HomeMenuSubscriptionButtonController_r25.h"
#include "superstars/stage/SSPreviewActorGroupScript.h"
#include "tutorial/NewbieTorvoQuestHomeScreenController_R33.h"
#include "tutorial/TutorialController.h"
#include "ui/lists/ScrollLoopController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"
#include "ui/popups/WebPage.h"
#include "ui/ScreenReports.h"
#include "ui/stack/UIManager.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(MainMenuController)
{
    SCENE("FrontEndScene");
    TEMPLATE("Prefabs/UI_FrontEnd_Home");
    FIELDS(CarouselCellSize)
    OPTIONAL_FIELDS(HideTween, ShowTween, mailButton, inventoryButton, missionButton, rewardsButton, contractSaleButton, contractBagButton,
        sidebarLinkButton, torvoQuest, mTorvoQuestBadge, featureSSObjects, torvoQuestObjects, ScrollLoopHandler, mAdvertisementNodeRoot,
        mScrollRectTransform, mScrollRect, DotRoot, DotTemplateObject, CarouselSpacing, mAdScrollSec, mAdRecoveryMinVelocity,
        TestRevealContract)
    BUTTONS(OnClickMailbox, OnClickReward, OnClickInventory, OnClickMissions, OnClickDailyMissions, OnClickAlliance, OnClickRBE,
        OnClickSidebarLink, OnClickSocialBlog, OnClickContractBag)
    OPERATIONS(MenuShowFunc)
}

using ReturnLocation = SceneFlowManager::ReturnLocation;

static constexpr double kLongestWait = 15; // s of real time, before the map is given up

static bool IsTutorialStateActive() { return bool(PlayerInfoScript::State().ActiveTutorialState); }

static void TriggerHomeMessages()
{
    LKAnalyticsManager::TriggerInterstitialForLeanPlum("trigger.interstitial_home", "", "");
    InAppMessageManager::Instance()->TriggerMessage("HOME");
}

// ---- Life

void MainMenuController::OnCreated()
{
    Singleton::OnCreated();
    SetSSPreviewLightObject(true);
}

void MainMenuController::OnEnabled()
{
    const EventDelegate finished(Bind(this, &MainMenuController::RefreshTorvoQuestUI));
    for (const Ref<UITweenController>& tween : {HideTween, ShowTween})
        if (tween) EventDelegate::Add(tween->OnFinished, finished);
    if (PlayerVipInfoManager::HasInstance())
        PlayerVipInfoManager::Instance()->onCheckVipAndSubscriptiveStatusOfPlayer += Bind(this, &MainMenuController::CheckVIPTimeEnd);
    Follow(this, ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess, &MainMenuController::RefreshTorvoQuestUI);
    Follow(this, ICMultiplayerEvent::onUpdateNewbieTorvoQuestHelp, &MainMenuController::RefreshTorvoQuestBadgesUI);
    Follow(this, ServerHours::onNewHour, &MainMenuController::LookAgain);
    FollowCashContracts(true);
}

void MainMenuController::OnDisabled()
{
    FollowCashContracts(false);
    const EventDelegate finished(Bind(this, &MainMenuController::RefreshTorvoQuestUI));
    for (const Ref<UITweenController>& tween : {HideTween, ShowTween})
        if (tween) EventDelegate::Remove(tween->OnFinished, finished);
    if (PlayerVipInfoManager::HasInstance())
        PlayerVipInfoManager::Instance()->onCheckVipAndSubscriptiveStatusOfPlayer -= Bind(this, &MainMenuController::CheckVIPTimeEnd);
    mFocused = false;
}

Routine MainMenuController::Begin()
{
    RefreshTorvoQuestUI();
    co_await Until([] { return UIManager::Instance() && UIManager::InitDone(); });
    UIManager::Instance()->QueuePush(std::string(MainMenuStackRoot::kShortName));
    if (!SpindleStartUpScene::IsReady()) {
        const ICWaitIndicator::Hold ring;
        co_await Until([] { return SpindleStartUpScene::IsReady(); });
    }
    BusyIcon3DController::Show(false);
    if (const Ref<ZQXMusicController> music = ZQXMusicController::Instance(); music && music->GetCurrentPlayListIndex() != 0)
        music->StartPlayListMusic(0);
    if (const Ref<ToastController> toasts = ToastController::Instance()) toasts->block = false;
    LKAnalyticsManager::SetProperty("marketing", ValueMap{{"marketing", true}});
    for (const Ref<SidebarButton>& button :
        List<Ref<SidebarButton>>{mailButton, inventoryButton, missionButton, rewardsButton, contractBagButton, contractSaleButton})
        if (button) button->FixPrefab();
    if (!NotificationSettingOnDevice::IsPushNotificationEnabled() && !Preferences::Has(GameConstants::NOTI_PROMPT_RESURFACE_TIME))
        SetUpResurfaceTime();
    UpdateTriggerPointOffers();
}

void MainMenuController::OnFrame()
{
    if (std::exchange(GameConstants::isPreviousBattleTimeout, false)) ShowBattleTimeout();
    if (!SpindleStartUpScene::IsReady() ||
        (LoadingScreenController::HasInstance() && !LoadingScreenController::Instance()->IsPreloadDone()))
        return;
    if (!std::exchange(mMenuJumpProcessed, true)) ProcessMenuJump();
    PopulateIfReady();
    CheckOnFocus();
    if (IsOnTop() && TutorialController::HasInstance()) TutorialController::Instance()->StartVipR25Tutorial();
}

void MainMenuController::ShowBattleTimeout()
{
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (!popup) return;
    popup->ShowMessage(ZQXLocalization::Get("!!BATTLE_KICKED_OUT_TITLE"),
        ZQXLocalization::Fill("!!BATTLE_KICKED_OUT_DES", TFUtils::DurationToString(int(GameConstants::battleIdleTime))),
        Bind(popup.get(), [](SimplePopupController& self) { self.ResetBodyText(); }), SimplePopupController::PopupPriority::Normal, false,
        true);
}

// ---- State of the home

void MainMenuController::FocusHome()
{
    if (const Ref<MainMenuStackRoot> root = FindScreen<MainMenuStackRoot>()) root->OnFocus();
}

// Something may have begun or ended in front of the player.
void MainMenuController::LookAgain()
{
    if (mFocused) FocusHome();
}

bool MainMenuController::IsOnTop() { return MainMenuStackRoot::isTop(); }

bool MainMenuController::IsHomeReady() const
{
    return mMenuJumpProcessed && isPopulated && !UIManager::Instance()->isScreenBusy &&
           (!LoadingScreenController::HasInstance() || LoadingScreenController::Instance()->ReadyToMoveForward);
}

bool MainMenuController::CanButtonClick() const
{
    return IsOnTop() && !BottomMenuController::Instance()->IsAnimationActiveForCurrentFocusedMenu() &&
           !UIManager::Instance()->isOutroTweenActive();
}

void MainMenuController::CheckOnFocus()
{
    if (!UIManager::Instance()->TopScreen()) return;
    const bool isOnTop = IsOnTop();
    if (mFocused && !isOnTop) {
        mFocused = false;
        m_speaking.Stop();
    } else if (!mFocused && isOnTop) OnFocusGained();
}

void MainMenuController::OnFocusGained()
{
    // The stack tells a screen only when another has left it. What waits on the home shows from the start on.
    if (!std::exchange(m_hasArrived, true)) FocusHome();
    if (TutorialController::HasInstance()) TutorialController::Instance()->CheckReactivationTutorial();
    if (std::exchange(IsbackHomeScreen, false)) UpdateTriggerPointOffers();
    LetSpeak();
    TriggerHomeMessages();

    LKPlayerData& player = PlayerInfoScript::Player();
    if (!player.alreadyTriggerLastREBExpired && !RBEManager::IsRBEUnlocked()) {
        LKAnalyticsManager::TrackRBECurrentActiveEvent("None");
        LKAnalyticsManager::TrackRBELastActiveEvent("None");
        player.alreadyTriggerLastREBExpired = true;
        PlayerInfoScript::Instance()->SaveLK();
    }
    mFocused = true;
}

void MainMenuController::Restart(RoutineHandle& handle, Routine routine)
{
    handle.Stop();
    handle = StartRoutine(std::move(routine));
}

// ---- Back from a battle

void MainMenuController::ProcessMenuJump()
{
    if (!TutorialController::IsFTUEComplete()) return;
    const Ref<DeepLinkManager> links = DeepLinkManager::Instance();
    const ReturnLocation location = SceneFlowManager::GetReturnLocation();
    switch (location) {
    case ReturnLocation::Map:
    case ReturnLocation::PVEPrep:
        if (!DeepLinkManager::IsJumping()) StartRoutine(GoToMapDirectlyAfterBattle("", location == ReturnLocation::PVEPrep));
        break;
    case ReturnLocation::Pvp:
    case ReturnLocation::PvpPreMatch:
        if (DeepLinkManager::IsJumping()) SceneFlowManager::ClearReturnLocation();
        break;
    default:
        if (links) links->StartDeepLinkJump(/*shade=*/true);
    }
}

// To the tournament, the gachas or the roster, if the battle was entered from there.
static void JumpToReturnLocation()
{
    const ReturnLocation location = SceneFlowManager::GetReturnLocation();
    const bool isVersus = location == ReturnLocation::Pvp || location == ReturnLocation::PvpPreMatch;
    if (!isVersus && location != ReturnLocation::GachaMain && location != ReturnLocation::Roster) return;
    if (const Ref<DeepLinkManager> links = DeepLinkManager::Instance()) {
        if (isVersus) links->JumpToPvPTournament();
        if (location != ReturnLocation::Pvp) SceneFlowManager::SetDeepLinkJumpLocation(location);
        links->StartDeepLinkJump(/*shade=*/true);
    }
    SceneFlowManager::ClearReturnLocation();
}

void MainMenuController::PopulateIfReady()
{
    if (std::exchange(isPopulated, true)) return;
    if (!DeepLinkManager::IsJumping()) JumpToReturnLocation();
    TriggerHomeMessages();
}

Routine MainMenuController::GoToMapDirectlyAfterBattle(std::string quickNavQuestId, bool openPreparation)
{
    if (quickNavQuestId.empty()) MapCylinderController::QuestMapDirectJumpInProcess = true; // until the map has shown what opened
    double end = Clock::Real() + kLongestWait;
    co_await Until([&] { return !InputLock::IsLocked() || Clock::Real() > end; });
    if (!InputLock::IsLocked()) {
        end = Clock::Real() + kLongestWait;
        co_await Until([&] { return UIManager::Instance()->TopScreen() || Clock::Real() > end; });
        // The home's tabs would slide over the screen that opens now.
        if (quickNavQuestId.empty()) co_await Until([&] { return IsHomeReady() || Clock::Real() > end; });
    }

    const std::string questId = quickNavQuestId.empty() ? PlayerInfoScript::Progress().LastActiveQuest : quickNavQuestId;
    const Ptr<QuestData> quest =
        questId.empty() ? nullptr : QuestDataManager::Instance().GetDataWithDifficulty(questId, PlayerInfoScript::Player().GameDifficulty);
    const Ptr<ChapterData> chapter = quest ? quest->Chapter() : nullptr;
    if (chapter && DeepLinkManager::Instance()) {
        DeepLinkManager::Instance()->JumpToPvEChapter(chapter, questId, -1, openPreparation);
        DeepLinkManager::Instance()->StartDeepLinkJump(/*shade=*/true);
        co_await Until([] { return !DeepLinkManager::IsJumping(); });
        // The way by the menu would have hidden the home, which shows through pages that film the stage.
        const Ref<MenuBaseScript> panel = BottomMenuController::Instance()->GetMenuBase(MenuType::Main);
        if (panel && !MainMenuStackRoot::isTop()) panel->ForceHide();
        co_return;
    }
    // The player stays on the home, which must not stay blocked.
    MapCylinderController::QuestMapDirectJumpInProcess = false;
    InputLock::ForceUnlock();
    if (ICWaitIndicator::HasInstance() && ICWaitIndicator::Instance()->ShownDarkPanel)
        ICWaitIndicator::Instance()->HideDarkPanelWithoutInputlock(false);
}

void MainMenuController::StartUnlockSequenceFromMap(MenuType menu, const Ptr<ChapterData>&) { StartRoutine(UnlockSequence(menu)); }

Routine MainMenuController::UnlockSequence(MenuType menu)
{
    co_await Until([] { return !InputLock::IsLocked(); });
    UIManager& stack = *UIManager::Instance();
    const Ref<TopMenuTitleBarController> title = TopMenuTitleBarController::Instance();
    if (menu == MenuType::PVETourSelect) {
        const std::string top = TopScreenName();
        title->OnClickBack();
        if (top != "frontEnd_event_info" && top != "frontEnd_pve_sidebar") co_return;
        const auto isSidebar = [](const Ref<UIScreen>& screen) { return screen->m_PrefabShortName == "frontEnd_pve_sidebar"; };
        if (const Ref<UIScreen> sidebar = stack.GetAllScreens().Find(isSidebar)) sidebar->Back();
        if (const Ref<MapCylinderStackController> map = stack.TryGetScreen<MapCylinderStackController>()) map->Back();
    } else if (menu == MenuType::PVECircuitSelect) {
        title->HideTitleBar(/*goBackward=*/true, "");
        stack.QueuePopToScreen<PVECircuitSelectController>();
    }
}

void MainMenuController::LoadBattleScene()
{
    PlayerInfoScript::Instance()->SaveLK();
    SceneFlowManager::LoadBattleScene(false);
}

// ---- The quest line of new players

void MainMenuController::RefreshTorvoQuestUI()
{
    const bool hasQuest = PlayerInfoScript::Instance()->HasTorvoQuest();
    for (const Ref<SceneObject>& object : featureSSObjects)
        if (object) object->SetActive(!hasQuest);
    for (const Ref<SceneObject>& object : torvoQuestObjects)
        if (object) object->SetActive(hasQuest);
    if (hasQuest && torvoQuest) {
        if (!std::exchange(mIsInitTorvoQuest, true)) torvoQuest->Populate();
        else torvoQuest->RefreshTorvoQuestUI();
    }
    RefreshTorvoQuestBadgesUI();
}

void MainMenuController::RefreshTorvoQuestBadgesUI()
{
    if (PlayerInfoScript::Instance()->HasTorvoQuest()) mTorvoQuestBadge.Populate(true);
}

// ---- Buttons

void MainMenuController::SetSSPreviewLightObject(bool active)
{
    for (const Ref<SSPreviewActorGroupScript>& group : GetComponentsBelow<SSPreviewActorGroupScript>(Inactive::Include))
        if (group->light_object) group->light_object->SetActive(active);
}

void MainMenuController::MenuShowFunc()
{
    if (sidebarLinkButton) sidebarLinkButton->ForceDataReset();
}

void MainMenuController::OnGetRBEEventProgress(bool success, const Value&)
{
    if (!success) return;
    RBEManager& contests = *RBEManager::Instance();
    contests.presented.LoadRBEProgressionFromPlayerPref();
    contests.presented.FillEmptyProgressionsToPlayerPref();
    contests.presented.EventEndToast();
    if (TopMenuController::HasInstance()) TopMenuController::Instance()->UpdateRBE();
}

void MainMenuController::OnClickReward()
{
    if (IsTutorialStateActive() && !PlayerInfoScript::Instance()->HasTorvoQuest()) return;
    const Ptr<GrabBagData> free =
        GrabBagManager::GetFirstGrabBagInfoByTokenID(PlayerLeagueConfigDataManager::Instance().FreeBagCurrencyName);
    if (free) InventoryOpenController::GrabBag(New<::GrabBag>(free, true), /*league=*/0, /*isFreeBag=*/false);
}

void MainMenuController::OnClickInventory()
{
    if (!IsTutorialStateActive()) BottomMenuController::Instance()->OnClickButton(MenuType::Inventory);
}

// The button counts what lies on two tabs.
void MainMenuController::OnClickMailbox()
{
    const Ref<StackCountManager> counts = StackCountManager::Instance();
    const bool areAllRewards =
        counts && counts->Get(StackCountType::Stack_MailMessages) == 0 && counts->Get(StackCountType::Stack_MailRewards) > 0;
    UIManager::Instance()->QueuePush(
        "frontEnd_player_profile_r34", New<ScreenInfo>(ScreenInfo{{"tab", std::string(areAllRewards ? "reward" : "message")}}));
}

// A link may ask for a screen that is open already.
static void OpenOnce(const std::string& shortName)
{
    if (!IsOnStack(shortName)) UIManager::Instance()->QueuePush(shortName);
}

void MainMenuController::OnClickMissions()
{
    if (TutorialController::IsFTUEComplete()) OpenOnce("frontEnd_mission_main");
}

void MainMenuController::OnClickDailyMissions() { OpenOnce("frontEnd_daily_mission_main"); }

void MainMenuController::OnClickAlliance()
{
    if (!IsTutorialStateActive()) BottomMenuController::Instance()->OnClickAllianceMenu();
}

void MainMenuController::OnClickRBE() { BottomMenuController::Instance()->OnClickRBEMenu(); }

void MainMenuController::OnClickSidebarLink()
{
    if (sidebarLinkButton) sidebarLinkButton->OpenUriLink();
}

void MainMenuController::OnClickSocialBlog()
{
    if (TutorialController::IsFTUEComplete() && !TutorialController::IsTeaching()) ShowWebPage(MiscParams::Instance().SocialBlogUrl);
}
