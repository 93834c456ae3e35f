/*
 * Turns trainers, boosts, links, class advantages, belts and runes into buffs, decides whether a
 * buff counts for a query and how strongly, and writes the texts players read. Each constructor
 * first sets the meaning, then the target and strength, and fills the texts late, since every step
 * reads what the earlier ones set. The sums of the boost rules then ask IsActiveFor and Strength.
 * A buff with a condition also depends on how often that condition was triggered, which changes
 * during a battle.
 */
#include "battle/rules/BuffData.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffEffects.h"
#include "battle/rules/EffectCondition_R41.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/LinkBonusController.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/RPS.h"
#include "battle/rules/TriggerScriptData.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/plates/RuneData.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/CurrencyData.h"
#include "superstars/model/WrestlerEffectDataHelper.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerBuffDescData.h"
#include "superstars/rows/TrainerData.h"
#include "ui/text/Fraction.h"
#include "ui/text/Percent.h"

// ---- Trainers, boosts, links and classes

void BuffData::SetMeaning(const BuffMeaning& meaning)
{
    // This overwrites the modifier and the move, so it has to run before SetTarget, which may put
    // a more exact one in their place.
    Effect = meaning.effect;
    Type = meaning.type;
    ParamType = meaning.paramType;
    ModGemType = meaning.modifier;
    Move = meaning.move;
    OnlyForGemCreatedBySnowfall = meaning.onlySnowfall;
    OnlyForGemCreatedBySmoke = meaning.onlySmoke;
}

// Tables put whatever a buff is for into one column.
void BuffData::SetTarget(std::string_view name)
{
    // The name is tried as a colour, a modifier and a move in that order, and the first match
    // wins. A name that fits none of them can only change buffTargetType.
    if (name == "None") return;
    if (name == "Allgemtypes") IsAllGemColor = true;
    else if (const std::optional<GemType> gem = ::Parse<GemType>(name)) Gem = *gem;
    else if (const std::optional<GemModifier> modifier = ::Parse<GemModifier>(name)) ModGemType = *modifier;
    else if (const std::optional<AbilityType> move = ::Parse<AbilityType>(name)) Move = *move;
    else buffTargetType = ::Parse(name, buffTargetType);
    // For this effect the colour also says which gems are created, so Effect must already be set
    // when the target is read.
    if (Effect == BuffEffectType::ChanceCreateGemColor) GemCreateType = Gem;
}

void BuffData::Register(std::string_view buffID, std::string_view strength, std::string_view target)
{
    SetMeaning(MeaningOf(buffID));
    SetTarget(target);
    TryParseNumber(strength, Value);
    // Tables hold whole percent while sums use fractions, so 20 becomes 0.2. ParamType comes from
    // SetMeaning, which is why that goes first.
    if (ParamType == BuffParamType::Percent) Value /= 100;
}

// durationLeftInBattle is copied from the member durationNumb, so durationNumb must be declared
// before it in the class: members are initialised in the order of declaration, not of this list.
BuffData::BuffData(const TrainerData& row)
    : BuffID(row.ID),
      Source(BuffSource::Trainer),
      affectClassGemType(row.classGemType()),
      moveType(row.moveType()),
      moveName(row.moveName()),
      numberTarget(row.numberTarget()),
      Value(row.param2()),
      Value3(row.param3()),
      durationType(row.durationType()),
      durationNumb(row.durationNumb()),
      mitigating(row.mitigating()),
      durationLeftInBattle(durationNumb),
      MinTalent(row.minTalentScore()),
      TrainerType(int(row.trainerType())),
      TrainerSupportType(int(row.TrainerSupportType()))
{
    // The effect decides how the first parameter is read: as offsets for the restricted random, as
    // the currency for the mentor's bonus, and otherwise as a target.
    SetMeaning(MeaningOf(row.BuffID()));
    if (Effect == BuffEffectType::ModifyRestrictedRandom) restrictedRandomOffsets = GetRestrictedRandomValues(row.param1());
    else if (Effect == BuffEffectType::MentorIncreaseCurrency) currencyType = row.param1();
    else SetTarget(row.param1());
    // The icon is the portrait of the group's default skin. If the group or its skin is not found,
    // IconName stays as it was.
    const Ptr<SSGroupData> giver = SSGroupDataManager::Instance().GetData(row.SSGroup());
    if (const Ptr<SkinVisualData> look = giver ? giver->DefaultSkinData() : nullptr)
        IconName = "UI/WrestlersPortrait/" + std::string(look->PortraitTexture());
    Describe(row.BuffID());
}

