#include "superstars/hub/RosterSuperstarHubController.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMemoryManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Completion.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/RosterSuperStarBeltController.h"
#include "items/belts/StrapInfoController_R48.h"
#include "social/DeepLinkManager.h"
#include "social/InAppMessageManager.h"
#include "store/vip/gallery/SubscriptionViewAllJQVS.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "superstars/hub/RosterSuperstarDetailsController.h"
#include "superstars/hub/RosterUpsellBannerTile.h"
#include "superstars/model/SuperstarEvents.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "superstars/skins/NewSkinsStackManager.h"
#include "superstars/skins/RosterSkinSelectController.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/stage/WrestlerScreenFadeController.h"
#include "superstars/tiles/HealthInfoGroup.h"
#include "superstars/tiles/RarityStarTileScript.h"
#include "superstars/trainers/RosterSuperstarTrainersController.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/ProgressBar.h"
#include "ui/RoutineRunner.h"
#include "ui/stack/GlobalBGScreenFadeController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

static std::string GetTitle()
{
    const Ref<RosterSuperstarHubController> hub = FindScreen<RosterSuperstarHubController>();
    return hub && hub->isSSTitlesActive ? "!!R39_ROSTER_SS_TITLES_TITLE" : "!!HOME_TAB_ROSTER";
}
static const ScreenFacts s_facts("frontEnd_roster_ss",
    {.menus = {MenuType::Roster_SS}, .menusOnTop = {{MenuType::RBEEvent}}, .title = &GetTitle, .keepsGemInfo = true, .preload = 3});

DESCRIBE(RosterSuperstarHubController)
{
    TEMPLATE("Prefabs/frontEnd_roster_ss");
    FIELDS(tabManager, TabRoot, mTextName, mTextSubTitle, ClassName, StyleName, mTextCurrentLevel, TalentValue, RarityStars, mFocusGems,
        SSSelectArrows, buttonLeft, buttonRight, FuseUpButton, FuseUpStuffs, shardQuanity, PosterSpawnPoint, ButtonFuse, ButtonFuseByShard,
        buttonRecruitByShard, shardProgressBar, shardQuanityProgress, recruitShradProgressBar, fuseUpByShardStars, FuseUpRarityStars,
        FuseUpByShardSoftCurrencyText, FuseUpCoinAmount, fuseUpButtonSprites, mLockedTabsSection, mLockedDescription)
    OPTIONAL_FIELDS(root, RecruitStuffs, Roster_2d_Character_Texture, Roster_2d_Background_Texture, healthInfoGroup, classTierTemplate,
        momentPosterSlideBarTemplate, classTierParent, momentPosterSlideBarParent, mCurrentPosterSpawnRoot, mCSSRBEController, mActiveIcon,
        mInactiveIcon, MovesUpgradeArrow, enhanceBadgeArrow, HideUIButtonObj, aloneCover, skinButton, skinStack, BeltButton, BeltVfx,
        mBadgeTitleButton, SSBeltController, BeltIcon, sprBeltEmpty)
    OPTIONAL_FIELDS(HideInfoTween, ShowInfoTween, QuickHideAllTween, QuickShowAllTween, HideForSkinTween, ShowFromSkinTween, ShowMenuTray,
        HideMenuTray, ShowTabContents, HideTabContents, tweenSSBeltShow, tweenSSBeltHide, SidebarLinksParent, SidebarLinkButtonTemplate,
        rosterUpsellBannerTile, BoostInfoGrid, BoostInfoTemplate, BoostInfoPopup, BoostInfoTitle, ShowBoostInfoTween, HideBoostInfoTween)
    BUTTONS(OnClickNextSS, OnClickPrevSS, OnClickInfoToggle, OnClickSkin, OnClickEvo, OnClickDetails, OnRPSInfoPressed,
        OnClickLockedTabButton, OnOpenTitlesClicked, OnClickFuseUp, OnClickShard, OnClickRecruitByShard, HideBoostInfo)
    OPERATIONS(SpawnRaiseLevelTutorial, SpawnRaiseLevelTutorial2, LoadSidebarLinkButtons)
}

