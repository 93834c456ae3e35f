#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "factions/invasion/InvasionEnums.h"

class Button;
class Image;
class RewardItemPreview_R28;
class Text;
class TitleArenaController_R28;
class UITweenController;

// The invasion in the arena of the faction's home: its phase, the player's team, what can be won, and the way to the map. After it the
// rewards are counted and claimed, and all teams of the faction shown.
//
// It follows the news by itself while it can be seen. What comes after the end stands in InvasionPanelRewards.cpp.
class InvasionMainUI_R28 : public Component {
    COMPONENT(InvasionMainUI_R28, Component)
public:
    void SetupInvasionUI();              // all of it, by the invasion that is on now
    void PopulateSetupTeam();            // the player's team; the next two belong to it
    void PopulateFooter(bool isFromMap); // which knows the team's rank better than the last answer of the server
    void CR_AnimateMapButton();          // once the player has joined a team

    void OnClickInvasionMap();
    void OnClickInvasionTeamInfo();
    void OnClickViewAllRewards();
    void OnClickResult(); // of the last invasion, with the rivals
    void OnClickClaimInvasionReward();

    void OnEnabled() override;

private:
    void UpdateTeam();
    void PopulateHeader();
    void ShowTimes();
    void ShowNextInvasion();
    void ShowRewards();
    Routine TurnRewards();

    struct Foot;
    Foot ChooseFoot() const;
    int RankOfTeam(bool isFromMap) const;

    // Until rivals are found, or the points are counted, the server is asked from time to time.
    enum class Waiting { None, Match, Rewards };
    void WaitFor(Waiting what);
    void ShowWaiting();
    void OnServerState();
    void OnInvasionData();

    void PopulateClaimReward();
    void PopulatePlayerReward();
    void PopulateTeamScoreDetail();
    void OnClaimed();
    Routine CelebrateClaim();

    Ref<TitleArenaController_R28> titleArena_r28;
    Ref<SceneObject> headerPanel, timeStartGO, timeEndGO;
    Ref<Text> headerText, invasionTimeText;
    Ref<Image> headerBackground, gradientBackground; // in the colour of the phase

    Ref<SceneObject> setupTeamPanel, checkmarkTeam, viewTeamBtn;
    Ref<Text> teamName, teamNotif, numMember;
    Ref<Image> teamGlow; // red while it is too small
    Ref<SceneObject> rewardPanelTrans;
    Ref<RewardItemPreview_R28> rewardPanelItem;

    Ref<SceneObject> bottomActvPanel, invasionBottomEnergyContainer, invasionEnergyRoot, rankTeamPanel;
    Ref<SceneObject> bgGreen, bgBlue;
    Ref<Text> contentNormalPanel, remainTxt, rankTxt, invadeButtonText;
    Ref<Image> rankLogo;
    Ref<Button> joinBtn, mapBtn;
    Ref<UITweenController> animateMapButton;

    Ref<SceneObject> claimRewardPanel, setRewardPanel, rewardItemPrefs, rewardCalPanel, scoreDetailPanel, teamColumnItem;
    Ref<Text> teamPlace, rewardPoint, teamRankText, rewardTimer;
    Ref<Image> teamPlaceIcon;
    Ref<UITweenController> claimActiveTween, claimScoreTween, claimTeamTween, claimFooterTween;

    Waiting m_waitingFor = Waiting::None;
    DateTime m_askAt;
    RoutineHandle m_rewards;
};
