#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

class WrestlerItem;

// Invasions: teams, cities, defences.
namespace Multiplayer {
Ptr<TFServerOp> GetInvasionTeamInfo(MessageCallback callback = nullptr); // answered by GET_INVASION_TEAM_INFO
// answered by GET_SINGLE_INVASION_TEAM_INFO
Ptr<TFServerOp> GetSingleInvasionTeamInfo(const std::string& teamId, MessageCallback callback = nullptr);
// answered by JOIN_INVASION_TEAM
Ptr<TFServerOp> JoinInvasionTeam(const std::string& factionId, int teamIndex, MessageCallback callback = nullptr);
Ptr<TFServerOp> LeaveInvasionTeam(MessageCallback callback = nullptr); // answered by LEAVE_INVASION_TEAM
// answered by PROMOTE_INVASION_TEAM_LEADER
Ptr<TFServerOp> PromoteInvasionTeamLeader(const std::string& playerId, MessageCallback callback = nullptr);
// answered by DEMOTE_INVASION_TEAM_PLAYER
Ptr<TFServerOp> DemoteInvasionTeamPlayer(const std::string& playerId, MessageCallback callback = nullptr);
// answered by KICK_INVASION_TEAM_MEMBER
Ptr<TFServerOp> KickInvasionTeamMember(const std::string& playerId, MessageCallback callback = nullptr);
Ptr<TFServerOp> OpenInvasionTeam(MessageCallback callback = nullptr);  // answered by OPEN_INVASION_TEAM_OUTSIDE
Ptr<TFServerOp> CloseInvasionTeam(MessageCallback callback = nullptr); // answered by CLOSE_INVASION_TEAM_OUTSIDE
// answered by SEARCH_INVASION_TEAM_OUTSIDE
Ptr<TFServerOp> SearchInvasionTeam(int expectedShortListSize, int lastTalentNoise, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetMapData(MessageCallback callback = nullptr); // answered by GET_MAP_DATA
// answered by GET_ELEMENT_DATA_DETAIL
Ptr<TFServerOp> GetInvasionElementDataDetail(int teamPosition, int elementIndex, MessageCallback callback = nullptr);
// answered by SET_INVASION_DEFENSE_SLOT
Ptr<TFServerOp> SetInvasionDefenseSlot(
    int teamPosition, int elementIndex, int nodeIndex, int slotIndex, const List<std::string>& loadout, MessageCallback callback = nullptr);
// answered by REMOVE_INVASION_DEFENSE_SLOT
Ptr<TFServerOp> RemoveInvasionDefenseSlot(
    int teamPosition, int elementIndex, int nodeIndex, int slotIndex, MessageCallback callback = nullptr);
// answered by INVASION_PING_SIGNAL
Ptr<TFServerOp> InvasionPingSignal(int teamPosition, int elementIndex, MessageCallback callback = nullptr);
// answered by INVASION_REMOVE_PING_SIGNAL
Ptr<TFServerOp> InvasionRemovePingSignal(int teamPosition, int elementIndex, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetInvasionBattleLogs(const std::string& teamId, MessageCallback callback = nullptr); // answered by INVASION_BATTLE_LOGS
Ptr<TFServerOp> GetInvasionData(MessageCallback callback = nullptr);                                  // answered by GET_INVASION_DATA
Ptr<TFServerOp> GetInvasionStateData(MessageCallback callback = nullptr);                             // answered by GET_INVASION_STATE
Ptr<TFServerOp> GetInvasionResultData(MessageCallback callback = nullptr);                            // answered by GET_INVASION_RESULT
Ptr<TFServerOp> ClaimInvasionRewardData(MessageCallback callback = nullptr);                          // answered by CLAIM_INVASION_REWARD
Ptr<TFServerOp> ResetInvasionEnergy(const std::string& invasionId, MessageCallback callback = nullptr);
// answered by GET_SYNDICATES_SYMBOL
Ptr<TFServerOp> GetSyndicateSymbols(const List<std::string>& teamId, MessageCallback callback = nullptr);
Ptr<TFServerOp> WriteInvasionLog(const std::string& fileName, const std::string& data, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetLeaderboardTopLeagueData(MessageCallback callback = nullptr); // answered by GET_INVASION_LEADERBOARD_TOP_LEAGUE
Ptr<TFServerOp> GetLeaderboardMyLeagueData(MessageCallback callback = nullptr);  // answered by GET_INVASION_LEADERBOARD_MY_LEAGUE
Ptr<TFServerOp> TakeOverEmptyCity(const std::string& elementId, MessageCallback callback = nullptr); // answered by INVASION_TAKE_OVER_EMPTY
// answered by INVASION_START_MATCH
Ptr<TFServerOp> InvasionStartMatch(const std::string& elementId, const std::string& nodeIndex, const std::string& slotIndex,
    const List<Ptr<WrestlerItem>>& wrestlers, MessageCallback callback = nullptr);
Ptr<TFServerOp> InvasionEndMatch(const std::string& elementId, const std::string& nodeIndex, const std::string& slotIndex,
    const List<std::string>& wrestlerIds, const List<std::string>& opponentWrestlerIds, const List<int>& damage,
    const List<int>& opponentDamage, int lootGemsDestroyed, bool win, MessageCallback callback = nullptr);
Ptr<TFServerOp> InvasionDisruptMatch(const std::string& elementId, const std::string& nodeIndex, const std::string& slotIndex,
    const std::string& matchId, const std::string& reason, MessageCallback callback = nullptr);
}
