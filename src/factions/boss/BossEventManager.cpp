#include "factions/boss/BossEventManager.h"
#include "core/TFUtils.h"
#include "engine/core/NotBuilt.h"
#include "factions/boss/BossEventData.h"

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
bool BossEventManager::IsEventRunning()
{
    const Ptr<BossEventData> event = HasInstance() ? Instance()->currentBossEvent : nullptr;
    return event && TFUtils::EpochTimeMillis() / 1000 < event->Phase3EndTime;
}
Ptr<BossItem> BossEventManager::GetHighestLevelBoss() const
{
    NOT_BUILT();
    return nullptr;
}
