#pragma once
#include <functional>
#include <string_view>

class WrestlerData;

// The home shows the running offers that an occasion brings, if their condition suits it. `screen` is for the reports.
void RegisterOffers(const char* occasion, const std::function<bool(std::string_view condition)>& suits, const char* screen = "Roster");

// Recruiting brings those whose group, era or stable, and stars are the superstar's.
void RegisterRecruitOffers(const WrestlerData& recruit, const char* screen = "Roster");
