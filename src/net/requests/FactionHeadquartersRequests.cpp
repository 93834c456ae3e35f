/*
 * Builds the requests for a faction's headquarters: missions, merchandise, the lockbox and a set
 * of cheats for testing. Each function maps its arguments to named fields, posts them to a path
 * under lk_enterprise and returns the resulting operation. Ids, slots and amounts are passed on
 * without a range check, so a refusal can only come from the server. The one piece of shared state
 * read here is the player's faction, whose last update time goes out when its state is requested.
 */
#include "net/requests/FactionHeadquartersRequests.h"

#include "factions/FactionManager.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

Ptr<TFServerOp> GetPlayerFaction(MessageCallback callback) { return Post("lk_enterprise/get_player_faction/", {}, std::move(callback)); }

Ptr<TFServerOp> GetPlayerFactionAndSyndicate(MessageCallback callback)
{
    return Post("lk_enterprise/get_player_faction_and_syndicate/", {}, std::move(callback));
}

Ptr<TFServerOp> GetFactionState(MessageCallback callback)
{
    // Reads through both the manager and its PlayerFaction, so a faction must be set before this
    // call. The time is taken when the request is built: two calls in a row send the same value
    // unless last_update has changed in between.
    return Post(
        "lk_enterprise/get_faction_state/", {{"last_update", FactionManager::Instance()->PlayerFaction->last_update}}, std::move(callback));
}

Ptr<TFServerOp> GetFactionHealCounter(MessageCallback callback)
{
    return Post("lk_enterprise/get_heal_counters/", {}, std::move(callback));
}

Ptr<TFServerOp> JoinFactionMission(int missionSlot, const List<std::string>& wrestlers, MessageCallback callback)
{
    // The wrestlers become one text field, so three ids still make a single ss_ids entry next to
    // the slot.
    return Post("lk_enterprise/join_mission/", {{"slot_index", missionSlot}, {"ss_ids", JsonText(wrestlers)}}, std::move(callback));
}

Ptr<TFServerOp> RushFactionMission(int missionSlot, int rushType, MessageCallback callback)
{
    // The slot says which mission and rush_type says how it is rushed; the number goes out as the
    // caller gave it.
    return Post("lk_enterprise/rush_mission/", {{"slot_index", missionSlot}, {"rush_type", rushType}}, std::move(callback));
}

Ptr<TFServerOp> ClaimFactionMissionReward(int slotIndex, MessageCallback callback)
{
    return Post("lk_enterprise/claim_mission_reward/", {{"slot_index", slotIndex}}, std::move(callback));
}

Ptr<TFServerOp> TutorialClaimFactionMissionReward(MessageCallback callback)
{
    // Sends no slot, unlike ClaimFactionMissionReward, so the server has to know which reward is
    // meant.
    return Post("lk_enterprise/claim_mission_tutorial_reward/", {}, std::move(callback));
}

Ptr<TFServerOp> GetFactionMissionJoinedMembers(int missionSlot, MessageCallback callback)
{
    return Post("lk_enterprise/get_mission_member_list/", {{"slot_index", missionSlot}}, std::move(callback));
}

Ptr<TFServerOp> BuyLiveOpsMerchItem(int itemIndex, int itemId, MessageCallback callback)
{
    // The three purchases send the same two fields and differ in the path alone, so the path
    // decides which store is charged. Index and id are both ints, and swapping them would still
    // compile.
    return Post("lk_enterprise/buy_user_lo_item/", {{"item_index", itemIndex}, {"item_id", itemId}}, std::move(callback));
}

Ptr<TFServerOp> BuyPersonalMerchItem(int itemIndex, int itemId, MessageCallback callback)
{
    return Post("lk_enterprise/buy_user_item/", {{"item_index", itemIndex}, {"item_id", itemId}}, std::move(callback));
}

Ptr<TFServerOp> BuySharedMerchItem(int itemIndex, int itemId, MessageCallback callback)
{
    return Post("lk_enterprise/buy_shared_item/", {{"item_index", itemIndex}, {"item_id", itemId}}, std::move(callback));
}

