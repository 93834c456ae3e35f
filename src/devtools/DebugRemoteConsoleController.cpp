#include "devtools/DebugRemoteConsoleController.h"
#include "engine/core/NotBuilt.h"

void DebugRemoteConsoleController::SetDebugConsoleResponse(const std::string& response) { NOT_BUILT(); }
