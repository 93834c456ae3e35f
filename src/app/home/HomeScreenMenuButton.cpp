#include "app/home/HomeScreenMenuButton.h"

#include "analytics/PrimerManager.h"
#include "analytics/StartupCompleteTracker.h"
#include "analytics/TrackUIData_R49.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/home/MenuType.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/Book_R46.h"
#include "campaign/CampaignRequests.h"
#include "campaign/ChapterManager.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "core/OptionalFields.h"
#include "data/GameConstants.h"
#include "engine/animation/Animator.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "events/hubs/HubRules.h"
#include "net/ICMultiplayerEvent.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialState.h"
#include "ui/ScreenReports.h"
#include "ui/TemplateParts.h"
#include "ui/text/CountDownTimerWithAction.h"

DESCRIBE(HomeScreenMenuButton)
{
    FIELDS(BottomCanvasGroup, CareerButton, EventButton, CareerBadgeIConIcon, EventBadgeIConIcon)
    OPTIONAL_FIELDS(BossFightTag, GrandTourFightTag, EventButtonAnimator)
    BUTTONS(OnCareerButtonClick, OnEventButtonClick)
}

static void ReportFirstHomeOfInstall()
{
    if (Preferences::Has(GameConstants::IS_NOT_NEW_INSTALL_KEY) || !TutorialController::IsFTUEComplete()) return;
    Preferences::SetInt(GameConstants::IS_NOT_NEW_INSTALL_KEY, 1);
    TrackUIData_R49 report;
    report.screenId = "Scr_Home";
    report.screenName = "HomeScreen";
    report.screenType = "screen";
    report.category = "homepage";
    report.subCategory = "welcome_back_laurel";
    report.previousScreenId = "Scr_Start";
    report.previousScreenName = "StartUpScreen";
    report.previousScreenCategory = "login";
    report.interactionType = "load";
    report.flowName = "account_recovery";
    LKAnalyticsManager::TrackUI(report, true);
}

void HomeScreenMenuButton::OnFirstFrame()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeScreenMenuButton::OnShowHomeScreen));
    if (EventButtonAnimator) EventButtonAnimator->SetTrigger("EventButton");
    originalCareerButtonPosition = CareerButton->GetRectTransform().GetAnchoredPosition();
    SetupButtons();
    PVEManager_R46::OnUpdatePVETag_R50 += Bind(this, &HomeScreenMenuButton::UpdateFightTag);
    ICMultiplayerEvent::onLeagueDataUpdated += Bind(this, &HomeScreenMenuButton::OnLeagueDataUpdated);
    StartRoutine(CheckBadgeState());
    ReportFirstHomeOfInstall();
}

void HomeScreenMenuButton::OnDestroyed()
{
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeScreenMenuButton::OnShowHomeScreen));
    ICMultiplayerEvent::onLeagueUp -= Bind(this, &HomeScreenMenuButton::DispatchBadgeChanged);
    ICMultiplayerEvent::onVIPDataChanged -= Bind(this, &HomeScreenMenuButton::DispatchBadgeChanged);
    ICMultiplayerEvent::onLeagueDataUpdated -= Bind(this, &HomeScreenMenuButton::OnLeagueDataUpdated);
    PVEManager_R46::OnUpdatePVETag_R50 -= Bind(this, &HomeScreenMenuButton::UpdateFightTag);
    if (!BadgingSystemManager_R48::HasInstance()) return;
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    badges.UnsubscribeBadgeChange(BadgeGroup::Career, int(CareerTarget::All), Bind(this, &HomeScreenMenuButton::OnCareerBadgeChanged));
    badges.UnsubscribeBadgeChange(BadgeGroup::Event, int(EventTarget::AllEvents), Bind(this, &HomeScreenMenuButton::OnEventBadgeChanged));
    badges.UnsubscribeBadgeChange(BadgeGroup::Event, int(EventTarget::BossFight), Bind(this, &HomeScreenMenuButton::OnBossFightTagChanged));
    badges.UnsubscribeBadgeChange(BadgeGroup::Career, int(CareerTarget::VSCReset), Bind(this, &HomeScreenMenuButton::OnCareerBadgeChanged));
}

// ---- Which buttons there are

void HomeScreenMenuButton::SetupButtons()
{
    const bool hasEvents = PlayerInfoScript::League().CanAccessEventMenu();
    EventButton->SetActive(hasEvents);
    if (hasEvents) UpdateFightTag();
    CareerButton->GetRectTransform().SetAnchoredPosition({hasEvents ? originalCareerButtonPosition.x : 0, originalCareerButtonPosition.y});
}

// A new device learns the player's league only after the home has come up.
void HomeScreenMenuButton::OnLeagueDataUpdated()
{
    if (!MainMenuStackRoot::isTop()) return; // the buttons are set up when the player comes back
    SetupButtons();
    DispatchBadgeChanged(0);
}

void HomeScreenMenuButton::OnShowHomeScreen(const Any& shown)
{
    const bool isHome = shown.Get<bool>();
    for (const Ref<SceneObject>& button : BottomCanvasGroup->GetObject().Children()) button->SetActive(isHome);
    if (!isHome) return;
    PrimerManager::Instance()->CheckPrimerIDFA(PrimerLocation::Home, nullptr);
    PVEUtils_R46::GetLeaderBoardStateIfEnd();
    SetupButtons();
    DispatchBadgeChanged(0); // the player has been where something was new
}

// ---- Marks

