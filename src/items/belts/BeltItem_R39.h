#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "items/belts/BeltSlot_R39.h"
#include "items/belts/plates/RuneData.h"
#include "items/belts/plates/RuneEnums.h"
#include "superstars/Forward.h"

class BeltBonusData;
class BeltGeneratorData;
class BeltRarityData;
class BeltTemplateData;

// A belt with places for runes, as somebody owns it. Players also call it a strap or a title.
class BeltItem_R39 {
public:
    static constexpr std::string_view DEFINE_MALE = "Male", DEFINE_FEMALE = "Female"; // groups of their own
    using RuneSetCounts = List<std::pair<Ptr<RuneSetData>, int>>;

    explicit BeltItem_R39(const Value& record); // of the server or of the local cache; throws without slots or groups
    explicit BeltItem_R39(const BeltTemplateData& row);
    Value SerializeDataToDict() const; // for the local cache

    std::string ID, Name, GeneratorID, Rarity;
    bool isOverrideName = false;   // its generator has given it a name of its own
    List<std::string> Group;       // who may wear it; all of it must be met
    std::string BeltBonusString;   // empty or "NONE" without a bonus
    Ptr<BeltBonusData> beltBonus;  // may be none
    RuneSetCounts RuneSets;        // and how often each is complete, as the server says
    List<Ptr<BeltSlot_R39>> Slots; // by their ids as texts: "1", "10", "2"
    int64_t createdTime = 0;       // Unix milliseconds
    int TotalTalentBoost = 0;      // with its runes, as the server says
    int EquipableSSNumber = -1;    // how many superstars may wear it, likewise
    std::string WresterID;         // of the superstar who wears it; may be empty
    RuneStatus mStatus = RuneStatus::Inventory;

    Ptr<BeltRarityData> BeltRarityData() const; // these may be none
    Ptr<BeltGeneratorData> GetGeneratorData() const;
    Ptr<WrestlerItem> wrestlerItem() const;
    std::string NameForAnalytic() const;

    bool IsBeltEquipped() const { return !WresterID.empty(); }
    bool IsSendToMailReward() const { return mStatus == RuneStatus::Mail; }
    bool Seen() const;
    void SetSeen(bool seen);
    bool CanUseForBadgeCheck() const; // free, and newer than the last look at the belts

    // ---- Who may wear it
    bool IsSSWearable(const WrestlerItem& wrestler) const; // by its groups
    bool IsSSWearable() const;                             // some owned superstar
    bool IsEquipable() const;                              // by the stars that its rarity asks for
    List<Ptr<WrestlerItem>> GetListSSCanEquip() const;

    // ---- Slots
    int GetFilledSlotCount() const { return CountSlots(BeltSlotStatus::Filled); }
    int TotalRuneEquipped() const { return GetFilledSlotCount(); }
    int GetLockedSlotCount() const { return CountSlots(BeltSlotStatus::Locked); }
    int GetUnlockedSlotCount() const { return GetFilledSlotCount() + CountSlots(BeltSlotStatus::Empty); }
    int GetUnlockedBuffSlotCount() const;
    int GetUnlockedSkillSlotCount() const;
    bool CanUnlockSlot() const;
    int UnlockPrice() const;                                  // of the next one
    Ptr<BeltSlot_R39> GetSlot(std::string_view slotId) const; // may be none
    Ptr<BeltSlot_R39> GetBeltItemInSlot(std::string_view slotId) const { return GetSlot(slotId); }
    bool HaveSlotId(std::string_view slotId) const { return bool(GetSlot(slotId)); }
    List<Ptr<RuneItem_R39>> GetRuneItems() const;
    void ApplyBeltSlots(const List<Ptr<BeltSlot_R39>>& slots) { Slots = slots; }
    void EquipRune(const RuneItem_R39& rune); // frees the one that was there
    void UnEquipRune(std::string_view runeId);
    void UpdateBeltItemSlots(const Value& unlocked);   // {"Bonus": id, "UnlockedSlot": "3"}
    void UpdateRuneSetFromLocal(const Value& record);  // of the belt
    void UpdateRuneSetFromServer(const Value& counts); // {set: count}

    // ---- BeltRuneBuffs
    // The buff of the belt itself, and when asked for those of its rune sets and runes.
    BuffList GetBuffData(bool includeRuneSet, bool includeRune) const;
    bool ContainsMEEBuff() const; // it lets more mentors help

private:
    int CountSlots(BeltSlotStatus status) const;
};

// For the belts of one rarity: first those that the superstar may wear, then open, special and new ones.
struct BeltItemComparer {
    Ptr<WrestlerItem> currentWrestler;
    int Compare(const Ptr<BeltItem_R39>& x, const Ptr<BeltItem_R39>& y) const; // below 0 when x comes first
    bool operator()(const Ptr<BeltItem_R39>& x, const Ptr<BeltItem_R39>& y) const { return Compare(x, y) < 0; }
};

// The highest first.
struct BeltRarityComparer {
    static int Compare(const Ptr<BeltRarityData>& x, const Ptr<BeltRarityData>& y);
};
