/*
 * Declares the requests with which the game reads and changes a player's equipment, followed by a
 * group of debug requests. Each call returns the operation for its request, and the callback may
 * be left out, in which case a null one is passed on. Where a message is named beside a function,
 * that is the answer to look for. Belt and rune changes depend on the update time held by the
 * shared player, so that data should be loaded before they are called.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Belts, runes, flags and moment posters.
namespace Multiplayer {
Ptr<TFServerOp> GetBeltRuneData(MessageCallback callback = nullptr);
// answered by EQUIP_BELT
Ptr<TFServerOp> EquipBelt(const std::string& beltId, const std::string& superstarId, bool isEquip, MessageCallback callback = nullptr);
// The update time is added by the definition, so callers don't pass it.
Ptr<TFServerOp> UnlockBeltSlot(const std::string& beltId, MessageCallback callback = nullptr); // answered by UNLOCK_BELT_SLOT
// Takes a real list, which the definition turns into text. DustRunes takes text that is already
// joined.
Ptr<TFServerOp> DustBeltItem(const List<std::string>& id, MessageCallback callback = nullptr); // answered by DUSTING_BELT
// The callback comes before the flag, so a caller who wants the flag must give both, as in
// ExtendBelt(nullptr, true).
Ptr<TFServerOp> ExtendBelt(MessageCallback callback = nullptr, bool isFromMailbox = false);    // answered by EXTEND_BELT_SLOT
// answered by EQUIP_RUNE
Ptr<TFServerOp> EquipRune(
    const std::string& runeId, const std::string& beltId, const std::string& slotId, MessageCallback callback = nullptr);
Ptr<TFServerOp> UnequipRune(const std::string& runeId, MessageCallback callback = nullptr); // answered by UNEQUIP_RUNE
// answered by UPGRADE_RUNE
Ptr<TFServerOp> UpgradeRune(const std::string& runeId, const std::string& beltId, MessageCallback callback = nullptr);
Ptr<TFServerOp> DustRunes(const std::string& ids, MessageCallback callback = nullptr);                   // answered by DUST_RUNE
Ptr<TFServerOp> ExtendRune(MessageCallback callback = nullptr, bool isFromMailbox = false);              // answered by EXTEND_RUNE_SLOT
Ptr<TFServerOp> PurchaseFlag(const std::string& flagId, int level, MessageCallback callback = nullptr);  // answered by PURCHASE_FLAG
// toLevel is sent as the level to reach, not as a number of steps: going from 2 to 5 means passing
// 5. The call also overwrites the level kept in FlagManager.
Ptr<TFServerOp> UpgradeFlag(const std::string& flagId, int toLevel, MessageCallback callback = nullptr); // answered by UPGRADE_FLAG
// answered by EQUIP_FLAG
Ptr<TFServerOp> EquipFlag(const std::string& flagId, const std::string& slotId, MessageCallback callback = nullptr);
// Takes the slot and not the flag, so passing a flag id compiles but names the wrong thing.
Ptr<TFServerOp> UnequipFlag(const std::string& slotId, MessageCallback callback = nullptr);    // answered by UNEQUIP_FLAG
Ptr<TFServerOp> UnlockFlagSlot(const std::string& slotId, MessageCallback callback = nullptr); // answered by UNLOCK_FLAG_SLOT
Ptr<TFServerOp> FinishFlagTutorial(MessageCallback callback = nullptr);                        // answered by FINISH_FLAG_TUTORIAL
Ptr<TFServerOp> GetMomentPosters(MessageCallback callback = nullptr);
Ptr<TFServerOp> UpdateActiveMomentPoster(const std::string& posterId, MessageCallback callback = nullptr);
Ptr<TFServerOp> UnlockMomentPoster(const std::string& posterId, MessageCallback callback = nullptr);
// answered by LEVEL_UP_MOMENT_POSTER
Ptr<TFServerOp> LevelUpMomentPoster(const std::string& posterId, const Value& shards, MessageCallback callback = nullptr);

// For developers
Ptr<TFServerOp> DebugAddBelt(const std::string& id, int quantity, MessageCallback callback = nullptr);
Ptr<TFServerOp> DebugAddBeltRuneRewardMail(const std::string& id, MessageCallback callback = nullptr);
Ptr<TFServerOp> DebugAddRune(MessageCallback callback = nullptr);
// The amount follows the callback, so five runes need DebugAddRuneWithGeneratorId(id, nullptr, 5).
Ptr<TFServerOp> DebugAddRuneWithGeneratorId(const std::string& id, MessageCallback callback = nullptr, int amount = 1);
Ptr<TFServerOp> DebugAddRuneWithSecondEff(const std::string& genId, const std::string& secondaryEff, MessageCallback callback = nullptr);
Ptr<TFServerOp> DebugAddSkillRune(const std::string& id, int number, MessageCallback callback = nullptr);
Ptr<TFServerOp> DebugAddBeltToSuperStar(const std::string& rarity, const std::string& ssId, MessageCallback callback = nullptr);
Ptr<TFServerOp> DebugExtendInventorySlot(int type, MessageCallback callback = nullptr);
Ptr<TFServerOp> DebugResetInventorySlot(int type, MessageCallback callback = nullptr);
Ptr<TFServerOp> DebugRemoveAllBeltsOrRunes(int type, MessageCallback callback = nullptr);
}
