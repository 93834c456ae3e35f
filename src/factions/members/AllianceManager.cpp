#include "factions/members/AllianceManager.h"
#include "engine/core/NotBuilt.h"
#include "factions/members/AllianceData.h"

DESCRIBE(AllianceManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

bool AllianceManager::HasJoinedFaction() const { return PlayerAlliance && PlayerAlliance->hasRealAllianceName(); }
void AllianceManager::CleanupAllianceUserData() { NOT_BUILT(); }
void AllianceManager::UpdateHealRequestData(Callback<> done)
{
    NOT_BUILT();
    done();
}
float AllianceManager::PlayerFactionUpdateCycle()
{
    NOT_BUILT();
    return 300;
}

Ptr<AllianceUserData> AllianceManager::GetAllianceUserData(std::string_view) const
{
    NOT_BUILT();
    return nullptr;
}
