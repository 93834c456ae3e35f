#pragma once
#include "app/home/HomeTutorialTrigger.h"
#include "engine/core/List.h"

class LeagueObjective;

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
    static bool AreDailyMissionsExplained(); // to him or to the new player that he was
    static bool HaveCompletedMission();      // the daily free bag was claimed
    static void FinishOldPlayerR42Tut();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    List<Ptr<LeagueObjective>> listLeagueObjective;
};