BuffData::BuffData(const BoostItem& boost, std::optional<float> value)
    : BuffID(boost.ID), Source(boost.SourceOverride.value_or(BuffSource::Boost))
{
    // A saved boost knows only its id.
    const BoostItem whole = boost.bData ? boost : BoostItem(BoostDataManager::Instance().GetData(boost.ID));
    // When the id is not in the table, the buff keeps just its id and source, and no meaning,
    // strength or text is set.
    if (!whole.bData) return;
    const BoostData& row = *whole.bData;
    Register(row.Buff, row.BoostResultValue1, row.BoostResultValue2);
    // Replaces the strength after Register has scaled it, so a percentage must be handed in as a
    // fraction, 0.2 and not 20.
    if (value) Value = *value;
    moveType = whole.moveType;
    moveName = whole.moveName;
    numberTarget = whole.numberTarget;
    durationType = whole.durationType;
    // A fresh buff starts with its whole duration left.
    durationLeftInBattle = durationNumb = whole.durationNumb;
    mitigating = whole.mitigating;
    isWarScoreBoost = whole.bonus_type == Boost_Bonus_Types::FFWarscoreIncreasePerc;
    IconName = boost.iconOvverride.empty() ? whole.logo : boost.iconOvverride;
    displayNameInBattle = row.Name;

    // A text given with the boost wins over the others and serves both sides; its placeholders are
    // still filled in. The war score text is taken as it is, and the table's text comes last.
    if (!boost.descriptionOverride.empty()) SetTexts(boost.descriptionOverride, boost.descriptionOverride);
    else if (isWarScoreBoost) Desc = DescColor = DescAI = row.GetBuffDescFFWarscore();
    else Describe(row.Buff);
}

BuffData::BuffData(const LinkBonusItem& link) : BuffID(link.link_ID), Source(BuffSource::Link), IconName(link.link_logo)
{
    // A link without its group keeps its id and logo but gets no effect.
    if (!link.group) return;
    Register(link.group->Buff(), link.group->LinkResultValue1(), link.group->LinkResultValue2());
    Describe(link.group->Buff());
}

// SetMeaning does not touch Value, so the strength set here survives it. Describe comes last, as
// the text quotes that strength.
BuffData::BuffData(const RPSData& advantage) : BuffID(advantage.ID), Source(BuffSource::RPS), Value(advantage.DamageBonusPercent / 100)
{
    constexpr std::string_view kBuffID = "RPS_Dmg_Perc";
    SetMeaning(MeaningOf(kBuffID));
    Describe(kBuffID);
}

Ptr<BuffData> BuffData::Clone() const
{
    auto copy = New<BuffData>(*this);
    // The condition counts its triggers, so the copy gets one of its own; a shared one would let a
    // trigger on either buff strengthen both.
    if (condition) copy->condition = New<EffectCondition_R41>(*condition);
    return copy;
}

// ---- Belts and runes

BuffData::BuffData(const Ptr<BuffRuneEffectData>& effect, float value)
{
    if (!effect) return;
    BuffID = effect->ID;
    IconName = effect->TextureFull;
    // Has to come before the description, which depends on the ParamType set in there.
    RegisterBuffData_BeltRuneR39(effect->TriggerScript, value, effect->Param2, effect->Param3, effect->Param4, 1, BuffSource::BuffRune);
    Desc = DescColor = DescAI = effect->GetDesc(value, ParamType == BuffParamType::Percent);
}

BuffData::BuffData(const Ptr<NonBuffRuneEffectData>& effect, int multiplier, std::string_view conditionID, std::string_view iconPath)
{
    if (!effect) return;
    BuffID = effect->ID;
    IconName = iconPath.empty() ? effect->Texture : iconPath;
    Desc = DescColor = DescAI = effect->GetDesc(multiplier);
    RegisterBuffData_BeltRuneR39(
        effect->TriggerScript, effect->Param1, effect->Param2, effect->Param3, effect->Param4, multiplier, BuffSource::NonBuffRune);
    // Has to follow the registration above, because the condition copies the buff's effect and
    // type.
    RegisterCondition_R41(*effect, conditionID);
}

