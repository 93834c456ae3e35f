/*
 * Declares the invasion calls, from forming a team and placing defenders to fighting matches and
 * claiming rewards. They return UnsentRequest, not the Ptr<TFServerOp> of the faction calls, so
 * the two kinds of result can't be assumed interchangeable. Places on the map are given by
 * position: team, element, node and slot, each narrowing the one before. A match is described by
 * the element, node and slot passed to InvasionStartMatch, and InvasionEndMatch or
 * InvasionDisruptMatch take the same three again.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// A forward declaration is enough because this header only names Ptr<WrestlerItem> inside a
// reference parameter; code that uses the items needs the full class. It stands outside
// Multiplayer on purpose of lookup: inside, it would declare a different type,
// Multiplayer::WrestlerItem.
class WrestlerItem;

// Invasions: teams, cities, defences.
namespace Multiplayer {
UnsentRequest GetInvasionTeamInfo(MessageCallback callback = nullptr); // answered by GET_INVASION_TEAM_INFO
// answered by GET_SINGLE_INVASION_TEAM_INFO
UnsentRequest GetSingleInvasionTeamInfo(const std::string& teamId, MessageCallback callback = nullptr);
// answered by JOIN_INVASION_TEAM
UnsentRequest JoinInvasionTeam(const std::string& factionId, int teamIndex, MessageCallback callback = nullptr);
// Takes no team or player id, unlike KickInvasionTeamMember, which names the player to remove.
UnsentRequest LeaveInvasionTeam(MessageCallback callback = nullptr); // answered by LEAVE_INVASION_TEAM
// answered by PROMOTE_INVASION_TEAM_LEADER
UnsentRequest PromoteInvasionTeamLeader(const std::string& playerId, MessageCallback callback = nullptr);
// answered by DEMOTE_INVASION_TEAM_PLAYER
UnsentRequest DemoteInvasionTeamPlayer(const std::string& playerId, MessageCallback callback = nullptr);
// answered by KICK_INVASION_TEAM_MEMBER
UnsentRequest KickInvasionTeamMember(const std::string& playerId, MessageCallback callback = nullptr);
UnsentRequest OpenInvasionTeam(MessageCallback callback = nullptr);  // answered by OPEN_INVASION_TEAM_OUTSIDE
UnsentRequest CloseInvasionTeam(MessageCallback callback = nullptr); // answered by CLOSE_INVASION_TEAM_OUTSIDE
// answered by SEARCH_INVASION_TEAM_OUTSIDE
UnsentRequest SearchInvasionTeam(int expectedShortListSize, int lastTalentNoise, MessageCallback callback = nullptr);
// Takes no position, whereas GetInvasionElementDataDetail asks for one element by team position
// and index.
UnsentRequest GetMapData(MessageCallback callback = nullptr); // answered by GET_MAP_DATA
// answered by GET_ELEMENT_DATA_DETAIL
UnsentRequest GetInvasionElementDataDetail(int teamPosition, int elementIndex, MessageCallback callback = nullptr);
// answered by SET_INVASION_DEFENSE_SLOT
UnsentRequest SetInvasionDefenseSlot(
    int teamPosition, int elementIndex, int nodeIndex, int slotIndex, const List<std::string>& loadout, MessageCallback callback = nullptr);
// answered by REMOVE_INVASION_DEFENSE_SLOT
UnsentRequest RemoveInvasionDefenseSlot(
    int teamPosition, int elementIndex, int nodeIndex, int slotIndex, MessageCallback callback = nullptr);
// answered by INVASION_PING_SIGNAL
UnsentRequest InvasionPingSignal(int teamPosition, int elementIndex, MessageCallback callback = nullptr);
// answered by INVASION_REMOVE_PING_SIGNAL
UnsentRequest InvasionRemovePingSignal(int teamPosition, int elementIndex, MessageCallback callback = nullptr);
UnsentRequest GetInvasionBattleLogs(const std::string& teamId, MessageCallback callback = nullptr); // answered by INVASION_BATTLE_LOGS
UnsentRequest GetInvasionData(MessageCallback callback = nullptr);                                  // answered by GET_INVASION_DATA
UnsentRequest GetInvasionStateData(MessageCallback callback = nullptr);                             // answered by GET_INVASION_STATE
UnsentRequest GetInvasionResultData(MessageCallback callback = nullptr);                            // answered by GET_INVASION_RESULT
UnsentRequest ClaimInvasionRewardData(MessageCallback callback = nullptr);                          // answered by CLAIM_INVASION_REWARD
// Needs the invasion's id, which the neighbouring state and reward calls do without.
UnsentRequest ResetInvasionEnergy(const std::string& invasionId, MessageCallback callback = nullptr);
// answered by GET_SYNDICATES_SYMBOL
UnsentRequest GetSyndicateSymbols(const List<std::string>& teamId, MessageCallback callback = nullptr);
UnsentRequest WriteInvasionLog(const std::string& fileName, const std::string& data, MessageCallback callback = nullptr);
UnsentRequest GetLeaderboardTopLeagueData(MessageCallback callback = nullptr); // answered by GET_INVASION_LEADERBOARD_TOP_LEAGUE
UnsentRequest GetLeaderboardMyLeagueData(MessageCallback callback = nullptr);  // answered by GET_INVASION_LEADERBOARD_MY_LEAGUE
// Takes only an element id, with no node, slot or wrestlers, since an empty city involves no
// match.
UnsentRequest TakeOverEmptyCity(const std::string& elementId, MessageCallback callback = nullptr); // answered by INVASION_TAKE_OVER_EMPTY
// answered by INVASION_START_MATCH
UnsentRequest InvasionStartMatch(const std::string& elementId, const std::string& nodeIndex, const std::string& slotIndex,
    const List<Ptr<WrestlerItem>>& wrestlers, MessageCallback callback = nullptr);
// The ids and the damage figures come in four separate lists, and the signature doesn't tie their
// lengths together, so the caller has to keep them consistent. Own and opponent lists share their
// types, so a swapped pair compiles. Node and slot are strings here, though SetInvasionDefenseSlot
// takes them as integers.
UnsentRequest InvasionEndMatch(const std::string& elementId, const std::string& nodeIndex, const std::string& slotIndex,
    const List<std::string>& wrestlerIds, const List<std::string>& opponentWrestlerIds, const List<int>& damage,
    const List<int>& opponentDamage, int lootGemsDestroyed, bool win, MessageCallback callback = nullptr);
// Ends a match by matchId and a reason instead of a result, so it has no win flag or damage lists.
UnsentRequest InvasionDisruptMatch(const std::string& elementId, const std::string& nodeIndex, const std::string& slotIndex,
    const std::string& matchId, const std::string& reason, MessageCallback callback = nullptr);
}
