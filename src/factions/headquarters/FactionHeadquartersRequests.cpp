#include "factions/headquarters/FactionHeadquartersRequests.h"

#include "factions/headquarters/FactionManager.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest GetPlayerFaction(MessageCallback callback)
{
    return Post("lk_enterprise/get_player_faction/", {}, std::move(callback), {.answer = ICMPMessageType::GET_PLAYER_FACTION});
}

UnsentRequest GetPlayerFactionAndSyndicate(MessageCallback callback)
{
    return Post("lk_enterprise/get_player_faction_and_syndicate/", {}, std::move(callback));
}

// Whoever comes back from a match straight to his faction has not heard of it yet: changes alone would leave the shop empty.
UnsentRequest GetFactionState(MessageCallback callback)
{
    const int64_t since = FactionManager::Instance()->PlayerFaction->last_update;
    if (since == 0) return GetPlayerFaction(std::move(callback));
    return Post("lk_enterprise/get_faction_state/", {{"last_update", since}}, std::move(callback));
}

UnsentRequest GetFactionHealCounter(MessageCallback callback) { return Post("lk_enterprise/get_heal_counters/", {}, std::move(callback)); }

UnsentRequest JoinFactionMission(int missionSlot, const List<std::string>& wrestlers, MessageCallback callback)
{
    return Post("lk_enterprise/join_mission/", {{"slot_index", missionSlot}, {"ss_ids", JsonText(wrestlers)}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::JOIN_FACTION_MISSION});
}

UnsentRequest RushFactionMission(int missionSlot, int rushType, MessageCallback callback)
{
    return Post("lk_enterprise/rush_mission/", {{"slot_index", missionSlot}, {"rush_type", rushType}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::RUSH_FACTION_MISSION});
}

UnsentRequest ClaimFactionMissionReward(int slotIndex, MessageCallback callback)
{
    return Post("lk_enterprise/claim_mission_reward/", {{"slot_index", slotIndex}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_FACTION_MISSION_REWARD});
}

UnsentRequest TutorialClaimFactionMissionReward(MessageCallback callback)
{
    return Post("lk_enterprise/claim_mission_tutorial_reward/", {}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::TUTORIAL_CLAIM_FACTION_MISSION_REWARD});
}

UnsentRequest GetFactionMissionJoinedMembers(int missionSlot, MessageCallback callback)
{
    return Post("lk_enterprise/get_mission_member_list/", {{"slot_index", missionSlot}}, std::move(callback),
        {.answer = ICMPMessageType::FACTION_MISSION_JOINED_MEMBER});
}

UnsentRequest BuyLiveOpsMerchItem(int itemIndex, int itemId, MessageCallback callback)
{
    return Post("lk_enterprise/buy_user_lo_item/", {{"item_index", itemIndex}, {"item_id", itemId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::BUY_LIVE_OPS_ITEM});
}

UnsentRequest BuyPersonalMerchItem(int itemIndex, int itemId, MessageCallback callback)
{
    return Post("lk_enterprise/buy_user_item/", {{"item_index", itemIndex}, {"item_id", itemId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::BUY_PERSONAL_ITEM});
}

UnsentRequest BuySharedMerchItem(int itemIndex, int itemId, MessageCallback callback)
{
    return Post("lk_enterprise/buy_shared_item/", {{"item_index", itemIndex}, {"item_id", itemId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::BUY_SHARED_ITEM});
}

UnsentRequest UpdateLastViewStoreTime(MessageCallback callback)
{
    return Post("lk_enterprise/update_last_view_store/", {}, std::move(callback), {.answer = ICMPMessageType::UPDATE_LAST_VIEW_STORE_TIME});
}

UnsentRequest GetLockboxDetails(const std::string& factionId, MessageCallback callback)
{
    return Post("lk_enterprise/details_lockbox/", {{"id", factionId}}, std::move(callback));
}

UnsentRequest OpenLockBoxReward(MessageCallback callback)
{
    return Post("lk_enterprise/open_lockbox/", {}, std::move(callback), {.answer = ICMPMessageType::OPEN_LOCKBOX_REWARD});
}

UnsentRequest SendLockboxTrigger(MessageCallback callback) { return Post("lk_enterprise/update_lockbox/", {}, std::move(callback)); }

UnsentRequest CheatFactionExp(int addedExp, MessageCallback callback)
{
    return Post("lk_enterprise/cheat_faction_exp/", {{"added_exp", addedExp}}, std::move(callback));
}

UnsentRequest CheatFactionLevelAndExp(int level, int exp, MessageCallback callback)
{
    return Post("lk_enterprise/cheat_faction_level/", {{"level", level}, {"exp", exp}}, std::move(callback));
}

UnsentRequest CheatFactionMissionState(int missionSlot, FactionMissionState state, int timeLeft, MessageCallback callback)
{
    return Post("lk_enterprise/cheat_mission_state/", {{"slot_index", missionSlot}, {"state", int(state)}, {"time_left", timeLeft}},
        std::move(callback));
}

UnsentRequest CheatJoinMission(int missionSlot, MessageCallback callback)
{
    return Post("lk_enterprise/cheat_join_mission/", {{"slot_index", missionSlot}}, std::move(callback));
}

UnsentRequest CheatFactionLegendaryMission(MessageCallback callback)
{
    return Post("lk_enterprise/cheat_legendary_mission/", {{"slot_index", 0}}, std::move(callback));
}

UnsentRequest CheatResetMissionTutorial() { return Post("lk_enterprise/cheat_reset_mission_tutorial/", {}, nullptr); }

UnsentRequest CheatFactionRushToken(int amount, MessageCallback callback)
{
    return Post("lk_enterprise/cheat_mission_rush_token/", {{"amount", amount}}, std::move(callback));
}

UnsentRequest CheatUserMerchStore(int itemCount, MessageCallback callback)
{
    return Post("lk_enterprise/cheat_user_merch_item/", {{"count", itemCount}}, std::move(callback));
}

UnsentRequest CheatLockboxAddPoint(int point, MessageCallback callback)
{
    return Post("lk_enterprise/cheat_lockbox_point/", {{"point", point}}, std::move(callback));
}

UnsentRequest CheatLockboxClearData(MessageCallback callback)
{
    return Post("lk_enterprise/cheat_lockbox_clear/", {{"reset", 1}}, std::move(callback));
}

UnsentRequest CheatFactionTierUpItems(MessageCallback callback)
{
    return Post("lk_enterprise/cheat_faction_tier_up_items/", {{"amounts", "[10,15,20]"}}, std::move(callback));
}

}
