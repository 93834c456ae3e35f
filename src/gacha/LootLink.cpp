#include "gacha/LootLink.h"

#include "gacha/GachaEventDataManager.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

bool OpenLoot(std::string_view eventID)
{
    for (const Ptr<GachaEventStatus>& status : GachaEventDataManager::Instance().GetCurrentEvents()) {
        if (!status->Event || status->Event->ID != eventID || eventID.empty()) continue;
        UIManager::Instance()->QueuePush("frontEnd_gacha_details", New<ScreenInfo>(ScreenInfo{{"eventStatus", status}}));
        return true;
    }
    return false;
}
