#pragma once
#include <string>

struct FBRoomData_R53;
struct FBRoomSlotData_R53;

namespace LKAnalyticsManager {
// What the player does in a room of the boss's lobby. `before`: the room that has become an open one.
void TrackFactionBossEvent(
    const std::string& action, const FBRoomData_R53& room, const FBRoomSlotData_R53& player, const FBRoomData_R53* before = nullptr);
} // namespace LKAnalyticsManager
