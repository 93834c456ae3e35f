#include "factions/headquarters/FactionManager.h"

#include "engine/core/NotBuilt.h"
#include "engine/scene/SceneObject.h"
#include "factions/headquarters/FactionTiersData.h"

DESCRIBE(FactionManager) {}

void FactionManager::MakeInstance()
{
    if (!HasInstance()) SceneObject::Make("Faction").AddComponent<FactionManager>();
}
Ptr<FactionTiersData> FactionManager::factionTierData() const
{
    NOT_BUILT(); // by the faction's level
    return FactionTiersDataManager::Instance().GetTier(1);
}
