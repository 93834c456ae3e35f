#include "items/belts/BeltItem_R39.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltGeneratorData.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/BeltTemplateData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneSetData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerLinksData.h"

using Counts = BeltItem_R39::RuneSetCounts;

// ---- Its record

static Counts ReadRuneSets(const Value& record, int otherwise)
{
    Counts sets;
    if (!record.IsMap()) return sets;
    for (const auto& [id, count] : record.Map())
        if (const Ptr<RuneSetData> set = RuneSetDataManager_R39::Instance().GetData(id))
            sets.Add({set, TFUtils::LoadInt(record, id, otherwise)});
    return sets;
}

// The rune of a slot stands in a list, or alone.
static List<Ptr<BeltSlot_R39>> ReadSlots(const Value& record)
{
    List<std::string> ids;
    for (const auto& [id, rune] : record.Map()) ids.Add(id);
    std::sort(ids.begin(), ids.end());
    List<Ptr<BeltSlot_R39>> slots;
    for (const std::string& id : ids) {
        const Value& rune = record[id];
        const Value first = !rune.IsList() ? rune : rune.size() > 0 ? rune[0] : Value();
        slots.Add(New<BeltSlot_R39>(id, first ? first.To<std::string>() : ""));
    }
    return slots;
}

BeltItem_R39::BeltItem_R39(const Value& record)
    : ID(TFUtils::LoadString(record, record.Contains("converted_to") ? "converted_to" : "ID", "")),
      GeneratorID(TFUtils::LoadString(record, record.Contains("item_id") ? "item_id" : "GeneratorID", "")),
      Rarity(TFUtils::LoadString(record, "Rarity", "")),
      createdTime(TFUtils::LoadLong(record, "CreatedTime", 0)),
      TotalTalentBoost(TFUtils::LoadInt(record, "TalentBoost", 0)),
      EquipableSSNumber(TFUtils::LoadInt(record, "EquipableSuperStar", -1)),
      WresterID(TFUtils::LoadString(record, "SuperstarID", "")),
      mStatus(RuneStatus(TFUtils::LoadInt(record, "Status", int(RuneStatus::Inventory))))
{
    Slots = ReadSlots(record["Slots"]);
    for (const Value& group : record["Group"].List()) Group.Add(group.To<std::string>());
    BeltBonusString = TFUtils::LoadString(record, "Bonus", "");
    beltBonus = BeltBonusDataManager_R39::Instance().GetData(BeltBonusString);
    UpdateRuneSetFromLocal(record);

    const Ptr<BeltGeneratorData> generator = GetGeneratorData();
    isOverrideName = generator && !generator->NameOverride().empty();
    const Ptr<::BeltRarityData> rarity = BeltRarityData();
    Name = isOverrideName ? generator->NameOverride() : ZQXLocalization::Fill("!!R39_BELT_NAME", rarity ? rarity->Name() : "");
}

BeltItem_R39::BeltItem_R39(const BeltTemplateData& row) : Rarity(row.Rarity), beltBonus(row.BeltBonus()), RuneSets(row.GetListRuneSet()) {}

Value BeltItem_R39::SerializeDataToDict() const
{
    Value slots = ValueMap(), sets = ValueMap();
    for (const Ptr<BeltSlot_R39>& slot : Slots) {
        const Ptr<RuneItem_R39> rune = slot->CurrentRune();
        const bool isLocked = slot->SlotStatus == BeltSlotStatus::Locked;
        slots.Set(slot->SlotID, isLocked ? std::string(BeltSlot_R39::DEFINE_LOCKED_SLOT) : rune ? rune->ID : "");
    }
    for (const auto& [set, count] : RuneSets) sets.Set(set->ID, count);
    return ValueMap{{"ID", ID}, {"GeneratorID", GeneratorID}, {"Rarity", Rarity}, {"SuperstarID", WresterID},
        {"TalentBoost", TotalTalentBoost}, {"Slots", slots}, {"Group", ValueList(Group.begin(), Group.end())},
        {"Bonus", beltBonus ? beltBonus->ID : "NONE"}, {"RuneSets", sets}, {"CreatedTime", createdTime}};
}

