#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "superstars/Forward.h"
#include "superstars/hub/PanelFromEnum.h"
#include "superstars/hub/UpgradeReport.h"
#include "ui/stack/IUITabController.h"
#include "ui/stack/UIScreen.h"

class BeltItemDisplayController_R39;
class Button;
class ClassTierInfoController;
class HealthInfoGroup;
class Image;
class MomentPosterSlideBarController;
class PosterTileScript;
class ProgressBar;
class RarityStarTileScript;
class RosterSuperStarBeltController;
class RosterSuperstarDetailsController;
class RosterSuperstarTrainersController;
class RosterUpsellBannerTile;
class SidebarLinkButton;
class Sprite;
class Text;
class UICSSBonusIconLootStoreController_R44;
class UITabManager;
class UITweenController;
class Value;
class ZQXText;
struct FBRoomData_R53;

// One superstar on the stage, with its tabs: details, moves, trainers, boss breakers. Pushed as "frontEnd_roster_ss" with the
// superstar as "wrestler", and optionally "panelFrom", "player_room", "check_equip_mentor_game_mode" and "HideNextSS".
// A source file for each topic: the headings below are their names.
class RosterSuperstarHubController : public UIScreen, public IUITabController {
    COMPONENT(RosterSuperstarHubController, UIScreen)
public:
    static constexpr char DETAILS_TAB_TEMPLATE_NAME[] = "frontEnd_ss_details";
    static constexpr char MOVE_TAB_TEMPLATE_NAME[] = "frontEnd_roster_move_default";
    static constexpr char TRAINER_TAB_TEMPLATE_NAME[] = "frontEnd_ss_trainers";
    static constexpr char TRAINER_TAB_TEMPLATE_NAME_OLD[] = "frontEnd_ss_trainers_old"; // without tables of mentors
    static constexpr char BELT_TAB_TEMPLATE_NAME[] = "frontEnd_roster_belt_detail";
    static constexpr char BOSS_BREAKER_TAB_TEMPLATE_NAME[] = "fb_boss_breaker_tree";

    static inline int ManagingSlot = 0;                  // the place in the line-up whose superstar is being managed
    static inline bool MentorEquipCheckGameMode = false; // only mentors that help in the coming match

    static void Open(const Ptr<WrestlerItem>& superstar);
    static bool IsOpen(); // on the stack

    // ---- RosterSuperstarHubController: the screen and its tabs
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void Back() override;
    void Home() override;
    void OnFocus() override;
    void OnLostFocus() override;
    Ptr<ScreenInfo> GetScreenInfo(const std::string& templateName) override; // for every page: the superstar
    bool CanTabBeOpened(const std::string& templateName) override;
    bool CanTabBeClosed(const std::string& templateName) override;
    void OnTabChangeStart() override;

    const Ptr<WrestlerItem>& CURRENT_WRESTLER() const { return mCurrentWrestler; }
    Ref<RosterSuperstarDetailsController> rosterDetailTab(); // none before the page has been opened
    void UpdateWrestler();                                   // shows all of the present superstar again
    void UpdateWrestler(const Ptr<WrestlerItem>& wrestler);  // another one, from a screen about belts
    void LoadSpecificSuperStar(const Ptr<WrestlerItem>& wrestler);
    void UpdateTokenAmountsOnDetailsTab();
    void ReUpdateRosterDetailFillStarTab();
    void OnOpenTitlesScreen();
    void OnCloseTitlesScreen();
    static bool IsActiveUpgradeSSTorvoQuest();

    void OnClickNextSS() { Step(1); }
    void OnClickPrevSS() { Step(-1); }
    void OnClickInfoToggle();
    void OnClickSkin();
    void OnClickEvo();
    void OnClickDetails();
    void OnRPSInfoPressed();
    void OnClickPoster(Ref<PosterTileScript>) { OpenPosterDetail(); }
    void OnClickLockedTabButton();
    void OnOpenTitlesClicked();
    void SpawnRaiseLevelTutorial(); // called by the tutorial of a new player
    void SpawnRaiseLevelTutorial2();

    void OnScreenCame(Ref<UIScreen>) { HideStageBehind(nullptr); }
    void HideStageBehind(Ref<UIScreen> gone); // other screens than popups, unless they have a window to the stage
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnFrame() override;

    // ---- HubPanel: what the screen tells of the superstar, and its model
    void PopulateWrestlerStats();
    void UpdateSimpleLevelText();
    // What the first tab is called and counts; returns the count.
    int UpdateLevelUpStatus(bool isOnDetailTab, bool clickedOnImproveTab, bool clickedOnFillStarTab, bool clickOnEnhanceTab);
    void Handle3DModelVisibility(); // a page covers the model
    void SpawnWrestler2dSprite(const Ptr<WrestlerItem>& wrestler);
    Routine PulseStars(float delay);
    void SetFusedStar(int index, WrestlerTier tier, bool empty);
    void SetFusedStar(const Ref<RarityStarTileScript>& star, WrestlerTier tier, bool empty);

