#include "factions/home/FactionManager_r47.h"
#include "app/home/BottomMenuController.h"
#include "engine/core/NotBuilt.h"
#include "engine/system/Preferences.h"

DESCRIBE(FactionManager_r47) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void FactionManager_r47::ResetFactionUIVars() { NOT_BUILT(); }
bool FactionManager_r47::CanOpenFactionUI()
{
    NOT_BUILT();
    return true;
}
bool FactionManager_r47::HasErrors() const
{
    NOT_BUILT();
    return false;
}
void FactionManager_r47::ProcessGetFactionBadgesResponse(const Value& badges) { NOT_BUILT(); }
void FactionManager_r47::ShowQueueToast() { NOT_BUILT(); }

void FactionManager_r47::SetNextShopRefreshTime(int time)
{
    Preferences::SetInt("SAVED_NEXT_SHOP_REFRESH_TIME", time);
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->UpdateFactionShopRefreshTimer();
}
