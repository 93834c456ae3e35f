#include "items/belts/RuneFilterManager_R48.h"

#include "battle/rules/BuffData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/RuneEffectData.h"
#include "items/belts/RuneItem_R39.h"

void RuneFilterManager_R48::Select(Kind kind, int bit, bool state)
{
    int& chosen = m_selected[kind];
    if (kind == Boost) chosen = state ? bit : 0;
    else chosen = state ? chosen | bit : chosen & ~bit;
    SearchBuffRunes();
}

void RuneFilterManager_R48::ClearAll()
{
    for (int& chosen : m_selected) chosen = 0;
    allFilterResult = canSellFilterResult = {};
}

void RuneFilterManager_R48::SearchBuffRunes()
{
    allFilterResult = canSellFilterResult = {};
    if (std::ranges::all_of(m_selected, [](int chosen) { return chosen == 0; })) return;
    for (const auto& [id, rune] : BeltRuneManager_R39::GetBeltRuneManager()->runeDict) {
        if (rune->Type != RuneType::Buff || !rune->data || !Matches(*rune)) continue;
        allFilterResult.Add(rune);
        if (rune->IsCanSell()) canSellFilterResult.Add(rune);
    }
}

// Adds what one effect offers. Which strengths it has does not matter.
void RuneFilterManager_R48::Count(const BuffRuneEffectData& effect, int (&offered)[kKinds]) const
{
    const BuffData& buff = *effect.Sample();
    const bool isAsked = m_selected[Boost] == 0 || m_selected[Boost] == int(buff.ParamType);
    const bool ofGems = buff.buffTargetType != BuffTargetType::Move, ofMoves = buff.buffTargetType != BuffTargetType::Gem;
    const int color = buff.Gem == GemType::Rainbow ? RAINBOW_GEM_VALUE : int(buff.Gem);
    offered[Boost] |= int(buff.ParamType);
    if (buff.Type == BuffType::Buff && isAsked) {
        if (ofGems) offered[OffenseGem] |= color;
        if (ofMoves) offered[OffenseMove] |= color;
    } else if (buff.Type == BuffType::Debuff && ofGems != ofMoves) {
        if (isAsked) offered[Defense] |= ofGems ? DefenseGem : DefenseMove;
        if (buff.Effect == BuffEffectType::DodgeChance) offered[Defense] |= ofGems ? DodgeGem : DodgeMove;
    }
    if (buff.Effect == BuffEffectType::CritChance) offered[Special] |= ofMoves ? CritMoves : CritGems;
    if (buff.Effect == BuffEffectType::CritDamage) offered[Special] |= ofMoves ? CritDMGMoves : CritDMGGems;
    if (buff.Effect == BuffEffectType::Health && isAsked) offered[Special] |= HPIncrease;
}

bool RuneFilterManager_R48::Matches(const RuneItem_R39& rune) const
{
    int offered[kKinds] = {};
    if (const Ptr<BuffRuneEffectData> effect = rune.data->PrimaryEffect()) {
        Count(*effect, offered);
        for (const SecondEffectData& extra : rune.data->SecondEffects())
            if (const Ptr<BuffRuneEffectData> row = extra.EffectData()) Count(*row, offered);
    }
    const auto offersAll = [&](Kind kind) { return (m_selected[kind] & ~offered[kind]) == 0; };
    const auto isOneOf = [&](Kind kind, int place) { return m_selected[kind] == 0 || (m_selected[kind] >> place & 1) != 0; };
    // Together with a colour or a defence, the kind of boost is asked of that very effect.
    const bool isBoostAlone = m_selected[OffenseGem] == 0 && m_selected[OffenseMove] == 0 && m_selected[Defense] == 0;
    return (!isBoostAlone || offersAll(Boost)) && offersAll(OffenseGem) && offersAll(OffenseMove) && offersAll(Defense) &&
           offersAll(Special) && isOneOf(Rarity, int(rune.data->Rarity())) && isOneOf(Tier, rune.data->StarLvl());
}
