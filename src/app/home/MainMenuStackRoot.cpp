#include "app/home/MainMenuStackRoot.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/home/BadgingManager_R49.h"
#include "app/home/BottomMenuController.h"
#include "app/home/FrontEndManager.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/HomeVisit.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuBaseScript.h"
#include "app/home/MenuType.h"
#include "app/home/SidebarLinkButton.h"
#include "app/home/TopMenuController.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "engine/system/App.h"
#include "engine/ui/Canvas.h"
#include "events/calendar/MonthlyCalendarManager.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/StackBaseController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(MainMenuStackRoot) { TEMPLATE("Prefabs/frontEnd_main_menu_root"); }

bool MainMenuStackRoot::isTop()
{
    const Ref<UIScreen> top = UIManager::Instance() ? UIManager::Instance()->TopScreen() : nullptr;
    return top && As<MainMenuStackRoot>(top);
}

Routine MainMenuStackRoot::PushRoutine(Ptr<ScreenInfo>)
{
    UIManager::Instance()->onScreenPopped += Bind(this, &MainMenuStackRoot::OnScreenPopped);
    HomeVisit::Begin();
    co_await NextFrame();
}

Routine MainMenuStackRoot::PopRoutine()
{
    UIManager::Instance()->onScreenPopped -= Bind(this, &MainMenuStackRoot::OnScreenPopped);
    co_await NextFrame();
}

void MainMenuStackRoot::OnScreenPopped(Ref<UIScreen> screen)
{
    if (As<StackBaseController>(screen) && BottomMenuController::HasInstance())
        BottomMenuController::Instance()->SetMenuActive(MenuType::Main);
}

Ref<Canvas> MainMenuStackRoot::GetRootCanvas()
{
    const Ref<MainMenuController> home = MainMenuController::Instance();
    return home ? home->GetComponentAbove<Canvas>(Inactive::Include) : nullptr;
}

// Some pages are opened by a popup or a link, and lead back to it: nobody has sent the tabs away for them.
void MainMenuStackRoot::OnCovered(bool isCovered)
{
    UIScreen::OnCovered(isCovered);
    if (!BottomMenuController::HasInstance()) return;
    if (isCovered) return BottomMenuController::Instance()->HideBottomMenuButtons();
    BottomMenuController::Instance()->ShowBottomMenuButtons();
    if (TopMenuTitleBarController::HasInstance()) TopMenuTitleBarController::Instance()->SetCurrentScreenNameToHome();
}

void MainMenuStackRoot::Back()
{
    if (const Ref<SimplePopupController> popup = SimplePopupController::Instance())
        popup->ShowPrompt(
            ZQXLocalization::Get("!!QUIT_GAME_TITLE"), ZQXLocalization::Get("!!QUIT_GAME_MESSAGE"), [] { App::Quit(); }, nullptr);
}

void MainMenuStackRoot::OnFocus()
{
    UIScreen::OnFocus();
    BottomMenuController& menu = *BottomMenuController::Instance();
    menu.SetMenuActive(MenuType::Main);
    if (const Ref<MainMenuController> home = MainMenuController::Instance()) {
        if (home->sidebarLinkButton) home->sidebarLinkButton->ForceDataReset();
        home->RestartScrollCoroutine();
    }
    if (TopMenuController::HasInstance()) TopMenuController::Instance()->OnEnteringHome();
    menu.ShowBottomMenuButtons();
    if (const Ref<MenuBaseScript> panel = menu.GetMenuBase(MenuType::Main)) panel->Show();
    if (SpindleStartUpScene::HasInstance()) SpindleStartUpScene::Instance()->VerifyBlueprint();
    if (FrontEndManager::Instance()) FrontEndManager::Instance()->OnHomeScreenFocus();
    LKAnalyticsManager::location = "home";
    if (BadgingManager_R49::Instance()) BadgingManager_R49::Instance()->RequestBadges();
    HomeScreenEventHub::EmitEventInTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, true);
    const Ref<MonthlyCalendarManager> calendar = MonthlyCalendarManager::Instance();
    if (calendar && calendar->HasUnclaimedEntry() && MainMenuController::HasInstance())
        MainMenuController::Instance()->StartMonthlyCalendarSequence();
}

void MainMenuStackRoot::OnLostFocus()
{
    if (const Ref<UIScreen> next = UIManager::Instance()->TopScreen()) HomeVisit::Leave(next->m_PrefabShortName);
    if (TopMenuController::HasInstance()) TopMenuController::Instance()->OnLeavingHome();
    if (SpindleStartUpScene::HasInstance()) SpindleStartUpScene::Instance()->VerifyBlueprint();
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->StopScrollCoroutine();
    if (FrontEndManager::HasInstance()) FrontEndManager::Instance()->OnHomeScreenLostFocus();
    UIScreen::OnLostFocus();
    HomeScreenEventHub::EmitEventInTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, false);
}