void BeltItem_R39::UpdateRuneSetFromLocal(const Value& record)
{
    const Value* sets = record.Find("RuneSets");
    RuneSets = sets ? ReadRuneSets(*sets, 0) : Counts();
}
void BeltItem_R39::UpdateRuneSetFromServer(const Value& counts) { RuneSets = ReadRuneSets(counts, 1); }

// ---- What belongs to it

Ptr<BeltRarityData> BeltItem_R39::BeltRarityData() const { return BeltRarityDataManager_R39::Instance().GetData(Rarity); }
Ptr<BeltGeneratorData> BeltItem_R39::GetGeneratorData() const
{
    return GeneratorID.empty() ? nullptr : BeltGeneratorDataManager_R39::Instance().GetData(GeneratorID);
}
Ptr<WrestlerItem> BeltItem_R39::wrestlerItem() const
{
    return WresterID.empty() ? nullptr : PlayerInfoScript::Resources().GetWrestler(WresterID);
}
std::string BeltItem_R39::NameForAnalytic() const
{
    const Ptr<::BeltRarityData> rarity = BeltRarityData();
    return rarity ? ToLower(NameOf(rarity->beltRarity)) + "_strap" : "";
}

bool BeltItem_R39::Seen() const { return !PlayerInfoScript::Player().NewBelts.Contains(ID); }
void BeltItem_R39::SetSeen(bool seen)
{
    Value& marks = PlayerInfoScript::Player().NewBelts;
    if (seen) marks.Map().Remove(ID);
    else if (!marks.Contains(ID)) marks.Set(ID, false);
}
bool BeltItem_R39::CanUseForBadgeCheck() const { return !IsBeltEquipped() && createdTime >= PlayerInfoScript::Player().BeltInvenLST; }

// ---- Who may wear it

bool BeltItem_R39::IsSSWearable(const WrestlerItem& wrestler) const
{
    if (Group.empty()) return true;
    const Ptr<SSGroupData> superstar = wrestler.Form->SSGroup();
    if (!superstar) return false;
    List<Ptr<EraAndStableData>> groups = wrestler.Form->Stables();
    groups.AddAll(WrestlerLinksDataManager::Instance().GetSSLinkList(superstar->ID));
    return std::ranges::all_of(Group, [&](const std::string& asked) {
        if (asked == DEFINE_MALE) return superstar->Gender() == GenderType::Male;
        if (asked == DEFINE_FEMALE) return superstar->Gender() == GenderType::Female;
        return groups.Any([&](const Ptr<EraAndStableData>& group) { return group && group->ID == asked; });
    });
}

List<Ptr<WrestlerItem>> BeltItem_R39::GetListSSCanEquip() const
{
    List<Ptr<WrestlerItem>> wearers;
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().Wrestlers)
        if (superstar && IsSSWearable(*superstar)) wearers.Add(superstar);
    return wearers;
}
bool BeltItem_R39::IsSSWearable() const
{
    return PlayerInfoScript::Resources().Wrestlers.Any([&](const Ptr<WrestlerItem>& one) { return one && IsSSWearable(*one); });
}
bool BeltItem_R39::IsEquipable() const
{
    return PlayerInfoScript::Resources().Wrestlers.Any(
        [&](const Ptr<WrestlerItem>& one) { return one && BeltRuneManager_R39::isSsCanEquipBelt(*one, this); });
}

// ---- Slots

int BeltItem_R39::CountSlots(BeltSlotStatus status) const
{
    return int(std::ranges::count_if(Slots, [&](const Ptr<BeltSlot_R39>& slot) { return slot->SlotStatus == status; }));
}

