#include "factions/members/FactionManager.h"

#include "engine/core/NotBuilt.h"
#include "factions/headquarters/FactionTiersData.h"

DESCRIBE(FactionManager) {}

void FactionManager::MakeInstance() { NOT_BUILT(); }
Ptr<FactionTiersData> FactionManager::factionTierData() const
{
    NOT_BUILT(); // by the faction's level
    return FactionTiersDataManager::Instance().GetTier(1);
}
