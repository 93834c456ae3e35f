#include "app/home/MoreMenuScreen.h"

#include "app/home/MoreMainMenuLoader.h"

DESCRIBE(MoreMenuScreen) { TEMPLATE("Prefabs/frontEnd_more_menu"); }

Routine MoreMenuScreen::PushRoutine(Ptr<ScreenInfo> info)
{
    if (MoreMainMenuLoader::Instance()) MoreMainMenuLoader::Instance()->MoreMenuController(); // makes the panel that the base shows
    return StackBaseController::PushRoutine(std::move(info));
}
