#pragma once
#include <string_view>

class RCEntry;

namespace LKAnalyticsManager {
void TrackMissionProgressR55(const RCEntry& task, std::string_view action); // once for each of its rewards
}
