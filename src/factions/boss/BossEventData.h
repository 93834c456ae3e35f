#pragma once
#include <cstdint>
#include <string>

// One event against the faction boss, as the server describes it.
class BossEventData {
public:
    std::string ID;
    std::string PersonalQOLID; // of the player's milestones
    bool IsBattlePhaseLocked = false;
    int64_t Phase2EndTime = 0, Phase3EndTime = 0; // Unix seconds: of scouting, and of the battle
};
