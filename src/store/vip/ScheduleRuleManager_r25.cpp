#include "store/vip/ScheduleRuleManager_r25.h"
#include "engine/core/NotBuilt.h"

void ScheduleRuleManager_r25::Init() { NOT_BUILT(); }
bool ScheduleRuleManager_r25::CanShowSubscriptionPopup(const std::string&)
{
    NOT_BUILT();
    return false;
}
void ScheduleRuleManager_r25::AddNumberOfTimesPopupIsShown(const std::string&) { NOT_BUILT(); }
