#include "factions/boss/FactionBossBadge_R55.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"

void FactionBossBadge_R55::Populate()
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    currentEventId = events && events->currentBossEvent ? events->currentBossEvent->ID : "";
    if (!std::exchange(loaded, true)) Load();
}

void FactionBossBadge_R55::SetBadgeState(bool isNew, bool tells, FactionBadgeType badge)
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (badges) badges->SetBadgeState(BadgeGroup::Faction, NameOf(badge), isNew);
    if (tells) Dispatch();
}

void FactionBossBadge_R55::Dispatch()
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (badges) badges->FactionBottomBadgeChildChanged();
}
