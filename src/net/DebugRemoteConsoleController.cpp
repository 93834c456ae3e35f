#include "net/DebugRemoteConsoleController.h"
#include "engine/core/NotBuilt.h"

void DebugRemoteConsoleController::SetDebugConsoleResponse(const std::string& response) { NOT_BUILT(); }
