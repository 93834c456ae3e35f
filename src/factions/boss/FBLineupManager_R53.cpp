#include "factions/boss/FBLineupManager_R53.h"
#include "engine/core/NotBuilt.h"
#include "superstars/model/WrestlerItem.h"

DESCRIBE(FBLineupManager_R53) { SCENE("FrontEndScene"); }

void FBLineupManager_R53::UpdateSSInLineup(const Ptr<WrestlerItem>& superstar) { NOT_BUILT(); }
void FBLineupManager_R53::RemoveSSFromLineup(const Ptr<WrestlerItem>& superstar)
{
    NOT_BUILT(); // the line-up itself
    superstar->InFactionBossLineup = false;
}