void BuffData::RegisterBuffData_BeltRuneR39(
    std::string_view script, float p1, std::string_view p2, std::string_view p3, std::string_view p4, int multiplier, BuffSource source)
{
    // Set before the early return, so a rune whose script has no meaning here still shows where it
    // came from.
    Source = source;
    const BuffMeaning meaning = MeaningOfRuneScript(script);
    if (meaning.effect == BuffEffectType::None) return;
    SetMeaning(meaning);
    // The strength grows with the multiplier, so 0.05 three times is 0.15. The multiple entourage
    // effect is the exception and keeps its value as given.
    Value = Effect == BuffEffectType::MultiEntourageEquip ? p1 : p1 * float(multiplier);
    // Each parameter may name a different kind of target, so one buff can be bound to a colour and
    // a move at once. Two names of the same kind would leave the later one.
    for (std::string_view target : {p2, p3, p4}) SetTarget(target);
    if (Effect == BuffEffectType::ChanceCreateGemColor) TryParseNumber(p3, Value2); // so many gems
}

// The values of a conditional effect are its strength, its target, its turns and its increase.
void BuffData::RegisterCondition_R41(const NonBuffRuneEffectData& effect, std::string_view id)
{
    // Without an id or a condition type the buff stays unconditional, and IsInForce then looks at
    // its duration alone.
    if (id.empty() || effect.condition == EffectConditionType::None) return;
    condition = New<EffectCondition_R41>();
    condition->Id = id;
    condition->type = effect.condition;
    condition->values = effect.conditionVars;
    condition->effect = Effect;
    condition->buffType = Type;
    if (Effect == BuffEffectType::ChanceCreateGemColor) return; // happens once, and counts gems there
    // The turns stand in the same parameter that holds the gem count of ChanceCreateGemColor,
    // hence the return above.
    TryParseNumber(effect.Param3, condition->turns);
    TryParseNumber(effect.Param4, condition->increase);
}

Ptr<BuffData> BuffData::Parse(const WrestlerEffectDataHelper& effect)
{
    // The source says which table the id belongs to. An unknown id or a source not listed gives
    // null, so callers must check the result.
    switch (effect.source) {
    case EffectSource::BuffRunePrimary:
    case EffectSource::BuffRuneSecondary: {
        const Ptr<BuffRuneEffectData> row = BuffRuneEffectDataManager_R39::Instance().GetData(effect.effectID);
        return row ? New<BuffData>(row, row->GetCurrentEffectValue(effect)) : nullptr;
    }
    case EffectSource::BeltBonus: {
        const Ptr<BeltBonusData> bonus = BeltBonusDataManager_R39::Instance().GetData(effect.effectID);
        return bonus ? bonus->GetBuffDataOfBeltBonus() : nullptr;
    }
    case EffectSource::RuneSet: {
        const Ptr<RuneSetData> set = RuneSetDataManager_R39::Instance().GetData(effect.effectID);
        // The multiplier has to be whole, and halves go to the even neighbour: 2.5 counts as 2 and
        // 3.5 as 4.
        return set ? set->GetBuffData(ToInt(RoundHalfEven(effect.value))) : nullptr;
    }
    default: return nullptr;
    }
}

BuffList BuffData::ParseList(const WrestlerEffectDataHelper& skillRune)
{
    // A skill rune can carry several buffs, hence a list; an unknown rune gives an empty one.
    const Ptr<RuneData> rune = RuneDataManager_R39::Instance().GetData(skillRune.effectID);
    return rune ? rune->GetBuffDatas(1, RuneType::Skill, {}) : BuffList();
}

// ---- Whether it counts

// The colour that a buff of this effect is compared with; Rainbow where colours play no part.
static GemType ColorAsked(const BoostQuery& query)
{
    // Effects of moves go by the move's colour and use the gem's only when the move has none. The
    // others go by the gem alone.
    switch (query.effect) {
    case BuffEffectType::Health: return GemType::Rainbow;
    case BuffEffectType::MoveEffectImprove:
    case BuffEffectType::MoveHealImprove:
    case BuffEffectType::MoveStealImprove:
    case BuffEffectType::MoveBleedImprove:
    case BuffEffectType::MoveSubmissionDamage:
    case BuffEffectType::MoveSubmissionTurn:
    case BuffEffectType::MoveCostReduce: return query.moveColor != GemType::None ? query.moveColor : query.gem;
    default: return query.gem;
    }
}