    // ---- HubFusing: the way up by posters and shards, and recruiting
    void UpdateFuseUpAndRecruitingButton();
    bool CanFuse(const Ptr<PosterData>& poster, const WrestlerItem& superstar) const;
    void OnClickFuseUp();
    void OnClickShard();
    void OnClickRecruitByShard();
    void OnFuseUpConfirmed();
    Routine QuickHideHub(bool hide);
    Vector3 PosterSpawnPos() const; // where a poster begins to fly
    Routine FinishEvoEnhanceSequence();
    void OnRecruitByShardSuccess();
    void CountRecruitShardsDown(int before);

    // ---- HubOffers: what can be bought or won for the superstar
    void UpdateTriggerPointOffers();
    void LoadSidebarLinkButtons();
    void R29_OnNotHaveRoster();

    // ---- HubTrainers: the trainers' page, and superstars who are opened from it
    // Whether picked trainers that are not yet set hold the player back; then a prompt asks first.
    bool CheckUnsetTrainer(bool leaving, const std::string& tabName);
    bool R26CheckUnsetTrainer(const Ptr<WrestlerItem>& trainer);
    Routine CoMoveToSSManageUI(Ptr<WrestlerItem> wrestler); // run by a host that outlives the hub
    void OnBackToTrainer();
    void R49MentorUpdateWrestler(const Ptr<WrestlerItem>& wrestler, bool fromMentor);
    void UpdateSSNewStack();
    bool IsUnlockSlotMentor() const;
    void PopulateTrainerBoostInfo();
    void ShowBoostInfo();
    void HideBoostInfo();
    Ref<SceneObject> GetTrainerTabGameObject() const; // for tutorials
    Ref<SceneObject> GetTrainerSlotGameObject(int slot) const;
    Ref<SceneObject> GetTrainerSetButtonGameObject(int slot) const;

    Ptr<WrestlerItem> mCurrentWrestler;
    PanelFromEnum mPanelFrom = PanelFromEnum::None;
    Ptr<FBRoomData_R53> playerRoom; // of the lobby from which the hub was opened
    Ref<UITabManager> tabManager;
    Ref<SceneObject> TabRoot; // holds the open tab
    bool isSSTitlesActive = false;
    bool isFromTrainer = false;   // shows a trainer; Back leads to the trainee
    Ref<Image> FillUpPosterImage; // of the poster that recruits the superstar

private:
    std::string TrainerTab() const;
    bool IsTrainerTabOpen() const;
    Ref<RosterSuperstarTrainersController> TrainersPage() const;
    Ref<UIScreen> TopScreenIfHub() const;
    void ShowTitleBar() const;
    void HandleBeltTutorial_R39();
    void TriggerUpgradeSSTutorialIfNeeded_R33();
    void ShowBelt();
    void RefreshSkinStack();
    void OnNewSkinCount(int) { RefreshSkinStack(); }
    void CloseOpenTab();
    void OpenPosterDetail();
    void OfferSubscription();
    bool IsLockedBySubscription(const WrestlerItem& superstar) const;
    Routine AdvanceTutorial(std::string state);

    void Step(int direction);
    Ptr<WrestlerItem> FindNeighbour(int direction) const;
    void ChangeTo(const Ptr<WrestlerItem>& wrestler);
    void UnloadSSAsset(const Ptr<WrestlerData>& wrestler);
    void UpdateSSInfo();
    void StartSSTransition();
    void ToggleInfoUI(bool show, Callback<> done = nullptr);
    void ShowArrows(bool shown);
    void DoPeriodicWork();

    void FillPanel();
    void ShowPosterBar();
    void ShowRecruitPoster();
    void ShowSubscription();
    void OnMembershipChecked(bool);
    void UpdateMoveUpgradeArrow();
    void LoadWrestlerModelAndStats();
    Routine SpawnModel(Ptr<WrestlerItem> wrestler);
    Routine HoldClothDuringIntro();

    void ShowFuseControls(const Ptr<PosterData>& fusePoster);
    void ShowRecruitControls();
    void SetLook(const Ref<Button>& button, bool isBlocked) const;
    void RefreshPoster(const Ptr<PosterData>& poster);
    Ref<SceneObject> UpdateWrestlerPoster(const Ptr<PosterData>& poster);
    void DisbaleFuseOrRecruitPoster();
    Ref<PosterTileScript> MakePosterTile(const Ref<SceneObject>& parent, const Ptr<PosterData>& poster);
    void onFuseWrestlerUpdateCallBack(bool success, const Ptr<WrestlerItem>& fused);
    void CountShardsDown(int before, int after);
    void RecruitWrestlerByShard(const Ptr<WrestlerData>& wrestler);
    void WrestlerRecruitedCallBack(bool success, const Value&);