static constexpr float kFade = 0.5f;         // seconds
static constexpr float kCounterInterval = 1; // of the periodic work
static constexpr const char* kModelRoutine = "SpawnWrestlerModel";
static constexpr int kTrainersTab = 2, kBossBreakerTab = 3;
static constexpr int kPagesWithTrayIn = 3; // their place among their neighbours while none is open

void RosterSuperstarHubController::Open(const Ptr<WrestlerItem>& superstar)
{
    UIManager::Instance()->QueuePush("frontEnd_roster_ss", New<ScreenInfo>(ScreenInfo{{"wrestler", superstar}}));
}

bool RosterSuperstarHubController::IsOpen() { return bool(FindOnStack<RosterSuperstarHubController>()); }

static void HideBlackFade()
{
    if (const Ref<WrestlerScreenFadeController> fade = WrestlerScreenFadeController::Instance()) fade->HideBlackFade(nullptr, false, kFade);
}
static void BrightenBackground()
{
    if (GlobalBGScreenFadeController::HasInstance()) GlobalBGScreenFadeController::Instance()->BrightenPanel(nullptr, kFade, false);
}
static void TellLobby(const Ptr<WrestlerItem>& superstar)
{
    if (FBLobbyManager_R53::HasInstance()) FBLobbyManager_R53::Instance()->OnGoToWrestlerManageScreen(superstar);
}

// ---- The screen

void RosterSuperstarHubController::Setup()
{
    tabManager->SetDataProvider(this);
    const bool hasTrainers = PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Entourage);
    tabManager->SetLockedTab(kTrainersTab, !hasTrainers, PlayerLeagueManager::WhenOpens(FeatureGating::Entourage));
}

// Guests leave with the subscription that has invited them.
void RosterSuperstarHubController::OnMembershipChecked(bool)
{
    if (mCurrentWrestler && mCurrentWrestler->Form->isJQVS()) ShowSubscription();
}

void RosterSuperstarHubController::OnEnabled()
{
    if (!TrainerDataManager::IsDeployedMentorData()) tabManager->changeTemplateName(kTrainersTab, TRAINER_TAB_TEMPLATE_NAME_OLD);
    TriggerUpgradeSSTutorialIfNeeded_R33();
    Follow(this, ICMultiplayerEvent::onFuseWrestler, &RosterSuperstarHubController::onFuseWrestlerUpdateCallBack);
    Follow(this, ICMultiplayerEvent::onEntourageUpdate, &RosterSuperstarHubController::UpdateSSNewStack);
    if (const Ref<PlayerVipInfoManager>& vip = PlayerVipInfoManager::Instance())
        Follow(this, vip->onCheckVipAndSubscriptiveStatusOfPlayer, &RosterSuperstarHubController::OnMembershipChecked);
    if (const Ref<UIManager> screens = UIManager::Instance()) {
        screens->onScreenPostPushed += Bind(this, &RosterSuperstarHubController::OnScreenCame);
        screens->onScreenPopped += Bind(this, &RosterSuperstarHubController::HideStageBehind);
    }
}

void RosterSuperstarHubController::OnDisabled()
{
    if (const Ref<UIManager> screens = UIManager::Instance()) {
        screens->onScreenPostPushed -= Bind(this, &RosterSuperstarHubController::OnScreenCame);
        screens->onScreenPopped -= Bind(this, &RosterSuperstarHubController::HideStageBehind);
    }
}

void RosterSuperstarHubController::OnDestroyed()
{
    NewSkinsStackManager::UnsubscribeFromNewSkinCountChanged(Bind(this, &RosterSuperstarHubController::OnNewSkinCount));
}

