#include "app/home/R34BottomMenuManager.h"

#include "app/home/BottomMenuController.h"
#include "app/home/FrontEndManager.h"

DESCRIBE(R34BottomMenuManager)
{
    SCENE("FrontEndScene");
    OPERATIONS(ShowBottomMenuButtons, HideBottomMenuButtons, OnEventClick, OnRoosterClick, OnFactionsClick, OnStoreClick, OnLootClick)
}

static bool IsOnHome() { return FrontEndManager::HasInstance() && FrontEndManager::Instance()->isOnHomeScreen; }

void R34BottomMenuManager::ShowBottomMenuButtons()
{
    if (!IsOnHome()) BottomMenuController::Instance()->ShowBottomMenuButtons();
}

void R34BottomMenuManager::HideBottomMenuButtons()
{
    if (!IsOnHome()) BottomMenuController::Instance()->HideBottomMenuButtons();
}