// A duration of zero or less means no limit in turns. With 3 turns, the buff ends once none are
// left. A condition must be triggered as well, whatever the duration says.
bool BuffData::IsInForce() const { return (durationNumb <= 0 || durationLeftInBattle > 0) && (!condition || condition->IsTriggered()); }

// As the table wrote it: the float nearest to 0.2 is a little more, which would lift 120 to 121 when rounding up.
double BuffData::Strength() const
{
    // The first trigger gives the plain strength and each later one adds the increase: 0.1 with an
    // increase of 0.05, triggered three times, has two repeats and makes 0.2.
    const int repeats = condition ? std::max(0, condition->timesTriggered - 1) : 0;
    const double added = repeats > 0 ? repeats * double(condition->increase) : 0;
    return RoundHalfAway(double(Value) + added, 6);
}

// Rounding to six places first keeps tiny calculation errors from costing a whole point:
// 120.0000001 stays 120, while 120.01 becomes 121.
int RoundUpBoosted(double value) { return ToInt(std::ceil(RoundHalfAway(value, 6))); }

bool BuffData::IsActiveFor(const BoostQuery& query) const
{
    // All tests must pass for the buff to count. Whether it is a buff or a debuff is not tested
    // here, so callers that care have to compare Type themselves.
    if (Effect == BuffEffectType::None || Effect != query.effect || !IsInForce()) return false; // None: a value that no buff may change
    if (Source == BuffSource::RPS) return false; // only listed: callers hand over the advantage against the one foe they mean
    // A buff with no colour or with Rainbow fits any gem; otherwise its colour must overlap the
    // one the effect is compared with.
    if (Gem != GemType::None && Gem != GemType::Rainbow && !Overlap(Gem, ColorAsked(query))) return false;
    if (Move != AbilityType::None && !Overlap(Move, query.moveType)) return false;
    if (!IsMatchedGemModCondition(query.modifier, ModGemType)) return false;
    if ((OnlyForGemCreatedBySnowfall && !query.snowfall) || (OnlyForGemCreatedBySmoke && !query.smoke)) return false;
    // Support trainers of this kind count only for abilities that come from a script, so a query
    // without one never gets their buffs. The query says whether the script's first or second
    // effect is meant.
    if (TrainerSupportType != int(TrainerData::SupportType::Scg)) return true;
    return query.script && (query.secondary ? query.script->isSCG2ndEffect() : query.script->IsSCGAbilityScript());
}

// ---- As players see it

static std::string ShownNumber(float value, bool isPercent) { return Fraction(RoundHalfAway(double(value) * (isPercent ? 100 : 1), 2)); }

std::string BuffData::FillIn(std::string text, bool colored) const
{
    // The value is made only if the text has the placeholder, which saves the name and currency
    // lookups for texts that do without them.
    auto fill = [&](std::string_view token, const auto& makeValue) {
        if (text.find(token) != text.npos) text = ReplaceAll(text, token, makeValue());
    };
    // A percentage of 0.2 is shown as 20 without a sign, so the text itself has to supply one.
    // Only these strengths are coloured, not turns or counts.
    auto number = [&](float value) {
        const std::string shown = ShownNumber(value, ParamType == BuffParamType::Percent);
        return colored ? "<color=@mint>" + shown + "</color>" : shown;
    };
    fill("<val>", [&] { return number(Value); });
    fill("<val3>", [&] { return number(Value3); });
    fill("<dn>", [&] { return NumberText(durationNumb); });
    fill("<nt>", [&] { return NumberText(numberTarget); });
    fill("<gem>", [&] {
        // A modifier is named in preference to the colour when the buff has both.
        if (ModGemType != GemModifier::None) return GetModGemName(ModGemType);
        return Gem != GemType::None && Gem != GemType::Rainbow ? GetGemName(Gem) : ZQXLocalization::Get("!!BUFF_ANY_GEM");
    });
    fill("<currency>", [&] {
        const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(currencyType);
        // If the currency is not in the table, its id is shown instead.
        return currency ? currency->CurrencyName() : currencyType;
    });
    return Effect == BuffEffectType::ReduceModifiedGemStrength ? UpdateDescForModGemReudceStrengthBuff(text, durationNumb) : text;
}