Routine RosterSuperstarHubController::PushRoutine(Ptr<ScreenInfo> info)
{
    const bool isMentorOnShow = std::exchange(m_isMentorComing, false); // alone, and without trainers of his own
    if (!isMentorOnShow && !tabManager->GetTabConfigs()[kTrainersTab].isEnable) tabManager->SetEnableTab(TrainerTab(), true);
    isInSSTransition = isFromTrainer = mShowSkinUI = skipCheckUnset = false;
    m_pendingStep = 0;
    ShowArrows(!isMentorOnShow);

    Switch(HideUIButtonObj, !ZQXLODManager::IsLowEndDevice());
    mCurrentWrestler = info->Get<Ptr<WrestlerItem>>("wrestler");
    playerRoom = info->TryGet<Ptr<FBRoomData_R53>>("player_room");
    mPanelFrom = info->TryGet<PanelFromEnum>("panelFrom");
    MentorEquipCheckGameMode = info->TryGet<bool>("check_equip_mentor_game_mode");
    isHideNextSS = info->KeyExists("HideNextSS");
    TellLobby(mCurrentWrestler);

    const bool hasSkins = PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Gear);
    NewSkinsStackManager::UnsubscribeFromNewSkinCountChanged(Bind(this, &RosterSuperstarHubController::OnNewSkinCount));
    if (hasSkins) {
        RefreshSkinStack();
        NewSkinsStackManager::SubscribeToNewSkinCountChanged(Bind(this, &RosterSuperstarHubController::OnNewSkinCount));
    }
    R29_OnNotHaveRoster();
    mShowInfoUI = true;
    HideBlackFade();

    // A hub that is open already has its buttons, and shows the new superstar at once.
    const Callback<> refresh = Bind(this, [](RosterSuperstarHubController& self) { self.UpdateWrestler(); });
    tabManager->onDynamicTabsGenerated -= refresh;
    tabManager->onDynamicTabsGenerated += refresh;
    if (!tabManager->listTabObjects.empty()) refresh();

    TriggerUpgradeSSTutorialIfNeeded_R33();
    if (InAppMessageManager::HasInstance()) InAppMessageManager::Instance()->TriggerMessage("MANAGE");
    tabManager->SetActiveTabR49(kBossBreakerTab, NewbieModularFTUEController::IsModularFTUECompleted());
    co_await UIScreen::PushRoutine(info);
}

Routine RosterSuperstarHubController::PopRoutine()
{
    HideBlackFade();
    RoutineRunner::Stop(kModelRoutine);
    if (const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance()) {
        stage->SwitchWrestlerCam(WrestlerCamMode::None);
        stage->UnloadWrestlerModel(0);
        stage->IsModelLoadingDone = true;
    }
    NewSkinsStackManager::UnsubscribeFromNewSkinCountChanged(Bind(this, &RosterSuperstarHubController::OnNewSkinCount));
    if (const Ref<UIToolTipController> toolTip = UIToolTipController::Instance(); toolTip && toolTip->IsActive()) toolTip->OnClickClose();
    co_await UIScreen::PopRoutine();
}

void RosterSuperstarHubController::OnFocus()
{
    Switch(root, true);
    if (mCurrentWrestler) // it may have evolved behind the hub
        if (const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestlerFromGroupId(mCurrentWrestler->Form->GroupID()))
            mCurrentWrestler = owned;
    if (const Ref<WrestlerScreenFadeController> fade = WrestlerScreenFadeController::Instance())
        fade->HideBlackFade(&BrightenBackground, false, kFade);
    UpdateWrestler();
    if (std::exchange(mShowSkinUI, false)) PlayTween(ShowFromSkinTween);
    UpdateTokenAmountsOnDetailsTab(); // coins and tokens may have come meanwhile
    HandleBeltTutorial_R39();
    UIScreen::OnFocus();
}

void RosterSuperstarHubController::OnLostFocus()
{
    UIScreen::OnLostFocus();
    const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
    Switch(root, top && top->KeepUnderlyingScreen); // it is still seen around a popup
}

