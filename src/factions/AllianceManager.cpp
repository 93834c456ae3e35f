#include "factions/AllianceManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(AllianceManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}

bool AllianceManager::HasJoinedFaction() const
{
    NOT_BUILT();
    return false;
}
void AllianceManager::CleanupAllianceUserData() { NOT_BUILT(); }
void AllianceManager::UpdateHealRequestData() { NOT_BUILT(); }
float AllianceManager::PlayerFactionUpdateCycle()
{
    NOT_BUILT();
    return 300;
}
