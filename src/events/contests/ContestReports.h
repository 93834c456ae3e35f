#pragma once
#include <string>

// Contests. Both get a list: "Contest:2,Feeder:0" with the milestones reached, or "None".
namespace LKAnalyticsManager {
void TrackRBECurrentActiveEvent(const std::string& contests);
void TrackRBELastActiveEvent(const std::string& contests);
} // namespace LKAnalyticsManager