void RosterSuperstarHubController::Back()
{
    if (isSSTitlesActive) return OnCloseTitlesScreen();
    if (tabManager->activeTabScreen()) return CloseOpenTab();
    if (!mShowInfoUI) return OnClickInfoToggle();
    if (isFromTrainer) return OnBackToTrainer();

    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    if (stage && !stage->IsModelLoadingDone) {
        RoutineRunner::Stop(kModelRoutine);
        m_cloth.Stop();
        stage->IsModelLoadingDone = true;
    }
    if (const Ref<WrestlerScreenFadeController> fade = WrestlerScreenFadeController::Instance())
        fade->ShowBlackFade(&BrightenBackground, false, kFade);
    UIScreen::Back();
    if (const Ref<SubscriptionViewAllJQVS> all = As<SubscriptionViewAllJQVS>(UIManager::Instance()->PendingTopScreen()))
        all->PlayVipRoomTween();
}

void RosterSuperstarHubController::Home()
{
    if (playerRoom && FBLobbyManager_R53::HasInstance()) {
        const Ptr<FBRoomSlotData_R53> slot = FBLobbyManager_R53::Instance()->GetPlayerSlot(*playerRoom);
        if (slot && !slot->isReady) return FBLobbyUI_R53::ShowWarningMustReady();
    }
    if (!CheckUnsetTrainer(/*leaving=*/true, "")) UIScreen::Home();
}

void RosterSuperstarHubController::ShowTitleBar() const
{
    if (TopMenuTitleBarController::HasInstance()) TopMenuTitleBarController::Instance()->ShowTitleBar(m_PrefabShortName);
}

// ---- Showing

void RosterSuperstarHubController::UpdateWrestler()
{
    if (!mCurrentWrestler) return;
    PopulateWrestlerStats();
    UpdateLevelUpStatus(false, false, false, false);
    UpdateFuseUpAndRecruitingButton();
    LoadWrestlerModelAndStats();
    ShowBelt();

    // What the open page shows is no longer new.
    const std::string_view group = mCurrentWrestler->Form->GroupID();
    if (IsTrainerTabOpen()) PlayerInfoScript::Player().ClearSSBadgeStackInfo(LKPlayerData::SS_TRAINER_BADGE_HEADER, group);
    if (tabManager->activeTabTemplateName() == MOVE_TAB_TEMPLATE_NAME)
        PlayerInfoScript::Player().ClearSSBadgeStackInfo(LKPlayerData::SS_MOVE_BADGE_HEADER, group);
    UpdateMoveUpgradeArrow();
    tabManager->RefreshActiveTab();
    UpdateTriggerPointOffers();
    LoadSidebarLinkButtons();
}

void RosterSuperstarHubController::ShowBelt()
{
    const Ptr<BeltItem_R39> belt = PlayerInfoScript::Resources().GetBeltRuneManager()->GetSsBelt(*mCurrentWrestler);
    const Ptr<BeltRarityData> rarity = belt ? belt->BeltRarityData() : nullptr;
    if (rarity) ZQXResourceManager::LoadOnDemandLooseTextureToImage(rarity->BeltTexture, BeltIcon);
    else if (BeltIcon) BeltIcon->SetSprite(sprBeltEmpty);
    Switch(mBadgeTitleButton,
        !belt && BeltRuneBadge_R39::ShouldShow(BeltRuneBadge_R39::Location::TitleButton, {std::string(mCurrentWrestler->Form->ID)}));
}

void RosterSuperstarHubController::HandleBeltTutorial_R39()
{
    const bool hasBelts =
        mCurrentWrestler && mCurrentWrestler->IsPlayerOwned && PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Titles);
    Switch(BeltButton, hasBelts);
    Switch(BeltVfx, hasBelts && PlayerInfoScript::Resources().GetBeltRuneManager()->ShouldShowTutorial(BeltTutorial::Intro_Light));
}

void RosterSuperstarHubController::RefreshSkinStack()
{
    const auto isNew = [](const std::string& skin) { return NewSkinsStackManager::GetStackType(skin) == SkinStackType::New; };
    Switch(skinStack, mCurrentWrestler && mCurrentWrestler->acquiredSkinIDs.Any(isNew));
}

