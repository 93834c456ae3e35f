// BossEventManager: the badges that tell the player what is new of the boss.
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBBossShopBadge_R55.h"
#include "factions/boss/FBGroupFactionQuest_R55.h"
#include "factions/boss/FBScoutMissionBadge_R55.h"
#include "factions/boss/lobby/FBPlayerJoinRoomBadge_R55.h"

void BossEventManager::InitFactionBossBadge()
{
    const auto make = [](auto& badge) {
        // A badge that is there already is kept, so a second record within the same event does not
        // replace it. The type to make is read from the pointer itself.
        if (!badge) badge = New<std::remove_cvref_t<decltype(*badge)>>();
    };
    make(bossShopBadge);
    make(groupFactionQuestBadge);
    make(playerJoinRoomBadge);
    make(scoutMissionBadge);
}

void BossEventManager::TellBadges(News news)
{
    // News is the index into this table, so both must keep the same order: News::BattleBegins is 3
    // and picks OnBattleBossPhaseStartCallback, the fourth entry.
    static constexpr void (FactionBossBadge_R55::* kCalls[])() = {&FactionBossBadge_R55::OnParseBossEventData,
        &FactionBossBadge_R55::OnParseScoutMissionData, &FactionBossBadge_R55::OnScoutMissionPhaseStartCallback,
        &FactionBossBadge_R55::OnBattleBossPhaseStartCallback, &FactionBossBadge_R55::OnBattleBossPhaseEndCallback,
        &FactionBossBadge_R55::OnEventEndCallback};
    const Ptr<FactionBossBadge_R55> badges[] = {bossShopBadge, groupFactionQuestBadge, playerJoinRoomBadge, scoutMissionBadge};
    // After FinishEvent the pointers are empty until InitFactionBossBadge runs again, and news in
    // between is dropped.
    for (const Ptr<FactionBossBadge_R55>& badge : badges)
        if (badge) ((*badge).*kCalls[int(news)])();
}

void BossEventManager::OnParseScoutMissionData()
{
    if (IsActive()) TellBadges(News::ScoutMissions);
}
