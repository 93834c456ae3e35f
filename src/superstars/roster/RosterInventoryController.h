#pragma once
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"
#include "superstars/roster/RosterSortType.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class Button;
class Chapter_R46;
class CanvasGroup;
class CSSTourDataBase_R48;
class DropDownMenu;
class EnforcerEquipController_R46;
class EnforcerSlot;
class FactionMissionBonusObjectiveScript;
class FactionMissionResponseData;
class FactionMissionsData;
class FBScoutMissionProgressbarScript_R53;
class Image;
class LayoutElement;
class Material;
class MomentPosterInventoryController_R57;
class MultiViewScrollerController;
class MultiViewScrollerData;
class RectTransform;
class RosterBossAttributeFilter_R53;
class RosterInventoryRow;
class RosterStipulationFilterManager_R461;
class ScoutMissionInfo;
class SortEntry;
class ScrollerDataBase;
class ScrollerTileCellView;
class Text;
class TitlesTabController;
class Transform;
class UITabManager;
class UITweenController;
class WrestlerComparer;
class WrestlerTileCell;
class WrestlerTileScript;
enum class InvasionMapSlotType : int;
enum class RosterSectionType : int;
enum class SortTypeEnum : int;
enum class SSLinkCategory : int;
enum class WrestlerTileMode : int;

// What the roster is opened for. Every push starts anew with these values, and then reads its parameters.
struct RosterVisit {
    ENUM_IN_CLASS(MenuMode, Inventory = 0, WrestlerSelect, PVP_DefenseSelect, PVP_OffenseSelect, FightCard, FactionFeud, FactionMission,
        Invasion_DefenseSelect, EnforcerSelect, Scout_MissionSelect)
    using OnWrestlerSelect = Callback<Ptr<WrestlerItem>>;

    MenuMode mMode = MenuMode::Inventory;

    // The slot that is being filled, and its match
    bool bTagTeamMatch = false;
    int mPlayerSSCount = 1, mOpponentSSCount = 1;
    int mPlayerWrestlerCount = -1, mOppWrestlerCount = -1; // -1: as many as there are
    int mPvEPrepSlotSS = -1;                               // from 1
    int mFocusedSlotInPreMatch = 0;                        // from 0
    bool bPreMatch = false;                                // the line-up stands above the list
    std::string mCurrentID;                                // of the superstar who is in the slot
    Ptr<WrestlerItem> mExcludeSS;                          // the partner, whose group may not be chosen again
    Ptr<WrestlerItem> mSelectedWrestler;
    std::string mSSGroupToBlock;
    List<std::string> mRequiredSSGroupIDs, mSSStableRequirements; // as the slot shows them, and as they are tested
    int mSSRequiredTrainerCount = 0;
    bool mCheckRequirement = false; // the list is split into those who may stand there and those who may not
    OnWrestlerSelect mWrestlerSelectOverride;
    List<std::string> mWrestlersSelected;
    List<Ptr<WrestlerItem>> mWrestlerExclusiveList; // only these are listed; empty: everybody
    List<Ptr<WrestlerItem>> PlayerSSs, EnemySSs;    // in the line-up; free slots are empty

    // Filters
    GenderType mSelectGender = GenderType::Universal;
    bool lockGender = false;
    SuperstarStyleType subclassRequire = SuperstarStyleType::None;
    bool isInFactionBossLineUpSetUp = false;
    Ptr<Chapter_R46> chapterR46;    // whose scoring rules can be filtered by
    std::string cssConditionFilter; // contest superstars stand first

    // The invasion
    InvasionMapSlotType slotType{};
    bool mIsShowInvasionUsedWrestlerList = false;
    std::string mInvasionUsedWrestlerListSectionText;
    List<Ptr<WrestlerItem>> mInvasionUsedWrestlerList;

