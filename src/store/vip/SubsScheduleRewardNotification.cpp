#include "store/vip/SubsScheduleRewardNotification.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(SubsScheduleRewardNotification) {}

void SubsScheduleRewardNotification::OnLeavingHome() { NOT_BUILT(); }
