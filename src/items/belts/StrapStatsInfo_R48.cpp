#include "items/belts/StrapStatsInfo_R48.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/BuffData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneSetData.h"
#include "ui/TemplateParts.h"

DESCRIBE(StrapStatsItem_R48)
{
    TEMPLATE("Prefabs/Belts/Stat");
    FIELDS(label, percentValue, absoluteValue, greenColor, greyColor)
}
DESCRIBE(StrapStatsInfo_R48)
{
    FIELDS(redGemDmgStats, greenGemDmgStats, purpleGemDmgStats, blueGemDmgStats, yellowGemDmgStats, attackGemDmgStats, lootGemDmgStats)
    FIELDS(redMoveDmgStats, greenMoveDmgStats, purpleMoveDmgStats, blueMoveDmgStats, yellowMoveDmgStats, blackMoveDmgStats)
    FIELDS(gemDefenseStats, moveDefenseStats, gemCritRateStats, moveCritRateStats, gemCritDmgStats, moveCritDmgStats, gemDodgeRateStats,
        moveDodgeRateStats, hpStats)
}
DESCRIBE(StrapBonusItem_R48)
{
    TEMPLATE("Prefabs/Belts/Bonus");
    OPTIONAL_FIELDS(icon, textEffect)
}
DESCRIBE(StrapAndSetBonus_R48) { FIELDS(itemTemplate, parent) }

// ---- The sums

void StrapStatsItem_R48::SetStatsValue(float percent, float flat)
{
    const auto show = [this](const Ref<Text>& text, float value, BuffParamType type) {
        Write(text, BuffRuneEffectData::ParseEffectValueToStr(value, type, /*withPlus=*/true, /*withPercent=*/true));
        text->SetColor(value > 0 ? greenColor : greyColor);
    };
    show(percentValue, percent, BuffParamType::Percent);
    show(absoluteValue, flat, BuffParamType::Absolute);
}

static float ValueIf(bool matches, const BuffData& buff) { return matches ? buff.Value : 0; }

float StrapStatsInfo_R48::GetGemDamagge(const BuffData& buff, GemType gem, BuffParamType param, BuffType type)
{
    return ValueIf(buff.Effect == BuffEffectType::GemDamage && buff.Gem == gem && buff.ParamType == param && buff.Type == type, buff);
}
float StrapStatsInfo_R48::GetMoveDamagge(const BuffData& buff, GemType gem, BuffParamType param, BuffType type)
{
    return ValueIf(
        buff.Effect == BuffEffectType::MoveEffectImprove && buff.Gem == gem && buff.ParamType == param && buff.Type == type, buff);
}
float StrapStatsInfo_R48::GetGemDefense(const BuffData& buff, BuffParamType param)
{
    return ValueIf(buff.Effect == BuffEffectType::GemDamage && buff.ParamType == param && buff.Type == BuffType::Debuff, buff);
}
float StrapStatsInfo_R48::GetMoveDefense(const BuffData& buff, BuffParamType param)
{
    return ValueIf(buff.Effect == BuffEffectType::MoveEffectImprove && buff.ParamType == param && buff.Type == BuffType::Debuff, buff);
}