    // A mission of the faction
    Ptr<FactionMissionResponseData> mMissionReponseData;
    int mMissionId = 0;
    Ptr<FactionMissionsData> mMissionData;
    List<std::string> mWrestlerSelected, mWrestlersOnAMission; // ids, as the server has them
    List<Ptr<WrestlerItem>> mSelectedWrestlerList, mAvailableWrestlerList, mOnAMissionWrestlerList;

    // Enforcers of a chapter, and scouts
    List<Ptr<EnforcerSlot>> slotList;
    Ptr<ScoutMissionInfo> scoutMissionInfo;
    List<std::string> scoutSSRequireMulti;
    Ptr<WrestlerItem> assignedWrestler, temporaryAssignedWrestler; // on the bar; and not confirmed yet
    bool isScoutMissionSSChanged = false;
    List<Ptr<WrestlerItem>> scoutMissionOwnedWrestlers, scoutMissionInLootWrestlers, scoutMissionNotInLootWrestlers;

    // What the player does
    bool mSelectActive = true; // taps and Back count
    bool bFullRefresh = false; // at the next focus
    bool mSwapInProgress = false;
    std::string mSelectedSSGroupID;     // opened last from here
    Ptr<WrestlerItem> WrestlerToManage; // who lacks trainers

    // Recruiting
    Ref<WrestlerTileScript> mRecruitedSSTile, loot_jump_tile;
    Ptr<PosterData> mRecruitedPoster;
    bool mRecruitStarted = false;
    Ptr<WrestlerItem> manageWrestler; // the new one
    std::string jump_gacha_id;
};

// The player's collection of superstars, and everybody whom he can still win. Opened with a mode, it is where superstars are
// chosen for line-ups, missions and other places:
//
//     const auto info = New<ScreenInfo>();
//     info->Add("Mode", "WrestlerSelect");
//     info->Add("wrestlerSelector", RosterInventoryController::OnWrestlerSelect(Bind(this, &Slot::SetWrestler)));
//     UIManager::Instance()->QueuePush("frontEnd_roster_default", info);
//
// A source file for each topic: the headings below are their names.
class RosterInventoryController : public UIScreen, public RosterVisit {
    COMPONENT(RosterInventoryController, UIScreen)
public:
    ENUM_IN_CLASS(TabType, Superstar = 0, Titles, MomentPoster)
    ENUM_IN_CLASS(TabMode, Regular = 0, LT_Boost, SS_Link, Mentor)
    using SortType = RosterSortType;
    ENUM_IN_CLASS(SelectGenderType, All = 0, Male, Female, Count)
    using Superstars = List<Ptr<WrestlerItem>>;
    using Tile = Ref<WrestlerTileScript>;
    using TilePopulateDelegate = Callback<Tile, Ptr<WrestlerItem>>;

    // Parameters of a push. Others are plain texts, as in the example above.
    static constexpr std::string_view infoOnWrestlerSelectOverride = "wrestlerSelector", infoWrestlers = "wrestlers",
                                      infoSelectedWrestlerIds = "currentList", infoAvailableWrestlerIds = "AvailableList",
                                      infoOnAMissionWrestlerIds = "OnAMissionList", infoGenderRequire = "genderRequire",
                                      infoFactionMissonBoList = "FactionMissonBOList", EnforcerSlotsKey = "EnforcerSlotsKey",
                                      EnforcerChapterKey = "EnforcerChapterKey", EnforcerDidJoinChapterKey = "EnforcerDidJoinChapterKey",
                                      EnforcerDidGoFromMapCylinder = "EnforcerDidGoFromMapCylinder", ScoutMissionKey = "ScoutMissionKey";
    static constexpr int PORTRAIT_COUNT_IN_ROW = 4;
    static constexpr float IPHONE_X_CONTENT_HEIGHT = 960;

    // These stay from one visit to the next; the order is also saved with the player.
    static inline TabMode mTabMode = TabMode::Regular;
    static inline TabMode mTabModeInTagMatch = TabMode::Regular;
    static inline SortType mSortType = SortType::Talent;
    static inline bool mReverseSort = false;

