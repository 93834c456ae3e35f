#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include <string>

class RBEEventData;
class RBEMilestoneData;
class RBEMilestoneEntry;

// How far the player is in a contest.
class RBEUser {
public:
    Ptr<RBEMilestoneEntry> GetMilestoneEntry(int score);         // the highest one reached
    List<Ptr<RBEMilestoneEntry>> GetMileStoneEntries();          // of the league with which the player has joined
    int GetPMAttemptCount(std::string_view pointMethodID) const; // how often that task has paid
    void AddClaimableMilestone(const Ptr<RBEMilestoneEntry>& entry);

    std::string EventID; // may end in "_" and the player's id
    Ptr<RBEEventData> Event;
    Ptr<RBEMilestoneData> MilestoneReward; // its ladder
    int joinedLeagueLevel = -1;            // of the league with which the player has joined; -1: any
    int RBEUserStatus = -1;                // the server's word on the event: 1 it runs, 2 it has ended
    List<Ptr<RBEMilestoneEntry>> ClaimableMilestones;
};