// A new player who could pay for a level is shown how. Not while a link leads on to one of the pages, which the lesson would close.
void RosterSuperstarHubController::TriggerUpgradeSSTutorialIfNeeded_R33()
{
    static constexpr const char* kBlock = "Upgrade_SS_R33";
    if (!mCurrentWrestler || !mCurrentWrestler->IsPlayerHas() || PlayerInfoScript::Player().isWrestlerLevelUpdated) return;
    if (!TutorialController::HasInstance() || !TutorialController::IsFTUEComplete() || !PlayerInfoScript::Instance()->isNewBie) return;
    if (DeepLinkManager::IsJumping()) return;
    TutorialController& tutorials = *TutorialController::Instance();
    if (tutorials.IsBlockComplete(kBlock)) return;
    const Ptr<XPLevelData> level = mCurrentWrestler->GetLevelData();
    if (!level || PlayerInfoScript::Resources().SoftCurrency() < level->mRemainingXPToLevelUp) return;
    tutorials.StartTutorialBlock(kBlock);
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideMenuIfShowing();
}

void RosterSuperstarHubController::SpawnRaiseLevelTutorial() { StartRoutine(AdvanceTutorial("Backstage2_RaiseLevel")); }
void RosterSuperstarHubController::SpawnRaiseLevelTutorial2() { StartRoutine(AdvanceTutorial("Backstage2_RaiseLevelTo5")); }

Routine RosterSuperstarHubController::AdvanceTutorial(std::string state)
{
    co_await Seconds(0.1);
    if (TutorialController::HasInstance()) TutorialController::Instance()->StartTutorialIfPrevStateComplete(state);
}

bool RosterSuperstarHubController::IsActiveUpgradeSSTorvoQuest()
{
    return PlayerInfoScript::Instance()->HasActivatedTorvoQuest("TQ_SS_UPGRAGE_STAT");
}

// ---- Another superstar

bool RosterSuperstarHubController::IsLockedBySubscription(const WrestlerItem& superstar) const
{
    return superstar.Form->isJQVS() && !superstar.Form->CanBeAccessedByPlayer();
}

void RosterSuperstarHubController::Step(int direction)
{
    m_pendingStep = direction;
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    if (isInSSTransition || isHideNextSS || !mCurrentWrestler || (stage && !stage->IsModelLoadingDone)) return ForgetPendingStep();
    if (CheckUnsetTrainer(/*leaving=*/false, "")) return; // goes on when the player agrees
    ForgetPendingStep();
    if (const Ptr<WrestlerItem> next = FindNeighbour(direction)) ChangeTo(next);
}

// In the list of the roster behind the hub; who is not owned comes in the form that shards recruit.
Ptr<WrestlerItem> RosterSuperstarHubController::FindNeighbour(int direction) const
{
    const Ref<RosterInventoryController> roster = FindOnStack<RosterInventoryController>();
    if (!roster) return nullptr;
    roster->CheckForEvoAndRefresh();
    const List<Ptr<WrestlerItem>> list = roster->GetWrestlerList(mCurrentWrestler);
    const int count = list.Count();
    int place =
        list.FindIndex([&](const Ptr<WrestlerItem>& each) { return each && each->Form->GroupID() == mCurrentWrestler->Form->GroupID(); });
    for (int tried = 1; tried < count; ++tried) {
        place = place < 0 && direction < 0 ? count - 1 : (place + direction + count) % count;
        const Ptr<WrestlerItem>& next = list[size_t(place)];
        if (!next) continue;
        if (next->IsPlayerHas()) return next;
        const Ptr<WrestlerItem> recruit = next->GetShardTargetWrestlerItem();
        return recruit->Form ? recruit : next;
    }
    return nullptr;
}

void RosterSuperstarHubController::ChangeTo(const Ptr<WrestlerItem>& wrestler)
{
    if (!wrestler) return;
    if (isSSTitlesActive) OnCloseTitlesScreen(); // it speaks of the last one
    if (mCurrentWrestler) UnloadSSAsset(mCurrentWrestler->Form);
    mCurrentWrestler = wrestler;
    TellLobby(wrestler);
    UpdateSSInfo();
}

