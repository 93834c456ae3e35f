#pragma once
#include "engine/core/Ptr.h"
#include <string>

class RuneItem_R39;

// A place for a rune on a belt.
class BeltSlot_R39 {
public:
    std::string SlotID, RuneID; // the second is empty in a free one
    Ptr<RuneItem_R39> currentRune;
};
