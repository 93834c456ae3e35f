#include "app/home/OldPlayerLeagueTutorialTrigger.h"

#include "app/home/R34TopMenuManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "events/league/LeagueObjectiveData.h"
#include "events/league/PlayerLeagueData.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "net/ICMultiplayerEvent.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"

DESCRIBE(OldPlayerLeagueTutorialTrigger) {}

static Event<>* const kTriggers[] = {&ICMultiplayerEvent::onLeagueDataIsNotUpdated, &R34TopMenuEvent::onHomeScreenFocus};

void OldPlayerLeagueTutorialTrigger::OnCreated()
{
    HomeTutorialTrigger::OnCreated();
    for (Event<>* event : kTriggers) *event += Bind(this, &OldPlayerLeagueTutorialTrigger::TriggerTutorials);
}

void OldPlayerLeagueTutorialTrigger::OnDestroyed()
{
    for (Event<>* event : kTriggers) *event -= Bind(this, &OldPlayerLeagueTutorialTrigger::TriggerTutorials);
    HomeTutorialTrigger::OnDestroyed();
}

void OldPlayerLeagueTutorialTrigger::TriggerTutorials()
{
    CheckOldPlayerTutorial();
    CheckOldPlayerDailyMissionTutorial();
}

void OldPlayerLeagueTutorialTrigger::CheckOldPlayerTutorial()
{
    if (TutorialController::Instance() && IsDone("Reactivation_Offer") && !IsDone("OldPlayerR42") &&
        CanStartOldPlayerTutorial(tutorialStepForOldPlayer))
        Start("OldPlayerR42");
}

void OldPlayerLeagueTutorialTrigger::CheckOldPlayerDailyMissionTutorial()
{
    if (TutorialController::Instance() && !AreDailyMissionsExplained() && CanStartOldPlayerTutorial(tutorialDailyMissionStepForOldPlayer))
        Start("OldPlayerR42DailyMission");
}

bool OldPlayerLeagueTutorialTrigger::AreDailyMissionsExplained()
{
    const Ptr<TutorialBlock> forNewPlayers = TutorialDataManager::Instance().GetBlock("NewPlayerDailyMissionR42");
    return (forNewPlayers && forNewPlayers->Completed()) || IsDone("OldPlayerR42DailyMission");
}

bool OldPlayerLeagueTutorialTrigger::HaveCompletedMission()
{
    const Ptr<PlayerDailyMissionManager> missions = PlayerInfoScript::League().GetDailyMissionManager();
    return missions && missions->IsDailyMissionFreeBagClaimed();
}

bool OldPlayerLeagueTutorialTrigger::CanStartOldPlayerTutorial(std::string_view firstState)
{
    if (!IsHomeFree(firstState)) return false;
    PlayerLeagueManager& league = PlayerInfoScript::League();
    if (!league.IsFeatureUnlocked(FeatureGating::LeagueLevelToPlayTutorial)) return false;
    if (firstState == tutorialDailyMissionStepForOldPlayer) return HaveCompletedMission();

    const Ptr<TutorialBlock> forNewPlayers = TutorialDataManager::Instance().GetBlock("NewPlayerLeagueR42");
    if (forNewPlayers && forNewPlayers->Completed()) return false;
    listLeagueObjective = league.currentPlayerLeague->ObjectiveList();
    const bool hasEarned = listLeagueObjective.Any([](const Ptr<LeagueObjective>& one) {
        return one->state != LeagueObjectiveState::Progress && one->Form &&
               one->Form->LeagueObjectiveConditionEnum == LeagueObjectiveCondition::EarnLP;
    });
    if (hasEarned) {
        FinishOldPlayerR42Tut(); // nothing is left to explain
        return false;
    }
    return PlayerInfoScript::Player().CheckDailyBagTokenAvailability() && !HaveCompletedMission();
}

void OldPlayerLeagueTutorialTrigger::FinishOldPlayerR42Tut()
{
    if (const Ptr<TutorialBlock> block = TutorialDataManager::Instance().GetBlock("OldPlayerR42")) block->SetCompleted(true);
    PlayerInfoScript::Instance()->SaveLKForTutorialBlockComplete();
    PlayerInfoScript::Instance()->SaveLK();
}
