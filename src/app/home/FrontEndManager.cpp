#include "app/home/FrontEndManager.h"

#include "app/home/R34TopMenuManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "store/purchase/LKIAPManager.h"

DESCRIBE(FrontEndManager) { SCENE("FrontEndScene"); }

bool FrontEndManager::isOnFrontEnd() { return R34TopMenuManager::HasInstance(); }

void FrontEndManager::OnHomeScreenFocus()
{
    isOnHomeScreen = true;
    if (R34TopMenuManager::HasInstance()) R34TopMenuManager::Instance()->OnHomeScreenFocus();
}

void FrontEndManager::OnHomeScreenLostFocus()
{
    isOnHomeScreen = false;
    if (R34TopMenuManager::HasInstance()) R34TopMenuManager::Instance()->OnHomeScreenLostFocus();
}

Routine FrontEndManager::Init()
{
    while (SpindleSessionManager::Instance() && !SpindleSessionManager::Instance()->IsPlayerDataInitDone) co_await Seconds(0.3);
    if (!SpindleSessionManager::Instance()) co_return;
    co_await NextFrame();
    saveData = PlayerInfoScript::Instance()->SaveData;
    if (R34TopMenuManager::HasInstance()) R34TopMenuManager::Instance()->PopulateAllData(saveData);
    LKIAPManager::Instance()->Init(); // what was paid for when the game last ended is credited now
}
