#pragma once
#include <string>

class RCEntry;

namespace LKAnalyticsManager {
void TrackMissionProgressR55(const RCEntry& task, std::string_view action); // once for each of its rewards
struct ReturningStep {
    std::string step, name, type, version;
    bool isComplete = false, wasCompleteBefore = false, isSkipped = false; // the first: all steps are
    int seconds = 0;
};
void TrackNewFTEReactivationR55(const ReturningStep& step); // of what shows a returning player around
}
