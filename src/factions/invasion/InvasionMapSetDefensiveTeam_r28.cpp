#include "factions/invasion/InvasionMapSetDefensiveTeam_r28.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(InvasionMapSetDefensiveTeam_r28) {}

void InvasionMapSetDefensiveTeam_r28::Setup() { NOT_BUILT(); }
void InvasionMapSetDefensiveTeam_r28::SetSelectedDefensiveSS(const Ptr<WrestlerItem>&) { NOT_BUILT(); }
void InvasionMapSetDefensiveTeam_r28::OnBookButtonPressed(int) { NOT_BUILT(); }
