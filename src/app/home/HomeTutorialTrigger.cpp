#include "app/home/HomeTutorialTrigger.h"

#include "app/home/HomeScreenEventHub.h"
#include "app/home/HomeVisit.h"
#include "app/home/MainMenuController.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "net/ICMultiplayerEvent.h"
#include "social/DeepLinkManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/screen/StoreConfirmModalLoader.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(HomeTutorialTrigger) {}

void HomeTutorialTrigger::OnCreated()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeTutorialTrigger::OnShowHomeScreen));
    SimplePopupEvent::onSimplePopupClose += Bind(this, &HomeTutorialTrigger::TriggerTutorials);
    ICMultiplayerEvent::onLeagueDataUpdated += Bind(this, &HomeTutorialTrigger::OnLeagueKnown);
}

void HomeTutorialTrigger::OnDestroyed()
{
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeTutorialTrigger::OnShowHomeScreen));
    SimplePopupEvent::onSimplePopupClose -= Bind(this, &HomeTutorialTrigger::TriggerTutorials);
    ICMultiplayerEvent::onLeagueDataUpdated -= Bind(this, &HomeTutorialTrigger::OnLeagueKnown);
}

void HomeTutorialTrigger::OnShowHomeScreen(const Any& shown)
{
    m_wait.Stop();
    if (!shown.Get<bool>() || !MainMenuController::IsOnTop()) return;
    TriggerTutorials();
    m_wait = StartRoutine(TriggerOnceReady());
}

// After a match the home has things of its own to do first.
Routine HomeTutorialTrigger::TriggerOnceReady()
{
    const Ref<MainMenuController> home = MainMenuController::Instance();
    co_await Until([home] { return !home || (home->IsHomeReady() && home->isShowVipLevelUpDone && UIManager::Instance()->IsIdle()); });
    if (home && MainMenuController::IsOnTop()) TriggerTutorials();
}

// After a match it comes some time after the home.
void HomeTutorialTrigger::OnLeagueKnown()
{
    if (!IsComponentRunning()) return;
    m_wait.Stop();
    m_wait = StartRoutine(TriggerOnceReady());
}

bool HomeTutorialTrigger::IsHomeFree(std::string_view firstState)
{
    const Ref<TutorialController>& tutorial = TutorialController::Instance();
    if (!tutorial || !TutorialController::IsFTUEComplete() || tutorial->IsAnyTutorialActive() || HomeVisit::HasTaught()) return false;
    if (StoreConfirmModalLoader::HasInstance() && StoreConfirmModalLoader::Instance()->modalShown) return false;
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    if (session && ((session->IsLapsedUser && !session->IsInReactivationProgress) ||
                       (session->SCSUserAttributes && session->SCSUserAttributes->isShowReactivation)))
        return false;
    if (const Ref<MainMenuController>& home = MainMenuController::Instance();
        home && (home->isDisplayingWarningJQVSPopup || !home->isShowVipLevelUpDone))
        return false;
    if (!TutorialDataManager::Instance().GetData(firstState)) return false;
    if (DeepLinkManager::IsJumping()) return false;
    return MainMenuController::IsOnTop() && !(LKIAPManager::HasInstance() && LKIAPManager::Instance()->isBuyAProduct);
}

void HomeTutorialTrigger::Start(const std::string& block) { TutorialController::Instance()->StartTutorialBlock(block); }

bool HomeTutorialTrigger::IsDone(const char* block) { return TutorialController::Instance()->IsBlockComplete(block); }

std::string HomeTutorialTrigger::FirstStateOf(const char* block)
{
    const Ptr<TutorialBlock> row = TutorialDataManager::Instance().GetBlock(block);
    return row ? row->StartState : "";
}
