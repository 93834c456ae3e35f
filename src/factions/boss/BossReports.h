#pragma once
#include "analytics/LKAnalyticsManager.h"
#include "engine/core/Ptr.h"

class ScoutMissionInfo;

// What the player does for the event of the faction's boss. Its lobby: BossLobbyReports.h.
namespace LKAnalyticsManager {
// Who tests the bosses reads these reports in the game's log, by the name of the operation that has sent them.
void ReportAndLog(std::string_view event, std::string_view operation, const ReportFields& fields);

void TrackFactionBossJoinScoutMission(const ScoutMissionInfo& joined, int rank); // the player's among who scouts
int TrackFactionBossQolPersonalProgress();                                       // answers the stars that the last battle has brought
// Stars before; and those that the player has brought, if they are known.
void TrackFactionBossQolFactionProgress(int starsBefore, int starsOfPlayer);
} // namespace LKAnalyticsManager
