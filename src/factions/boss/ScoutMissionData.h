#pragma once
#include "data/DataManager.h"
#include "superstars/Enums.h"

class WrestlerItem;
struct ScoutMissionFlatBufferDataRaw;

// Who may go on a mission. What is empty asks for nothing.
struct ScoutMissionSlotRequirement {
    bool DoesWrestlerMeetRequirements(const WrestlerItem& superstar) const;
    bool IsEmpty() const { return SuperStarID.empty() && EraGroupIDs.empty() && Gender == GenderType::Universal; }

    std::string SuperStarID;       // he alone
    List<std::string> EraGroupIDs; // who belongs to all of them
    GenderType Gender = GenderType::Universal;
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
