#pragma once
#include <string>

// What the server's console for developers has answered last.
class DebugRemoteConsoleController {
public:
    static void SetDebugConsoleResponse(const std::string& response);
    static const std::string& Response();
};