void RosterSuperstarHubController::LoadSpecificSuperStar(const Ptr<WrestlerItem>& wrestler) { ChangeTo(wrestler); }

void RosterSuperstarHubController::UpdateWrestler(const Ptr<WrestlerItem>& wrestler)
{
    ChangeTo(wrestler);
    CloseOpenTab();
}

void RosterSuperstarHubController::UnloadSSAsset(const Ptr<WrestlerData>& wrestler)
{
    MentorEquipCheckGameMode = false;
    if (ZQXLODManager::IsLowEndDevice()) return;
    wrestler->UnloadCharacterAssetBundle();
    if (const Ref<ZQXMemoryManager> memory = ZQXMemoryManager::Instance()) memory->StartRoutine(memory->UnloadUnusedAssetsCoroutine(""));
}

// What is shown goes, the new superstar comes. Without the tweens it happens at once.
void RosterSuperstarHubController::UpdateSSInfo()
{
    isInSSTransition = true;
    const bool hasPage = bool(tabManager->activeTabScreen());
    const bool staysOpen = hasPage && !IsLockedBySubscription(*mCurrentWrestler);
    const Completion<> change = Bind(this, [hasPage, staysOpen](RosterSuperstarHubController& self) {
        self.isInSSTransition = false;
        if (hasPage && !staysOpen) {
            if (const Ref<RosterSuperstarTrainersController> trainers = self.TrainersPage()) trainers->ForcePassTrainerTileUnSetCheck(true);
            self.CloseOpenTab();
        }
        self.StartSSTransition();
        if (staysOpen) PlayTween(self.ShowTabContents);
    });
    const Ref<UITweenController> hide = staysOpen ? HideTabContents : HideInfoTween;
    PlayTween(hide, change);
}

void RosterSuperstarHubController::StartSSTransition()
{
    UpdateWrestler();
    R29_OnNotHaveRoster();
    if (!tabManager->activeTabScreen()) ToggleInfoUI(true);
}

void RosterSuperstarHubController::ShowArrows(bool shown)
{
    for (const Ref<SceneObject>& arrow : {buttonLeft, buttonRight}) Switch(arrow, shown);
}

// ---- The model alone

void RosterSuperstarHubController::ToggleInfoUI(bool show, Callback<> done)
{
    mShowInfoUI = show;
    if (!show && isSSTitlesActive) OnCloseTitlesScreen();
    Switch(aloneCover, !show);
    const Completion<> finish =
        done ? done : Callback<>(Bind(this, [](RosterSuperstarHubController& self) { self.isInSSTransition = false; }));
    if (const Ref<UITweenController> tween = show ? ShowInfoTween : HideInfoTween) tween->PlayWithCallback(finish);
    else finish();
    if (!show) return;
    UpdateLevelUpStatus(false, false, false, false);
    UpdateFuseUpAndRecruitingButton();
}

void RosterSuperstarHubController::OnClickInfoToggle()
{
    if (!mShowSkinUI) return ToggleInfoUI(!mShowInfoUI);
    mShowInfoUI = !mShowInfoUI;
    if (const Ref<RosterSkinSelectController> skins = As<RosterSkinSelectController>(UIManager::Instance()->TopScreen()))
        PlayTween(mShowInfoUI ? skins->ShowInfoTween : skins->HideInfoTween);
}

void RosterSuperstarHubController::OnClickSkin()
{
    if (isSSTitlesActive) OnCloseTitlesScreen();
    mShowInfoUI = mShowSkinUI = true;
    PlayTween(HideForSkinTween);
    if (healthInfoGroup) healthInfoGroup->SetHealActive(false);
    UIManager::Instance()->QueuePush("frontEnd_roster_skin_select", GetScreenInfo(""));
}

// ---- Tabs

