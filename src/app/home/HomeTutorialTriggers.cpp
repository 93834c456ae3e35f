#include "app/home/HomeTutorialTriggers.h"

#include "app/home/HomeScreenEventHub.h"
#include "app/home/MainMenuController.h"
#include "app/home/R34TopMenuManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "campaign/PlayerLeagueData.h"
#include "data/SCSUserAttributes.h"
#include "events/PlayerDailyMissionManager.h"
#include "events/PlayerLaurelRewardEventManager.h"
#include "net/ICMultiplayerEvent.h"
#include "social/DeepLinkManager.h"
#include "store/LKIAPManager.h"
#include "store/StoreConfirmModals.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"
#include "ui/SimplePopupController.h"
#include "ui/UILoaders.h"

DESCRIBE(HomeTutorialTrigger) {}
DESCRIBE(OldPlayerLeagueTutorialTrigger) {}
DESCRIBE(LeagueTutorialTrigger) {}
DESCRIBE(LaurelTutorialTrigger) {}

static bool IsDone(const char* block) { return TutorialController::Instance()->IsBlockComplete(block); }

// ---- Common

void HomeTutorialTrigger::OnCreated()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeTutorialTrigger::OnShowHomeScreen));
    SimplePopupEvent::onSimplePopupClose += Bind(this, &HomeTutorialTrigger::TriggerTutorials);
}

void HomeTutorialTrigger::OnDestroyed()
{
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeTutorialTrigger::OnShowHomeScreen));
    SimplePopupEvent::onSimplePopupClose -= Bind(this, &HomeTutorialTrigger::TriggerTutorials);
}

void HomeTutorialTrigger::OnShowHomeScreen(const Any& shown)
{
    if (shown.Get<bool>() && MainMenuController::IsOnTop()) TriggerTutorials();
}

bool HomeTutorialTrigger::IsHomeFree(std::string_view firstState)
{
    const Ref<TutorialController>& tutorial = TutorialController::Instance();
    if (!tutorial || !TutorialController::IsFTUEComplete() || tutorial->IsAnyTutorialActive()) return false;
    if (StoreConfirmModalLoader::HasInstance() && StoreConfirmModalLoader::Instance()->modalShown) return false;
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    if (session && ((session->IsLapsedUser && !session->IsInReactivationProgress) ||
                       (session->SCSUserAttributes && session->SCSUserAttributes->isShowReactivation)))
        return false;
    if (const Ref<MainMenuController>& home = MainMenuController::Instance();
        home && (home->isDisplayingWarningJQVSPopup || !home->isShowVipLevelUpDone))
        return false;
    if (!TutorialDataManager::Instance().GetData(firstState)) return false;
    if (DeepLinkManager::HasInstance() && DeepLinkManager::Instance()->JumpActive) return false;
    return MainMenuController::IsOnTop() && !(LKIAPManager::HasInstance() && LKIAPManager::Instance()->isBuyAProduct);
}

void HomeTutorialTrigger::Start(const std::string& block) { TutorialController::Instance()->StartTutorialBlock(block); }

// ---- Players from before the leagues

static Event<>* const kTriggers[] = {
    &ICMultiplayerEvent::onLeagueDataUpdated, &ICMultiplayerEvent::onLeagueDataIsNotUpdated, &R34TopMenuEvent::onHomeScreenFocus};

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
    if (TutorialController::Instance() && !IsDone("OldPlayerR42DailyMission") &&
        CanStartOldPlayerTutorial(tutorialDailyMissionStepForOldPlayer))
        Start("OldPlayerR42DailyMission");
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
    constexpr FeatureGating kGate = FeatureGating::LeagueLevelToPlayTutorial;
    if (!league.IsFeatureUnlocked(kGate) || league.CurrentLeagueLevel() < PlayerLeagueManager::GetFeatureUnlockLevel(kGate)) return false;
    if (firstState == tutorialDailyMissionStepForOldPlayer) return HaveCompletedMission();

    const Ptr<TutorialBlock> forNewPlayers = TutorialDataManager::Instance().GetBlock("NewPlayerLeagueR42");
    if (forNewPlayers && forNewPlayers->mCompleted) return false;
    listLeagueObjective = league.currentPlayerLeague->ObjectiveList();
    const bool hasEarned = listLeagueObjective.Any([](const Ptr<LeagueObjective>& one) {
        return one->state != LeagueObjectiveState::Progress && one->Form && one->Form->LeagueObjectiveConditionEnum == LeagueObjectiveCondition::EarnLP;
    });
    if (hasEarned) {
        FinishOldPlayerR42Tut(); // nothing is left to explain
        return false;
    }
    return PlayerInfoScript::Player().CheckDailyBagTokenAvailability() && !HaveCompletedMission();
}

void OldPlayerLeagueTutorialTrigger::FinishOldPlayerR42Tut()
{
    if (const Ptr<TutorialBlock> block = TutorialDataManager::Instance().GetBlock("OldPlayerR42")) block->mCompleted = true;
    PlayerInfoScript::Instance()->SaveLKForTutorialBlockComplete();
    PlayerInfoScript::Instance()->SaveLK();
}

// ---- New players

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

// The first state of a block comes from its table.
static std::string FirstStateOf(const char* block)
{
    const Ptr<TutorialBlock> row = TutorialDataManager::Instance().GetBlock(block);
    return row ? row->FirstState() : "";
}

void LeagueTutorialTrigger::TriggerTutorials()
{
    if (!TutorialController::Instance()) return;
    const PlayerLeagueManager& league = PlayerInfoScript::League();
    if (!IsDone("NewPlayerLeagueR42")) {
        if (league.CurrentLeagueLevel() == 1 && IsHomeFree(FirstStateOf("NewPlayerLeagueR42"))) Start("NewPlayerLeagueR42");
    } else if (!IsDone("NewPlayerDailyMissionR42") && league.IsFeatureUnlocked(FeatureGating::DailyMission) &&
               !OldPlayerLeagueTutorialTrigger::HaveCompletedMission() && IsHomeFree(FirstStateOf("NewPlayerDailyMissionR42"))) {
        Start("NewPlayerDailyMissionR42");
    }
}

void LaurelTutorialTrigger::TriggerTutorials()
{
    const Ptr<PlayerLaurelRewardEventManager> rewards = PlayerInfoScript::League().LaurelRewardManager();
    if (TutorialController::Instance() && rewards && rewards->IsAnyRewardClaimable() && !IsDone("LaurelTutorialR42") &&
        IsHomeFree(FirstStateOf("LaurelTutorialR42")))
        Start("LaurelTutorialR42");
}
