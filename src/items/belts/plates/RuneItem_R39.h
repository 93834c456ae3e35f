#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "items/belts/plates/RuneData.h"

class BeltItem_R39;

// A rune, as somebody owns it. Players call a buff rune a plate.
class RuneItem_R39 {
public:
    static constexpr int kMaxLevel = 15;

    explicit RuneItem_R39(const Value& record); // of the server or of the local cache
    explicit RuneItem_R39(const RuneTemplateData& row);
    explicit RuneItem_R39(const Ptr<RuneData>& kind); // one that nobody owns yet
    Value SerializeDataToDict() const;                // for the local cache

    std::string ID, beltID; // the belt is empty for a free rune
    Ptr<RuneData> data;     // none for a skill rune that the table lacks
    RuneType Type = RuneType::Buff;
    RuneStatus Status = RuneStatus::Inventory;
    int Level = 1;
    int64_t CreatedTime = 0; // Unix milliseconds

    RuneRarity Rarity() const { return data ? data->Rarity() : RuneRarity::Common; }
    int NextLevel() const { return Level + 1; }
    bool IsMaxLevel() const { return Level >= kMaxLevel; }
    float PrimaryEffectValue(int level) const; // 0 without an effect
    float PrimaryEffectValue() const { return PrimaryEffectValue(Level); }
    float PrimaryEffectNextValue() const { return PrimaryEffectValue(NextLevel()); }
    float PrimaryEffectMaxValue() const { return PrimaryEffectValue(kMaxLevel); }
    void OnBuffRuneUpgradeSuccess(int newLvl, int talentBoost); // which is that of its whole belt
    bool IsMilestoneLevel(int level) const;
    bool IsUnlockNewEffectWhenLevelUp() const; // an effect more, not a better one

    bool IsEquiped() const { return !beltID.empty(); }
    bool IsInUsed() const { return IsEquiped(); }
    Ptr<BeltItem_R39> BeltItem() const; // none when free
    int UnequipCost() const { return IsEquiped() && data ? data->RemovalCost() : 0; }
    bool IsCanEquipToBelt(const Ptr<BeltItem_R39>& belt) const; // its place there is open, and it is not there yet
    bool IsAlreadyEquipToBelt(const Ptr<BeltItem_R39>& belt) const;
    bool IsCanSell() const { return !IsEquiped(); }
    std::string CurrencyID() const { return Type == RuneType::Buff ? "BuffRuneCurrency" : "SkillRuneCurrency"; } // of all that it costs
    void EquipToBelt(std::string_view belt) { beltID = belt; }
    void UnEquipFromBelt() { beltID.clear(); }

    bool IsNew() const;
    void SetIsNew(bool isNew);
    bool IsSendToMailReward() const { return Status == RuneStatus::Mail; }
    bool CanUseForBadgeCheck() const; // free, and newer than the last look at the runes
    std::string NameForAnalytic() const { return data ? data->NameForAnalytic() : ""; }
};
