#include "factions/boss/BossEventManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(BossEventManager) { SCENE("FrontEndScene"); }

bool BossEventManager::IsBossEventPlayable()
{
    NOT_BUILT();
    return false;
}
bool BossEventManager::InScoutMissionPhase()
{
    NOT_BUILT();
    return false;
}
bool BossEventManager::InBattleBossPhase()
{
    NOT_BUILT();
    return false;
}
bool BossEventManager::BossEventUnlocked()
{
    NOT_BUILT();
    return false;
}
Ptr<BossItem> BossEventManager::GetHighestLevelBoss() const
{
    NOT_BUILT();
    return nullptr;
}
