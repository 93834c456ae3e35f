#include "superstars/roster/RosterInventoryController.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/preparation/LineUp.h"
#include "battle/rules/panels/EnforcerEquipController_R46.h"
#include "campaign/Chapter_R46.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "factions/expeditions/FactionMissionBonusObjectiveScript.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/invasion/InvasionEnums.h"
#include "items/belts/TitlesTabController.h"
#include "items/ItemEvents.h"
#include "items/posters/MomentPosterInventoryController_R57.h"
#include "social/DeepLinkManager.h"
#include "social/DeepLinkTarget.h"
#include "social/InAppMessageManager.h"
#include "social/JumpSteps.h"
#include "store/vip/gallery/SubscriptionViewAllJQVS.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/SuperstarEvents.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tutorial/TutorialController.h"
#include "ui/lists/DropDownMenu.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/ScreenReports.h"
#include "ui/stack/CacheTemplateManager.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

// With an id to that superstar.
static Routine FollowLink(DeepLink link)
{
    return link.Part(0).empty() ? Jump::ToMenu(MenuType::Roster) : DeepLinkTarget::Of("rosterid")->Go(std::move(link));
}
static const DeepLinkTarget s_link("roster", &FollowLink, DeepLinkTarget::Location::Roster);

DESCRIBE(RosterInventoryController)
{
    TEMPLATE("Prefabs/frontEnd_roster_default", "Prefabs/frontEnd_roster_faction_loading_SS");
    FIELDS(superstarPage, tabManager, scrollerController, multiviewScrollerGroup, wrestlerTilePrefab)
    FIELDS(sortMenu, genderMenu, sortTypeText, genderText, sortReverseArrow, genderButton, refreshShowTween, refreshHideTween)
    FIELDS(groupBar, groupButtons, superstarParts, collectionParts, missionParts, enforcerParts, scoutParts, flagGroups)
    FIELDS(totalTalentText, healthPackText, healthPackTimerText, headerText)
    FIELDS(preMatchRoot, playerTileParents, opponentTileParents, playerTalentText, opponentTalentText, swapButton, switchGenderButton)
    FIELDS(swapTweenPt1, swapTweenPt2, HiddenObjsInDefenseSet)
    FIELDS(joinButton, updateButton, removeAllButton, bonusObjectives)
    FIELDS(enforcerController, scoutMissionProgressbarScript_R53, scoutMissionConfirmButton, scoutMissionAutoFillButton)
    FIELDS(stipulationFilter, bossAttributeFilter, titlesPage, momentPosterPage, listGround)
    FIELDS(selectWrestlerSound, removeWrestlerSound, joinCompleteSound)
    OPTIONAL_FIELDS(mMatSource, ListSSRemoved)
    BUTTONS(OnClickSortOpen, OnClickSortButton, OnClickSortReverseButton, OnClickSelectGenderOpen, OnClickSwitchGenderType)
    BUTTONS(OnClickGroupButton, OnClickSuperstarsTab, OnClickTitlesTab, OnClickMomentPosterTab)
    BUTTONS(OnClickSwap, OnTapTotalTalent, OnClickFlag, OnFlagButtonPressed, OnClickRPS, OnClickHealthPack, OnMoveClicked)
    BUTTONS(OnClickJoinUpdate, OnClickAutoFill, OnClickRemoveAll, OnclickRemoveEnforcer)
    BUTTONS(OnConfirmSelectScoutMissionSS, OnClickAutoFillScoutMissionSS, OnClickRemoveSuperstarButton)
}

DESCRIBE(RosterInventoryController::GroupButton) { FIELDS(button, mark, label, look) }

static std::string GetRosterInventoryPanel()
{
    using Mode = RosterInventoryController::MenuMode;
    const Ref<RosterInventoryController> roster = FindScreen<RosterInventoryController>();
    const Mode mode = roster ? roster->mMode : Mode::Inventory;
    if (mode == Mode::FactionMission) return "!!FACTION_OUTING_WHO";
    if (mode == Mode::WrestlerSelect || mode == Mode::Scout_MissionSelect) return "!!PVP_SELECT_SUPERSTAR";
    return mode == Mode::EnforcerSelect ? "!!R46_SELECT_ENFORCER" : "!!HOME_TAB_ROSTER";
}
static const ScreenFacts s_facts("frontEnd_roster_default", {.menus = {MenuType::Roster, MenuType::Roster_Default},
                                                                .menusOnTop = {{MenuType::RBEEvent}},
                                                                .title = &GetRosterInventoryPanel,
                                                                .keepsGemInfo = true,
                                                                .waitsFor = ScreenData::Superstars,
                                                                .preload = 1});
