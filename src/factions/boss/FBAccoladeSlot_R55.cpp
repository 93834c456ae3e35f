#include "factions/boss/FBAccoladeSlot_R55.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(FBAccoladeSlot_R55) {}

void FBAccoladeSlot_R55::Populate(const FBRoomSlotData_R53&, const std::string&, int, const std::string&, bool) { NOT_BUILT(); }
