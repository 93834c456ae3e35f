#include "net/DebugRemoteConsoleController.h"

static std::string s_response;

void DebugRemoteConsoleController::SetDebugConsoleResponse(const std::string& response) { s_response = response; }
const std::string& DebugRemoteConsoleController::Response() { return s_response; }