// The first of the two that is made serves for both, under its name.
static const ScreenFacts s_missionFacts(
    "frontEnd_roster_faction_loading_SS", {.title = &GetRosterInventoryPanel, .waitsFor = ScreenData::Superstars});

// ---- Opening

void RosterInventoryController::Setup()
{
    constexpr int kTiles = 24;
    if (!CacheTemplateManager::Instance) SceneObject::Make("Tiles in Stock").AddComponent<CacheTemplateManager>().Init();
    if (wrestlerTilePrefab) CacheTemplateManager::Instance->CachePrefab(wrestlerTilePrefab, kTiles);
    if (const Ref<BadgingSystemManager_R48> badges = BadgingSystemManager_R48::Instance())
        badges->SubscribeBadgeChanged(BadgeGroup::MomentPoster, 0, Bind(this, &ThisClass::SetActiveBadge), /*checkAsDefault=*/true);
}

Routine RosterInventoryController::PushRoutine(Ptr<ScreenInfo> info)
{
    mSortType = PlayerInfoScript::Player().rosterSortType;
    mReverseSort = PlayerInfoScript::Player().rosterReverseSort;
    StopListening();
    static_cast<RosterVisit&>(*this) = RosterVisit();
    if (info) ReadParameters(*info);
    TakeRequirement();
    StartBlockOfMode();

    PopulateFilters();
    PopulateDropdownMenu();
    PopulateSelectGenderDropdownMenu();
    UpdateSortDirectionArrow();
    if (currentTab != TabType::Superstar && tabManager) tabManager->OnClickTab(int(TabType::Superstar), /*suppressEvent=*/true);
    ShowPage(TabType::Superstar);
    Populate();

    LKAnalyticsManager::TriggerInterstitialForLeanPlum("trigger.interstitial_roster", "", "");
    LKAnalyticsManager::location = "roster";
    if (const Ref<InAppMessageManager> messages = InAppMessageManager::Instance()) messages->TriggerMessage("ROSTER");
    ICMultiplayerEvent::onEvoWrestler += Bind(this, &ThisClass::OnEvoWrestler);
    ICMultiplayerEvent::onGetAllWrestlers += Bind(this, &ThisClass::OnGetAllWrestlers);
    CheckR24Tutorial();
    AnnounceNews();
    for (TabType tab : All<TabType>()) UpdateTabMarker(tab);
    co_await UIScreen::PushRoutine(info);
}

