#include "factions/boss/BossEventManager.h"
#include "core/TFUtils.h"
#include "engine/core/NotBuilt.h"
#include "factions/boss/BossEventData.h"

DESCRIBE(BossEventManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads); // after a battle its phase decides where the player goes
}

BossEventManager::Phase BossEventManager::GetCurrentEventPhase() const
{
    if (!currentBossEvent) return Phase::None;
    const BossEventData& event = *currentBossEvent;
    const int64_t now = TFUtils::EpochTime();
    if (now < event.Phase1StartTime) return Phase::None;
    if (now <= event.Phase1EndTime) return Phase::FactionGroupQuest;
    if (now < event.Phase2StartTime) return Phase::ScoutMissionNotStarted;
    if (now <= event.Phase2EndTime) return Phase::ScoutMission;
    if (now < event.Phase3StartTime) return Phase::ScoutMissionEnded;
    if (now <= event.Phase3EndTime) return Phase::BattleBoss;
    return now < event.EventEndTime ? Phase::ReviewPeriod : Phase::None;
}

bool BossEventManager::IsBossEventPlayable() const
{
    const Phase phase = GetCurrentEventPhase();
    return phase != Phase::None && phase != Phase::ReviewPeriod;
}

bool BossEventManager::InScoutMissionPhase() const
{
    const Phase phase = GetCurrentEventPhase();
    return phase == Phase::ScoutMission || phase == Phase::ScoutMissionEnded;
}

void BossEventManager::OnFactionUpdated() { NOT_BUILT(); }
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
