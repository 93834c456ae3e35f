#include "events/calendar/MonthlyCalendarManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(MonthlyCalendarManager) { SCENE("FrontEndScene"); }

bool MonthlyCalendarManager::HasUnclaimedEntry() const
{
    NOT_BUILT();
    return false;
}
