#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "net/TFServerOp.h"

ENUM(LeaderboardType, Global, User, Faction, FeudFaction, FeudMember)

// Tournaments between players.
namespace Multiplayer {
Ptr<TFServerOp> GetVersusTourneyDataAll(MessageCallback callback = nullptr); // answered by GET_TOURNEY_DATA_ALL
// answered by GET_TOURNEY_DATA_SINGLE
Ptr<TFServerOp> GetVersusTourneyDataSingle(const std::string& tourneyId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetPlayerVersusData(const std::string& playerId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetVersusBattleLogs(MessageCallback callback = nullptr);
// answered by VERSUS_GET_BATTLE_LOGS
Ptr<TFServerOp> VersusGetBattleLogs(const std::string& tourneyId, const std::string& type, MessageCallback callback = nullptr);
// answered by GET_VERSUS_LEADERBOARD
Ptr<TFServerOp> GetVersusLeaderboard(const std::string& tourneyId, LeaderboardType type, MessageCallback callback = nullptr);
// answered by VERSUS_READ_WEEKLY_REWARD
Ptr<TFServerOp> ReadWeeklyRewards(const List<std::string>& ids, MessageCallback callback = nullptr);
// answered by VERSUS_DELETE_WEEKLY_REWARD
Ptr<TFServerOp> DeleteWeeklyRewards(const List<std::string>& ids, MessageCallback callback = nullptr);
// answered by VERSUS_CLAIM_WEEKLY_REWARD
Ptr<TFServerOp> ClaimWeeklyRewards(const List<std::string>& ids, MessageCallback callback = nullptr, int allowDelete = 0);
Ptr<TFServerOp> GetShopData(MessageCallback callback = nullptr);                          // answered by GET_SHOP_DATA
Ptr<TFServerOp> RefreshShop(MessageCallback callback = nullptr);                          // answered by REFRESH_SHOP
Ptr<TFServerOp> BuyVersusItem(const std::string& id, MessageCallback callback = nullptr); // answered by BUY_VERSUS_ITEM
// answered by VERSUS_SET_DEFENSIVE
Ptr<TFServerOp> VersusSetDefensive(const std::string& tourneyId, const List<std::string>& ssIds, MessageCallback callback = nullptr);
// answered by VERSUS_SET_OFFENSIVE
Ptr<TFServerOp> VersusSetOffensive(const std::string& tourneyId, const List<std::string>& ssIds, MessageCallback callback = nullptr);
// answered by VERSUS_REFRESH_MATCH_MAKING
Ptr<TFServerOp> VersusRefreshMatchMaking(const std::string& tourneyId, MessageCallback callback = nullptr);
Ptr<TFServerOp> VersusStartBattle(const std::string& tourneyId, const std::string& opponentId, const List<std::string>& wrestlerIds,
    bool isRevengeMatch, const std::string& revengeMatchId, MessageCallback callback = nullptr);
// answered by VERSUS_END_BATTLE
Ptr<TFServerOp> VersusEndBattle(const std::string& tourneyId, const std::string& matchId, bool win, int lootGemsDestroyed, int fourMatch,
    int fiveMatch, const List<std::string>& wrestlerIds, const List<int>& damageList, int stars, int totalPlayerTalent,
    int totalOpponentTalent, const List<float>& opponentDamage, const List<std::string>& opWrestlerIds, MessageCallback callback = nullptr);
// answered by VERSUS_GET_REVENGE
Ptr<TFServerOp> VersusGetRevenge(const std::string& tourneyId, const std::string& matchId, MessageCallback callback = nullptr);
Ptr<TFServerOp> VersusSetFlags(const std::string& flags, MessageCallback callback = nullptr); // answered by VERSUS_SET_FLAGS
Ptr<TFServerOp> GetFactionLeaderboard(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetNotifications(uint64_t notifyTimestamp, uint64_t broadcastTimestamp, MessageCallback callback = nullptr);
Ptr<TFServerOp> AcknowledgeNotifications(const List<std::string>& notifyIds, MessageCallback callback = nullptr);
}