    // ---- RosterInventoryController: the screen
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void PostTween() override;
    void Back() override { OnClickBack(); }
    void OnFocus() override;
    void OnFocus(const std::string& previousScreenShortName) override;
    void OnLostFocus() override;
    bool RunOutroWithCallback(Callback<> done) override;
    bool RunIntroWithCallback(Callback<> done) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void Populate(); // all of the superstars' page
    void RefreshList() { Populate(); }
    void RefreshRoster(); // the line-up and the list
    void FlagForFullRefresh() { bFullRefresh = true; }
    void FlagForFullRefresh(const Ptr<WrestlerItem>&) { bFullRefresh = true; }
    void CheckForEvoAndRefresh(); // at once what else would wait for the next focus
    Callback<Tile> GetOnClickCallBack();
    TabMode GetTabMode() const { return bTagTeamMatch ? mTabModeInTagMatch : mTabMode; }
    int missionSlotAmout() const;
    void ShowJoinConfirmAgainCallback(bool isSilenced);
    void OnClickBack();
    void OnBack();

    // ---- RosterAvailability: who may be chosen, and who can be won
    bool GetWrestlerLockState(const Ptr<WrestlerItem>& wrestler) const; // true: locked
    bool IsSelectWrestlerForFightCard() const;
    bool SubscriptionVerification(const Ptr<WrestlerData>& wrestler) const; // otherwise the subscription is offered
    void SkipInvasionUsedWrestlers();
    void PopulateInvasionUsedWrestlers(Tile tile, Ptr<WrestlerItem> wrestler);
    static Map<std::string, std::string> GetAvailableWrestlerListInLoot(); // ids of loot, by the group that it can bring
    static Map<std::string, std::string> GetAvailableWrestlerListInLoot_R56(const Ptr<WrestlerItem>& wrestler); // by loot: group or shard
    static std::string GetLootIDForGetInLoot(std::string_view groupID, const Map<std::string, std::string>& loot); // empty: none
    void CheckRecruitByShard(Superstars& list);

    // ---- RosterList: what the list shows
    void RefreshRoster_R15();
    void PopulateWrestlerList(bool showOnlyOwned);
    bool ShowsLocks() const;
    Superstars GetFinalList(Superstars& list, const WrestlerComparer& comparer); // leaves those whom nobody owns or can recruit
    Superstars GetUpgradeReadySSList(const WrestlerComparer& comparer);
    void AddSectionTile(const std::string& title, int count, RosterSectionType section, std::string_view linkBase = "",
        const Ptr<EraAndStableData>& category = nullptr);
    void AddRowTileOwnedSS(const Superstars& list, const Ptr<EraAndStableData>& category = nullptr, std::string_view description = "");
    void AddRowTile(const Superstars& list, const TilePopulateDelegate& populate);
    void AddLinkGroupCategory(std::string_view baseGroup, SSLinkCategory category, Superstars& used, const WrestlerComparer& comparer);
    void JumToSection(RosterSectionType section);
    float GetInventoryHeight() const;                                   // of the first section in view
    Superstars GetWrestlerList(const Ptr<WrestlerItem>& current) const; // through which the arrows of a superstar's page lead
    Ref<SceneObject> GetScrollerRoot() const;
    void PopulateSectionTile(Ref<ScrollerTileCellView> view, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);
    void PopulateRowTile(Ref<ScrollerTileCellView> view, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);

