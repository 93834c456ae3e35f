#include "factions/boss/FBLineupManager_R53.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FBLineupManager_R53) { SCENE("FrontEndScene"); }

void FBLineupManager_R53::UpdateSSInLineup(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
