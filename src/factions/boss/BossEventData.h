#pragma once
#include "engine/core/List.h"

#include <cstdint>
#include <string>

class Value;

// One event against the faction boss, as the server describes it.
class BossEventData {
public:
    std::string ID;
    List<std::string> BossIDList;      // rows of BossData, the hardest last
    List<std::string> ScoutMissionIDs; // rows of ScoutMissionData, one for each day of scouting
    List<std::string> LeaderboardIDs;  // rows of BossLeaderboardData
    std::string PersonalQOLID;         // of the player's milestones
    List<std::string> FactionQOLIDs;   // of the faction's
    int FactionQuestMSUnlock = -1;     // the milestone of the faction's quests that unlocks the event
    // The player fights in this event for another faction, which he has left.
    bool IsBattlePhaseLocked = false;
    std::string TiedFactionName;
    // Unix seconds by the server: the faction's quests, scouting, the battle, and a look back until the end.
    int64_t Phase1StartTime = 0, Phase1EndTime = 0;
    int64_t Phase2StartTime = 0, Phase2EndTime = 0;
    int64_t Phase3StartTime = 0, Phase3EndTime = 0;
    int64_t EventEndTime = 0;

    static BossEventData Read(const Value& event);
};
