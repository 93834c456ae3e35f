#pragma once
#include <string>

// Contests.
namespace LKAnalyticsManager {
void TrackRBEActiveEvents(const std::string& current, const std::string& last);
} // namespace LKAnalyticsManager
