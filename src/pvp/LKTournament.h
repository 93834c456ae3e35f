#pragma once
#include "engine/core/DateTime.h"

#include <string>

// A tournament and the player's place in it.
struct LKTournament {
    std::string ID;
    int rank = 0;
    DateTime startTime, endTime;
};
