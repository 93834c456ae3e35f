#include "campaign/LeaderboardControllerR46.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(LeaderboardControllerR46) {}

void LeaderboardControllerR46::Setup() { NOT_BUILT(); }
