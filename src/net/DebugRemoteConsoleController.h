#pragma once
#include <string>

// The developers' console on the server's side.
class DebugRemoteConsoleController {
public:
    static void SetDebugConsoleResponse(const std::string& response);
};
