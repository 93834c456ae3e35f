#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Any;
class LeagueObjective;

// Begins tutorials when the player comes home and their time has come. Each trigger tries its blocks whenever something
// happens that might allow them.
class HomeTutorialTrigger : public Component {
    COMPONENT(HomeTutorialTrigger, Component)
public:
    void OnCreated() override;
    void OnDestroyed() override;
    virtual void TriggerTutorials() = 0;

protected:
    // Nothing else asks for the player's attention on the home.
    static bool IsHomeFree(std::string_view firstState);
    static void Start(const std::string& block);

private:
    void OnShowHomeScreen(const Any& shown);
};

// For players who know the game from before there were leagues.
class OldPlayerLeagueTutorialTrigger : public HomeTutorialTrigger {
    COMPONENT(OldPlayerLeagueTutorialTrigger, HomeTutorialTrigger)
public:
    static constexpr const char* tutorialStepForOldPlayer = "OldPlayerR42_Step1_Sorvik_HomeMenu";
    static constexpr const char* tutorialDailyMissionStepForOldPlayer = "OldPlayerR42DailyMission_Step1_TapOnDailyMission";

    void TriggerTutorials() override;
    void CheckOldPlayerTutorial();
    void CheckOldPlayerDailyMissionTutorial();
    bool CanStartOldPlayerTutorial(std::string_view firstState);
    static bool HaveCompletedMission(); // the daily free bag was claimed
    static void FinishOldPlayerR42Tut();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    List<Ptr<LeagueObjective>> listLeagueObjective;
};

// Explains leagues to new players, then the daily missions.
class LeagueTutorialTrigger : public HomeTutorialTrigger {
    COMPONENT(LeagueTutorialTrigger, HomeTutorialTrigger)
public:
    void TriggerTutorials() override;
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void OnMissionsRevealed(const Any&) { TriggerTutorials(); }
};

// Explains the manager's rewards when the first one can be claimed.
class LaurelTutorialTrigger : public HomeTutorialTrigger {
    COMPONENT(LaurelTutorialTrigger, HomeTutorialTrigger)
public:
    void TriggerTutorials() override;
};
