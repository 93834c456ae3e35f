#include "pvp/PVPOffensiveSSSlot.h"

DESCRIBE(PVPOffensiveSSSlot) { FIELDS(Slot) }