    // ---- RosterTiles: one way to fill a tile for each state of a superstar
    void PopulateWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler);
    void PopulateNewWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler);
    void PopulateSecretWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler);
    void PopulateLocWrestlerTileR23(Tile tile, Ptr<WrestlerItem> wrestler);
    void PopulateGreyedoutWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler);
    void PopulateLootJumpWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler);
    void PopulateGoToManageWrestlerTileR15(Tile tile, Ptr<WrestlerItem> wrestler);
    Tile PopulateWrestlerTile(const Tile& tile, const Ptr<WrestlerItem>& wrestler, WrestlerTileMode mode); // what all of them begin with
    void SetWrestlerLockStateR15(const Tile& tile, const Ptr<WrestlerItem>& wrestler);
    // The same for the cells of a plain list, whose rows are WrestlerTileCells.
    void PopulateWrestlerTile(Ref<ScrollerTileCellView> view, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);
    void PopulateNewWrestlerTile(Ref<ScrollerTileCellView> view, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);
    void PopulateSecretWrestlerTile(Ref<ScrollerTileCellView> view, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);
    void PopulateGreyedoutWrestlerTile(Ref<ScrollerTileCellView> view, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);
    void PopulateLootJumpWrestlerTile(Ref<ScrollerTileCellView> view, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell);
    void SetWrestlerLockState(const Tile& tile, const Ptr<WrestlerTileCell>& row);

    // ---- RosterSorting: order, gender, grouping, filters
    void OnClickSortOpen();
    void OnClickSortType(int index);
    void OnClickSortButton();
    void OnClickSortReverseButton();
    void OnClickSelectGenderOpen();
    void OnClickSelectGenderType(int index);
    void OnClickSwitchGenderType();
    void OnClickGroupButton(int tabMode);
    void SortRefreshRoster(); // hides the list, makes it anew and shows it
    SortTypeEnum GetPrimarySort() const;
    static int CompareWrestlersBySuperstarStyle(const Ptr<WrestlerItem>& first, const Ptr<WrestlerItem>& second);
    static std::string GetSortTypeName(int sortType);
    static std::string GetSelectGenderTypeName(int genderType);
    static Superstars FilterListByGender(const Superstars& list, GenderType gender);
    bool IsRosterFilterR46Available() const;
    bool IsRosterFilterR46Active() const;
    bool HasBossAttributeFilterActive() const;

    // ---- RosterPages: tabs, health packs, tutorials
    void OnClickSuperstarsTab();
    void OnClickTitlesTab();
    void OnClickMomentPosterTab();
    void DeepLinkClickMomentTab();
    void OnSelectTab(int index) { tabFocus = index; } // opens at the next focus
    void CheckAndDisplayDynamicTab();
    void ShowMomentTabGlow(bool hasPosters) const;
    void UpdateTitleTabBadge();
    void SetActiveBadge(bool);
    void CheckR24Tutorial();
    bool StartFlagTutorial();         // whether it began
    bool ShowTitleTabIntroTutorial(); // whether its popup comes
    void AddWrestlerAsViewed(std::string_view wrestlerID) { wrestlerViewDict.Set(wrestlerID, true); }
    bool IsWrestlerViewed(std::string_view wrestlerID) const { return wrestlerViewDict.Contains(wrestlerID); }
    Ref<RectTransform> GetScrollerRectTransform() const;
    Ref<SceneObject> GetWrestlerCell(std::string_view wrestlerID) const;
    Ref<SceneObject> GetButtonSelectGender() const;
    void SetActiveScroll(bool active);
    void ScrollToPos(float position);

    // ---- RosterLineUp: choosing for a line-up
    void OnPortraitClicked(Tile tile); // opens the superstar's page
    void OnWrestlerSelected(Tile tile);
    void OnDefenseWrestlerSelected(Tile tile);
    void OnOffenseWrestlerSelected(Tile tile);
    void OnInvasionDefenseWrestlerSelected(Tile tile);
    void OnSecretWrestlerSelected(Tile tile);
    void OnNeedMoreTrainerPortraitClicked(Tile tile);
    void RaiseWarningPopup(Tile tile, Callback<> retry);
    int GetFocusedSlot() const;
    void SetFocusedSlot(int slot);
    bool CanShowFlagButton() const;
    void ShowMessageToast(const std::string& text);
    void RefreshPreMatchTile();
    void UpdatePreMatchWrestlerList();
    void UpdatePreMatchButtons();
    void UpdateTotalTalent();
    void UpdateSSRequirement();
    void UpdateTeamMemberPortrait();
    void SwapSSOrder();
    void OnClickSwap();
    void OnClickSlotPortrait(Tile tile);
    void OnTapTotalTalent();
    void OnClickFlag();
    void OnFlagButtonPressed(int slot) { OnClickFlag(); }
    void OnClickRPS();
    void OnClickHealthPack();
    void OnMoveClicked();

    // ---- RosterRecruiting
    void RecruitWrestler(const Ptr<WrestlerData>& wrestler); // by poster, or from the superstar's page by shards
    void SetNewSSAfterFuseUp(const Ptr<WrestlerItem>& fused);
    void OnNewSSPortraitClicked(Tile tile);
    void OnLootJumpPortraitClicked(Tile tile);
    void OnGreyedOutPortraitClicked(Tile tile);
    void ShowNewWrestlerPopup();
    void OnShowManageScreen();
    static Ptr<PosterData> GetPosterDataByWresterData(const WrestlerData& wrestler);

    // ---- RosterMission: superstars for a mission of the faction
    void RefreshFactionMission();
    void UpdateFactionMission();
    static std::string GetWrestlerIDToJoinMission(const WrestlerItem& wrestler);
    int GetNextFactionLevelToGetNewSlot() const;
    void OnFactionMissionWrestlerSelected(Tile tile);
    void OnClickJoinUpdate();
    void OnClickAutoFill();
    void OnClickRemoveAll();
    void SetRemoveAllButton(const Ref<SceneObject>& section);
    void DisableRemoveAllButton();

    // ---- RosterEnforcers: for a chapter of the campaign
    void InitialEnforcerRoster();
    void UpdateEnforcerScroll();
    void OnClickSelectEnforcerCallback(Tile tile);
    void OnclickRemoveEnforcer();
    void EnforcerBack();

    // ---- RosterScouts: who scouts the faction boss
    void InitialScoutMissionRoster(const Ptr<ScoutMissionInfo>& mission);
    void UpdateScoutMissionScroll();
    void OnClickScoutMissionSuperstarSelectedCallback(Tile tile);
    void OnConfirmSelectScoutMissionSS();
    void OnClickAutoFillScoutMissionSS();
    void OnClickRemoveSuperstarButton();

    // The superstars as the last build sorted them: every one is in at most one of these lists.
    Superstars mWrestlerList;          // owned
    Superstars mNewWrestlerList;       // can be recruited now
    Superstars mGetInLootWrestlerList; // a loot box can bring them
    Superstars mGreyedoutWrestlerList; // still to be found
    Superstars mSecretWrestlerList;    // coming soon
    Superstars mNeedTrainerWrestlerList, mCSSWrestlerList;
    Map<std::string, std::string> WrestlerToLootDict; // by group: the loot box that holds it
    int mCollectionCount = 0;
    List<Ptr<MultiViewScrollerData>> mItemList;
    List<Ptr<SortEntry>> mSorts;

    TabType currentTab = TabType::Superstar;
    Event<> onSSTabFocus, onTitlesTabFocus, onMomentPosterTabFocus;

    // Parts of the template. It may leave out what it has no use for.
    struct GroupButton {
        RECORD(GroupButton)
        Ref<Button> button;
        Ref<SceneObject> mark; // it is chosen
        Ref<Text> label;
        Ref<CanvasGroup> look;
    };
    Ref<SceneObject> superstarPage, multiviewScrollerGroup;
    Ref<UITabManager> tabManager;
    Ref<MultiViewScrollerController> scrollerController;
    Ref<SceneObject> wrestlerTilePrefab;
    Ptr<Material> mMatSource;
    List<std::string> ListSSRemoved; // groups that never show among those to be found
    Ref<DropDownMenu> sortMenu, genderMenu;
    Ref<Text> sortTypeText, genderText;
    Ref<Transform> sortReverseArrow;
    Ref<Button> genderButton;
    Ref<UITweenController> refreshShowTween, refreshHideTween; // of the list
    Ref<SceneObject> groupBar;
    List<GroupButton> groupButtons;                                                  // by TabMode
    List<Ref<SceneObject>> superstarParts;                                           // the other pages have no use for them
    List<Ref<SceneObject>> collectionParts, missionParts, enforcerParts, scoutParts; // of one kind of visit
    List<Ref<SceneObject>> flagGroups;
    Ref<Text> totalTalentText, healthPackText, healthPackTimerText, headerText;

    Ref<SceneObject> preMatchRoot; // the line-up
    List<Ref<SceneObject>> playerTileParents, opponentTileParents;
    Ref<Text> playerTalentText, opponentTalentText;
    Ref<SceneObject> swapButton, switchGenderButton;
    Ref<UITweenController> swapTweenPt1, swapTweenPt2;
    List<Ref<SceneObject>> HiddenObjsInDefenseSet;

    Ref<Button> joinButton, updateButton, removeAllButton;
    List<Ref<FactionMissionBonusObjectiveScript>> bonusObjectives;
    Ref<EnforcerEquipController_R46> enforcerController;
    Ref<FBScoutMissionProgressbarScript_R53> scoutMissionProgressbarScript_R53;
    Ref<Button> scoutMissionConfirmButton, scoutMissionAutoFillButton;
    Ref<RosterStipulationFilterManager_R461> stipulationFilter;
    Ref<RosterBossAttributeFilter_R53> bossAttributeFilter;

    Ref<TitlesTabController> titlesPage;
    Ref<MomentPosterInventoryController_R57> momentPosterPage;
    Ref<Image> listGround;
    Ptr<AudioClip> selectWrestlerSound, removeWrestlerSound, joinCompleteSound;

    static constexpr std::string_view kTutorialSuperstar = "SS_Kelden_1Star_Tutorial"; // nobody ever finds him
    static constexpr const char* kMissionTutorial = "FactionR23_PROffice_P2";          // the block that explains missions

