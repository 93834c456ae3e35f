// What becomes of belts and runes.
#include "analytics/LKAnalyticsManager.h"
#include "engine/core/Format.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneLevelData.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/EquipmentReports.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"

// ---- Belts

static Value BonusValueOf(const BeltItem_R39& belt)
{
    const Ptr<NonBuffRuneEffectData> effect = belt.beltBonus ? belt.beltBonus->EffectData() : nullptr;
    return effect ? Value(effect->Param1) : belt.beltBonus ? Value() : Value(0);
}

static void AddBeltAttributeToAnalytic(const Value& fields, const BeltItem_R39& belt)
{
    constexpr int kSlots = 7;
    const Ptr<BeltRarityData> rarity = belt.BeltRarityData();
    const int available = rarity ? rarity->AllAvailableSlot() : 0;
    fields.Set("generator_id", belt.GeneratorID);
    fields.Set("strap_id", belt.ID);
    fields.Set("strap_name", belt.NameForAnalytic());
    fields.Set("strap_rarity", belt.Rarity);
    for (int i = 0; i < std::min(belt.Group.Count(), 3); ++i) fields.Set(Format("strap_group_{0}", i + 1), belt.Group[size_t(i)]);
    fields.Set("strap_bonus", belt.beltBonus ? belt.beltBonus->ID : "null");
    if (const Value bonus = BonusValueOf(belt)) fields.Set("strap_bonus_value", bonus);
    fields.Set("available_strap_slots", available);
    fields.Set("unavailable_strap_slots", kSlots - available);
    fields.Set("unlocked_strap_slots", belt.GetUnlockedSlotCount());
    fields.Set("locked_strap_slots", belt.GetLockedSlotCount());
    fields.Set("filled_slots", belt.GetFilledSlotCount());
    fields.Set("unlocked_buff_slots", belt.GetUnlockedBuffSlotCount());
    fields.Set("unlocked_skill_slots", belt.GetUnlockedSkillSlotCount());
}

static void AddBeltSlotAttributeToAnalytic(const Value& fields, const BeltItem_R39& belt)
{
    for (int i = 0; i < belt.Slots.Count(); ++i) {
        const BeltSlot_R39& slot = *belt.Slots[size_t(i)];
        const auto set = [&](std::string_view name, const Value& value) { fields.Set(Format("slot_{0}_{1}", i + 1, name), value); };
        set("id", slot.Data ? slot.Data->ID : slot.SlotID);
        const Ptr<RuneItem_R39> rune = slot.CurrentRune();
        if (!rune) continue;
        set("rune_id", rune->ID);
        set("rune_name", rune->NameForAnalytic());
        set("rune_level", rune->Level);
        set("rune_rarity", NameOf(rune->Rarity()));
        set("rune_star_rating", rune->data ? rune->data->StarLvl() : 0);
    }
}

static void AddSuperStarAttributeForAnalytic(const Value& fields, const WrestlerItem& superstar)
{
    constexpr size_t kNamePlace = 4; // among its eras and stables
    const std::string id = WrestlerMappingSTLDataManager::Instance().GetLongKey(superstar.Form->ID);
    const List<Ptr<EraAndStableData>>& stables = superstar.Form->Stables();
    fields.Set("ss_id", id);
    fields.Set("ss_name", stables.size() > kNamePlace && stables[kNamePlace] ? std::string(stables[kNamePlace]->ID) : id);
    fields.Set("ss_rarity", std::to_string(superstar.Form->Rarity()) + "Star");
}

void LKAnalyticsManager::TrackingStrapsProgression(
    const std::string& action, const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wearer, int64_t beltCurrency, int64_t runeCurrency)
{
    Guarded("straps_progression", [&] {
        if (!belt) return;
        const Value fields = ValueMap();
        AddBeltAttributeToAnalytic(fields, *belt);
        AddBeltSlotAttributeToAnalytic(fields, *belt);
        if (wearer) AddSuperStarAttributeForAnalytic(fields, *wearer);
        if (beltCurrency) fields.Set("belt_currency", int(beltCurrency));
        if (runeCurrency) fields.Set("rune_currency", int(runeCurrency));
        fields.Set("action", action);
        ReportMap("straps_progression", fields);
    });
}

