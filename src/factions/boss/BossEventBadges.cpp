// BossEventManager: the badges that tell the player what is new of the boss.
#include "engine/core/NotBuilt.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBBossShopBadge_R55.h"

void BossEventManager::InitFactionBossBadge()
{
    if (!bossShopBadge) bossShopBadge = New<FBBossShopBadge_R55>();
}
void BossEventManager::TellBadges(News) { NOT_BUILT(); }
void BossEventManager::OnParseScoutMissionData()
{
    if (IsActive()) TellBadges(News::ScoutMissions);
}
