/*
 * Describes the screen component, whose Setup consists solely of NOT_BUILT.
 */
#include "factions/invasion/InvasionMapCylinderStackController_r28.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(InvasionMapCylinderStackController_r28) {}

void InvasionMapCylinderStackController_r28::Setup() { NOT_BUILT(); }