void BuffData::SetTexts(const std::string& own, const std::string& opponent)
{
    // Kept with its placeholders, so that the text can be filled in again later. Only the side's
    // own wording is kept, not the opponent's.
    originalTrainerBuffDesc = own;
    Desc = FillIn(own, false);
    DescColor = FillIn(own, true);
    DescAI = FillIn(opponent, false);
}

void BuffData::Describe(std::string_view buffID)
{
    const Ptr<TrainerBuffDescData> row = buffID.empty() ? nullptr : TrainerBuffDescDataManager::Instance().GetData(buffID);
    // Without a row the texts stay as they were.
    if (row) SetTexts(row->desc(), row->descAI());
}

void BuffData::GetBuffDescription(const EraAndStableData& group, std::string& own, std::string& opponent)
{
    // Builds a throwaway buff, so the group's text is filled in by the same steps as that of a
    // link in battle.
    BuffData buff;
    buff.Register(group.Buff(), group.LinkResultValue1(), group.LinkResultValue2());
    buff.Describe(group.Buff());
    own = buff.Desc;
    opponent = buff.DescAI;
}

void BuffData::GetBuffDescription(const BoostData& boost, std::string& own, std::string& opponent)
{
    const BuffData buff{BoostItem(New<BoostData>(boost))};
    own = buff.Desc;
    opponent = buff.DescAI;
}

float BuffData::GetTruncatedNumber(float value) { return value - std::fmod(value, 0.01f); }

bool BuffData::ShouldAppendDescriptionForTooltip() const
{
    return Effect == BuffEffectType::GemDamage || Effect == BuffEffectType::Health || Effect == BuffEffectType::MoveEffectImprove;
}

std::string BuffData::UpdateDescForModGemReudceStrengthBuff(std::string_view text, int turns) const
{
    std::string result = ReplaceAll(text, "<CLASSNAME>", WrestlerItem::GetClassName(affectClassGemType));
    result = ReplaceAll(result, "<MODGEM>", GetModGemName(ModGemType));
    // Value3 is shown as a percentage whatever ParamType says, and the sign is added here: 0.25
    // gives 25 and the sign.
    result = ReplaceAll(result, "<val2>", ShownNumber(Value3, true) + PercentSign());
    // A negative count of turns is shown as 0.
    return ReplaceAll(result, "<val1>", NumberText(std::max(turns, 0)));
}

std::string BuffData::GetEntourageBonusAnalytic_R49(std::string_view currencyTarget) const
{
    std::string text = Type == BuffType::Buff ? "|plus_" : "|minus_";
    // Writes the strength as stored, so a percentage appears as a fraction here, unlike in the
    // texts for players.
    text += (ParamType == BuffParamType::Percent ? "perc_" : "abs_") + NumberText(Value) + "_" + NameOf(Effect);
    return Effect == BuffEffectType::MentorIncreaseCurrency ? text + "_" + std::string(currencyTarget) : text;
}

bool BuffData::ShouldShowBoostIconBattle_R41() const
{
    // The icon is for rune debuffs that lower damage by a percentage and can run out; one without
    // a condition, or with a permanent one, has no turns to show.
    const bool isAboutDamage = Effect == BuffEffectType::GemDamage || Effect == BuffEffectType::MoveEffectImprove;
    return isAboutDamage && Source == BuffSource::NonBuffRune && Type == BuffType::Debuff && ParamType == BuffParamType::Percent &&
           condition && !condition->IsPermanent();
}

int BuffData::GetCurrentTurnLeft_R41(PlayerType side) const
{
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
    // The turns are read from the effect triggered on that combatant, found by the condition's id,
    // not from this buff's own condition. If there is no condition, no combatant or no such
    // effect, the answer is -1.
    const Ptr<EffectCondition_R41> triggered = condition && combatant ? combatant->FindTriggeredEffect(condition->Id) : nullptr;
    return triggered ? triggered->currentTurn : -1;
}

std::string BuffData::BoostIconTitleBattle_R41() { return ZQXLocalization::Get("!!R41_BATTLE_MESSAGE_DIZZY_TRIGGER"); }
