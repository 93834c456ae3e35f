#include "factions/InvasionMapCylinderStackController_r28.h"

DESCRIBE(InvasionMapCylinderStackController_r28) {}
