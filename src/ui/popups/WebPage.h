#pragma once
#include <string>

// Opens the page in the system's browser. On a machine without one a popup names the address instead.
void ShowWebPage(const std::string& address);