static int CountUnlocked(const BeltItem_R39& belt, BeltSlotData::BeltSlotType kind)
{
    return int(std::ranges::count_if(belt.Slots, [&](const Ptr<BeltSlot_R39>& slot) {
        return slot->SlotStatus >= BeltSlotStatus::Empty && slot->Data && slot->Data->Type == kind;
    }));
}
int BeltItem_R39::GetUnlockedBuffSlotCount() const { return CountUnlocked(*this, BeltSlotData::BeltSlotType::Buff); }
int BeltItem_R39::GetUnlockedSkillSlotCount() const { return CountUnlocked(*this, BeltSlotData::BeltSlotType::Skill); }

bool BeltItem_R39::CanUnlockSlot() const
{
    const int locked = GetLockedSlotCount();
    const Ptr<::BeltRarityData> rarity = BeltRarityData();
    return locked > 0 && rarity && locked < rarity->AllAvailableSlot();
}

// By how many are open. What the table lacks is not for sale.
int BeltItem_R39::UnlockPrice() const
{
    constexpr int kNotForSale = 99999;
    const Ptr<::BeltRarityData> rarity = BeltRarityData();
    const int open = GetUnlockedSlotCount();
    return rarity && open >= 1 && open <= rarity->UnlockCost.Count() ? rarity->UnlockCost[size_t(open - 1)] : kNotForSale;
}

Ptr<BeltSlot_R39> BeltItem_R39::GetSlot(std::string_view slotId) const
{
    return Slots.Find([&](const Ptr<BeltSlot_R39>& slot) { return slot->SlotID == slotId; });
}

List<Ptr<RuneItem_R39>> BeltItem_R39::GetRuneItems() const
{
    List<Ptr<RuneItem_R39>> runes;
    for (const Ptr<BeltSlot_R39>& slot : Slots)
        if (const Ptr<RuneItem_R39> rune = slot->CurrentRune()) runes.Add(rune);
    return runes;
}

void BeltItem_R39::EquipRune(const RuneItem_R39& rune)
{
    const Ptr<BeltSlot_R39> slot = rune.data ? GetSlot(rune.data->SlotID) : nullptr;
    if (!slot) return;
    if (const Ptr<RuneItem_R39> before = slot->CurrentRune()) before->UnEquipFromBelt();
    if (const Ptr<RuneItem_R39> owned = BeltRuneManager_R39::GetBeltRuneManager()->GetRuneItem(rune.ID)) owned->EquipToBelt(ID);
    slot->UpdateRune(rune.ID);
}

void BeltItem_R39::UnEquipRune(std::string_view runeId)
{
    for (const Ptr<BeltSlot_R39>& slot : Slots) {
        if (runeId.empty() || slot->RuneID != runeId) continue;
        if (const Ptr<RuneItem_R39> rune = slot->CurrentRune()) rune->UnEquipFromBelt();
        slot->UpdateRune("");
    }
}

void BeltItem_R39::UpdateBeltItemSlots(const Value& unlocked)
{
    if (const std::string bonus = TFUtils::LoadString(unlocked, "Bonus", "NONE"); bonus != "NONE") {
        BeltBonusString = bonus;
        beltBonus = BeltBonusDataManager_R39::Instance().GetData(bonus);
    }
    if (const Ptr<BeltSlot_R39> slot = GetSlot(TFUtils::LoadString(unlocked, "UnlockedSlot", "0"))) slot->UpdateRune("");
}

// ---- Their order

template <class T>
static int Order(const T& x, const T& y)
{
    return x < y ? -1 : y < x ? 1 : 0;
}

int BeltItemComparer::Compare(const Ptr<BeltItem_R39>& x, const Ptr<BeltItem_R39>& y) const
{
    if (!x || !y || !currentWrestler) return 0;
    const auto key = [&](const BeltItem_R39& belt) {
        return std::tuple(!belt.IsSSWearable(*currentWrestler), belt.GetLockedSlotCount(), !belt.beltBonus, -belt.createdTime);
    };
    return Order(key(*x), key(*y));
}

int BeltRarityComparer::Compare(const Ptr<BeltRarityData>& x, const Ptr<BeltRarityData>& y)
{
    const auto rank = [](const Ptr<BeltRarityData>& rarity) { return rarity ? rarity->intBeltRarity() : -1; };
    return Order(rank(y), rank(x));
}