    void RotateSidebarLinks();
    void OnEnterFromTrainer(const Ptr<WrestlerItem>& trainer);
    void ForgetPendingStep() { m_pendingStep = 0; }

    // Parts of the template: the superstar
    Ref<SceneObject> root; // shown while the hub has the focus
    Ref<Image> Roster_2d_Character_Texture, Roster_2d_Background_Texture;
    Ref<::HealthInfoGroup> healthInfoGroup;
    List<Ref<RarityStarTileScript>> RarityStars;
    Ref<SceneObject> classTierTemplate, momentPosterSlideBarTemplate;
    Ref<Transform> classTierParent, momentPosterSlideBarParent;
    Ref<Text> TalentValue, mTextName, mTextSubTitle, ClassName, StyleName, mTextCurrentLevel;
    List<Ref<Image>> mFocusGems;
    Ref<SceneObject> mCurrentPosterSpawnRoot;
    Ref<UICSSBonusIconLootStoreController_R44> mCSSRBEController;
    Ref<SceneObject> mActiveIcon, mInactiveIcon, mLockedTabsSection; // of superstars for subscribers
    Ref<Text> mLockedDescription;
    // Tabs, arrows, skins, belts
    Ref<SceneObject> MovesUpgradeArrow, enhanceBadgeArrow, SSSelectArrows, buttonLeft, buttonRight;
    Ref<SceneObject> aloneCover; // over the superstar who stands alone: a tap brings the rest back
    Ref<SceneObject> HideUIButtonObj, skinButton, skinStack;
    Ref<SceneObject> BeltButton, BeltVfx, mBadgeTitleButton;
    Ref<RosterSuperStarBeltController> SSBeltController;
    Ref<Image> BeltIcon;
    Ptr<Sprite> sprBeltEmpty;
    Ref<UITweenController> HideInfoTween, ShowInfoTween, QuickHideAllTween, QuickShowAllTween, HideForSkinTween, ShowFromSkinTween,
        ShowMenuTray, HideMenuTray, ShowTabContents, HideTabContents, tweenSSBeltShow, tweenSSBeltHide;
    // Fusing and recruiting
    Ref<SceneObject> FuseUpButton, FuseUpStuffs, RecruitStuffs, shardQuanity, PosterSpawnPoint;
    Ref<Button> ButtonFuse, ButtonFuseByShard, buttonRecruitByShard;
    Ref<ProgressBar> shardProgressBar, shardQuanityProgress, recruitShradProgressBar;
    List<Ref<RarityStarTileScript>> fuseUpByShardStars, FuseUpRarityStars;
    Ref<Text> FuseUpByShardSoftCurrencyText, FuseUpCoinAmount;
    List<Ptr<Sprite>> fuseUpButtonSprites; // usable, blocked
    // Offers and trainers
    Ref<Transform> SidebarLinksParent;
    Ref<SceneObject> SidebarLinkButtonTemplate;
    Ref<::RosterUpsellBannerTile> rosterUpsellBannerTile;
    Ref<SceneObject> BoostInfoGrid, BoostInfoTemplate, BoostInfoPopup;
    Ref<Text> BoostInfoTitle;
    Ref<UITweenController> ShowBoostInfoTween, HideBoostInfoTween;

    Ref<RosterSuperstarDetailsController> _rosterDetailTab;
    Ref<ClassTierInfoController> m_classTier;
    Ref<PosterTileScript> m_recruitPoster; // on the panel
    bool isTrayShown = false;              // a tab page is out
    bool isInSSTransition = false;         // the next superstar has to wait
    bool isHideNextSS = false;
    bool mShowInfoUI = true;
    bool mShowSkinUI = false; // the skins were opened from here
    bool m_isStageCovered = false;
    bool m_isMentorComing = false;
    int m_pendingStep = 0; // to the next or previous superstar, once the player has agreed to leave picked trainers
    bool skipCheckUnset = false;
    Ptr<WrestlerItem> oldWrestler; // the trainee
    float timeCounter = 0;
    RoutineHandle m_model, m_cloth;

    Ptr<PosterData> mFusePoster; // that the next fusion uses
    bool canFuse = false, fuseByShard = false;
    int64_t mFuseCost = 0;
    UpgradeReport m_report;
    Ptr<WrestlerItem> m_beforeFusing; // while the request runs
    Ptr<PosterData> mRecruitedPoster;

    List<Ref<SidebarLinkButton>> sidebarLinkList;
    int m_sparkles = 0; // of links, once each
};
