#include "store/ScheduleRuleManager_r25.h"
#include "engine/core/NotBuilt.h"

void ScheduleRuleManager_r25::Init() { NOT_BUILT(); }
