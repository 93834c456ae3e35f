#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "net/TFServerOp.h"

ENUM(LeaderboardType, Global, User, Faction, FeudFaction, FeudMember)

// Tournaments between players.
namespace Multiplayer {
UnsentRequest GetVersusTourneyDataAll(MessageCallback callback = nullptr);
UnsentRequest GetVersusTourneyDataSingle(const std::string& tourneyId, MessageCallback callback = nullptr);
UnsentRequest GetPlayerVersusData(const std::string& playerId, MessageCallback callback = nullptr);
UnsentRequest GetVersusBattleLogs(MessageCallback callback = nullptr);
UnsentRequest VersusGetBattleLogs(const std::string& tourneyId, const std::string& type, MessageCallback callback = nullptr);
UnsentRequest GetVersusLeaderboard(const std::string& tourneyId, LeaderboardType type, MessageCallback callback = nullptr);
UnsentRequest ReadWeeklyRewards(const List<std::string>& ids, MessageCallback callback = nullptr);
UnsentRequest DeleteWeeklyRewards(const List<std::string>& ids, MessageCallback callback = nullptr);
UnsentRequest ClaimWeeklyRewards(const List<std::string>& ids, MessageCallback callback = nullptr, int allowDelete = 0);
UnsentRequest GetShopData(MessageCallback callback = nullptr);
UnsentRequest RefreshShop(MessageCallback callback = nullptr);
UnsentRequest BuyVersusItem(const std::string& id, MessageCallback callback = nullptr);
UnsentRequest VersusSetDefensive(const std::string& tourneyId, const List<std::string>& ssIds, MessageCallback callback = nullptr);
UnsentRequest VersusSetOffensive(const std::string& tourneyId, const List<std::string>& ssIds, MessageCallback callback = nullptr);
UnsentRequest VersusRefreshMatchMaking(const std::string& tourneyId, MessageCallback callback = nullptr);
UnsentRequest VersusStartBattle(const std::string& tourneyId, const std::string& opponentId, const List<std::string>& wrestlerIds,
    bool isRevengeMatch, const std::string& revengeMatchId, MessageCallback callback = nullptr);
UnsentRequest VersusEndBattle(const std::string& tourneyId, const std::string& matchId, bool win, int lootGemsDestroyed, int fourMatch,
    int fiveMatch, const List<std::string>& wrestlerIds, const List<int>& damageList, int stars, int totalPlayerTalent,
    int totalOpponentTalent, const List<float>& opponentDamage, const List<std::string>& opWrestlerIds, MessageCallback callback = nullptr);
UnsentRequest VersusGetRevenge(const std::string& tourneyId, const std::string& matchId, MessageCallback callback = nullptr);
UnsentRequest VersusSetFlags(const std::string& flags, MessageCallback callback = nullptr);
UnsentRequest GetFactionLeaderboard(MessageCallback callback = nullptr);
UnsentRequest GetNotifications(uint64_t notifyTimestamp, uint64_t broadcastTimestamp, MessageCallback callback = nullptr);
UnsentRequest AcknowledgeNotifications(const List<std::string>& notifyIds, MessageCallback callback = nullptr);
}
