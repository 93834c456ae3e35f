#pragma once
#include <cstdint>
#include <string>

// One event against the faction boss, as the server describes it.
class BossEventData {
public:
    std::string ID;
    std::string PersonalQOLID; // of the player's milestones
    bool IsBattlePhaseLocked = false;
    // Unix seconds by the server: the faction's quests, scouting, the battle, and a look back until the end.
    int64_t Phase1StartTime = 0, Phase1EndTime = 0;
    int64_t Phase2StartTime = 0, Phase2EndTime = 0;
    int64_t Phase3StartTime = 0, Phase3EndTime = 0;
    int64_t EventEndTime = 0;
};
