#include "app/home/LeagueTutorialTrigger.h"

#include "app/home/HomeScreenEventHub.h"
#include "app/home/OldPlayerLeagueTutorialTrigger.h"
#include "app/home/R34TopMenuManager.h"
#include "app/profile/PlayerInfoScript.h"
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

// Who has collected points today has found the missions by himself.
static bool KnowsMissions()
{
    const Ptr<PlayerDailyMissionManager> missions = PlayerInfoScript::League().GetDailyMissionManager();
    return missions && missions->MissionPoint > 0;
}

void LeagueTutorialTrigger::TriggerTutorials()
{
    if (!TutorialController::Instance()) return;
    const PlayerLeagueManager& league = PlayerInfoScript::League();
    // Who has come further without it knows what a league is.
    if (league.CurrentLeagueLevel() <= 1 && !IsDone("NewPlayerLeagueR42")) {
        if (IsHomeFree(FirstStateOf("NewPlayerLeagueR42"))) Start("NewPlayerLeagueR42");
    } else if (!IsDone("NewPlayerDailyMissionR42") && league.IsFeatureUnlocked(FeatureGating::DailyMission) &&
               !OldPlayerLeagueTutorialTrigger::HaveCompletedMission() && IsHomeFree(FirstStateOf("NewPlayerDailyMissionR42"))) {
        if (KnowsMissions()) TutorialController::Instance()->CompleteBlock("NewPlayerDailyMissionR42");
        else Start("NewPlayerDailyMissionR42");
    }
}