namespace {

using Stats = StrapStatsInfo_R48;
enum class Counts { GemDamage, MoveDamage, GemDefense, MoveDefense, OfGems, OfMoves, Health };

struct Line {
    Ref<StrapStatsItem_R48> Stats::* item;
    const char* name;
    Counts counts;
    GemType gem = GemType::None;                  // of damage
    BuffEffectType effect = BuffEffectType::None; // of what is always a share
};

constexpr Line kLines[] = {
    {&Stats::redGemDmgStats, "!!STRAP_GEM_RED", Counts::GemDamage, GemType::Red},
    {&Stats::greenGemDmgStats, "!!STRAP_GEM_GREEN", Counts::GemDamage, GemType::Green},
    {&Stats::purpleGemDmgStats, "!!STRAP_GEM_PURPLE", Counts::GemDamage, GemType::Purple},
    {&Stats::blueGemDmgStats, "!!STRAP_GEM_BLUE", Counts::GemDamage, GemType::Blue},
    {&Stats::yellowGemDmgStats, "!!STRAP_GEM_YELLOW", Counts::GemDamage, GemType::Yellow},
    {&Stats::attackGemDmgStats, "!!STRAP_GEM_BLACK", Counts::GemDamage, GemType::Black},
    {&Stats::lootGemDmgStats, "!!STRAP_GEM_LOOT", Counts::GemDamage, GemType::Loot},
    {&Stats::redMoveDmgStats, "!!STRAP_MOVE_RED", Counts::MoveDamage, GemType::Red},
    {&Stats::greenMoveDmgStats, "!!STRAP_MOVE_GREEN", Counts::MoveDamage, GemType::Green},
    {&Stats::purpleMoveDmgStats, "!!STRAP_MOVE_PURPLE", Counts::MoveDamage, GemType::Purple},
    {&Stats::blueMoveDmgStats, "!!STRAP_MOVE_BLUE", Counts::MoveDamage, GemType::Blue},
    {&Stats::yellowMoveDmgStats, "!!STRAP_MOVE_YELLOW", Counts::MoveDamage, GemType::Yellow},
    {&Stats::blackMoveDmgStats, "!!STRAP_MOVE_BLACK", Counts::MoveDamage, GemType::Black},
    {&Stats::gemDefenseStats, "!!STRAP_GEM_DEFENCE", Counts::GemDefense},
    {&Stats::moveDefenseStats, "!!STRAP_MOVE_DEFENCE", Counts::MoveDefense},
    {&Stats::gemCritRateStats, "!!STRAP_GEM_LUCK", Counts::OfGems, GemType::None, BuffEffectType::CritChance},
    {&Stats::moveCritRateStats, "!!STRAP_MOVE_LUCK", Counts::OfMoves, GemType::None, BuffEffectType::CritChance},
    {&Stats::gemCritDmgStats, "!!STRAP_GEM_LUCKY_HIT", Counts::OfGems, GemType::None, BuffEffectType::CritDamage},
    {&Stats::moveCritDmgStats, "!!STRAP_MOVE_LUCKY_HIT", Counts::OfMoves, GemType::None, BuffEffectType::CritDamage},
    {&Stats::gemDodgeRateStats, "!!STRAP_GEM_DODGE", Counts::OfGems, GemType::None, BuffEffectType::DodgeChance},
    {&Stats::moveDodgeRateStats, "!!STRAP_MOVE_DODGE", Counts::OfMoves, GemType::None, BuffEffectType::DodgeChance},
    {&Stats::hpStats, "!!STRAP_HEALTH", Counts::Health},
};

// Gems and moves of all colours count for each of the six, not for loot.
float ValueOf(const Line& line, const BuffData& buff, BuffParamType param)
{
    const bool isPercent = param == BuffParamType::Percent, isLoot = line.gem == GemType::Loot;
    const GemType all = GemType::Rainbow;
    switch (line.counts) {
    case Counts::GemDamage:
        return Stats::GetGemDamagge(buff, line.gem, param, BuffType::Buff) +
               (isLoot ? 0 : Stats::GetGemDamagge(buff, all, param, BuffType::Buff));
    case Counts::MoveDamage:
        return Stats::GetMoveDamagge(buff, line.gem, param, BuffType::Buff) + Stats::GetMoveDamagge(buff, all, param, BuffType::Buff);
    case Counts::GemDefense: return Stats::GetGemDefense(buff, param);
    case Counts::MoveDefense: return Stats::GetMoveDefense(buff, param);
    case Counts::OfGems: return ValueIf(isPercent && buff.Effect == line.effect && buff.buffTargetType == BuffTargetType::Gem, buff);
    case Counts::OfMoves: return ValueIf(isPercent && buff.Effect == line.effect && buff.buffTargetType == BuffTargetType::Move, buff);
    case Counts::Health:
        return ValueIf(buff.Effect == BuffEffectType::Health && isPercent == (buff.ParamType != BuffParamType::Absolute), buff);
    }
    return 0;
}

float SumOf(const Line& line, const BuffList& buffs, BuffParamType param)
{
    float sum = 0;
    for (const Ptr<BuffData>& buff : buffs) sum += ValueOf(line, *buff, param);
    return sum;
}

void AddLine(std::string& text, const std::string& line)
{
    if (!text.empty()) text += "\n";
    text += line;
}

} // namespace