Ptr<ScreenInfo> RosterSuperstarHubController::GetScreenInfo(const std::string&)
{
    return New<ScreenInfo>(ScreenInfo{{"wrestler", mCurrentWrestler}});
}

std::string RosterSuperstarHubController::TrainerTab() const
{
    return TrainerDataManager::IsDeployedMentorData() ? TRAINER_TAB_TEMPLATE_NAME : TRAINER_TAB_TEMPLATE_NAME_OLD;
}

bool RosterSuperstarHubController::IsTrainerTabOpen() const
{
    const std::string open = tabManager->activeTabTemplateName();
    return open == TRAINER_TAB_TEMPLATE_NAME || open == TRAINER_TAB_TEMPLATE_NAME_OLD;
}

bool RosterSuperstarHubController::CanTabBeOpened(const std::string& templateName) { return !CheckUnsetTrainer(false, templateName); }

bool RosterSuperstarHubController::CanTabBeClosed(const std::string& templateName)
{
    const bool isTrainers =
        templateName == TRAINER_TAB_TEMPLATE_NAME || tabManager->activeTabTemplateName() == TRAINER_TAB_TEMPLATE_NAME_OLD;
    return !isTrainers || isFromTrainer || !CheckUnsetTrainer(false, "");
}

void RosterSuperstarHubController::CloseOpenTab()
{
    tabManager->CloseTab();
    Switch(BoostInfoPopup, false);
}

void RosterSuperstarHubController::OnTabChangeStart()
{
    const std::string page = tabManager->activeTabTemplateName();
    const Ref<Transform> pages = tabManager->tabScreenParent;
    if (!page.empty() && isSSTitlesActive) OnCloseTitlesScreen(); // it would wait below the page for the next way back
    if (!page.empty()) Switch(aloneCover, false);                 // its tap would bring back what belongs below the page
    else if (!mShowInfoUI && !mShowSkinUI) ToggleInfoUI(true);
    if (!page.empty() && !isTrayShown) {
        isTrayShown = true;
        PlayTween(ShowMenuTray);
    } else if (page.empty() && isTrayShown) {
        isTrayShown = false;
        PlayTween(HideMenuTray);
        if (pages) pages->GetObject().SetSiblingIndex(kPagesWithTrayIn);
        if (const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance()) stage->ShowWrestlerInSSHub();
    }
    if (page == BELT_TAB_TEMPLATE_NAME && isTrayShown && pages) pages->GetObject().SetAsLastSibling();
    tabManager->switchTabButtons(page == BELT_TAB_TEMPLATE_NAME ? -1 : tabManager->GetOnTab());

    if (mCurrentWrestler) {
        const std::string_view group = mCurrentWrestler->Form->GroupID();
        if (IsTrainerTabOpen()) PlayerInfoScript::Player().ClearSSBadgeStackInfo(LKPlayerData::SS_TRAINER_BADGE_HEADER, group);
        if (page == MOVE_TAB_TEMPLATE_NAME) PlayerInfoScript::Player().ClearSSBadgeStackInfo(LKPlayerData::SS_MOVE_BADGE_HEADER, group);
    }
    static constexpr const char* kTrainersTutorial = "Trainer_Set_New";
    if (IsTrainerTabOpen() && mCurrentWrestler->StartedRarity > 1 && TutorialController::HasInstance() && !DeepLinkManager::IsJumping() &&
        TutorialController::IsFTUEComplete() && !TutorialController::Instance()->IsBlockComplete(kTrainersTutorial))
        TutorialController::Instance()->StartTutorialBlock(kTrainersTutorial);
    UpdateSSNewStack();
}

Ref<RosterSuperstarDetailsController> RosterSuperstarHubController::rosterDetailTab()
{
    if (!_rosterDetailTab) _rosterDetailTab = As<RosterSuperstarDetailsController>(tabManager->activeTabScreen());
    return _rosterDetailTab;
}

void RosterSuperstarHubController::UpdateTokenAmountsOnDetailsTab()
{
    if (rosterDetailTab()) rosterDetailTab()->UpdateTokenAmounts();
}

