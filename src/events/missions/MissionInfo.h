#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "events/missions/MissionType.h"

class MissionData;
class RewardEntry;

// A mission of the current list, as the server has told of it.
class MissionInfo {
public:
    // None for one that the tables don't know, or that has no progress.
    static Ptr<MissionInfo> GetMissionInfo(const std::string& id, const Value& entry);

    bool IsClaimable() const { return CanClaim && !Claimed && !Locked; }

    std::string ID;
    MissionType Type = MissionType::Victory;
    int Progress = 0, Target = 0;
    uint32_t DumpTimer = 0, TimeLimit = 0; // Unix seconds; 0: none
    int SpeedupCost = 0;                   // in hard currency
    bool CanClaim = false, Claimed = false, Locked = false, IsLimitedTime = false;
    Ptr<MissionData> Data;
    Ptr<RewardEntry> rewardEntry; // may be none
};

// The whole list, with what all of it pays together.
class MissionRewardInfo {
public:
    bool IsClaimable() const { return CanClaim && !Claimed; }
    Ptr<MissionInfo> Find(std::string_view id) const;

    std::string ID, RewardID;           // of the row for all, and of the bag that it pays
    int Progress = 0, TotalMission = 0; // missions done, and needed
    bool CanClaim = false, Claimed = false;
    Ptr<::RewardEntry> RewardEntry;
    uint32_t resetTime = 0; // Unix seconds
    List<Ptr<MissionInfo>> Missions;
};
