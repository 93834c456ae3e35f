#include "factions/boss/FBGroupFactionQuest_R55.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "engine/system/Preferences.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/quests/GroupFactionQuestData.h"

static constexpr const char* kSeenQuestsOfEvent = "fbgfq_seid";

void FBGroupFactionQuest_R55::Load() { savedEventId = Preferences::GetText(kSeenQuestsOfEvent); }

void FBGroupFactionQuest_R55::Mark(bool isNew)
{
    SetBadgeState(isNew, true, FactionBadgeType::GroupQuestForFactionBoss);
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (badges) badges->DispatchFactionBadgeChangedEvent(int(FactionTarget::MissionTab));
}

void FBGroupFactionQuest_R55::Populate()
{
    FactionBossBadge_R55::Populate();
    if (ShouldShow()) Mark(true);
}
void FBGroupFactionQuest_R55::OnParseBossEventData()
{
    if (BossEventManager::Instance()->GetCurrentEventPhase() == BossEventManager::Phase::FactionGroupQuest) Populate();
}

// One of the quests' milestones unlocks the boss.
bool FBGroupFactionQuest_R55::ShouldShow() const
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    if (!loaded || currentEventId == savedEventId || !events || !events->currentBossEvent) return false;
    const int milestone = events->currentBossEvent->FactionQuestMSUnlock;
    return events->GetCurrentEventPhase() == BossEventManager::Phase::FactionGroupQuest && milestone >= 0 &&
           milestone < GroupFactionQuestMilestoneDataManager::Instance().GetDatabase().Count();
}

void FBGroupFactionQuest_R55::OnClickMissionTab()
{
    if (!loaded) return;
    FactionBossBadge_R55::Populate();
    savedEventId = currentEventId;
    Preferences::SetText(kSeenQuestsOfEvent, savedEventId);
    Preferences::Save();
    Mark(false);
}
