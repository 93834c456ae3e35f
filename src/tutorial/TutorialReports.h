#pragma once
#include <string>

// How far players follow the first steps and the lessons.
namespace LKAnalyticsManager {
void TrackFteFlowData(int step, const std::string& name, bool isComplete, const std::string& type, bool isLast);
void TrackTermOfUseAcceptance();
} // namespace LKAnalyticsManager
