#pragma once
#include <string>

class DateTime;

// A day as players write it: "03/14/2026", in German "14.03.2026", in Japanese "2026/03/14".
std::string DayText(const DateTime& day);
