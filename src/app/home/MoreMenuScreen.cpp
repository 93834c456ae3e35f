#include "app/home/MoreMenuScreen.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuBaseScript.h"
#include "app/home/MoreMainMenuLoader.h"
#include "core/Follow.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/WholePage.h"

static const ScreenFacts s_facts("frontEnd_more_menu", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(MoreMenuScreen) { TEMPLATE("Prefabs/frontEnd_more_menu"); }

Routine MoreMenuScreen::PushRoutine(Ptr<ScreenInfo> info)
{
    if (MoreMainMenuLoader::Instance()) MoreMainMenuLoader::Instance()->MoreMenuController(); // makes the panel that the base shows
    return StackBaseController::PushRoutine(std::move(info));
}

void MoreMenuScreen::OnEnabled() { Follow(this, UIManager::Instance()->onScreenPostPushed, &MoreMenuScreen::OnOtherScreen); }

// The panel is no part of the stack: it would stay in front of a page that one of its rows has opened.
void MoreMenuScreen::OnOtherScreen(Ref<UIScreen> screen)
{
    const Ref<MenuBaseScript> panel = BottomMenuController::HasInstance() ? BottomMenuController::Instance()->GetMenuBase(type) : nullptr;
    if (panel && IsWholePage(*screen)) panel->ForceHide();
}

void MoreMenuScreen::OnFocus()
{
    if (const Ref<MenuBaseScript> panel = BottomMenuController::Instance()->GetMenuBase(type)) panel->Show();
    StackBaseController::OnFocus();
}
