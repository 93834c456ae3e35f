#pragma once
#include <cstdint>
#include <string>

// What the player says to others.
namespace LKAnalyticsManager {
void TrackChatEvent(const std::string& recipient, const std::string& message); // a channel without its "Chat", or a faction
void TrackChatReportEvent(
    const std::string& reported, const std::string& reporter, int64_t timestamp, const std::string& message); // names; milliseconds
} // namespace LKAnalyticsManager
