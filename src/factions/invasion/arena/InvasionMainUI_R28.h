#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "factions/invasion/InvasionEnums.h"

class Image;
class InvasionDetailData;
class RewardItemPreview_R28;
class Text;
class TitleArenaController_R28;
class UITweenController;

// The invasion in the arena of the faction's home: its phase, the player's team, what can be won, and the way to the map. After it
// the rewards are counted and claimed, and all teams of the faction shown.
//
// The faction's home tells it when another screen covers it. A source for each topic: the foot with its buttons is in
// InvasionPanelFoot.cpp, what comes after the end in InvasionPanelRewards.cpp.
class InvasionMainUI_R28 : public Component {
    COMPONENT(InvasionMainUI_R28, Component)
public:
    void OnFocus();
    void OnLostFocus() { isHide = true; }

    void SetupInvasionUI();
    void ReCalculateCurrentInvasion();
    void RefreshMainUI();
    void PopulateSetupTeam();
    void PopulateFooter(bool isFromMap); // the map knows the team's rank better than the last answer of the server
    void CR_AnimateMapButton();          // once the player has joined a team

    void OnClickInvasionMap();
    void OnClickInvasionTeamInfo();
    void OnClickViewAllRewards();
    void OnClickClaimInvasionReward();

    void OnCreated() override;
    void OnEnabled() override;
    void OnFirstFrame() override;

    Ref<TitleArenaController_R28> titleArena_r28; // stands above the panel in the arena; may be missing
    Event<> onRefreshed;                          // for the results of the feud beside it

private:
    void UIActive();
    void UIInactive();
    void PopulateHeader();
    void ShowTimeLeft();
    void SetupInvasionTeam();
    void SetupInvasionRewardPreview();
    Routine TurnRewards();

    struct Foot; // how it looks in a phase
    Foot ChooseFoot() const;
    int CalcRankTeam() const;
    void ShowInvasionEnergy(bool shown);
    void WaitForMatch();
    void WaitForRewards();
    void ShowWaiting();
    void MatchMakingCallback();
    void GetInvasionDataCallback();

    void PopulateClaimReward();
    void PopulatePlayerReward();
    void PopulateTeamScoreDetail();
    void OnClaimInvasionRewardCallback();
    Routine CelebrateClaim();

    void onGetInvasionState();
    void OnGetTeamInfoSuccess(int);
    void OnClickInvasionMapCallback();
    void DoShowMap();

    Ptr<InvasionDetailData> curInvasion; // may be none
    InvasionPhase curPhase = InvasionPhase::End;
    bool isHide = false, hasEvent = false; // covered by another screen; the invasion went on meanwhile
    bool isLoaded = false;

    // What the panel waits for, and when it asks the server for it.
    enum class Waiting { None, Match, Rewards };
    Waiting m_waitingFor = Waiting::None;
    DateTime m_askAt;
    bool m_opensMap = false; // the map was asked for here

    Ref<SceneObject> headerPanel, timeStartGO, timeEndGO;
    Ref<Text> headerText, invasionTimeText;
    Ref<SceneObject> setupTeamPanel, checkmarkTeam, viewTeamBtn, teamMembers;
    Ref<Text> teamName, teamNotif, numMember;
    Ref<SceneObject> rewardsPanel, rewardPanelTrans, rewardPanelItem;
    Ref<SceneObject> bottomActvPanel, joinBtn, mapBtn, claimBtn;
    Ref<Text> footText, invadeButtonText;
    Ref<SceneObject> rankTeamPanel;
    Ref<Image> rankLogo;
    Ref<Text> rankTxt;
    Ref<SceneObject> invasionBottomEnergyContainer, invasionEnergyRoot;
    Ref<SceneObject> claimRewardPanel, setRewardPanel, rewardItemPrefs;
    Ref<Text> teamPlace, rewardPoint, teamRankText;
    Ref<Image> teamPlaceIcon;
    Ref<SceneObject> rewardCalPanel;
    Ref<Text> rewardTimer;
    Ref<SceneObject> scoreDetailPanel, horizontalPanel, teamColumnItem;
    Ref<UITweenController> claimActiveTween, claimFooterTween, animateMapButton;

    List<Ref<RewardItemPreview_R28>> listRewardItemPreview;
};
