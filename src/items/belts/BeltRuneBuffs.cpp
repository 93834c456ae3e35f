#include "app/profile/LKResourceData.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/EffectCondition_R41.h"
#include "engine/core/Format.h"
#include "engine/core/Guard.h"
#include "engine/core/Text.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneData.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneSetData.h"
#include "pvp/LKOpponentData.h"
#include "pvp/LKOpponentWrestlerData.h"
#include "superstars/model/WrestlerEffectDataHelper.h"
#include "superstars/model/WrestlerItem.h"

// What belts and their runes give in battle.

void BeltRuneManager_R39::AddDebugSkillRuneEffect(BuffList& buffs, std::string_view effectId, std::string_view iconPath)
{
    if (const Ptr<NonBuffRuneEffectData> effect = NonBuffRuneEffectDataManager_R39::Instance().GetData(effectId))
        buffs.Add(New<BuffData>(effect, 1, effect->GetConditionID("SKILL_RUNE_", "DEBUG"), iconPath));
}

BuffList BeltRuneManager_R39::GetBeltRuneBuffs(const WrestlerItem& wrestler, bool is_opponent)
{
    BuffList buffs;
    if (DEBUG_SKILL_RUNE)
        AddDebugSkillRuneEffect(buffs, "EFF_CREATE_VERT_ON_CRIT", "UI/R39/Rune/SkillRune/SkillPlate_Oct2020_BreakRed_BlueintoPurple");
    if (!is_opponent) {
        if (const Ptr<BeltItem_R39> belt = GetBeltRuneManager()->GetSsBelt(wrestler))
            buffs.AddAll(belt->GetBuffData(/*includeRuneSet*/ true, /*includeRune*/ true));
        return buffs;
    }
    for (const Ptr<WrestlerEffectDataHelper>& effect : wrestler.effectsDataHelper) {
        if (effect->IsSkillRune()) buffs.AddAll(BuffData::ParseList(*effect));
        else if (Ptr<BuffData> buff = BuffData::Parse(*effect)) buffs.Add(buff);
    }
    if (wrestler.beltItemOpponent) buffs.AddAll(wrestler.beltItemOpponent->ListBuff);
    return buffs;
}

// "kind,buff,value,condition" of each, with ";" between. Of all sources only runes count here: 0 for buff runes, 1 for the others.
std::string BeltRuneManager_R39::GetBeltRuneBuffs_STS(const WrestlerItem& wrestler, bool isOpponent)
{
    List<std::string> texts;
    for (const Ptr<BuffData>& buff : BoostController::GetBeltBuffs(wrestler, isOpponent)) {
        const bool isBuffRune = buff->Source == BuffSource::BuffRune;
        if (!isBuffRune && buff->Source != BuffSource::NonBuffRune) continue;
        texts.Add(Format("{0},{1},{2},{3}", isBuffRune ? 0 : 1, buff->BuffID, buff->Value, buff->condition ? buff->condition->Id : ""));
    }
    return JoinTexts(texts, ";");
}

static void AddRunes(BuffList& buffs, const List<Ptr<RuneItem_R39>>& runes)
{
    for (const Ptr<RuneItem_R39>& rune : runes)
        if (rune && rune->data) buffs.AddAll(rune->data->GetBuffDatas(rune->Level, rune->Type, rune->ID));
}

BuffList BeltItem_R39::GetBuffData(bool includeRuneSet, bool includeRune) const
{
    BuffList buffs;
    if (const Ptr<BuffData> bonus = beltBonus ? beltBonus->GetBuffDataOfBeltBonus() : nullptr) buffs.Add(bonus);
    if (includeRuneSet)
        for (const auto& [set, count] : RuneSets)
            if (const Ptr<BuffData> buff = set->GetBuffData(count)) buffs.Add(buff);
    if (includeRune) AddRunes(buffs, GetRuneItems());
    return buffs;
}

bool BeltItem_R39::ContainsMEEBuff() const
{
    return GetBuffData(false, false).Any([](const Ptr<BuffData>& buff) {
        return buff->Effect == BuffData::BuffEffectType::MultiEntourageEquip;
    });
}

void BeltRuneManager_R39::GetBeltRuneBuffsOfBeltItem(BuffList& buffs, const BeltItem_R39& belt, const List<Ptr<RuneItem_R39>>& runes)
{
    buffs.AddAll(belt.GetBuffData(/*includeRuneSet*/ true, /*includeRune*/ false));
    AddRunes(buffs, runes);
}

// ---- Another player's

void BeltItemOpponent::SetBuffRuneOpponent(const Ptr<RuneItem_R39>& rune)
{
    const Ptr<BeltSlot_R39> slot = item && rune->data ? item->GetSlot(rune->data->SlotID) : nullptr;
    if (slot) slot->SetCurrentRuneOpponent(rune);
}

// {"br": {"belts": [belt], "runes": [rune], "skill_runes": [rune]}}. His superstars keep what they give as short texts.
void BeltRuneManager_R39::GetBeltRuneDataOfOpponent(LKOpponentData& opponent, const Value& record)
{
    const Value* equipment = record.IsMap() ? record.Find("br") : nullptr;
    if (!equipment || !equipment->IsMap()) return;
    auto each = [&](std::string_view key, auto&& read) {
        const Value* list = equipment->Find(key);
        if (!list || !list->IsList()) return;
        for (const Value& item : list->List())
            if (item.IsMap()) Guarded("an opponent's equipment", [&] { read(item); });
    };
    Map<std::string, Ptr<BeltItem_R39>> belts; // by superstar
    Map<std::string, List<Ptr<RuneItem_R39>>> runes;
    each("belts", [&](const Value& item) {
        const auto belt = New<BeltItem_R39>(item);
        belts.Set(belt->WresterID, belt);
    });
    for (const char* kind : {"runes", "skill_runes"})
        each(kind, [&](const Value& item) {
            const auto rune = New<RuneItem_R39>(item);
            runes.Make(rune->beltID).Add(rune);
        });

    for (const Ptr<LKOpponentWrestlerData>& superstar : opponent.wrestlerData) {
        const Ptr<BeltItem_R39> belt = superstar ? belts.Get(superstar->ID) : nullptr;
        if (!belt) continue;
        superstar->beltItemOpponent = New<BeltItemOpponent>(belt);
        if (belt->beltBonus) superstar->SaveEffectData(belt->beltBonus->ID, EffectSource::BeltBonus);
        for (const auto& [set, count] : belt->RuneSets) superstar->SaveEffectData(Format("{0}:{1}", set->ID, count), EffectSource::RuneSet);
        for (const Ptr<RuneItem_R39>& rune : runes.Get(belt->ID)) {
            if (!rune->data) continue;
            superstar->beltItemOpponent->SetBuffRuneOpponent(rune);
            if (rune->Type == RuneType::Skill) {
                superstar->SaveEffectData(rune->data->ID, EffectSource::SkillRune);
                continue;
            }
            if (const Ptr<BuffRuneEffectData> effect = rune->data->PrimaryEffect())
                superstar->SaveEffectData(
                    Format("{0}:{1}:{2}", effect->ID, rune->data->StarLvl(), rune->Level), EffectSource::BuffRunePrimary);
            for (const SecondEffectData& effect : rune->data->SecondEffects())
                superstar->SaveEffectData(Format("{0}:{1}", effect.ID, effect.Value), EffectSource::BuffRuneSecondary);
        }
    }
}
