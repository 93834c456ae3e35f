#pragma once
#include "engine/core/Value.h"

#include <optional>
#include <string>

// Daily missions, their milestones, and the track of the month.
class MissionInfo;

namespace LKAnalyticsManager {
void TrackMissionProgress(const MissionInfo& mission, std::string_view action); // "load", "progress", "complete" or "discard"
// `league`: the one in which the day began.
void SendDailyMissionProgression(int pointsEarned, int totalPoints, const std::string& completedMission, int league, int milestones);
void SendLeagueProgression(const Value& claimedMilestone); // as the server has answered the claim
// `allClaimed`: the next league is open.
void SendLeagueObjectiveComplete(
    const std::string& objective, int before, int now, int required, bool claimed, bool allClaimed, int league);
void SendLaurelPointProgression(const std::string& track, int pointsEarned, int totalPoints, const std::string& source,
    std::optional<int> milestoneCompleted, int milestones, int maxMilestone);
} // namespace LKAnalyticsManager
