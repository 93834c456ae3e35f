#include "events/calendar/RCManager_R55.h"
#include "engine/core/NotBuilt.h"

void RCManager_R55::DoUpdate() { NOT_BUILT(); }
void RCManager_R55::UpdateRcProgress(const std::string& taskId, int progress, bool isFromServer) { NOT_BUILT(); }
