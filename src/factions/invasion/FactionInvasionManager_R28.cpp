#include "factions/invasion/FactionInvasionManager_R28.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FactionInvasionManager_R28) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

bool FactionInvasionManager_R28::CanRequestGetInvationData()
{
    NOT_BUILT();
    return false;
}
void FactionInvasionManager_R28::RefreshWhenPause() { NOT_BUILT(); }
void FactionInvasionManager_R28::StartCalculateInvasion() { NOT_BUILT(); }
void FactionInvasionManager_R28::GetInvasionData() { NOT_BUILT(); }
bool FactionInvasionManager_R28::HasBattlePhaseEnded()
{
    NOT_BUILT();
    return false;
}
bool FactionInvasionManager_R28::IsWrestlerUsedInInvasion(const WrestlerItem&)
{
    NOT_BUILT();
    return false;
}
void FactionInvasionManager_R28::ShowEndInvasionPopup() { NOT_BUILT(); }
