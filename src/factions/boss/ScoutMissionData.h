#pragma once
#include "data/DataManager.h"

struct ScoutMissionFlatBufferDataRaw;

// Who may go on a mission. What is empty asks for nothing.
struct ScoutMissionSlotRequirement {
    List<std::string> EraGroupIDs;
    std::string SuperStarID;
    std::optional<bool> Gender; // as superstars have it
};

// One day on which superstars scout the faction's boss.
class ScoutMissionData {
public:
    int GetMilestone(int talent) const; // that so much talent reaches; -1: none

    std::string ID, RewardID;                  // the reward is a row of ScoutBoostData
    List<int> TalentRequirement;               // by milestone
    ScoutMissionSlotRequirement SSRequirement; // "group:Era_X,gender:1"
    void Populate(const ScoutMissionFlatBufferDataRaw& raw);
};
class ScoutMissionDataManager : public DataManager<ScoutMissionData> {
    BINARY_TABLE_MANAGER(ScoutMissionDataManager)
};
