#include "app/home/MoreMenuScreen.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuBaseScript.h"
#include "app/home/MoreMainMenuLoader.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Canvas.h"
#include "ui/stack/ScreenFacts.h"

static const ScreenFacts s_facts("frontEnd_more_menu", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(MoreMenuScreen) { TEMPLATE("Prefabs/frontEnd_more_menu"); }

Routine MoreMenuScreen::PushRoutine(Ptr<ScreenInfo> info)
{
    if (MoreMainMenuLoader::Instance()) MoreMainMenuLoader::Instance()->MoreMenuController(); // makes the panel that the base shows
    return StackBaseController::PushRoutine(std::move(info));
}

Routine MoreMenuScreen::PopRoutine()
{
    Preferences::Save(); // what was chosen outlasts an empty battery
    return StackBaseController::PopRoutine();
}

Ref<Canvas> MoreMenuScreen::GetRootCanvas()
{
    const Ref<MenuBaseScript> panel = BottomMenuController::HasInstance() ? BottomMenuController::Instance()->GetMenuBase(type) : nullptr;
    return panel ? panel->GetComponent<Canvas>() : nullptr;
}
