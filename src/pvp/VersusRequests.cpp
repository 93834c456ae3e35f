#include "pvp/VersusRequests.h"

#include "battle/session/Match.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest GetVersusTourneyDataAll(MessageCallback callback)
{
    return Post("lk_versus/overall/get_tourney_data_all/", {}, std::move(callback), {.answer = ICMPMessageType::GET_TOURNEY_DATA_ALL});
}

UnsentRequest GetVersusTourneyDataSingle(const std::string& tourneyId, MessageCallback callback)
{
    return Post("lk_versus/overall/get_tourney_data_single/", {{"tourney_id", tourneyId}}, std::move(callback),
        {.answer = ICMPMessageType::GET_TOURNEY_DATA_SINGLE});
}

UnsentRequest GetPlayerVersusData(const std::string& playerId, MessageCallback callback)
{
    return Post("lk_versus/overall/get_player_versus_data/", {{"player_id", playerId}}, std::move(callback));
}

UnsentRequest GetVersusBattleLogs(MessageCallback callback) { return Post("lk_versus/overall/get_battle_logs/", {}, std::move(callback)); }

UnsentRequest VersusGetBattleLogs(const std::string& tourneyId, const std::string& type, MessageCallback callback)
{
    return Post("lk_versus/overall/get_battle_logs/", {{"tourney_id", tourneyId}, {"type", type}}, std::move(callback),
        {.answer = ICMPMessageType::VERSUS_GET_BATTLE_LOGS});
}

UnsentRequest GetVersusLeaderboard(const std::string& tourneyId, LeaderboardType type, MessageCallback callback)
{
    return Post("lk_versus/overall/get_leaderboard/",
        {{"tourney_id", tourneyId}, {"leaderboard_type", type == LeaderboardType::Faction ? "faction" : "global"}}, std::move(callback),
        {.answer = ICMPMessageType::GET_VERSUS_LEADERBOARD});
}

UnsentRequest ReadWeeklyRewards(const List<std::string>& ids, MessageCallback callback)
{
    return Post("lk_versus/overall/read_weekly_reward/", {{"ids", JsonText(ids)}}, std::move(callback),
        {.answer = ICMPMessageType::VERSUS_READ_WEEKLY_REWARD});
}

UnsentRequest DeleteWeeklyRewards(const List<std::string>& ids, MessageCallback callback)
{
    return Post("lk_versus/overall/delete_weekly_reward/", {{"ids", JsonText(ids)}}, std::move(callback),
        {.answer = ICMPMessageType::VERSUS_DELETE_WEEKLY_REWARD});
}

UnsentRequest ClaimWeeklyRewards(const List<std::string>& ids, MessageCallback callback, int allowDelete)
{
    return Post("lk_versus/overall/claim_weekly_reward/", {{"ids", JsonText(ids)}, {"allow_delete", allowDelete}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::VERSUS_CLAIM_WEEKLY_REWARD});
}

UnsentRequest GetShopData(MessageCallback callback)
{
    return Post("lk_versus/shop/get_shop_data/", {}, std::move(callback), {.answer = ICMPMessageType::GET_SHOP_DATA});
}

UnsentRequest RefreshShop(MessageCallback callback)
{
    return Post("lk_versus/shop/refresh_shop/", {}, std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::REFRESH_SHOP});
}

UnsentRequest BuyVersusItem(const std::string& id, MessageCallback callback)
{
    return Post(
        "lk_versus/shop/buy_item/", {{"id", id}}, std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::BUY_VERSUS_ITEM});
}

UnsentRequest VersusSetDefensive(const std::string& tourneyId, const List<std::string>& ssIds, MessageCallback callback)
{
    return Post("lk_versus/battle/set_defensive/", {{"tourney_id", tourneyId}, {"ss_ids", JsonText(ssIds)}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::VERSUS_SET_DEFENSIVE});
}

UnsentRequest VersusSetOffensive(const std::string& tourneyId, const List<std::string>& ssIds, MessageCallback callback)
{
    return Post("lk_versus/battle/set_offensive/", {{"tourney_id", tourneyId}, {"ss_ids", JsonText(ssIds)}}, std::move(callback),
        {.answer = ICMPMessageType::VERSUS_SET_OFFENSIVE});
}

UnsentRequest VersusRefreshMatchMaking(const std::string& tourneyId, MessageCallback callback)
{
    return Post("lk_versus/battle/refresh_match_making/", {{"tourney_id", tourneyId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::VERSUS_REFRESH_MATCH_MAKING});
}

UnsentRequest VersusStartBattle(const std::string& tourneyId, const std::string& opponentId, const List<std::string>& wrestlerIds,
    bool isRevengeMatch, const std::string& revengeMatchId, MessageCallback callback)
{
    return Post("lk_versus/battle/start_battle/",
        {{"tourney_id", tourneyId}, {"opponent_id", opponentId}, {"wrestler_ids", TrainersOf(wrestlerIds)},
            {"is_revenge_match", isRevengeMatch}, {"revenge_match_id", revengeMatchId, isRevengeMatch}},
        std::move(callback));
}

UnsentRequest VersusEndBattle(const std::string& tourneyId, const std::string& matchId, bool win, int lootGemsDestroyed, int, int,
    const List<std::string>& wrestlerIds, const List<int>& damageList, int stars, int totalPlayerTalent, int totalOpponentTalent,
    const List<float>&, const List<std::string>& opWrestlerIds, MessageCallback callback)
{
    return Post("lk_versus/battle/end_battle/",
        {{"tourney_id", tourneyId}, {"match_id", matchId}, {"win", Digit(win)}, {"wrestler_ids", JsonText(wrestlerIds)},
            {"op_wrestler_ids", JsonText(opWrestlerIds)}, {"damage_list", JsonText(damageList)}, {"loot_gems_destroyed", lootGemsDestroyed},
            {"stars", stars}, {"total_player_talent", totalPlayerTalent}, {"total_opponent_talent", totalOpponentTalent}},
        std::move(callback), {.onTimeout = OnTimeoutErrorOverride_PvP, .answer = ICMPMessageType::VERSUS_END_BATTLE});
}

UnsentRequest VersusGetRevenge(const std::string& tourneyId, const std::string& matchId, MessageCallback callback)
{
    return Post("lk_versus/battle/get_revenge/", {{"tourney_id", tourneyId}, {"match_id", matchId}}, std::move(callback),
        {.answer = ICMPMessageType::VERSUS_GET_REVENGE});
}

UnsentRequest VersusSetFlags(const std::string& flags, MessageCallback callback)
{
    return Post("lk_versus/battle/set_versus_flags/", {{"flags", flags}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::VERSUS_SET_FLAGS});
}

UnsentRequest GetFactionLeaderboard(MessageCallback callback) { return Post("lk_tournament/r6/syndicate_lb/", {}, std::move(callback)); }

UnsentRequest GetNotifications(uint64_t notifyTimestamp, uint64_t broadcastTimestamp, MessageCallback callback)
{
    return Post("lk_tournament/r6/notify/get/", {{"user_ts", notifyTimestamp}, {"broadcast_ts", broadcastTimestamp}}, std::move(callback));
}

UnsentRequest AcknowledgeNotifications(const List<std::string>& notifyIds, MessageCallback callback)
{
    return Post("lk_tournament/r6/notify/ack/", {{"mail_ids", JsonText(notifyIds)}}, std::move(callback));
}

}
