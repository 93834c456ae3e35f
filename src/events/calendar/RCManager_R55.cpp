#include "events/calendar/RCManager_R55.h"
#include "engine/core/NotBuilt.h"

void RCManager_R55::DoUpdate() { NOT_BUILT(); }
