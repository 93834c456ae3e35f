#include "gacha/GachaManager.h"

#include "core/TFUtils.h"
#include "engine/core/NotBuilt.h"
#include "gacha/GachaEventData.h"
#include "ui/stack/UIManager.h"

Ptr<GachaDetailInfo> GachaManager::Exist(std::string_view)
{
    NOT_BUILT();
    return nullptr;
}

void GachaManager::GetGachaDetails(Callback<bool, const Value&> done)
{
    NOT_BUILT();
    done(false, {});
}

bool GachaManager::OpenDetails(const Ptr<GachaEventData>& event)
{
    const Ptr<GachaDetailInfo> details = event ? Exist(event->ID) : nullptr;
    if (!details) return false;
    const auto status = New<GachaEventStatus>();
    status->Event = event;
    status->Active = true;
    status->LimitedTimeGacha = event->StartTime > TFUtils::ServerTimeUtc() || event->EndTime >= TFUtils::ServerTimeUtc();
    UIManager::Instance()->QueuePush(
        "frontEnd_gacha_details", New<ScreenInfo>(ScreenInfo{{"eventStatus", status}, {"eventInfo", details}}));
    return true;
}
