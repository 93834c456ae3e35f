#include "gacha/LootLink.h"

#include "app/home/BottomMenuController.h"
#include "gacha/GachaEventDataManager.h"
#include "ui/stack/ScreenInfo.h"

bool OpenLoot(std::string_view eventID)
{
    for (const Ptr<GachaEventStatus>& status : GachaEventDataManager::Instance().GetCurrentEvents())
        if (status->Event && status->Event->ID == eventID && !eventID.empty())
            return BottomMenuController::OpenScreen("frontEnd_gacha_details", New<ScreenInfo>(ScreenInfo{{"eventStatus", status}}));
    return false;
}
