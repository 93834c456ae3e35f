#pragma once
#include <string>

// What the native layer knows of the application.
class NativeInfo {
public:
    static std::string GetAppVersion();
};
