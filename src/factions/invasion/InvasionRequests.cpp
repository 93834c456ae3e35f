#include "factions/invasion/InvasionRequests.h"

#include "battle/hud/BattleHudControllerUI_R50.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

namespace Multiplayer {

UnsentRequest GetInvasionTeamInfo(MessageCallback callback)
{
    const Ref<AllianceManager>& factions = AllianceManager::Instance();
    return Post("lk_invasion/team/get_teams_info/",
        {{"faction_id", factions && factions->HasJoinedFaction() ? factions->PlayerAlliance->ID : ""}}, std::move(callback),
        {.answer = ICMPMessageType::GET_INVASION_TEAM_INFO});
}

UnsentRequest GetSingleInvasionTeamInfo(const std::string& teamId, MessageCallback callback)
{
    return Post("lk_invasion/team/get_a_team_info/", {{"team_id", teamId}}, std::move(callback),
        {.answer = ICMPMessageType::GET_SINGLE_INVASION_TEAM_INFO});
}

UnsentRequest JoinInvasionTeam(const std::string& factionId, int teamIndex, MessageCallback callback)
{
    return Post("lk_invasion/team/join_team/", {{"team_index", std::to_string(teamIndex)}, {"faction_id", factionId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::JOIN_INVASION_TEAM});
}

UnsentRequest LeaveInvasionTeam(MessageCallback callback)
{
    return Post(
        "lk_invasion/team/leave_team/", {}, std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::LEAVE_INVASION_TEAM});
}

UnsentRequest PromoteInvasionTeamLeader(const std::string& playerId, MessageCallback callback)
{
    return Post("lk_invasion/team/promote_leader/", {{"player_id", playerId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::PROMOTE_INVASION_TEAM_LEADER});
}

UnsentRequest DemoteInvasionTeamPlayer(const std::string& playerId, MessageCallback callback)
{
    return Post("lk_invasion/team/demote_player/", {{"player_id", playerId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::DEMOTE_INVASION_TEAM_PLAYER});
}

UnsentRequest KickInvasionTeamMember(const std::string& playerId, MessageCallback callback)
{
    return Post("lk_invasion/team/leader_kick_player/", {{"player_id", playerId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::KICK_INVASION_TEAM_MEMBER});
}

UnsentRequest OpenInvasionTeam(MessageCallback callback)
{
    return Post("lk_invasion/team/open_team_outside/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::OPEN_INVASION_TEAM_OUTSIDE});
}

UnsentRequest CloseInvasionTeam(MessageCallback callback)
{
    return Post("lk_invasion/team/close_team_outside/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLOSE_INVASION_TEAM_OUTSIDE});
}

UnsentRequest SearchInvasionTeam(int expectedShortListSize, int lastTalentNoise, MessageCallback callback)
{
    return Post("lk_invasion/team/player_search_team/",
        {{"expected_short_list_size", expectedShortListSize}, {"last_talent_noise", lastTalentNoise}}, std::move(callback),
        {.answer = ICMPMessageType::SEARCH_INVASION_TEAM_OUTSIDE});
}

UnsentRequest GetMapData(MessageCallback callback)
{
    return Post("lk_invasion/map/get_map_data/", {}, std::move(callback), {.answer = ICMPMessageType::GET_MAP_DATA});
}

UnsentRequest GetInvasionElementDataDetail(int teamPosition, int elementIndex, MessageCallback callback)
{
    return Post("lk_invasion/map/get_element_data_detail/", {{"team_position", teamPosition}, {"element_index", elementIndex}},
        std::move(callback), {.answer = ICMPMessageType::GET_ELEMENT_DATA_DETAIL});
}

UnsentRequest SetInvasionDefenseSlot(
    int teamPosition, int elementIndex, int nodeIndex, int slotIndex, const List<std::string>& loadout, MessageCallback callback)
{
    return Post("lk_invasion/map/set_defensive_slot/",
        {{"team_position", teamPosition}, {"element_index", elementIndex}, {"node_index", nodeIndex}, {"slot_index", slotIndex},
            {"wrestlers", JsonText(loadout)}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::SET_INVASION_DEFENSE_SLOT});
}

UnsentRequest RemoveInvasionDefenseSlot(int teamPosition, int elementIndex, int nodeIndex, int slotIndex, MessageCallback callback)
{
    return Post("lk_invasion/map/remove_defensive_slot/",
        {{"team_position", teamPosition}, {"element_index", elementIndex}, {"node_index", nodeIndex}, {"slot_index", slotIndex}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::REMOVE_INVASION_DEFENSE_SLOT});
}

UnsentRequest InvasionPingSignal(int teamPosition, int elementIndex, MessageCallback callback)
{
    return Post("lk_invasion/map/ping_signal/", {{"team_position", teamPosition}, {"element_index", elementIndex}}, std::move(callback),
        {.answer = ICMPMessageType::INVASION_PING_SIGNAL});
}

UnsentRequest InvasionRemovePingSignal(int teamPosition, int elementIndex, MessageCallback callback)
{
    return Post("lk_invasion/map/remove_ping_signal/", {{"team_position", teamPosition}, {"element_index", elementIndex}},
        std::move(callback), {.answer = ICMPMessageType::INVASION_REMOVE_PING_SIGNAL});
}

UnsentRequest GetInvasionBattleLogs(const std::string& teamId, MessageCallback callback)
{
    return Post(
        "lk_invasion/map/get_battle_logs/", {{"team_id", teamId}}, std::move(callback), {.answer = ICMPMessageType::INVASION_BATTLE_LOGS});
}

UnsentRequest GetInvasionData(MessageCallback callback)
{
    return Post("lk_invasion/overall/get_invasion_data/", {}, std::move(callback), {.answer = ICMPMessageType::GET_INVASION_DATA});
}

UnsentRequest GetInvasionStateData(MessageCallback callback)
{
    return Post("lk_invasion/overall/get_invasion_state/", {}, std::move(callback), {.answer = ICMPMessageType::GET_INVASION_STATE});
}

UnsentRequest GetInvasionResultData(MessageCallback callback)
{
    return Post("lk_invasion/overall/get_invasion_result/", {}, std::move(callback), {.answer = ICMPMessageType::GET_INVASION_RESULT});
}

UnsentRequest ClaimInvasionRewardData(MessageCallback callback)
{
    return Post("lk_invasion/overall/claim_invasion_reward/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_INVASION_REWARD});
}

UnsentRequest ResetInvasionEnergy(const std::string& invasionId, MessageCallback callback)
{
    return Post("lk_invasion/overall/reset_energy/", {{"invasion_id", invasionId}}, std::move(callback));
}

UnsentRequest GetSyndicateSymbols(const List<std::string>& teamId, MessageCallback callback)
{
    return Post("lk_invasion/overall/get_syndicates_symbol/", {{"syndicate_ids", JsonText(teamId)}}, std::move(callback),
        {.answer = ICMPMessageType::GET_SYNDICATES_SYMBOL});
}

UnsentRequest WriteInvasionLog(const std::string& fileName, const std::string& data, MessageCallback callback)
{
    return Post("lk_invasion/overall/write_invasion_debug_log/", {{"file_name", fileName}, {"data", data}}, std::move(callback));
}

UnsentRequest GetLeaderboardTopLeagueData(MessageCallback callback)
{
    return Post("lk_invasion/leaderboard/get_top_100_highest_league/", {}, std::move(callback),
        {.answer = ICMPMessageType::GET_INVASION_LEADERBOARD_TOP_LEAGUE});
}

UnsentRequest GetLeaderboardMyLeagueData(MessageCallback callback)
{
    return Post("lk_invasion/leaderboard/get_top_100_my_league/", {}, std::move(callback),
        {.answer = ICMPMessageType::GET_INVASION_LEADERBOARD_MY_LEAGUE});
}

UnsentRequest TakeOverEmptyCity(const std::string& elementId, MessageCallback callback)
{
    return Post("lk_invasion/match/takeover_empty_city/", {{"element_id", elementId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::INVASION_TAKE_OVER_EMPTY});
}

UnsentRequest InvasionStartMatch(const std::string& elementId, const std::string& nodeIndex, const std::string& slotIndex,
    const List<Ptr<WrestlerItem>>& wrestlers, MessageCallback callback)
{
    ValueList ids;
    for (const Ptr<WrestlerItem>& wrestler : wrestlers) ids.push_back(wrestler->Form->ID);
    return Post("lk_invasion/match/start_match/",
        {{"element_id", elementId}, {"node_id", nodeIndex}, {"slot_id", slotIndex}, {"wrestlers", JsonText(ids)}}, std::move(callback),
        {.answer = ICMPMessageType::INVASION_START_MATCH});
}

UnsentRequest InvasionEndMatch(const std::string& elementId, const std::string& nodeIndex, const std::string& slotIndex,
    const List<std::string>& wrestlerIds, const List<std::string>& opponentWrestlerIds, const List<int>& damage,
    const List<int>& opponentDamage, int lootGemsDestroyed, bool win, MessageCallback callback)
{
    return Post("lk_invasion/match/end_match/",
        {{"element_id", elementId}, {"node_id", nodeIndex}, {"slot_id", slotIndex}, {"damage_list", JsonText(damage)},
            {"wrestler_ids", JsonText(wrestlerIds)}, {"opponent_wrestler_ids", JsonText(opponentWrestlerIds)},
            {"opponents", JsonText(opponentDamage.empty() ? List<int>{0} : opponentDamage)}, {"loot_gems_destroyed", lootGemsDestroyed},
            {"win", Digit(win)}},
        std::move(callback), {.onTimeout = BattleHudControllerUI_R50::AskForResultAgain});
}

UnsentRequest InvasionDisruptMatch(const std::string& elementId, const std::string& nodeIndex, const std::string& slotIndex,
    const std::string& matchId, const std::string& reason, MessageCallback callback)
{
    return Post("lk_invasion/match/disrupt_match/",
        {{"element_id", elementId}, {"node_id", nodeIndex}, {"slot_id", slotIndex}, {"match_id", matchId}, {"reason", reason}},
        std::move(callback));
}

}
