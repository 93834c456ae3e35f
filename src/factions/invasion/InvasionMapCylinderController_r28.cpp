/*
 * Describes two components without any settings; clicking a node leads only to NOT_BUILT.
 */
#include "factions/invasion/InvasionMapCylinderController_r28.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(InvasionMapCylinderController_r28) {}
DESCRIBE(InvasionMapCylinderNodeScript_r28) {}

void InvasionMapCylinderNodeScript_r28::OnClickQuestNode(bool, bool) { NOT_BUILT(); }
