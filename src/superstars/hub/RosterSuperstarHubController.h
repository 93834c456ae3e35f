#pragma once
#include "engine/core/Routine.h"
#include "superstars/Forward.h"
#include "superstars/hub/PanelFromEnum.h"
#include "ui/stack/IUITabController.h"
#include "ui/stack/UIScreen.h"

class FBRoomData_R53;
class RarityStarTileScript;
class RosterSuperstarDetailsController;
class UITabManager;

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

    static bool IsOpen(); // on the stack

    void Setup() override;

    // --- RosterSuperstarHubController
    const Ptr<WrestlerItem>& CURRENT_WRESTLER() const { return mCurrentWrestler; }
    Ref<RosterSuperstarDetailsController> rosterDetailTab(); // none before the page has been opened
    void UpdateWrestler();                                   // shows all of the present superstar again
    void UpdateWrestler(const Ptr<WrestlerItem>& wrestler);  // another one, from a screen about belts
    void LoadSpecificSuperStar(const Ptr<WrestlerItem>& wrestler);
    // What the first tab is called and counts; returns the count.
    int UpdateLevelUpStatus(bool isOnDetailTab, bool clickedOnImproveTab, bool clickedOnFillStarTab, bool clickOnEnhanceTab);
    void UpdateSimpleLevelText();
    void UpdateTokenAmountsOnDetailsTab();
    void ReUpdateRosterDetailFillStarTab();
    void Handle3DModelVisibility(); // a page covers the model
    Routine PulseStars(float delay);
    void SetFusedStar(int index, WrestlerTier tier, bool empty);
    void SetFusedStar(const Ref<RarityStarTileScript>& star, WrestlerTier tier, bool empty);
    void PopulateWrestlerStats();
    void SpawnWrestler2dSprite(const Ptr<WrestlerItem>& wrestler);
    void OnOpenTitlesScreen();
    void OnCloseTitlesScreen();
    static bool IsActiveUpgradeSSTorvoQuest();

    // --- HubFusing: the way up by posters and shards, and recruiting
    Routine QuickHideHub(bool hide);
    Vector3 PosterSpawnPos() const; // where a poster begins to fly
    Routine FinishEvoEnhanceSequence();
    void OnRecruitByShardSuccess();

    // --- HubTrainers: the trainers' page, and superstars who are opened from it
    // Whether picked trainers that are not yet set hold the player back; then a prompt asks first.
    bool CheckUnsetTrainer(bool leaving, const std::string& tabName);
    bool R26CheckUnsetTrainer(const Ptr<WrestlerItem>& trainer);
    Routine CoMoveToSSManageUI(Ptr<WrestlerItem> wrestler); // run by a host that outlives the hub
    void OnBackToTrainer();
    void R49MentorUpdateWrestler(const Ptr<WrestlerItem>& wrestler, bool fromMentor);
    void UpdateSSNewStack();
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
    bool isFromTrainer = false; // shows a trainer; Back leads to the trainee
};
