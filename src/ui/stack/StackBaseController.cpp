#include "ui/stack/StackBaseController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"

DESCRIBE(StackBaseController) {}

Routine StackBaseController::PushRoutine(Ptr<ScreenInfo> info)
{
    type = info->Get<MenuType>("MenuType");
    BottomMenuController::Instance()->ShowSingleMenu(type, false, /*ignoreInputLock=*/true);
    return UIScreen::PushRoutine(std::move(info));
}

Routine StackBaseController::PopRoutine()
{
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideMenu(type);
    return UIScreen::PopRoutine();
}