private:
    void ReadParameters(const ScreenInfo& info);
    void TakeRequirement();
    void StartBlockOfMode();
    void ShowParts();
    void CountLineUp();
    void LoadEventBundles();
    void StopListening();
    void OnEvoWrestler(const Ptr<WrestlerItem>&) { FlagForFullRefresh(); }
    void OnGetAllWrestlers() { FlagForFullRefresh(); }

    bool IsFreeForFeud(const WrestlerItem& wrestler) const;
    const char* WhatKeepsHim(const WrestlerItem& wrestler) const;
    bool FailsSlot(const WrestlerItem& wrestler) const;

    void GatherOthers(bool onlyMentors);
    void ShowItems();
    void AddSection(std::string_view title, RosterSectionType section, const Superstars& list);
    void AddTiles(const Superstars& list, Function<TilePopulateDelegate, const Ptr<WrestlerItem>&> choose,
        const Ptr<EraAndStableData>& category = nullptr, std::string_view description = "");
    void AddEmptyRow();
    Ptr<RosterInventoryRow> NewRow();
    void AddGrouping(RosterSectionType ownedSection, const WrestlerComparer& comparer);
    void AddOwned(RosterSectionType ownedSection, const WrestlerComparer& comparer);
    void AddByRequirement(const WrestlerComparer& comparer);
    void AddByContest(RosterSectionType ownedSection, const WrestlerComparer& comparer);
    void AddByLink(const WrestlerComparer& comparer);
    void AddByMentor(const WrestlerComparer& comparer);
    std::string RequirementTitle() const;
    Ptr<CSSTourDataBase_R48> OpenContestTour() const; // of what the roster was opened for, while its contest can still be won

    void MakePortraitMaterials();
    void ShowContestBoost(const Tile& tile);
    Tile PopulateCell(const Ptr<ScrollerDataBase>& row, const Ref<SceneObject>& cell, WrestlerTileMode mode);

    WrestlerComparer BuildComparer();
    WrestlerComparer BuildSimpleComparer();
    void UpdateSortTypeText();
    void UpdateSortDirectionArrow();
    void PopulateDropdownMenu();
    void PopulateSelectGenderDropdownMenu();
    void UpdateSelectGenderTypeText();
    void SortAnew();
    void PanelHideTweenCallback();
    bool IsOfChosenGender(const SSGroupData& group) const;
    void PopulateFilters();
    void ShowFilters();
    bool PassesFilters(WrestlerItem& wrestler) const;

    void ShowPage(TabType page);
    Routine OpenTabAfterIntro(int index);
    void UpdateTabMarker(TabType tab);
    void AnnounceNews();
    Routine ShowHealthPacks();
    Routine UpdateRegenerationTimer();
    List<Tile> ShownTiles() const;

    void OpenHub(const Ptr<WrestlerItem>& wrestler);
    void ManageForTrainer_Callback();
    void ManageForTrainer_Close_Callback();
    void ExplainLock(const WrestlerItem& wrestler) const;
    void LeaveWithoutPick();
    bool MayFightInSlot(const WrestlerItem& wrestler, int slot, bool isFeud) const;
    template <class T>
    void PickForDefence(const Tile& tile);
    bool HasFixedGenders() const;
    int FillSide(List<Tile>& tiles, const List<Ref<SceneObject>>& parents, const Superstars& team, int count, WrestlerTileMode mode);
    void RefreshPlayersSSPortrait();
    void RefreshOpponentsSSPortrait();
    void ChangeLineUp(Callback<> change);

    void WrestlerRecruitedCallBack(bool succeeded, const Value& reply);
    void PresentRecruit();
    bool ShowPosterOf(const WrestlerItem& wrestler, const std::string& lootID);

    void ForgetMission();
    void OnMissionComplete();
    void PutTutorialSuperstarsFirst();
    void PopulateFactionWrestlerTile(Tile tile, Ptr<WrestlerItem> wrestler);
    void UpdateFactionMissionButton();
    void ShowLeaveMissionAgainCallback(bool isSilenced);
    void OnFactionMissionJoin();
    void JoinOrLeaveFactionMissionCallback(bool succeeded, const Value& reply);
    void PlaySelection(const Tile& tile, std::function<void(RosterInventoryController&)> chosen);

    void OpenEnforcers(const ScreenInfo& info);
    bool ShouldWrestlerItemAddToScroll(const Ptr<WrestlerItem>& wrestler) const;
    void PopulateEnforcerWrestlerTile(Tile tile, Ptr<WrestlerItem> wrestler);
    void OnSelectEnforcerComplete(const Ptr<WrestlerItem>& wrestler);

    bool GetWrestlerLockStateForScoutMission(const Ptr<WrestlerItem>& wrestler) const;
    bool ShouldAddWrestlerItemToScroll(const Ptr<WrestlerItem>& wrestler, bool ignoresTalent) const;
    void FilterScoutMissionWrestler();
    static Ptr<WrestlerItem> MakeLowest(std::string_view group);
    std::string GetScoutRequirementHeader() const;
    bool IsTemporaryAssigned(const Ptr<WrestlerItem>& wrestler) const;
    void PopulateScoutMissionWrestlerTile(Tile tile, Ptr<WrestlerItem> wrestler);
    void ShowScout(const Ptr<WrestlerItem>& wrestler);
    void OnSelectScoutMissionSuperstarComplete(const Ptr<WrestlerItem>& wrestler);
    static Ptr<WrestlerItem> GetHighestTalentSuperstar(Superstars& list);
    static int TalentOf(const Superstars& team);

    int tabFocus = -1;
    Map<std::string, bool> wrestlerViewDict; // new superstars whose tile has been seen in this visit
    Ptr<Material> mMatRegular, mMatGrayscale;
    List<Tile> PlayerSSTiles, EnemySSTiles; // made when first needed
    bool mSortInTransition = false, mSelectGenderInTransition = false;
    bool RegenTimerUpdating = false;
};
