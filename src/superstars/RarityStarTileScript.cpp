#include "superstars/RarityStarTileScript.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(RarityStarTileScript) {}

void RarityStarTileScript::SetStarColor(WrestlerTier, int) { NOT_BUILT(); }