void RosterInventoryController::ReadParameters(const ScreenInfo& info)
{
    if (const std::string mode = info.TryGet<std::string>("Mode"); !mode.empty()) mMode = Parse<MenuMode>(mode, MenuMode::Inventory);
    if (mMode == MenuMode::WrestlerSelect) chapterR46 = info.TryGet<Ptr<Chapter_R46>>(EnforcerChapterKey);
    mExcludeSS = info.TryGet<Ptr<WrestlerItem>>("ExcludeSS");
    if (info.KeyExists("PvEPrepSlotSS")) mPvEPrepSlotSS = info.Get<int>("PvEPrepSlotSS");
    if (const std::string required = info.TryGet<std::string>("RequiredSS"); !required.empty()) mRequiredSSGroupIDs = {required};
    if (info.KeyExists("RequiredSSMulti")) mRequiredSSGroupIDs = info.Get<List<std::string>>("RequiredSSMulti");
    mCurrentID = info.TryGet<std::string>("Current");
    if (info.KeyExists("PlayerWrestlerCount")) mPlayerWrestlerCount = info.Get<int>("PlayerWrestlerCount");
    if (info.KeyExists("OppWrestlerCount")) mOppWrestlerCount = info.Get<int>("OppWrestlerCount");
    mMissionReponseData = info.TryGet<Ptr<FactionMissionResponseData>>("MissionResponeData");
    if (mMissionReponseData) mMissionId = mMissionReponseData->ID;
    mWrestlersSelected = info.TryGet<List<std::string>>(infoSelectedWrestlerIds);
    mWrestlerSelectOverride = info.TryGet<OnWrestlerSelect>(infoOnWrestlerSelectOverride);
    mWrestlerExclusiveList = info.TryGet<Superstars>(infoWrestlers);

    mIsShowInvasionUsedWrestlerList = info.TryGet<bool>("IsShowInvasionUsedWrestler");
    mInvasionUsedWrestlerListSectionText = info.TryGet<std::string>("InvasionUsedWrestlerListSection");
    mInvasionUsedWrestlerList = info.TryGet<Superstars>("InvasionUsedWrestlers");
    if (info.KeyExists("InvasionSlotType")) slotType = info.Get<InvasionMapSlotType>("InvasionSlotType");
    if (info.KeyExists(infoGenderRequire)) mSelectGender = info.Get<GenderType>(infoGenderRequire);
    lockGender = mSelectGender != GenderType::Universal;
    mInvasionUsedWrestlerList = FilterListByGender(mInvasionUsedWrestlerList, mSelectGender);

    if (mMode == MenuMode::EnforcerSelect && info.KeyExists(EnforcerSlotsKey)) OpenEnforcers(info);
    if (mMode == MenuMode::Scout_MissionSelect) scoutMissionInfo = info.TryGet<Ptr<ScoutMissionInfo>>(ScoutMissionKey);
    cssConditionFilter = info.TryGet<std::string>("CSSConditionFilter");
    if (info.KeyExists("SubClass")) subclassRequire = SuperstarStyleType(info.Get<int>("SubClass"));
    isInFactionBossLineUpSetUp = info.TryGet<bool>("IsFactionBossLineUpSetup");
    if (const std::string scout = info.TryGet<std::string>("ScoutSSRequire"); !scout.empty()) scoutSSRequireMulti = {scout};
    else scoutSSRequireMulti = info.TryGet<List<std::string>>("ScoutRequireMulti");
}

// What the slot asks for. A number of trainers stands where others name a superstar, and is tested by itself.
void RosterInventoryController::TakeRequirement()
{
    if (mMode == MenuMode::Inventory) return;
    if (!mRequiredSSGroupIDs.empty()) {
        mSSRequiredTrainerCount = TrainerDataManager::GetRequiredTrainerCountForMatch(mRequiredSSGroupIDs.front());
        if (mSSRequiredTrainerCount > 0) mRequiredSSGroupIDs.front().clear();
    }
    mSSStableRequirements = mRequiredSSGroupIDs;
    mSelectedWrestler = mExcludeSS;
    mSSGroupToBlock = mExcludeSS ? std::string(mExcludeSS->Form->GroupID()) : "";
}

// Not while a link leads on to another page, which would cover what the lesson shows.
void RosterInventoryController::StartBlockOfMode()
{
    if (!TutorialController::HasInstance() || DeepLinkManager::IsJumping()) return;
    const auto start = [](const std::string& block) {
        TutorialController& tutorials = *TutorialController::Instance();
        if (!tutorials.IsBlockComplete(block)) tutorials.StartTutorialBlock(block);
    };
    if (mMode == MenuMode::Inventory && ShardDataManager::IsAlreadyGotShard()) start("Shard_Introduce");
    if (mMode == MenuMode::FactionMission) start(kMissionTutorial);
}

// ---- Showing

void RosterInventoryController::Populate()
{
    ShowParts();
    switch (mMode) {
    case MenuMode::EnforcerSelect: InitialEnforcerRoster(); break;
    case MenuMode::Scout_MissionSelect: InitialScoutMissionRoster(scoutMissionInfo); break;
    default:
        CountLineUp();
        mFocusedSlotInPreMatch = GetFocusedSlot();
        RefreshRoster();
        LoadEventBundles();
    }
    UpdateSelectGenderTypeText();
}

