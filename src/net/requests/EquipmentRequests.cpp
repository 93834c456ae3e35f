/*
 * Turns calls about equipment into posts to the server: each function packs its arguments into
 * named fields, picks a path and returns the operation that Post gives, with the caller's callback
 * moved along. Nothing is checked here and no player data is changed, so the outcome has to come
 * from the answer. The ordinary changes to belts and runes also carry the time of the last known
 * state, read from the shared player when the request is built. Flag, poster and debug requests
 * carry no such time. Poster requests are marked for the feud server, and those with fields also
 * ask for a JSON body.
 */
#include "net/requests/EquipmentRequests.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "items/FlagManager.h"
#include "net/RequestBuilder.h"

// The server refuses a change to belts and runes that the game knows in an older state.
static int64_t BeltRuneUpdateTime() { return PlayerInfoScript::Player().BR_LastedUpdateTime; }

namespace Multiplayer {

// Sends no last_updated, since a read has no older state to be refused for.
Ptr<TFServerOp> GetBeltRuneData(MessageCallback callback)
{
    return Post("lk_belt_rune/get_belt_rune_by_user_id/", {}, std::move(callback));
}

Ptr<TFServerOp> EquipBelt(const std::string& beltId, const std::string& superstarId, bool isEquip, MessageCallback callback)
{
    // One flag picks between two paths, and both carry the belt id and the time. The ss_id entry
    // alone has isEquip as a third element, which ties that field to equipping. With isEquip false
    // the path is unequip_belt.
    return Post(isEquip ? "lk_belt_rune/equip_belt/" : "lk_belt_rune/unequip_belt/",
        {{"belt_id", beltId}, {"last_updated", BeltRuneUpdateTime()}, {"ss_id", superstarId, isEquip}}, std::move(callback));
}

Ptr<TFServerOp> UnlockBeltSlot(const std::string& beltId, MessageCallback callback)
{
    return Post("lk_belt_rune/unlock_belt_slot/", {{"belt_id", beltId}, {"last_updated", BeltRuneUpdateTime()}}, std::move(callback));
}

Ptr<TFServerOp> DustBeltItem(const List<std::string>& id, MessageCallback callback)
{
    // The list is turned into one text value, so two belts still make a single belt_ids entry.
    return Post("lk_belt_rune/dust_belt/", {{"belt_ids", JsonText(id)}, {"last_updated", BeltRuneUpdateTime()}}, std::move(callback));
}

Ptr<TFServerOp> ExtendBelt(MessageCallback callback, bool isFromMailbox)
{
    // The bool goes out as a number: true gives is_mailbox 1 and false gives 0.
    return Post("lk_belt_rune/extend_belt_inventory/", {{"last_updated", BeltRuneUpdateTime()}, {"is_mailbox", int(isFromMailbox)}},
        std::move(callback));
}

Ptr<TFServerOp> EquipRune(const std::string& runeId, const std::string& beltId, const std::string&, MessageCallback callback)
{
    return Post("lk_belt_rune/equip_rune/", {{"rune_id", runeId}, {"belt_id", beltId}, {"last_updated", BeltRuneUpdateTime()}},
        std::move(callback));
}

Ptr<TFServerOp> UnequipRune(const std::string& runeId, MessageCallback callback)
{
    return Post("lk_belt_rune/unequip_rune/", {{"rune_id", runeId}, {"last_updated", BeltRuneUpdateTime()}}, std::move(callback));
}

Ptr<TFServerOp> UpgradeRune(const std::string& runeId, const std::string& beltId, MessageCallback callback)
{
    // The belt is named along with the rune, as in EquipRune, while UnequipRune sends the rune
    // alone.
    return Post("lk_belt_rune/upgrade_rune/", {{"rune_id", runeId}, {"belt_id", beltId}, {"last_updated", BeltRuneUpdateTime()}},
        std::move(callback));
}

Ptr<TFServerOp> DustRunes(const std::string& ids, MessageCallback callback)
{
    // The ids go out just as they came, whereas DustBeltItem builds its text from a list. The
    // caller must have joined them already in the form the server reads.
    return Post("lk_belt_rune/dust_rune/", {{"rune_ids", ids}, {"last_updated", BeltRuneUpdateTime()}}, std::move(callback));
}

Ptr<TFServerOp> ExtendRune(MessageCallback callback, bool isFromMailbox)
{
    return Post("lk_belt_rune/extend_rune_inventory/", {{"last_updated", BeltRuneUpdateTime()}, {"is_mailbox", int(isFromMailbox)}},
        std::move(callback));
}

Ptr<TFServerOp> PurchaseFlag(const std::string& flagId, int level, MessageCallback callback)
{
    return Post("flag/purchase/", {{"flag_id", flagId}, {"level", level}}, std::move(callback));
}

Ptr<TFServerOp> UpgradeFlag(const std::string& flagId, int toLevel, MessageCallback callback)
{
    // Noted before the post goes out, so the level is already there when an answer is handled. It
    // is one static value for all flags: an upgrade to 3 followed by one to 4 leaves 4, even while
    // the first answer is still awaited. Nothing here puts it back if the request fails.
    FlagManager::currentUpgradeFlagToLevel = toLevel;
    return Post("flag/upgrade/", {{"flag_id", flagId}, {"to_level", toLevel}}, std::move(callback));
}

Ptr<TFServerOp> EquipFlag(const std::string& flagId, const std::string& slotId, MessageCallback callback)
{
    return Post("flag/equip/", {{"flag_id", flagId}, {"slot_id", slotId}}, std::move(callback));
}

Ptr<TFServerOp> UnequipFlag(const std::string& slotId, MessageCallback callback)
{
    // The slot alone identifies what to take off, so no flag id is sent.
    return Post("flag/unequip/", {{"slot_id", slotId}}, std::move(callback));
}

Ptr<TFServerOp> UnlockFlagSlot(const std::string& slotId, MessageCallback callback)
{
    return Post("flag/purchase_slot/", {{"slot_id", slotId}}, std::move(callback));
}

Ptr<TFServerOp> FinishFlagTutorial(MessageCallback callback) { return Post("flag/finish_tutorial/", {}, std::move(callback)); }

Ptr<TFServerOp> GetMomentPosters(MessageCallback callback)
{
    return Post("lk_mp/get_moment_posters/", {}, std::move(callback), {.feudServer = true});
}

Ptr<TFServerOp> UpdateActiveMomentPoster(const std::string& posterId, MessageCallback callback)
{
    // The poster fields are spelled PosterId and Shards, unlike the lower-case names of the belt
    // and flag requests, and must keep that spelling. The options are designated initializers,
    // which C++ accepts only in the order the members are declared.
    return Post("lk_mp/update_seen_poster/", {{"PosterId", posterId}}, std::move(callback), {.feudServer = true, .jsonBody = true});
}

Ptr<TFServerOp> UnlockMomentPoster(const std::string& posterId, MessageCallback callback)
{
    return Post("lk_mp/unlock_poster/", {{"PosterId", posterId}}, std::move(callback), {.feudServer = true, .jsonBody = true});
}

Ptr<TFServerOp> LevelUpMomentPoster(const std::string& posterId, const Value& shards, MessageCallback callback)
{
    // This path has no slash at its end, unlike the other poster paths, and a server may treat the
    // two forms as different. The shards are handed over as a Value and not turned into text
    // first.
    return Post(
        "lk_mp/level_up", {{"PosterId", posterId}, {"Shards", shards}}, std::move(callback), {.feudServer = true, .jsonBody = true});
}

Ptr<TFServerOp> DebugAddBelt(const std::string& id, int quantity, MessageCallback callback)
{
    // Id and quantity are joined by a colon and put in a list of one, which then becomes text.
    // With id b7 and quantity 3 the single element is b7:3.
    return Post("lk_belt_rune/debug_add_belt/", {{"ids", JsonText(ValueList{id + ":" + std::to_string(quantity)})}}, std::move(callback));
}

Ptr<TFServerOp> DebugAddBeltRuneRewardMail(const std::string& id, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_add_mail_reward/", {{"generator_id", id}}, std::move(callback));
}

// Uses the same path as DebugAddRuneWithGeneratorId but sends no ids, so what is added is left to
// the server.
Ptr<TFServerOp> DebugAddRune(MessageCallback callback) { return Post("lk_belt_rune/debug_add_rune_buff/", {}, std::move(callback)); }

Ptr<TFServerOp> DebugAddRuneWithGeneratorId(const std::string& id, MessageCallback callback, int amount)
{
    // Same id and amount format as in DebugAddBelt: id r2 with the default amount of 1 gives the
    // element r2:1.
    return Post(
        "lk_belt_rune/debug_add_rune_buff/", {{"ids", JsonText(ValueList{id + ":" + std::to_string(amount)})}}, std::move(callback));
}

Ptr<TFServerOp> DebugAddRuneWithSecondEff(const std::string& genId, const std::string& secondaryEff, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_add_rune_seceff/", {{"generator_id", genId}, {"second_eff", secondaryEff}}, std::move(callback));
}

Ptr<TFServerOp> DebugAddSkillRune(const std::string& id, int number, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_add_rune_skill/", {{"id", id}, {"number", number}}, std::move(callback));
}

Ptr<TFServerOp> DebugAddBeltToSuperStar(const std::string& rarity, const std::string& ssId, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_equip_belt/", {{"rarity", rarity}, {"ss_id", ssId}}, std::move(callback));
}

Ptr<TFServerOp> DebugExtendInventorySlot(int type, MessageCallback callback)
{
    // The type goes out unchanged as br_type, the field that the reset and remove requests below
    // use too, so a change to its numbers affects all three.
    return Post("lk_belt_rune/debug_extend_inventory/", {{"br_type", type}}, std::move(callback));
}

Ptr<TFServerOp> DebugResetInventorySlot(int type, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_reset_inventory_slot/", {{"br_type", type}}, std::move(callback));
}

Ptr<TFServerOp> DebugRemoveAllBeltsOrRunes(int type, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_remove_belt_rune/", {{"br_type", type}}, std::move(callback));
}

}
