/*
 * Declares the calls that build the requests of an invasion: for its teams, the map, defences,
 * pings, battles, results and logs. Each of them returns an UnsentRequest and takes an optional
 * callback as its last argument. Places on the map are addressed in two ways: the defence and ping
 * calls take a team position and an element index as numbers, while the battle calls take an
 * element id, with node and slot as text.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

class WrestlerItem;

// Invasions: teams, cities, defences.
namespace Multiplayer {
UnsentRequest GetInvasionTeamInfo(MessageCallback callback = nullptr);
UnsentRequest GetSingleInvasionTeamInfo(const std::string& teamId, MessageCallback callback = nullptr);
// Takes the two halves of a team id apart, as InvasionTeamId splits them: "abc:2" is faction "abc"
// and index 2. An id without a colon yields index -1, which names no team.
UnsentRequest JoinInvasionTeam(const std::string& factionId, int teamIndex, MessageCallback callback = nullptr);
UnsentRequest LeaveInvasionTeam(MessageCallback callback = nullptr);
UnsentRequest PromoteInvasionTeamLeader(const std::string& playerId, MessageCallback callback = nullptr);
UnsentRequest DemoteInvasionTeamPlayer(const std::string& playerId, MessageCallback callback = nullptr);
UnsentRequest KickInvasionTeamMember(const std::string& playerId, MessageCallback callback = nullptr);
UnsentRequest OpenInvasionTeam(MessageCallback callback = nullptr);
UnsentRequest CloseInvasionTeam(MessageCallback callback = nullptr);
UnsentRequest SearchInvasionTeam(int expectedShortListSize, int lastTalentNoise, MessageCallback callback = nullptr);
UnsentRequest GetMapData(MessageCallback callback = nullptr);
UnsentRequest GetInvasionElementDataDetail(int teamPosition, int elementIndex, MessageCallback callback = nullptr);
// The four numbers have one type, so the compiler won't notice a swapped pair. They go from the
// outside in: team, city, node, slot.
UnsentRequest SetInvasionDefenseSlot(
    int teamPosition, int elementIndex, int nodeIndex, int slotIndex, const List<std::string>& loadout, MessageCallback callback = nullptr);
UnsentRequest RemoveInvasionDefenseSlot(
    int teamPosition, int elementIndex, int nodeIndex, int slotIndex, MessageCallback callback = nullptr);
UnsentRequest InvasionPingSignal(int teamPosition, int elementIndex, MessageCallback callback = nullptr);
UnsentRequest InvasionRemovePingSignal(int teamPosition, int elementIndex, MessageCallback callback = nullptr);
UnsentRequest GetInvasionBattleLogs(const std::string& teamId, MessageCallback callback = nullptr);
UnsentRequest GetInvasionData(MessageCallback callback = nullptr);
UnsentRequest GetInvasionStateData(MessageCallback callback = nullptr);
UnsentRequest GetInvasionResultData(MessageCallback callback = nullptr);
UnsentRequest ClaimInvasionRewardData(MessageCallback callback = nullptr);
UnsentRequest ResetInvasionEnergy(const std::string& invasionId, MessageCallback callback = nullptr);
// Takes a list in spite of the singular name, so one request can ask for several teams.
UnsentRequest GetSyndicateSymbols(const List<std::string>& teamId, MessageCallback callback = nullptr);
UnsentRequest WriteInvasionLog(const std::string& fileName, const std::string& data, MessageCallback callback = nullptr);
UnsentRequest GetLeaderboardTopLeagueData(MessageCallback callback = nullptr);
UnsentRequest GetLeaderboardMyLeagueData(MessageCallback callback = nullptr);
UnsentRequest TakeOverEmptyCity(const std::string& elementId, MessageCallback callback = nullptr);
// Node and slot are strings here, unlike in SetInvasionDefenseSlot, so numeric indices must be
// turned into text first.
UnsentRequest InvasionStartMatch(const std::string& elementId, const std::string& nodeIndex, const std::string& slotIndex,
    const List<Ptr<WrestlerItem>>& wrestlers, MessageCallback callback = nullptr);
// The two sides come as pairs of lists of the same type, so mixing up a pair still compiles.
UnsentRequest InvasionEndMatch(const std::string& elementId, const std::string& nodeIndex, const std::string& slotIndex,
    const List<std::string>& wrestlerIds, const List<std::string>& opponentWrestlerIds, const List<int>& damage,
    const List<int>& opponentDamage, int lootGemsDestroyed, bool win, MessageCallback callback = nullptr);
// Takes a match id, which neither the start nor the end call does, so the caller must have it at
// hand.
UnsentRequest InvasionDisruptMatch(const std::string& elementId, const std::string& nodeIndex, const std::string& slotIndex,
    const std::string& matchId, const std::string& reason, MessageCallback callback = nullptr);
}
