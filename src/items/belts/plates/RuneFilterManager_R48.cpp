#include "items/belts/plates/RuneFilterManager_R48.h"

#include "battle/rules/BuffData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneItem_R39.h"

RuneFilterManager_R48::RuneFilterManager_R48() : beltRuneManager(BeltRuneManager_R39::GetBeltRuneManager()) {}

void RuneFilterManager_R48::Choose(int& chosen, int bit, bool state)
{
    chosen = state ? chosen | bit : chosen & ~bit;
    SearchBuffRunes();
}

void RuneFilterManager_R48::SelectRarityStat(RuneRarity rarity)
{
    if (!selectedRarityList.Remove(rarity)) selectedRarityList.Add(rarity);
    SearchBuffRunes();
}

void RuneFilterManager_R48::SelectTierStat(int tier)
{
    if (!selectedStarList.Remove(tier)) selectedStarList.Add(tier);
    SearchBuffRunes();
}

void RuneFilterManager_R48::ClearAll()
{
    selectedOffenseGemColors = selectedOffenseMoveColors = selectedDefenseStats = selectedSpecialEffects = selectedBoostType = 0;
    selectedRarityList = {};
    selectedStarList = {};
    allFilterResult = canSellFilterResult = {};
}

template <class T>
static auto Collect(const Map<std::string, Ptr<RuneItem_R39>>& runes, T part)
{
    List<decltype(part(*runes.begin()))> all;
    all.reserve(runes.size());
    for (const auto& entry : runes) all.Add(part(entry));
    return all;
}
static std::string IdOf(const Map<std::string, Ptr<RuneItem_R39>>::Entry& entry) { return entry.key; }
static Ptr<RuneItem_R39> RuneOf(const Map<std::string, Ptr<RuneItem_R39>>::Entry& entry) { return entry.value; }

List<std::string> RuneFilterManager_R48::GetAllRuneIDListResult() const { return Collect(allFilterResult, IdOf); }
List<std::string> RuneFilterManager_R48::GetCanSellRuneIDListResult() const { return Collect(canSellFilterResult, IdOf); }
List<Ptr<RuneItem_R39>> RuneFilterManager_R48::GetAllRuneListResult() const { return Collect(allFilterResult, RuneOf); }
List<Ptr<RuneItem_R39>> RuneFilterManager_R48::GetCanSellRuneListResult() const { return Collect(canSellFilterResult, RuneOf); }

bool RuneFilterManager_R48::IsEmpty() const
{
    return (selectedOffenseGemColors | selectedOffenseMoveColors | selectedDefenseStats | selectedSpecialEffects | selectedBoostType) ==
               0 &&
           selectedRarityList.empty() && selectedStarList.empty();
}

void RuneFilterManager_R48::SearchBuffRunes()
{
    allFilterResult = canSellFilterResult = {};
    if (IsEmpty()) return;
    for (const auto& [id, rune] : beltRuneManager->runeDict) {
        if (rune->Type != RuneType::Buff || !rune->data || !Matches(*rune)) continue;
        allFilterResult.Set(id, rune);
        if (rune->IsCanSell()) canSellFilterResult.Set(id, rune);
    }
}

// Adds what one effect offers. Which strengths it has does not matter.
void RuneFilterManager_R48::Count(const BuffRuneEffectData& effect, Offer& offer) const
{
    const BuffData& buff = *effect.Sample();
    const bool isAsked = selectedBoostType == 0 || selectedBoostType == int(buff.ParamType);
    const bool ofGems = buff.buffTargetType != BuffTargetType::Move, ofMoves = buff.buffTargetType != BuffTargetType::Gem;
    offer.hasBoost |= (int(buff.ParamType) & selectedBoostType) != 0;
    if (buff.Type == BuffType::Buff && isAsked) {
        if (ofGems) offer.gems |= GetGemValue(buff.Gem);
        if (ofMoves) offer.moves |= GetGemValue(buff.Gem);
    } else if (buff.Type == BuffType::Debuff && ofGems != ofMoves) {
        if (isAsked) offer.defense |= int(ofGems ? DefenseStatType::DefenseGem : DefenseStatType::DefenseMove);
        if (buff.Effect == BuffEffectType::DodgeChance)
            offer.defense |= int(ofGems ? DefenseStatType::DodgeGem : DefenseStatType::DodgeMove);
    }
    if (buff.Effect == BuffEffectType::CritChance) offer.special |= int(ofMoves ? SpecialStatType::CritMoves : SpecialStatType::CritGems);
    if (buff.Effect == BuffEffectType::CritDamage)
        offer.special |= int(ofMoves ? SpecialStatType::CritDMGMoves : SpecialStatType::CritDMGGems);
    if (buff.Effect == BuffEffectType::Health && isAsked) offer.special |= int(SpecialStatType::HPIncrease);
}

bool RuneFilterManager_R48::Matches(const RuneItem_R39& rune) const
{
    if (!selectedRarityList.empty() && !selectedRarityList.Contains(rune.data->Rarity())) return false;
    if (!selectedStarList.empty() && !selectedStarList.Contains(rune.data->StarLvl())) return false;
    Offer offer;
    if (const Ptr<BuffRuneEffectData> effect = rune.data->PrimaryEffect()) {
        Count(*effect, offer);
        for (const SecondEffectData& extra : rune.data->SecondEffects())
            if (const Ptr<BuffRuneEffectData> row = extra.EffectData()) Count(*row, offer);
    }
    // Together with a colour or a defence, the kind of boost is asked of that very effect.
    const bool isBoostAlone = (selectedOffenseGemColors | selectedOffenseMoveColors | selectedDefenseStats) == 0;
    if (isBoostAlone && selectedBoostType != 0 && !offer.hasBoost) return false;
    const auto offersAll = [](int chosen, int offered) { return (chosen & ~offered) == 0; };
    return offersAll(selectedOffenseGemColors, offer.gems) && offersAll(selectedOffenseMoveColors, offer.moves) &&
           offersAll(selectedDefenseStats, offer.defense) && offersAll(selectedSpecialEffects, offer.special);
}
