#pragma once
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"

#include <string>

// A place on an invasion's map.
class InvasionSlotCoordinates {
public:
    int TeamPosition = 0, ElementIndex = 0, NodeIndex = 0, SlotIndex = 0;
};

// Who defends which place in an invasion.
class InvasionMapData_R28 {
public:
    // Row ids of those whom the player has put there.
    List<std::string> GetDefenders(const InvasionSlotCoordinates& slot) const
    {
        NOT_BUILT();
        return {};
    }
};
