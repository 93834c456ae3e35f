#include "events/calendar/HomeDailyRewardButton_R52.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(HomeDailyRewardButton_R52) {}

void HomeDailyRewardButton_R52::UpdateDailyRewardState() { NOT_BUILT(); }