void RosterInventoryController::ShowParts()
{
    const bool ofSuperstars = currentTab == TabType::Superstar;
    const bool ofMission = mMode == MenuMode::FactionMission, ofEnforcers = mMode == MenuMode::EnforcerSelect,
               ofScouts = mMode == MenuMode::Scout_MissionSelect;
    const std::pair<const List<Ref<SceneObject>>&, bool> kinds[] = {{superstarParts, ofSuperstars},
        {collectionParts, ofSuperstars && mMode == MenuMode::Inventory}, {missionParts, ofMission}, {enforcerParts, ofEnforcers},
        {scoutParts, ofScouts}, {flagGroups, CanShowFlagButton()}};
    for (bool on : {false, true}) // several kinds may share a part
        for (const auto& [parts, isShown] : kinds)
            for (const Ref<SceneObject>& part : parts)
                if (isShown == on) Switch(part, on);
    if (ofMission || ofEnforcers || ofScouts) {
        Switch(preMatchRoot, false);
        Switch(groupBar, false);
    }
    ShowFilters();
}

void RosterInventoryController::CountLineUp()
{
    bTagTeamMatch = false;
    mPlayerSSCount = mOpponentSSCount = 1;
    if (mMode >= MenuMode::WrestlerSelect && mMode <= MenuMode::FactionFeud) {
        mCheckRequirement = !mSSStableRequirements.empty() || mSSRequiredTrainerCount > 0;
        mPlayerSSCount = LineUp::PlayerSlots();
        mOpponentSSCount = std::max(LineUp::Opponents().Count(), 1);
        bTagTeamMatch = mPlayerSSCount > 1;
    } else if (mMode == MenuMode::Invasion_DefenseSelect && slotType == InvasionMapSlotType::TagTeam) {
        mPlayerSSCount = 2;
        bTagTeamMatch = true;
    }
}

void RosterInventoryController::LoadEventBundles()
{
    const Ref<SpindleAssetBundleDownloader> downloader = SpindleAssetBundleDownloader::Instance();
    if (!downloader) return;
    downloader->StartRoutine(downloader->DownloadEventRosterAssetBundle());
    downloader->StartRoutine(downloader->DownloadLoadArenaAssetBundle());
}

void RosterInventoryController::RefreshRoster()
{
    if (mMode == MenuMode::FactionMission) return RefreshFactionMission();
    RefreshPreMatchTile();
    RefreshRoster_R15();
}

void RosterInventoryController::CheckForEvoAndRefresh()
{
    if (std::exchange(bFullRefresh, false)) Populate();
}

Callback<RosterInventoryController::Tile> RosterInventoryController::GetOnClickCallBack()
{
    switch (mMode) {
    case MenuMode::WrestlerSelect:
    case MenuMode::FightCard:
    case MenuMode::FactionFeud: return Bind(this, &ThisClass::OnWrestlerSelected);
    case MenuMode::PVP_DefenseSelect: return Bind(this, &ThisClass::OnDefenseWrestlerSelected);
    case MenuMode::PVP_OffenseSelect: return Bind(this, &ThisClass::OnOffenseWrestlerSelected);
    case MenuMode::Invasion_DefenseSelect: return Bind(this, &ThisClass::OnInvasionDefenseWrestlerSelected);
    case MenuMode::FactionMission: return Bind(this, &ThisClass::OnFactionMissionWrestlerSelected);
    case MenuMode::EnforcerSelect: return Bind(this, &ThisClass::OnClickSelectEnforcerCallback);
    case MenuMode::Scout_MissionSelect: return Bind(this, &ThisClass::OnClickScoutMissionSuperstarSelectedCallback);
    case MenuMode::Inventory: break;
    }
    return Bind(this, &ThisClass::OnPortraitClicked);
}

// ---- Covered and uncovered

void RosterInventoryController::OnFocus()
{
    Switch(hideFocusRoot, true);
    bFullRefresh = false;
    wrestlerViewDict.clear();
    if (mMode != MenuMode::FactionMission) {
        // The player is back from somebody's page: he goes on where he was.
        const float position = scrollerController ? scrollerController->GetScrollerPos() : 0;
        Populate();
        ScrollToPos(position);
    }
    mSelectActive = true;
    if (mMode == MenuMode::EnforcerSelect && enforcerController) enforcerController->UpdateSelectedEnforcer();
    CheckR24Tutorial();
    AnnounceNews();
    if (tabFocus >= 0) StartRoutine(OpenTabAfterIntro(std::exchange(tabFocus, -1)));
    for (TabType tab : All<TabType>()) UpdateTabMarker(tab);
    if (currentTab == TabType::MomentPoster && momentPosterPage) momentPosterPage->OnFocus();
    UIScreen::OnFocus();
}

