#pragma once
#include "engine/core/Ptr.h"

class ScoutMissionInfo;

// What the player does for the event of the faction's boss. Its lobby: BossLobbyReports.h.
namespace LKAnalyticsManager {
void TrackFactionBossJoinScoutMission(const ScoutMissionInfo& joined, int rank); // the player's among who scouts
int TrackFactionBossQolPersonalProgress();                                       // answers the stars that the last battle has brought
// Stars before; and those that the player has brought, if they are known.
void TrackFactionBossQolFactionProgress(int starsBefore, int starsOfPlayer);
} // namespace LKAnalyticsManager
