#pragma once
#include <string>

// What follows the number: "15%", in German "15 %".
std::string PercentSign();