Ptr<TFServerOp> UpdateLastViewStoreTime(MessageCallback callback)
{
    return Post("lk_enterprise/update_last_view_store/", {}, std::move(callback));
}

Ptr<TFServerOp> GetLockboxDetails(const std::string& factionId, MessageCallback callback)
{
    // The faction's id is sent under the plain name id, so the lockbox of a given faction can be
    // asked for. Opening and updating below send no id.
    return Post("lk_enterprise/details_lockbox/", {{"id", factionId}}, std::move(callback));
}

Ptr<TFServerOp> OpenLockBoxReward(MessageCallback callback) { return Post("lk_enterprise/open_lockbox/", {}, std::move(callback)); }

Ptr<TFServerOp> SendLockboxTrigger(MessageCallback callback) { return Post("lk_enterprise/update_lockbox/", {}, std::move(callback)); }

Ptr<TFServerOp> CheatFactionExp(int addedExp, MessageCallback callback)
{
    return Post("lk_enterprise/cheat_faction_exp/", {{"added_exp", addedExp}}, std::move(callback));
}

Ptr<TFServerOp> CheatFactionLevelAndExp(int level, int exp, MessageCallback callback)
{
    return Post("lk_enterprise/cheat_faction_level/", {{"level", level}, {"exp", exp}}, std::move(callback));
}

Ptr<TFServerOp> CheatFactionMissionState(int missionSlot, FactionMissionState state, int timeLeft, MessageCallback callback)
{
    // The state goes out as its number, so renumbering FactionMissionState would change what the
    // server receives.
    return Post("lk_enterprise/cheat_mission_state/", {{"slot_index", missionSlot}, {"state", int(state)}, {"time_left", timeLeft}},
        std::move(callback));
}

Ptr<TFServerOp> CheatJoinMission(int missionSlot, MessageCallback callback)
{
    return Post("lk_enterprise/cheat_join_mission/", {{"slot_index", missionSlot}}, std::move(callback));
}

Ptr<TFServerOp> CheatFactionLegendaryMission(MessageCallback callback)
{
    // The slot is fixed at 0, so the caller can't choose another one.
    return Post("lk_enterprise/cheat_legendary_mission/", {{"slot_index", 0}}, std::move(callback));
}

// Takes no callback and passes a null one, so a caller has just the returned operation to follow
// the request with.
Ptr<TFServerOp> CheatResetMissionTutorial() { return Post("lk_enterprise/cheat_reset_mission_tutorial/", {}, nullptr); }

Ptr<TFServerOp> CheatFactionRushToken(int amount, MessageCallback callback)
{
    return Post("lk_enterprise/cheat_mission_rush_token/", {{"amount", amount}}, std::move(callback));
}

Ptr<TFServerOp> CheatUserMerchStore(int itemCount, MessageCallback callback)
{
    return Post("lk_enterprise/cheat_user_merch_item/", {{"count", itemCount}}, std::move(callback));
}

Ptr<TFServerOp> CheatLockboxAddPoint(int point, MessageCallback callback)
{
    return Post("lk_enterprise/cheat_lockbox_point/", {{"point", point}}, std::move(callback));
}

Ptr<TFServerOp> CheatLockboxClearData(MessageCallback callback)
{
    // The reset field is a constant 1, not something the caller can turn off.
    return Post("lk_enterprise/cheat_lockbox_clear/", {{"reset", 1}}, std::move(callback));
}

Ptr<TFServerOp> CheatFactionTierUpItems(MessageCallback callback)
{
    // The three amounts are written out as list text, the same kind of value that
    // JoinFactionMission gets from JsonText. To change one of them, edit inside the quotes and
    // keep the brackets and commas.
    return Post("lk_enterprise/cheat_faction_tier_up_items/", {{"amounts", "[10,15,20]"}}, std::move(callback));
}

}
