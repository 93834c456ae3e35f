#pragma once
#include "factions/invasion/InvasionMapData_R28.h"

#include <string>

// The place of an invasion that the player fights for.
class InvasionSlotState {
public:
    InvasionSlotCoordinates coordinates;               // as the player's map is turned
    bool isNodeTakenOver = false, isCityTaken = false; // by the battle that was just fought
    std::string NextNode1, NextNode2;                  // behind its node; may be empty
};
