#include "app/home/LeagueTutorialTrigger.h"

#include "app/home/HomeScreenEventHub.h"
#include "app/home/OldPlayerLeagueTutorialTrigger.h"
#include "app/home/R34TopMenuManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeague.h"
#include "app/profile/PlayerLeagueManager.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "store/screen/StoreConfirmModals.h"
#include "tutorial/TutorialController.h"

DESCRIBE(LeagueTutorialTrigger) {}

void LeagueTutorialTrigger::OnCreated()
{
    HomeTutorialTrigger::OnCreated();
    StoreConfirmModalEvent::onCloseStoreConfirmPopup += Bind(this, &LeagueTutorialTrigger::TriggerTutorials);
    R34TopMenuEvent::onHomeScreenFocus += Bind(this, &LeagueTutorialTrigger::TriggerTutorials);
    HomeScreenEventHub::FollowTopic(
        HomeScreenEventHub::REVEAL_DAILY_MISSION_FINISH, Bind(this, &LeagueTutorialTrigger::OnMissionsRevealed));
}

void LeagueTutorialTrigger::OnDestroyed()
{
    StoreConfirmModalEvent::onCloseStoreConfirmPopup -= Bind(this, &LeagueTutorialTrigger::TriggerTutorials);
    R34TopMenuEvent::onHomeScreenFocus -= Bind(this, &LeagueTutorialTrigger::TriggerTutorials);
    HomeScreenEventHub::UnFollowTopic(
        HomeScreenEventHub::REVEAL_DAILY_MISSION_FINISH, Bind(this, &LeagueTutorialTrigger::OnMissionsRevealed));
    HomeTutorialTrigger::OnDestroyed();
}

// Who has collected something there by himself needs no lesson. Points of missions are forgotten each night, so this is asked at each
// visit.
static bool KnowsMissions()
{
    const Ptr<PlayerDailyMissionManager> missions = PlayerInfoScript::League().GetDailyMissionManager();
    return missions && missions->MissionPoint > 0;
}
static bool KnowsLeagues()
{
    const Ptr<PlayerLeague>& league = PlayerInfoScript::League().currentPlayerLeague;
    return league && league->ObjectiveList().Any([](const Ptr<LeagueObjective>& objective) { return objective->isClaimed; });
}

void LeagueTutorialTrigger::TriggerTutorials()
{
    const Ref<TutorialController>& lessons = TutorialController::Instance();
    if (!lessons) return;
    static constexpr const char *kLeague = "NewPlayerLeagueR42", *kMissions = "NewPlayerDailyMissionR42";
    const PlayerLeagueManager& league = PlayerInfoScript::League();
    const bool isFirstLeague = league.CurrentLeagueLevel() <= 1; // who has come further without it knows what a league is
    if (lessons->IsAnyTutorialActive()) return;
    if (isFirstLeague && !IsDone(kLeague) && KnowsLeagues()) lessons->CompleteBlock(kLeague);
    if (!IsDone(kMissions) && KnowsMissions()) lessons->CompleteBlock(kMissions);

    if (isFirstLeague && !IsDone(kLeague)) {
        if (IsHomeFree(FirstStateOf(kLeague))) Start(kLeague);
    } else if (!IsDone(kMissions) && league.IsFeatureUnlocked(FeatureGating::DailyMission) &&
               !OldPlayerLeagueTutorialTrigger::HaveCompletedMission() && IsHomeFree(FirstStateOf(kMissions))) {
        Start(kMissions);
    }
}
