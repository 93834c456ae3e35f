#pragma once
#include "superstars/Forward.h"

class ScoutBoostItem;

// The mission of one day on which a superstar scouts the faction's boss.
class ScoutMissionInfo {
public:
    int GetNewTalent(const WrestlerItem& superstar) const; // of the mission, if he went

    Ptr<WrestlerItem> assignedWrestler; // may be none
    int64_t endTime = 0;                // Unix seconds
    int talent = 0;                     // gathered so far by the whole faction
    Ptr<ScoutBoostItem> scoutBoostItem; // what it brings
    int mileStoneIdx = -1;              // that the faction has reached; -1: none
    std::string tiedFactionName;        // of another faction that has gathered as much: then nobody gets anything
};
