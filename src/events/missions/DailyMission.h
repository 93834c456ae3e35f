#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class DailyMissionData;

ENUM(MissionState, Progress = 0, Completed, Claimed)

// How far the player is with one of today's league missions.
class DailyMission {
public:
    // Keys of the form in which the device keeps it.
    static constexpr const char* ID_KEY = "id";
    static constexpr const char* PROGRESS_KEY = "p";
    static constexpr const char* STATE_KEY = "s";
    static constexpr const char* MISSION_POINT_KEY = "ms";
    static constexpr const char* MISSION_CLAIMED_BY = "cb";

    DailyMission() = default;
    DailyMission(std::string_view id, int points, int progress, MissionState state, int claimedBy);

    void UpdateData(int newProgress, MissionState newState, int newClaimedBy);
    Value SerializeDataToDict() const;
    void UpdateDataFromLocal(const Value& saved);

    Ptr<DailyMissionData> Form; // none when the table lacks it
    MissionState state = MissionState::Progress;
    int progress = 0;
    int missionPoint = 0; // toward the milestones of the day
    int claimedBy = 0;
};
