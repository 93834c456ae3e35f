#include "gacha/GachaMainController_r7.h"

#include "engine/core/NotBuilt.h"
#include "engine/core/Sort.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaEventDataManager.h"
#include "tutorial/TutorialController.h"

DESCRIBE(GachaMainController_r7) {}

void GachaMainController_r7::Setup() { NOT_BUILT(); }

List<Ptr<GachaEventStatus>> GachaMainController_r7::GetAvailableLootEvents(bool skipLimitedTime)
{
    if (TutorialController::IsInFirstSteps()) GachaEventDataManager::Instance().ResetCacheEvents();
    List<Ptr<GachaEventStatus>> events = GachaEventDataManager::Instance().GetCurrentEvents();
    events.RemoveIf(
        [&](const Ptr<GachaEventStatus>& status) { return skipLimitedTime && status->LimitedTimeGacha && !status->Event->HideTimer; });
    StableSort(
        events, [](const Ptr<GachaEventStatus>& a, const Ptr<GachaEventStatus>& b) { return a->Event->Priority < b->Event->Priority; });
    return events;
}
