#include "items/EquipmentRequests.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "items/flags/FlagManager.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

// The server refuses a change to belts and runes that the game knows in an older state.
static int64_t BeltRuneUpdateTime() { return PlayerInfoScript::Player().BR_LastedUpdateTime; }

namespace Multiplayer {

UnsentRequest GetBeltRuneData(MessageCallback callback) { return Post("lk_belt_rune/get_belt_rune_by_user_id/", {}, std::move(callback)); }

UnsentRequest EquipBelt(const std::string& beltId, const std::string& superstarId, bool isEquip, MessageCallback callback)
{
    return Post(isEquip ? "lk_belt_rune/equip_belt/" : "lk_belt_rune/unequip_belt/",
        {{"belt_id", beltId}, {"last_updated", BeltRuneUpdateTime()}, {"ss_id", superstarId, isEquip}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::EQUIP_BELT});
}

UnsentRequest UnlockBeltSlot(const std::string& beltId, MessageCallback callback)
{
    return Post("lk_belt_rune/unlock_belt_slot/", {{"belt_id", beltId}, {"last_updated", BeltRuneUpdateTime()}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::UNLOCK_BELT_SLOT});
}

UnsentRequest DustBeltItem(const List<std::string>& id, MessageCallback callback)
{
    return Post("lk_belt_rune/dust_belt/", {{"belt_ids", JsonText(id)}, {"last_updated", BeltRuneUpdateTime()}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::DUSTING_BELT});
}

UnsentRequest ExtendBelt(MessageCallback callback, bool isFromMailbox)
{
    return Post("lk_belt_rune/extend_belt_inventory/", {{"last_updated", BeltRuneUpdateTime()}, {"is_mailbox", int(isFromMailbox)}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::EXTEND_BELT_SLOT});
}

UnsentRequest EquipRune(const std::string& runeId, const std::string& beltId, const std::string&, MessageCallback callback)
{
    return Post("lk_belt_rune/equip_rune/", {{"rune_id", runeId}, {"belt_id", beltId}, {"last_updated", BeltRuneUpdateTime()}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::EQUIP_RUNE});
}

UnsentRequest UnequipRune(const std::string& runeId, MessageCallback callback)
{
    return Post("lk_belt_rune/unequip_rune/", {{"rune_id", runeId}, {"last_updated", BeltRuneUpdateTime()}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::UNEQUIP_RUNE});
}

UnsentRequest UpgradeRune(const std::string& runeId, const std::string& beltId, MessageCallback callback)
{
    return Post("lk_belt_rune/upgrade_rune/", {{"rune_id", runeId}, {"belt_id", beltId}, {"last_updated", BeltRuneUpdateTime()}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::UPGRADE_RUNE});
}

UnsentRequest DustRunes(const std::string& ids, MessageCallback callback)
{
    return Post("lk_belt_rune/dust_rune/", {{"rune_ids", ids}, {"last_updated", BeltRuneUpdateTime()}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::DUST_RUNE});
}

UnsentRequest ExtendRune(MessageCallback callback, bool isFromMailbox)
{
    return Post("lk_belt_rune/extend_rune_inventory/", {{"last_updated", BeltRuneUpdateTime()}, {"is_mailbox", int(isFromMailbox)}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::EXTEND_RUNE_SLOT});
}

UnsentRequest PurchaseFlag(const std::string& flagId, int level, MessageCallback callback)
{
    return Post("flag/purchase/", {{"flag_id", flagId}, {"level", level}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::PURCHASE_FLAG});
}

UnsentRequest UpgradeFlag(const std::string& flagId, int toLevel, MessageCallback callback)
{
    FlagManager::currentUpgradeFlagToLevel = toLevel;
    return Post("flag/upgrade/", {{"flag_id", flagId}, {"to_level", toLevel}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::UPGRADE_FLAG});
}

UnsentRequest EquipFlag(const std::string& flagId, const std::string& slotId, MessageCallback callback)
{
    return Post("flag/equip/", {{"flag_id", flagId}, {"slot_id", slotId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::EQUIP_FLAG});
}

UnsentRequest UnequipFlag(const std::string& slotId, MessageCallback callback)
{
    return Post("flag/unequip/", {{"slot_id", slotId}}, std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::UNEQUIP_FLAG});
}

UnsentRequest UnlockFlagSlot(const std::string& slotId, MessageCallback callback)
{
    return Post("flag/purchase_slot/", {{"slot_id", slotId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::UNLOCK_FLAG_SLOT});
}

UnsentRequest FinishFlagTutorial(MessageCallback callback)
{
    return Post("flag/finish_tutorial/", {}, std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::FINISH_FLAG_TUTORIAL});
}

UnsentRequest GetMomentPosters(MessageCallback callback)
{
    return Post("lk_mp/get_moment_posters/", {}, std::move(callback), {.feudServer = true});
}

UnsentRequest UpdateActiveMomentPoster(const std::string& posterId, MessageCallback callback)
{
    return Post("lk_mp/update_seen_poster/", {{"PosterId", posterId}}, std::move(callback), {.feudServer = true, .jsonBody = true});
}

UnsentRequest UnlockMomentPoster(const std::string& posterId, MessageCallback callback)
{
    return Post(
        "lk_mp/unlock_poster/", {{"PosterId", posterId}}, std::move(callback), {.feudServer = true, .jsonBody = true, .isPurchase = true});
}

UnsentRequest LevelUpMomentPoster(const std::string& posterId, const Value& shards, MessageCallback callback)
{
    return Post("lk_mp/level_up", {{"PosterId", posterId}, {"Shards", shards}}, std::move(callback),
        {.feudServer = true, .jsonBody = true, .isPurchase = true, .answer = ICMPMessageType::LEVEL_UP_MOMENT_POSTER});
}

UnsentRequest DebugAddBelt(const std::string& id, int quantity, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_add_belt/", {{"ids", JsonText(ValueList{id + ":" + std::to_string(quantity)})}}, std::move(callback));
}

UnsentRequest DebugAddBeltRuneRewardMail(const std::string& id, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_add_mail_reward/", {{"generator_id", id}}, std::move(callback));
}

UnsentRequest DebugAddRune(MessageCallback callback) { return Post("lk_belt_rune/debug_add_rune_buff/", {}, std::move(callback)); }

UnsentRequest DebugAddRuneWithGeneratorId(const std::string& id, MessageCallback callback, int amount)
{
    return Post(
        "lk_belt_rune/debug_add_rune_buff/", {{"ids", JsonText(ValueList{id + ":" + std::to_string(amount)})}}, std::move(callback));
}

UnsentRequest DebugAddRuneWithSecondEff(const std::string& genId, const std::string& secondaryEff, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_add_rune_seceff/", {{"generator_id", genId}, {"second_eff", secondaryEff}}, std::move(callback));
}

UnsentRequest DebugAddSkillRune(const std::string& id, int number, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_add_rune_skill/", {{"id", id}, {"number", number}}, std::move(callback));
}

UnsentRequest DebugAddBeltToSuperStar(const std::string& rarity, const std::string& ssId, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_equip_belt/", {{"rarity", rarity}, {"ss_id", ssId}}, std::move(callback));
}

UnsentRequest DebugExtendInventorySlot(int type, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_extend_inventory/", {{"br_type", type}}, std::move(callback));
}

UnsentRequest DebugResetInventorySlot(int type, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_reset_inventory_slot/", {{"br_type", type}}, std::move(callback));
}

UnsentRequest DebugRemoveAllBeltsOrRunes(int type, MessageCallback callback)
{
    return Post("lk_belt_rune/debug_remove_belt_rune/", {{"br_type", type}}, std::move(callback));
}

}
