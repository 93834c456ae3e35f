#include "factions/boss/FactionBossRequests.h"

#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest GetActiveFactionBossEvent(MessageCallback callback)
{
    return Post("lk_faction_boss/get_active_boss_event/", {}, std::move(callback));
}

UnsentRequest GetFactionBossData(MessageCallback callback)
{
    Ptr<BossEventData> event = BossEventManager::HasInstance() ? BossEventManager::Instance()->currentBossEvent : nullptr;
    return Post("lk_faction_boss/get_player_faction_boss_data/", {{"event_id", event ? event->ID : "", FBLobbyManager_R53::HasInstance()}},
        std::move(callback));
}

UnsentRequest SetFactionBossLineup(const List<std::string>& wrestlerIDs, const std::string& eventId, MessageCallback callback)
{
    return Post("lk_faction_boss/set_lineup/", {{"wrestler_ids", JsonText(wrestlerIDs)}, {"event_id", eventId}}, std::move(callback));
}

UnsentRequest GetScoutMissionData(MessageCallback callback)
{
    return Post("lk_faction_boss/get_event_scout_mission_data/", {}, std::move(callback));
}

UnsentRequest SetScoutMissionSS(const std::string& ssId, MessageCallback callback)
{
    return Post("lk_faction_boss/scout_mission_set_wrestler/", {{"ss_id", ssId}}, std::move(callback));
}

UnsentRequest GetScoutMissionParticipant(int msIdx, MessageCallback callback)
{
    return Post("lk_faction_boss/get_scout_mission_participant_data/", {{"ms_idx", msIdx}}, std::move(callback));
}

UnsentRequest GetFactionBossLeaderboard(const std::string& bossEventId, MessageCallback callback)
{
    return Post("/lk_faction_boss/get_leaderboards/", {{"event_id", bossEventId}}, std::move(callback));
}

UnsentRequest GetFactionBossBoostReward(MessageCallback callback) { return Post("/lk_faction_boss/get_boosts/", {}, std::move(callback)); }

UnsentRequest GetFactionBossQoL(const std::string& eventId, MessageCallback callback)
{
    return Post(
        "/lk_faction_boss/get_qol_progress/", {{"event_id", eventId}}, std::move(callback), {.answer = ICMPMessageType::GET_FACTION_QOL});
}

}
