/*
 * Builds the requests for a faction's shared life: quests, three kinds of shop, messages, nudges
 * and tracked activities. Each function posts its arguments as named fields to a path under
 * ic_syndicate and returns the operation, leaving checks and results to the server. The shops
 * follow one pattern of get, refresh and buy, where the ids needed for the later steps are passed
 * in by the caller. Asking for badges also sets a flag on the shared faction manager.
 */
#include "net/requests/FactionLifeRequests.h"

#include "factions/FactionManager_r47.h"
#include "factions/NudgeType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

Ptr<TFServerOp> GetFactionQuests(MessageCallback callback) { return Post("ic_syndicate/get_faction_quests/", {}, std::move(callback)); }

Ptr<TFServerOp> ClaimGroupFactionQuestR47(const std::string& questId, MessageCallback callback)
{
    // No slash ends this path, nor that of the milestone claim below, while the solo quest paths
    // have one. Keep each as it is, because a server may treat the two forms as different.
    return Post("ic_syndicate/claim_group_points", {{"quest_id", questId}}, std::move(callback));
}

Ptr<TFServerOp> ClaimGroupFactionQuestMilestoneRewardR47(const std::string& milestoneId, MessageCallback callback)
{
    return Post("ic_syndicate/claim_milestone_reward", {{"milestone_id", milestoneId}}, std::move(callback));
}

Ptr<TFServerOp> ClaimSoloQuestReward(const std::string& questId, MessageCallback callback)
{
    return Post("ic_syndicate/claim_solo_quest_reward/", {{"quest_id", questId}}, std::move(callback));
}

Ptr<TFServerOp> ClaimSoloQuestAllReward(MessageCallback callback)
{
    // Names no quest, so the choice of what can be claimed is the server's.
    return Post("ic_syndicate/claim_solo_quest_reward_all/", {}, std::move(callback));
}

Ptr<TFServerOp> GetFactionShop(MessageCallback callback) { return Post("ic_syndicate/get_faction_shop/", {}, std::move(callback)); }

Ptr<TFServerOp> RefreshFactionShop(const std::string& shopId, MessageCallback callback)
{
    return Post("ic_syndicate/refresh_faction_shop/", {{"shop_id", shopId}}, std::move(callback));
}

Ptr<TFServerOp> BuyItemFactionShop(
    const std::string& shopId, const std::string& poolId, const std::string& itemId, MessageCallback callback)
{
    // An item is named by shop, pool and item together. All three are strings, so a wrong order
    // compiles and shows up only in the server's answer.
    return Post(
        "ic_syndicate/buy_item_faction_shop/", {{"shop_id", shopId}, {"pool_id", poolId}, {"item_id", itemId}}, std::move(callback));
}

Ptr<TFServerOp> GetFactionBossShop(MessageCallback callback)
{
    return Post("ic_syndicate/get_faction_boss_shop/", {}, std::move(callback));
}

Ptr<TFServerOp> RefreshFactionBossShop(const std::string& shopId, MessageCallback callback)
{
    return Post("ic_syndicate/refresh_faction_boss_shop/", {{"shop_id", shopId}}, std::move(callback));
}

Ptr<TFServerOp> BuyItemFactionBossShop(
    const std::string& shopId, const std::string& poolId, const std::string& itemId, MessageCallback callback)
{
    // Same fields as BuyItemFactionShop; the path alone tells the server that the boss shop is
    // meant, so a shop id from one must not be used with the other.
    return Post(
        "ic_syndicate/buy_item_faction_boss_shop/", {{"shop_id", shopId}, {"pool_id", poolId}, {"item_id", itemId}}, std::move(callback));
}

Ptr<TFServerOp> GetBattleShop(const std::string& eventCurrencyId, MessageCallback callback)
{
    // Unlike the other two shops, this one is chosen by an event currency, and that id has to go
    // along again when refreshing and buying.
    return Post("ic_syndicate/get_battle_shop/", {{"event_currency_id", eventCurrencyId}}, std::move(callback));
}

Ptr<TFServerOp> RefreshBattleShop(const std::string& shopId, const std::string& eventCurrencyId, MessageCallback callback)
{
    return Post("ic_syndicate/refresh_battle_shop/", {{"shop_id", shopId}, {"event_currency_id", eventCurrencyId}}, std::move(callback));
}

Ptr<TFServerOp> BuyItemBattleShop(const std::string& shopId, const std::string& poolId, const std::string& itemId,
    const std::string& eventCurrencyId, MessageCallback callback)
{
    // Sends the three ids of the other shops plus the currency. The currency is the last string
    // before the callback, both here and in RefreshBattleShop.
    return Post("ic_syndicate/buy_item_battle_shop/",
        {{"shop_id", shopId}, {"pool_id", poolId}, {"item_id", itemId}, {"event_currency_id", eventCurrencyId}}, std::move(callback));
}

Ptr<TFServerOp> ConvertFactionCoin(MessageCallback callback)
{
    return Post("ic_syndicate/convert_r23_faction_coin/", {}, std::move(callback));
}

Ptr<TFServerOp> SyndicateSendMessage(const std::string& subject, const std::string& body, MessageCallback callback)
{
    return Post("ic_syndicate/send_mail/", {{"subject", subject}, {"body", body}}, std::move(callback));
}

Ptr<TFServerOp> SendFactionNudge(
    const List<std::string>& receiverIds, const std::string& subject, const std::string& body, NudgeType type, MessageCallback callback)
{
    // The receivers become one text field, so a nudge to several members is a single request. The
    // type goes out as the text that NameOf gives, not as a number, so that text must stay what
    // the server expects.
    return Post("ic_syndicate/send_nudge",
        {{"receiver_ids", JsonText(receiverIds)}, {"subject", subject}, {"body", body}, {"type", NameOf(type)}}, std::move(callback));
}

Ptr<TFServerOp> GetHealRequestData(MessageCallback callback)
{
    return Post("ic_syndicate/get_heal_request_data/", {}, std::move(callback));
}

Ptr<TFServerOp> GetPlayerTrackedActivities(const std::string& userId, MessageCallback callback)
{
    // Takes a user id, so the activities of a player other than the caller can be asked for.
    return Post("ic_syndicate/get_player_tracked_activities/", {{"user_id", userId}}, std::move(callback));
}

Ptr<TFServerOp> GetFactionBadges(MessageCallback callback)
{
    // Set before the post goes out, so true means that badges were requested, not that they have
    // arrived. It stays true if the request fails, as nothing here clears it.
    FactionManager_r47::Instance()->CalledGetBadgeAPI = true;
    return Post("ic_syndicate/get_faction_badges/", {}, std::move(callback));
}

}
