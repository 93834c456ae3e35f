#include "app/home/BottomMenuController.h"

#include "engine/core/NotBuilt.h"
#include "ui/UIManager.h"

DESCRIBE(BottomMenuController) { SCENE("FrontEndScene"); }

void BottomMenuController::HandleBackButtonTransition() { NOT_BUILT(); }
void BottomMenuController::HandleBackButtonStack() { UIManager::Instance()->QueuePop(false); }
void BottomMenuController::ShowSingleMenu(MenuType, bool, bool) { NOT_BUILT(); }
bool BottomMenuController::HideMenu(MenuType)
{
    NOT_BUILT();
    return false;
}
void BottomMenuController::HandleOnClickLockedMenu(MenuType) { NOT_BUILT(); }
void BottomMenuController::AddMenuBase(const Ref<MenuBaseScript>&) { NOT_BUILT(); }
bool BottomMenuController::OnClickButtonScreenInfo(MenuType, const Ptr<ScreenInfo>&)
{
    NOT_BUILT();
    return false;
}
