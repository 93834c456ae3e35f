#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include <string_view>

class RBEEventData;
class RBEMilestoneEntry;

// How far the player is in a contest.
class RBEUser {
public:
    Ptr<RBEMilestoneEntry> GetMilestoneEntry(int score);         // the highest one reached
    List<Ptr<RBEMilestoneEntry>> GetMileStoneEntries();          // of the league with which the player has joined
    int GetPMAttemptCount(std::string_view pointMethodID) const; // how often that task has paid
    void AddClaimableMilestone(const Ptr<RBEMilestoneEntry>& entry);

    Ptr<RBEEventData> Event;
    List<Ptr<RBEMilestoneEntry>> ClaimableMilestones;
};