void StrapStatsInfo_R48::Populate(const BeltItem_R39& belt)
{
    UpdateStatsValue(belt.GetBuffData(/*includeRuneSet=*/true, /*includeRune=*/true));
}

void StrapStatsInfo_R48::UpdateStatsValue(const BuffList& buffs)
{
    for (const Line& line : kLines) {
        const Ref<StrapStatsItem_R48>& item = this->*line.item;
        Write(item->label, ZQXLocalization::Get(line.name));
        item->SetStatsValue(SumOf(line, buffs, BuffParamType::Percent), SumOf(line, buffs, BuffParamType::Absolute));
    }
}

// ---- The bonuses

void StrapBonusItem_R48::Populate(const Ptr<NonBuffRuneEffectData>& effect)
{
    Switch(Ref(this), bool(effect));
    if (!effect) return;
    if (icon) ZQXResourceManager::LoadOnDemandLooseTextureToImage(effect->Texture, icon);
    Write(textEffect, ZQXLocalization::Get(effect->GetDesc(1)));
}

// The server may count a set more often than the belt has places.
List<Ptr<NonBuffRuneEffectData>> StrapAndSetBonus_R48::EffectsOf(const BeltItem_R39& belt)
{
    List<Ptr<NonBuffRuneEffectData>> effects;
    if (belt.beltBonus) effects.Add(belt.beltBonus->EffectData());
    for (const auto& [set, count] : belt.RuneSets)
        for (int i = 0; set && i < std::min(count, belt.Slots.Count()); ++i) effects.Add(set->RuneSetEffectData());
    return effects;
}

void StrapAndSetBonus_R48::Populate(const BeltItem_R39& belt)
{
    const List<Ptr<NonBuffRuneEffectData>> effects = EffectsOf(belt);
    Switch(Ref(this), !effects.empty());
    while (listBonusItem.size() < effects.size()) listBonusItem.Add(Instantiate(itemTemplate, parent)->GetComponent<StrapBonusItem_R48>());
    for (size_t i = 0; i < listBonusItem.size(); ++i) listBonusItem[i]->Populate(i < effects.size() ? effects[i] : nullptr);
}

// ---- In words

// Where all colours have the same, one line says so.
std::string StrapStatsInfo_R48::DescribeStats(const BeltItem_R39& belt)
{
    constexpr size_t kColors = 6; // the lines of red begin them
    const BuffList buffs = belt.GetBuffData(/*includeRuneSet=*/true, /*includeRune=*/true);
    const auto sumsOf = [&](const Line& line) {
        std::string sums;
        for (const BuffParamType type : {BuffParamType::Absolute, BuffParamType::Percent})
            if (const float sum = SumOf(line, buffs, type); sum != 0)
                sums += " " + BuffRuneEffectData::ParseEffectValueToStr(sum, type, /*withPlus=*/true, /*withPercent=*/true);
        return sums;
    };
    std::string text;
    for (size_t i = 0; i < std::size(kLines);) {
        const Line& line = kLines[i];
        const std::string sums = sumsOf(line);
        const bool isForAll =
            line.gem == GemType::Red && std::all_of(&line, &line + kColors, [&](const Line& one) { return sumsOf(one) == sums; });
        const char* all = line.counts == Counts::GemDamage ? "!!STRAP_GEM_ALL" : "!!STRAP_MOVE_ALL";
        if (!sums.empty()) AddLine(text, ZQXLocalization::Get(isForAll ? all : line.name) + sums);
        i += isForAll ? kColors : 1;
    }
    return text;
}
