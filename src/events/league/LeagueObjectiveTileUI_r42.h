#pragma once
#include "events/league/RewardRotation.h"
#include "ui/lists/ScrollerController.h"

class Animator;
class LeagueObjective;
class LeagueTabController_r42;
class ProgressBar;
class Slider;
class Text;
class UITweenController;

class LeagueObjectiveTileData_r42 : public ScrollerDataBase {
public:
    Ptr<LeagueObjective> objectiveData;
    Ref<LeagueTabController_r42> leagueTab;
};

// Something that a league asks for: how far the player is, where it can be done, and what it gives.
class LeagueObjectiveTileUI_r42 : public RewardRotation {
    COMPONENT(LeagueObjectiveTileUI_r42, RewardRotation)
public:
    // A preference: the objective whose claim waits until a lesson has gone on.
    static constexpr const char* id_Claim = "IdClaimTutorial";

    void Populate(const LeagueObjectiveTileData_r42& row);
    void OnClickGoDeeplink();
    void OnClickClaimReward();

private:
    bool IsLastObjective() const; // of the present league; its claim raises the player to the next one
    void ClaimReward();
    void ClaimRewardBeforeTut();
    void OnClaimed(bool ok, const LeagueObjective& objective, bool showsRewards);
    void ShowRewardPopup(const LeagueObjective& objective, const Callback<>& closed);
    void ShowState();

    Ptr<LeagueObjective> leagueObjective;
    Ref<LeagueTabController_r42> leagueTab;
    bool m_isClaiming = false;

    // ---- Template
    Ref<Text> title, description, progressText;
    Ref<SceneObject> claimButton, goButton, claimedGroup;
    Ref<Slider> progress;
    Ref<UITweenController> vfxCheckMark;
};
