#include "items/belts/StrapStatsInfo_R48.h"

#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Math.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/RuneEffectData.h"
#include "items/belts/RuneItem_R39.h"
#include "items/belts/RuneSetData.h"

namespace {

// Which buffs a line sums up.
enum class Counts {
    Colour,  // that strengthen a colour, or all of them
    Loot,    // that strengthen loot alone
    Defence, // that weaken the foe's
    Gems,    // of gems, in percent whatever they say
    Moves,   // of moves, likewise
    All,
};

struct Line {
    const char* name;
    BuffEffectType effect;
    Counts counts;
    GemType gem = GemType::None;
};

constexpr Line kLines[] = {
    {"!!STRAP_GEM_RED", BuffEffectType::GemDamage, Counts::Colour, GemType::Red},
    {"!!STRAP_GEM_GREEN", BuffEffectType::GemDamage, Counts::Colour, GemType::Green},
    {"!!STRAP_GEM_PURPLE", BuffEffectType::GemDamage, Counts::Colour, GemType::Purple},
    {"!!STRAP_GEM_BLUE", BuffEffectType::GemDamage, Counts::Colour, GemType::Blue},
    {"!!STRAP_GEM_YELLOW", BuffEffectType::GemDamage, Counts::Colour, GemType::Yellow},
    {"!!STRAP_GEM_BLACK", BuffEffectType::GemDamage, Counts::Colour, GemType::Black},
    {"!!STRAP_GEM_LOOT", BuffEffectType::GemDamage, Counts::Loot, GemType::Loot},
    {"!!STRAP_MOVE_RED", BuffEffectType::MoveEffectImprove, Counts::Colour, GemType::Red},
    {"!!STRAP_MOVE_GREEN", BuffEffectType::MoveEffectImprove, Counts::Colour, GemType::Green},
    {"!!STRAP_MOVE_PURPLE", BuffEffectType::MoveEffectImprove, Counts::Colour, GemType::Purple},
    {"!!STRAP_MOVE_BLUE", BuffEffectType::MoveEffectImprove, Counts::Colour, GemType::Blue},
    {"!!STRAP_MOVE_YELLOW", BuffEffectType::MoveEffectImprove, Counts::Colour, GemType::Yellow},
    {"!!STRAP_MOVE_BLACK", BuffEffectType::MoveEffectImprove, Counts::Colour, GemType::Black},
    {"!!STRAP_GEM_DEFENCE", BuffEffectType::GemDamage, Counts::Defence},
    {"!!STRAP_MOVE_DEFENCE", BuffEffectType::MoveEffectImprove, Counts::Defence},
    {"!!STRAP_GEM_LUCK", BuffEffectType::CritChance, Counts::Gems},
    {"!!STRAP_MOVE_LUCK", BuffEffectType::CritChance, Counts::Moves},
    {"!!STRAP_GEM_LUCKY_HIT", BuffEffectType::CritDamage, Counts::Gems},
    {"!!STRAP_MOVE_LUCKY_HIT", BuffEffectType::CritDamage, Counts::Moves},
    {"!!STRAP_GEM_DODGE", BuffEffectType::DodgeChance, Counts::Gems},
    {"!!STRAP_MOVE_DODGE", BuffEffectType::DodgeChance, Counts::Moves},
    {"!!STRAP_HEALTH", BuffEffectType::Health, Counts::All},
};

bool Applies(const Line& line, const BuffData& buff)
{
    if (buff.Effect != line.effect) return false;
    switch (line.counts) {
    case Counts::Colour: return buff.Type == BuffType::Buff && (buff.Gem == line.gem || buff.Gem == GemType::Rainbow);
    case Counts::Loot: return buff.Type == BuffType::Buff && buff.Gem == line.gem;
    case Counts::Defence: return buff.Type == BuffType::Debuff;
    case Counts::Gems: return buff.buffTargetType == BuffTargetType::Gem;
    case Counts::Moves: return buff.buffTargetType == BuffTargetType::Move;
    case Counts::All: return true;
    }
    return false;
}

bool IsPercent(const Line& line, const BuffData& buff)
{
    return line.counts == Counts::Gems || line.counts == Counts::Moves || buff.ParamType != BuffParamType::Absolute;
}

void AddLine(std::string& text, const std::string& line)
{
    if (!text.empty()) text += "\n";
    text += line;
}

} // namespace

std::string StrapStatsInfo_R48::DescribeStats(const BeltItem_R39& belt)
{
    const BuffList buffs = belt.GetBuffData(/*includeRuneSet=*/true, /*includeRune=*/true);
    std::string text;
    for (const Line& line : kLines) {
        float percent = 0, flat = 0;
        for (const Ptr<BuffData>& buff : buffs)
            if (Applies(line, *buff)) (IsPercent(line, *buff) ? percent : flat) += buff->Value;
        std::string sums;
        if (flat != 0) sums = Format(" +{0}", ToInt(RoundHalfEven(flat)));
        if (percent != 0) sums += Format(" +{0}%", ToInt(RoundHalfEven(percent * 100)));
        if (!sums.empty()) AddLine(text, ZQXLocalization::Get(line.name) + sums);
    }
    return text;
}

std::string StrapStatsInfo_R48::DescribeBonuses(const BeltItem_R39& belt)
{
    std::string text;
    const auto add = [&](const Ptr<NonBuffRuneEffectData>& effect) {
        if (effect) AddLine(text, ZQXLocalization::Get(effect->GetDesc(1)));
    };
    if (belt.beltBonus) add(belt.beltBonus->EffectData());
    for (const auto& [set, count] : belt.RuneSets)
        for (int i = 0; set && i < std::min(count, belt.Slots.Count()); ++i) add(set->RuneSetEffectData());
    return text;
}

std::string StrapStatsInfo_R48::DescribeAll(const BeltItem_R39& belt)
{
    std::string text;
    const auto addPart = [&](const char* title, const char* titleWithout, const List<std::string>& lines) {
        if (!text.empty()) text += "\n";
        AddLine(text, "<b>" + ZQXLocalization::Get(lines.empty() ? titleWithout : title) + "</b>");
        for (const std::string& line : lines) AddLine(text, line);
    };
    List<std::string> plates, medals;
    for (const Ptr<RuneItem_R39>& rune : belt.GetRuneItems()) {
        if (!rune->data) continue;
        for (const Ptr<BuffData>& buff : rune->data->GetBuffDatas(rune->Level, rune->Type, rune->ID))
            (rune->Type == RuneType::Skill ? medals : plates).Add(buff->Desc);
    }
    const std::string bonuses = DescribeBonuses(belt);
    addPart("!!R39_BELT_DEFAULT_NAME", "!!R39_BELT_STATS_NO_BELT_BONUSES_TITLE",
        bonuses.empty() ? List<std::string>() : List<std::string>({bonuses}));
    addPart("!!R39_BELT_STATS_RUNE_BONUSES_TITLE", "!!R39_BELT_STATS_NO_RUNE_BONUSES_TITLE", plates);
    addPart("!!R39_BELT_STATS_SKILL_RUNE_BONUSES_TITLE", "!!R39_BELT_STATS_NO_SKILL_RUNE_BONUSES_TITLE", medals);
    return text;
}