Routine HomeScreenMenuButton::CheckBadgeState()
{
    CareerBadgeIConIcon->SetActive(false);
    EventBadgeIConIcon->SetActive(false);
    if (TutorialController::IsInFirstSteps()) co_return;
    co_await Until([] {
        return BadgingSystemManager_R48::Instance() && StartupCompleteTracker::HasTrackedStartupComplete && ChapterManager::Instance() &&
               ChapterManager::Instance()->initDone && !LKPVEProgressionData::IsAwaited();
    });
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    HubRules::RememberNews();
    badges.SubscribeBadgeChanged(
        BadgeGroup::Career, int(CareerTarget::All), Bind(this, &HomeScreenMenuButton::OnCareerBadgeChanged), /*checkAsDefault=*/true);
    ICMultiplayerEvent::onLeagueUp += Bind(this, &HomeScreenMenuButton::DispatchBadgeChanged);
    ICMultiplayerEvent::onVIPDataChanged += Bind(this, &HomeScreenMenuButton::DispatchBadgeChanged);
    badges.SubscribeBadgeChanged(
        BadgeGroup::Event, int(EventTarget::AllEvents), Bind(this, &HomeScreenMenuButton::OnEventBadgeChanged), /*checkAsDefault=*/true);
    badges.SubscribeBadgeChanged(
        BadgeGroup::Event, int(EventTarget::BossFight), Bind(this, &HomeScreenMenuButton::OnBossFightTagChanged), /*checkAsDefault=*/false);
    badges.StartCheckingVSCResetTimeBadge();
    badges.SubscribeBadgeChanged(
        BadgeGroup::Career, int(CareerTarget::VSCReset), Bind(this, &HomeScreenMenuButton::OnCareerBadgeChanged), /*checkAsDefault=*/false);
    badges.CleanupInactiveBadgeData(BadgeGroup::Event);
    badges.CleanupInactiveBadgeData(BadgeGroup::RBE);
    initializedBadgeSystem = true;
}

void HomeScreenMenuButton::DispatchBadgeChanged(int)
{
    if (!initializedBadgeSystem || !BadgingSystemManager_R48::HasInstance()) return;
    if (!TutorialController::HasInstance() || TutorialController::IsInFirstSteps()) return;
    HubRules::RememberNews();
    BadgingSystemManager_R48::Instance()->DispatchCareerBadgeChanged(int(CareerTarget::All));
    BadgingSystemManager_R48::Instance()->DispatchEventBadgeChanged(int(EventTarget::AllEvents));
}

void HomeScreenMenuButton::OnCareerBadgeChanged(bool show) { CareerBadgeIConIcon->SetActive(show); }
void HomeScreenMenuButton::OnEventBadgeChanged(bool show) { EventBadgeIConIcon->SetActive(show); }

// ---- Tags on the Events button: the end of a grand tour comes before a boss fight

void HomeScreenMenuButton::UpdateFightTag()
{
    if (!EventButton->IsActive()) return;
    Switch(BossFightTag, false);
    Switch(GrandTourFightTag, false);
    const LKPlayerData& player = PlayerInfoScript::Player();
    if (!player.ListGrandTourEndEpocTime.empty()) {
        Switch(GrandTourFightTag, true);
        SetupTimerForGrandTour();
    } else if (!player.ListBossFightBookIDs.empty() || !player.CheckBossGBData().empty()) {
        Switch(
            BossFightTag, BadgingSystemManager_R48::Instance() && BadgingSystemManager_R48::Instance()->CheckStipulationBossFightBadge());
    }
}

void HomeScreenMenuButton::OnBossFightTagChanged(bool show)
{
    if (!EventButton->IsActive()) return;
    if (!show && BossFightTag) return BossFightTag->SetActive(false);
    if (!PlayerInfoScript::Player().ListGrandTourEndEpocTime.empty() && GrandTourFightTag) {
        GrandTourFightTag->SetActive(true);
        SetupTimerForGrandTour();
    } else {
        Switch(BossFightTag, true);
    }
}

void HomeScreenMenuButton::SetupTimerForGrandTour()
{
    if (!GrandTourFightTag) return;
    const List<int>& ends = PlayerInfoScript::Player().ListGrandTourEndEpocTime;
    GrandTourFightTag->GetOrAddComponent<CountDownTimerWithAction>().SetTime(
        *std::max_element(ends.begin(), ends.end()), Bind(this, &HomeScreenMenuButton::OnGrandTourEnded));
}

void HomeScreenMenuButton::OnGrandTourEnded() { Switch(GrandTourFightTag, false); }

// ---- Clicks

void HomeScreenMenuButton::OnCareerButtonClick()
{
    const Ptr<TutorialState>& state = PlayerInfoScript::State().ActiveTutorialState;
    if (state && state->ID == "NewPlayerDailyMissionR42_Step9_HomeScreen") return;
    if (NewbieModularFTUEController::HasInstance())
        NewbieModularFTUEController::Instance()->CallModularFTUEAction(ModularFTUEAction::onButtonTap, "BTN_HOME_CAREER");
    BottomMenuController::Instance()->OnClickButton(MenuType::Career);
    CareerBadgeIConIcon->SetActive(false);
}

void HomeScreenMenuButton::OnEventButtonClick()
{
    if (!PlayerInfoScript::Books().parseProgressDone) Multiplayer::GetNewPVEProgress(PVEUtils_R46::GetActiveBookIds())->Execute();
    BottomMenuController::Instance()->OnClickButton("Events");
    EventBadgeIConIcon->SetActive(false);
}
