#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Map.h"

ENUM(InvasionSlotStatus, NA = 0, Defeated, Battle)

// What one team has in a place of a city: its defenders, or how far it got against those of the owner.
class InvasionUserSlotData {
public:
    InvasionSlotStatus Status = InvasionSlotStatus::NA;
    Map<std::string, int> RemainDefenseWrestlerHP; // what the team left of the owner's defenders, by their row ids
};

// One place of a city.
class InvasionMapNodeSlotStateData {
public:
    Ptr<InvasionUserSlotData> CurrentOwnerSlot; // of the player's team; may be none
};