void RosterSuperstarHubController::ReUpdateRosterDetailFillStarTab()
{
    if (rosterDetailTab()) rosterDetailTab()->ReUpdateFillStarTab();
}

void RosterSuperstarHubController::OnClickEvo() { tabManager->OpenTab(DETAILS_TAB_TEMPLATE_NAME); }

// ---- Screens that open from here

void RosterSuperstarHubController::OnClickDetails()
{
    UIManager::Instance()->QueuePush("frontEnd_roster_ss_detail", New<ScreenInfo>(ScreenInfo{{"wrestler", mCurrentWrestler}}));
}

void RosterSuperstarHubController::OnRPSInfoPressed()
{
    PreventTweens = true; // stays in sight behind the popup
    UIManager::Instance()->QueuePush("frontEnd_ss_class_info", GetScreenInfo(""));
}

void RosterSuperstarHubController::OpenPosterDetail()
{
    if (!TopScreenIfHub()) return;
    const Ptr<ScreenInfo> info = GetScreenInfo("");
    info->Add("showDetails", true);
    if (mCurrentWrestler->IsPlayerHas()) info->Add("showCurrent", true);
    if (const Ref<RosterInventoryController> roster = FindOnStack<RosterInventoryController>())
        if (const std::string* loot = roster->WrestlerToLootDict.Find(mCurrentWrestler->Form->GroupID())) info->Add("loot_id", *loot);
    UIManager::Instance()->QueuePush("frontEnd_poster_detail", info);
}

Ref<UIScreen> RosterSuperstarHubController::TopScreenIfHub() const
{
    const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
    return top.get() == this ? top : nullptr;
}

void RosterSuperstarHubController::OfferSubscription()
{
    SubscriptionOfferDetailController_r32::Open(mCurrentWrestler->Form->JqvsSubsGroupID());
}
void RosterSuperstarHubController::OnClickLockedTabButton() { OfferSubscription(); }

// ---- Belts

void RosterSuperstarHubController::OnOpenTitlesClicked()
{
    if (!mCurrentWrestler) return;
    const Ptr<BeltItem_R39> belt = PlayerInfoScript::Resources().GetBeltRuneManager()->GetSsBelt(*mCurrentWrestler);
    if (!belt) {
        OnOpenTitlesScreen();
    } else if (const Ref<StrapInfoController_R48> open = FindOnStack<StrapInfoController_R48>()) {
        open->PopulateData(belt, mCurrentWrestler);
        UIManager::Instance()->QueuePopToScreen<StrapInfoController_R48>();
    } else {
        UIManager::Instance()->QueuePush(
            "frontEnd_strap_info_r48", New<ScreenInfo>(ScreenInfo{{"belt_item", belt}, {"current_wrestler", mCurrentWrestler}}));
    }
}

void RosterSuperstarHubController::OnOpenTitlesScreen()
{
    if (!SSBeltController) return;
    SSBeltController->Populate();
    PlayTween(tweenSSBeltShow);
    isSSTitlesActive = true;
    ShowTitleBar();
}

void RosterSuperstarHubController::OnCloseTitlesScreen()
{
    PlayTween(tweenSSBeltHide);
    isSSTitlesActive = false;
    ShowTitleBar();
}

// ---- What goes on by itself

void RosterSuperstarHubController::OnFrame()
{
    timeCounter += Clock::GameDelta();
    if (timeCounter <= kCounterInterval) return;
    timeCounter = 0;
    DoPeriodicWork();
}

void RosterSuperstarHubController::DoPeriodicWork()
{
    if (healthInfoGroup && healthInfoGroup->GetObject().IsActive()) {
        const bool isCovered = (isTrayShown && !(ShowMenuTray && ShowMenuTray->AnyTweenPlaying())) || mShowSkinUI;
        healthInfoGroup->SetHealActive(!isCovered);
        if (!isCovered) healthInfoGroup->Refresh();
    }
    RotateSidebarLinks();
}
