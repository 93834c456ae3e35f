#include "factions/feud/FactionFeudLeaderboardController.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(FactionFeudLeaderboardController) {}

void FactionFeudLeaderboardController::Setup() { NOT_BUILT(); }