// ---- Runes

static void ReportSkillRune(const RuneItem_R39& rune)
{
    const Value fields = ValueMap{{"skill_rune_id", rune.ID}, {"generator_id", rune.data->GeneratorID()},
        {"skill_rune_name", rune.NameForAnalytic()}, {"slot_id", rune.data->SlotID}, {"skill_rune_rarity", rune.data->SkillRuneRarity()}};
    int count = 0;
    for (const std::string& id : rune.data->EffectsID) {
        const Ptr<NonBuffRuneEffectData> effect = NonBuffRuneEffectDataManager_R39::Instance().GetData(id, /*allowNull=*/true);
        if (!effect) continue;
        ++count;
        fields.Set(Format("effect_{0}_name", count), id);
        fields.Set(Format("condition_{0}_name", count), NameOf(effect->condition));
    }
    fields.Set("action", "rune_earn");
    LKAnalyticsManager::ReportMap("skill_rune", fields);
}

// The try was for the level that it has now, or for the one that it has not got.
static void AddLevelUp(const Value& fields, const RuneItem_R39& rune, bool isSuccess)
{
    const std::string level = std::to_string(isSuccess ? rune.Level : rune.NextLevel());
    if (const Ptr<RuneLevelData> row = RuneLevelDataManager_R39::Instance().GetData(level)) {
        fields.Set("buff_rune_currency", -std::abs(row->GetCostUpgrade(rune.data->StarLvl())));
        fields.Set("level_up_success_probability", row->PercentSuccess());
        fields.Set("level_up_success_probability_group", row->Desc());
    }
    fields.Set("is_level_up_success", isSuccess);
    fields.Set("action", "player_level_up_attempt");
}

static void ReportBuffRune(const RuneItem_R39& rune, LKAnalyticsManager::RuneAction action, bool isSuccess)
{
    using Action = LKAnalyticsManager::RuneAction;
    constexpr char kMissing[] = "data has problem";
    const RuneData& data = *rune.data;
    const Ptr<RuneSetData> set = data.SetData();
    const Ptr<BuffRuneEffectData> primary = data.PrimaryEffect();
    const Value fields = ValueMap{{"generator_id", data.GeneratorID()}, {"buff_rune_id", rune.ID},
        {"buff_rune_name", rune.NameForAnalytic()}, {"slot_id", data.SlotID}, {"buff_rune_rarity", NameOf(rune.Rarity())},
        {"buff_rune_star_rating", data.StarLvl()}, {"buff_rune_set", data.RuneSetID()}};
    if (const Ptr<NonBuffRuneEffectData> effect = set ? set->RuneSetEffectData() : nullptr)
        fields.Set("buff_rune_set_value", effect->Param1);
    fields.Set("primary_effect_name", primary ? primary->ID : kMissing);
    fields.Set("primary_effect_value", primary ? Value(rune.PrimaryEffectValue()) : Value(kMissing));
    int count = 0;
    for (const SecondEffectData& effect : data.SecondEffects()) {
        ++count;
        fields.Set(Format("secondary_{0}_effect_name", count), effect.ID);
        fields.Set(Format("secondary_{0}_effect_value", count), effect.Value);
    }
    fields.Set("buff_rune_level", rune.Level);
    if (action == Action::Earn) fields.Set("action", "rune_earn");
    if (action == Action::LevelUp) AddLevelUp(fields, rune, isSuccess);
    if (action == Action::Dust) {
        fields.Set("buff_rune_currency", data.SellingPrice());
        fields.Set("action", "rune_dusted");
    }
    LKAnalyticsManager::ReportMap("buff_runes_progression", fields);
}

void LKAnalyticsManager::TrackingRuneProgression(const Ptr<RuneItem_R39>& rune, RuneAction action, bool isSuccess)
{
    Guarded("a rune's report", [&] {
        if (!rune || !rune->data) return;
        if (rune->Type == RuneType::Skill) ReportSkillRune(*rune);
        if (rune->Type == RuneType::Buff) ReportBuffRune(*rune, action, isSuccess);
    });
}
