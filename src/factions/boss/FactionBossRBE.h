#pragma once
#include "engine/core/Ptr.h"

#include <string>

class RewardEntry;

// What a battle against a faction's boss brings in a live event.
class FactionBossRBE {
public:
    std::string eventID;
    Ptr<RewardEntry> reward;
    int currentPoints = 0, addedPoints = 0; // with those of the battle, and those alone
};
