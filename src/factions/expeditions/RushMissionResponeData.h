#pragma once
#include "factions/expeditions/FactionMissionState.h"

class Value;

// Where a faction mission stands after it was rushed.
struct RushMissionResponeData {
    void LoadFromDict(const Value& record);

    FactionMissionState state = FactionMissionState::Locked;
    int time_left = 0; // s
};
