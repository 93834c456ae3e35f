#include "factions/home/FactionLifeRequests.h"

#include "factions/home/FactionManager_r47.h"
#include "factions/home/NudgeType.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest GetFactionQuests(MessageCallback callback) { return Post("ic_syndicate/get_faction_quests/", {}, std::move(callback)); }

UnsentRequest ClaimGroupFactionQuestR47(const std::string& questId, MessageCallback callback)
{
    return Post("ic_syndicate/claim_group_points", {{"quest_id", questId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_GROUP_FACTION_QUEST});
}

UnsentRequest ClaimGroupFactionQuestMilestoneRewardR47(const std::string& milestoneId, MessageCallback callback)
{
    return Post("ic_syndicate/claim_milestone_reward", {{"milestone_id", milestoneId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_GROUP_QUEST_MILESTONE_REWARD});
}

UnsentRequest ClaimSoloQuestReward(const std::string& questId, MessageCallback callback)
{
    return Post("ic_syndicate/claim_solo_quest_reward/", {{"quest_id", questId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_SOLO_FACTION_QUEST});
}

UnsentRequest ClaimSoloQuestAllReward(MessageCallback callback)
{
    return Post("ic_syndicate/claim_solo_quest_reward_all/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_SOLO_QUEST_ALL_REWARD});
}

UnsentRequest GetFactionShop(MessageCallback callback)
{
    return Post("ic_syndicate/get_faction_shop/", {}, std::move(callback), {.answer = ICMPMessageType::GET_FACTION_SHOP});
}

UnsentRequest RefreshFactionShop(const std::string& shopId, MessageCallback callback)
{
    return Post("ic_syndicate/refresh_faction_shop/", {{"shop_id", shopId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::REFRESH_FACTION_SHOP});
}

UnsentRequest BuyItemFactionShop(const std::string& shopId, const std::string& poolId, const std::string& itemId, MessageCallback callback)
{
    return Post("ic_syndicate/buy_item_faction_shop/", {{"shop_id", shopId}, {"pool_id", poolId}, {"item_id", itemId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::BUY_ITEM_FACTION_SHOP});
}

UnsentRequest GetFactionBossShop(MessageCallback callback)
{
    return Post("ic_syndicate/get_faction_boss_shop/", {}, std::move(callback), {.answer = ICMPMessageType::GET_FACTION_BOSS_SHOP});
}

UnsentRequest RefreshFactionBossShop(const std::string& shopId, MessageCallback callback)
{
    return Post("ic_syndicate/refresh_faction_boss_shop/", {{"shop_id", shopId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::REFRESH_FACTION_BOSS_SHOP});
}

UnsentRequest BuyItemFactionBossShop(
    const std::string& shopId, const std::string& poolId, const std::string& itemId, MessageCallback callback)
{
    return Post("ic_syndicate/buy_item_faction_boss_shop/", {{"shop_id", shopId}, {"pool_id", poolId}, {"item_id", itemId}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::BUY_ITEM_FACTION_BOSS_SHOP});
}

UnsentRequest GetBattleShop(const std::string& eventCurrencyId, MessageCallback callback)
{
    return Post("ic_syndicate/get_battle_shop/", {{"event_currency_id", eventCurrencyId}}, std::move(callback),
        {.answer = ICMPMessageType::GET_BATTLE_SHOP});
}

UnsentRequest RefreshBattleShop(const std::string& shopId, const std::string& eventCurrencyId, MessageCallback callback)
{
    return Post("ic_syndicate/refresh_battle_shop/", {{"shop_id", shopId}, {"event_currency_id", eventCurrencyId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::REFRESH_BATTLE_SHOP});
}

UnsentRequest BuyItemBattleShop(const std::string& shopId, const std::string& poolId, const std::string& itemId,
    const std::string& eventCurrencyId, MessageCallback callback)
{
    return Post("ic_syndicate/buy_item_battle_shop/",
        {{"shop_id", shopId}, {"pool_id", poolId}, {"item_id", itemId}, {"event_currency_id", eventCurrencyId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::BUY_ITEM_BATTLE_SHOP});
}

UnsentRequest ConvertFactionCoin(MessageCallback callback)
{
    return Post("ic_syndicate/convert_r23_faction_coin/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CONVERT_FACTION_COIN});
}

UnsentRequest SyndicateSendMessage(const std::string& subject, const std::string& body, MessageCallback callback)
{
    return Post("ic_syndicate/send_mail/", {{"subject", subject}, {"body", body}}, std::move(callback),
        {.answer = ICMPMessageType::SYNDICATE_SEND_MESSAGE});
}

UnsentRequest SendFactionNudge(
    const List<std::string>& receiverIds, const std::string& subject, const std::string& body, NudgeType type, MessageCallback callback)
{
    return Post("ic_syndicate/send_nudge",
        {{"receiver_ids", JsonText(receiverIds)}, {"subject", subject}, {"body", body}, {"type", NameOf(type)}}, std::move(callback),
        {.answer = ICMPMessageType::SEND_NUDGE});
}

UnsentRequest GetHealRequestData(MessageCallback callback)
{
    return Post("ic_syndicate/get_heal_request_data/", {}, std::move(callback), {.answer = ICMPMessageType::GET_HEAL_REQUEST_DATA});
}

UnsentRequest GetPlayerTrackedActivities(const std::string& userId, MessageCallback callback)
{
    return Post("ic_syndicate/get_player_tracked_activities/", {{"user_id", userId}}, std::move(callback),
        {.answer = ICMPMessageType::GET_PLAYER_TRACKED_ACTIVITIES});
}

UnsentRequest GetFactionBadges(MessageCallback callback)
{
    FactionManager_r47::Instance()->CalledGetBadgeAPI = true;
    return Post("ic_syndicate/get_faction_badges/", {}, std::move(callback));
}

}
