/*
 * Builds the belt of a campaign foe from a template row named by the quest loadout. Buffs from the
 * belt bonus, the rune sets and the single runes are gathered in beltItemOpponent, while the runes
 * themselves are placed in slots and applied to the belt last.
 */
#include "battle/rules/BuffData.h"
#include "campaign/QuestLoadoutData.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltSlot_R39.h"
#include "items/belts/BeltTemplateData.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/belts/plates/RuneTemplateData.h"
#include "superstars/model/WrestlerItem.h"

// The belt of a foe in the campaign.

static constexpr size_t kTemplateSlots = 4; // the later ones hold skill runes

// None for an unknown id.
static Ptr<RuneItem_R39> MakeRune(std::string_view id, size_t place, BeltItemOpponent& belt)
{
    // Places count from 0, so 0 to 3 are read as templates and 4 onwards as skill runes.
    if (place < kTemplateSlots) {
        const Ptr<RuneTemplateData> row = RuneTemplateDataManager_R41::Instance().GetData(id);
        if (!row) return nullptr;
        belt.AddBuffData(row->GetPrimaryEffects());
        belt.AddBuffData(row->GetSecondaryEffects());
        return New<RuneItem_R39>(*row);
    }
    const Ptr<RuneData> row = RuneDataManager_R39::Instance().GetData(id);
    if (!row) return nullptr;
    auto rune = New<RuneItem_R39>(row);
    // The rune is made first because its ID goes into the buffs.
    belt.AddBuffData(row->GetBuffDatas(1, RuneType::Skill, rune->ID));
    return rune;
}

void WrestlerItem::PopulateBeltRuneTemplate(const QuestLoadoutData& loadout)
{
    const Ptr<BeltTemplateData> row = loadout.BeltTemplate();
    // Without a template, beltItemOpponent stays as it was.
    if (!row) return;
    const auto belt = New<BeltItem_R39>(*row);
    beltItemOpponent = New<BeltItemOpponent>(belt);

    if (const Ptr<BuffData> bonus = belt->beltBonus ? belt->beltBonus->GetBuffDataOfBeltBonus() : nullptr)
        beltItemOpponent->AddBuffData(bonus);
    for (const auto& [set, multiplier] : belt->RuneSets)
        if (const Ptr<NonBuffRuneEffectData> effect = set->RuneSetEffectData())
            beltItemOpponent->AddBuffData(New<BuffData>(effect, multiplier, effect->GetConditionID("SKILL_RUNE_", set->ID), ""));

    List<Ptr<BeltSlot_R39>> slots;
    for (const std::string& id : row->ListSlotsID) {
        const Ptr<RuneItem_R39> rune = MakeRune(id, slots.size(), *beltItemOpponent);
        // An unknown id still takes up a slot, with no id and no rune, so the later ones keep
        // their places. Slot names count from 1: the first skill rune, at place 4, sits in slot
        // "5".
        slots.Add(New<BeltSlot_R39>(std::to_string(slots.size() + 1), rune ? id : "", rune));
    }
    belt->ApplyBeltSlots(slots);
}
