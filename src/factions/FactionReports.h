#pragma once
#include <string>

struct FBRoomData_R53;

// The faction, and its boss.
namespace LKAnalyticsManager {
void TrackFactionProgression(const std::string& type, const std::string& attributeType); // of the player's faction
void TrackAllianceHelpData(const std::string& type, const std::string& superstarId, const std::string& superstarName);
// What the player does in a room of the boss lobby. Without a battle its id is empty.
void TrackFactionBossEvent(
    const std::string& action, const FBRoomData_R53& room, const std::string& previousRoom, const std::string& battleId);
} // namespace LKAnalyticsManager
