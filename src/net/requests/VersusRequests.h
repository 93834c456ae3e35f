/*
 * Declares the requests for tournaments between players: their data, defensive and offensive
 * line-ups, battles, leaderboards, weekly rewards, the shop and notifications. A tournament is
 * picked by tourneyId and a match by matchId. VersusEndBattle reports a whole battle in one call;
 * its figures are ints in damageList but floats in opponentDamage, and the wrestlers come in lists
 * of their own. In ClaimWeeklyRewards the optional allowDelete, 0 by default, stands after the
 * callback, so setting it means writing the callback as well.
 */
#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Stands outside the Multiplayer namespace, so callers write LeaderboardType::User with no prefix.
// GetVersusLeaderboard takes one of these next to the tournament id.
ENUM(LeaderboardType, Global, User, Faction, FeudFaction, FeudMember)

// Tournaments between players.
namespace Multiplayer {
UnsentRequest GetVersusTourneyDataAll(MessageCallback callback = nullptr); // answered by GET_TOURNEY_DATA_ALL
// answered by GET_TOURNEY_DATA_SINGLE
UnsentRequest GetVersusTourneyDataSingle(const std::string& tourneyId, MessageCallback callback = nullptr);
UnsentRequest GetPlayerVersusData(const std::string& playerId, MessageCallback callback = nullptr);
// Takes no arguments of its own, where VersusGetBattleLogs asks for one tournament and a type; the
// close names are two separate requests.
UnsentRequest GetVersusBattleLogs(MessageCallback callback = nullptr);
// answered by VERSUS_GET_BATTLE_LOGS
UnsentRequest VersusGetBattleLogs(const std::string& tourneyId, const std::string& type, MessageCallback callback = nullptr);
// answered by GET_VERSUS_LEADERBOARD
UnsentRequest GetVersusLeaderboard(const std::string& tourneyId, LeaderboardType type, MessageCallback callback = nullptr);
// answered by VERSUS_READ_WEEKLY_REWARD
UnsentRequest ReadWeeklyRewards(const List<std::string>& ids, MessageCallback callback = nullptr);
// answered by VERSUS_DELETE_WEEKLY_REWARD
UnsentRequest DeleteWeeklyRewards(const List<std::string>& ids, MessageCallback callback = nullptr);
// answered by VERSUS_CLAIM_WEEKLY_REWARD
UnsentRequest ClaimWeeklyRewards(const List<std::string>& ids, MessageCallback callback = nullptr, int allowDelete = 0);
UnsentRequest GetShopData(MessageCallback callback = nullptr);                          // answered by GET_SHOP_DATA
UnsentRequest RefreshShop(MessageCallback callback = nullptr);                          // answered by REFRESH_SHOP
UnsentRequest BuyVersusItem(const std::string& id, MessageCallback callback = nullptr); // answered by BUY_VERSUS_ITEM
// answered by VERSUS_SET_DEFENSIVE
UnsentRequest VersusSetDefensive(const std::string& tourneyId, const List<std::string>& ssIds, MessageCallback callback = nullptr);
// answered by VERSUS_SET_OFFENSIVE
UnsentRequest VersusSetOffensive(const std::string& tourneyId, const List<std::string>& ssIds, MessageCallback callback = nullptr);
// answered by VERSUS_REFRESH_MATCH_MAKING
UnsentRequest VersusRefreshMatchMaking(const std::string& tourneyId, MessageCallback callback = nullptr);
// revengeMatchId has no default, so a caller must pass a string even when isRevengeMatch is false.
UnsentRequest VersusStartBattle(const std::string& tourneyId, const std::string& opponentId, const List<std::string>& wrestlerIds,
    bool isRevengeMatch, const std::string& revengeMatchId, MessageCallback callback = nullptr);
// answered by VERSUS_END_BATTLE
UnsentRequest VersusEndBattle(const std::string& tourneyId, const std::string& matchId, bool win, int lootGemsDestroyed, int fourMatch,
    int fiveMatch, const List<std::string>& wrestlerIds, const List<int>& damageList, int stars, int totalPlayerTalent,
    int totalOpponentTalent, const List<float>& opponentDamage, const List<std::string>& opWrestlerIds, MessageCallback callback = nullptr);
// answered by VERSUS_GET_REVENGE
UnsentRequest VersusGetRevenge(const std::string& tourneyId, const std::string& matchId, MessageCallback callback = nullptr);
UnsentRequest VersusSetFlags(const std::string& flags, MessageCallback callback = nullptr); // answered by VERSUS_SET_FLAGS
UnsentRequest GetFactionLeaderboard(MessageCallback callback = nullptr);
// Two timestamps of the same type stand side by side, notifications first and broadcasts second;
// swapped ones would still compile.
UnsentRequest GetNotifications(uint64_t notifyTimestamp, uint64_t broadcastTimestamp, MessageCallback callback = nullptr);
// Takes a list, so several notifications can be acknowledged in one request.
UnsentRequest AcknowledgeNotifications(const List<std::string>& notifyIds, MessageCallback callback = nullptr);
}
