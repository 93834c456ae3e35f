#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Belts, runes, flags and moment posters.
namespace Multiplayer {
UnsentRequest GetBeltRuneData(MessageCallback callback = nullptr);
UnsentRequest EquipBelt(const std::string& beltId, const std::string& superstarId, bool isEquip, MessageCallback callback = nullptr);
UnsentRequest UnlockBeltSlot(const std::string& beltId, MessageCallback callback = nullptr);
UnsentRequest DustBeltItem(const List<std::string>& id, MessageCallback callback = nullptr);
UnsentRequest ExtendBelt(MessageCallback callback = nullptr, bool isFromMailbox = false);
UnsentRequest EquipRune(
    const std::string& runeId, const std::string& beltId, const std::string& slotId, MessageCallback callback = nullptr);
UnsentRequest UnequipRune(const std::string& runeId, MessageCallback callback = nullptr);
UnsentRequest UpgradeRune(const std::string& runeId, const std::string& beltId, MessageCallback callback = nullptr);
UnsentRequest DustRunes(const std::string& ids, MessageCallback callback = nullptr);
UnsentRequest ExtendRune(MessageCallback callback = nullptr, bool isFromMailbox = false);
UnsentRequest PurchaseFlag(const std::string& flagId, int level, MessageCallback callback = nullptr);
UnsentRequest UpgradeFlag(const std::string& flagId, int toLevel, MessageCallback callback = nullptr);
UnsentRequest EquipFlag(const std::string& flagId, const std::string& slotId, MessageCallback callback = nullptr);
UnsentRequest UnequipFlag(const std::string& slotId, MessageCallback callback = nullptr);
UnsentRequest UnlockFlagSlot(const std::string& slotId, MessageCallback callback = nullptr);
UnsentRequest FinishFlagTutorial(MessageCallback callback = nullptr);
UnsentRequest GetMomentPosters(MessageCallback callback = nullptr);
UnsentRequest UpdateActiveMomentPoster(const std::string& posterId, MessageCallback callback = nullptr);
UnsentRequest UnlockMomentPoster(const std::string& posterId, MessageCallback callback = nullptr);
UnsentRequest LevelUpMomentPoster(const std::string& posterId, const Value& shards, MessageCallback callback = nullptr);

// For developers
UnsentRequest DebugAddBelt(const std::string& id, int quantity, MessageCallback callback = nullptr);
UnsentRequest DebugAddBeltRuneRewardMail(const std::string& id, MessageCallback callback = nullptr);
UnsentRequest DebugAddRune(MessageCallback callback = nullptr);
UnsentRequest DebugAddRuneWithGeneratorId(const std::string& id, MessageCallback callback = nullptr, int amount = 1);
UnsentRequest DebugAddRuneWithSecondEff(const std::string& genId, const std::string& secondaryEff, MessageCallback callback = nullptr);
UnsentRequest DebugAddSkillRune(const std::string& id, int number, MessageCallback callback = nullptr);
UnsentRequest DebugAddBeltToSuperStar(const std::string& rarity, const std::string& ssId, MessageCallback callback = nullptr);
UnsentRequest DebugExtendInventorySlot(int type, MessageCallback callback = nullptr);
UnsentRequest DebugResetInventorySlot(int type, MessageCallback callback = nullptr);
UnsentRequest DebugRemoveAllBeltsOrRunes(int type, MessageCallback callback = nullptr);
}