void RosterInventoryController::OnFocus(const std::string& previousScreenShortName)
{
    if (currentTab == TabType::MomentPoster && momentPosterPage) momentPosterPage->OnFocus(previousScreenShortName);
    UIScreen::OnFocus(previousScreenShortName);
}

void RosterInventoryController::OnLostFocus()
{
    UIScreen::OnLostFocus();
    UIToolTipController::CloseIfOpen();
}

void RosterInventoryController::PostTween()
{
    if (currentTab == TabType::Titles && titlesPage) titlesPage->Populate(true);
    UIScreen::PostTween();
}

bool RosterInventoryController::RunOutroWithCallback(Callback<> done)
{
    CheckAndDisplayDynamicTab();
    return UIScreen::RunOutroWithCallback(std::move(done));
}

bool RosterInventoryController::RunIntroWithCallback(Callback<> done)
{
    CheckAndDisplayDynamicTab();
    return UIScreen::RunIntroWithCallback(std::move(done));
}

void RosterInventoryController::OnEnabled()
{
    RegenTimerUpdating = mSortInTransition = mSelectGenderInTransition = false;
    StartRoutine(ShowHealthPacks());
    if (tabManager) tabManager->onDynamicTabsGenerated += Bind(this, &ThisClass::CheckAndDisplayDynamicTab);
    Follow(this, ICMultiplayerEvent::onRuneDataUpdated, &ThisClass::CheckAndDisplayDynamicTab); // the first belts may come late
}

void RosterInventoryController::OnDisabled()
{
    if (tabManager) tabManager->onDynamicTabsGenerated -= Bind(this, &ThisClass::CheckAndDisplayDynamicTab);
}

// ---- Leaving

void RosterInventoryController::OnClickBack()
{
    if (!mSelectActive) return;
    const auto ask = [&](std::string_view question, Callback<> leave) {
        SimplePopupController::Instance()->ShowPrompt(
            ZQXLocalization::Get("!!R46_DISCARD_ENFORCER_TITLE"), ZQXLocalization::Get(question), std::move(leave), nullptr);
    };
    if (mMode == MenuMode::Scout_MissionSelect && isScoutMissionSSChanged)
        return ask("!!R53_DISCARD_SCOUT_MISSION_CONTENT", Bind(this, &ThisClass::OnBack));
    if (mMode != MenuMode::EnforcerSelect) return OnBack();
    if (enforcerController && enforcerController->isChanged && enforcerController->didJoinChapter)
        return ask("!!R46_DISCARD_ENFORCER_CONTENT", Bind(this, &ThisClass::EnforcerBack));
    EnforcerBack();
}

void RosterInventoryController::OnBack()
{
    UIToolTipController::CloseIfOpen();
    mSelectActive = false;
    CloseScreen();
    if (const Ref<SubscriptionViewAllJQVS> all = As<SubscriptionViewAllJQVS>(UIManager::Instance()->PendingTopScreen()))
        all->PlayVipRoomTween();
}

Routine RosterInventoryController::PopRoutine()
{
    PlayerInfoScript::Player().rosterSortType = mSortType;
    PlayerInfoScript::Player().rosterReverseSort = mReverseSort;
    PlayerInfoScript::Instance()->SaveLK();
    StopListening();
    UIToolTipController::CloseIfOpen();
    if (titlesPage) titlesPage->SetBeltSeen();
    if (const Ref<BadgingSystemManager_R48> badges = BadgingSystemManager_R48::Instance()) badges->DispatchRosterBadgeChanged(0);
    co_await UIScreen::PopRoutine();
}

void RosterInventoryController::StopListening()
{
    ICMultiplayerEvent::onEvoWrestler -= Bind(this, &ThisClass::OnEvoWrestler);
    ICMultiplayerEvent::onGetAllWrestlers -= Bind(this, &ThisClass::OnGetAllWrestlers);
    ForgetMission();
}

void RosterInventoryController::OnDestroyed()
{
    StopListening();
    if (const Ref<BadgingSystemManager_R48> badges = BadgingSystemManager_R48::Instance())
        badges->UnsubscribeBadgeChange(BadgeGroup::MomentPoster, 0, Bind(this, &ThisClass::SetActiveBadge));
}
