#include "battle/rules/BuffData.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffEffects.h"
#include "battle/rules/EffectCondition_R41.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/LinkBonusController.h"
#include "battle/rules/RPS.h"
#include "core/ZQXLocalization.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "superstars/EraAndStableData.h"
#include "superstars/SSGroupData.h"
#include "superstars/SkinVisualData.h"
#include "superstars/TrainerData.h"
#include "superstars/WrestlerItem.h"
#include <cmath>

// ---- From the tables

static void SetMeaning(BuffData& buff, std::string_view id)
{
    const BuffMeaning meaning = MeaningOf(id);
    buff.Effect = meaning.effect;
    buff.Type = meaning.type;
    buff.ParamType = meaning.paramType;
    if (meaning.modifier != GemModifier::None) buff.ModGemType = meaning.modifier;
    if (meaning.move != AbilityType::None) buff.Move = meaning.move;
}
// A gem type, else a modifier, else a kind of move.
static void SetTarget(BuffData& buff, std::string_view name)
{
    if (std::optional<GemType> gem = Parse<GemType>(name)) buff.Gem = *gem;
    else if (std::optional<GemModifier> modifier = Parse<GemModifier>(name)) buff.ModGemType = *modifier;
    else if (std::optional<AbilityType> move = Parse<AbilityType>(name)) buff.Move = *move;
}

static std::string Shown(const BuffData& buff, float value)
{
    return NumberText(float(RoundHalfAway(double(value) * (buff.ParamType == BuffParamType::Percent ? 100 : 1), 2)));
}
static std::string FillIn(const BuffData& buff, std::string text)
{
    const std::string gem = buff.ModGemType != GemModifier::None ? GetModGemName(buff.ModGemType)
                            : buff.Gem != GemType::None          ? GetGemName(buff.Gem)
                                                                 : ZQXLocalization::Get("!!GEM_ALL");
    for (const auto& [token, value] : {std::pair<std::string_view, std::string>{"<val>", Shown(buff, buff.Value)},
             {"<val3>", Shown(buff, buff.Value3)}, {"<gem>", gem}, {"<dn>", std::to_string(buff.durationNumb)},
             {"<nt>", std::to_string(buff.numberTarget)}})
        text = ReplaceAll(text, token, value);
    return text;
}
static void Describe(BuffData& buff, std::string_view id)
{
    const Ptr<TrainerBuffDescData> row = TrainerBuffDescDataManager::Instance().GetData(id);
    if (!row) return;
    buff.originalTrainerBuffDesc = row->desc();
    buff.Desc = buff.DescColor = FillIn(buff, buff.originalTrainerBuffDesc);
    buff.DescAI = FillIn(buff, row->descAI());
}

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
    SetMeaning(*this, row.BuffID());
    if (Effect == BuffEffectType::ModifyRestrictedRandom) restrictedRandomOffsets = GetRestrictedRandomValues(row.param1());
    else if (Effect == BuffEffectType::MentorIncreaseCurrency) currencyType = row.param1();
    else SetTarget(*this, row.param1());
    const Ptr<SSGroupData> giver = SSGroupDataManager::Instance().GetData(row.SSGroup());
    if (const Ptr<SkinVisualData> look = giver ? giver->DefaultSkinData() : nullptr) IconName = look->PortraitTexture();
    Describe(*this, row.BuffID());
}

BuffData::BuffData(const BoostItem& boost, std::optional<float> value)
    : BuffID(boost.ID),
      Source(boost.SourceOverride.value_or(BuffSource::Boost)),
      moveType(boost.moveType),
      moveName(boost.moveName),
      numberTarget(boost.numberTarget),
      durationType(boost.durationType),
      durationNumb(boost.durationNumb),
      mitigating(boost.mitigating),
      durationLeftInBattle(durationNumb),
      IconName(!boost.iconOvverride.empty() ? boost.iconOvverride : boost.logo)
{
    if (!boost.bData) return;
    SetMeaning(*this, boost.bData->Buff);
    SetTarget(*this, boost.bData->BoostResultValue1);
    TryParseNumber(boost.bData->BoostResultValue2, Value);
    if (value) Value = *value;
    if (!boost.descriptionOverride.empty()) Desc = DescColor = DescAI = FillIn(*this, boost.descriptionOverride);
    else if (boost.bonus_type == Boost_Bonus_Types::FFWarscoreIncreasePerc) Desc = DescColor = DescAI = boost.bData->GetBuffDescFFWarscore();
    else Describe(*this, boost.bData->Buff);
}

BuffData::BuffData(const LinkBonusItem& link) : Source(BuffSource::Link), IconName(link.link_logo)
{
    if (!link.group) return;
    BuffID = link.group->Buff();
    SetMeaning(*this, BuffID);
    SetTarget(*this, link.group->LinkResultValue1());
    TryParseNumber(link.group->LinkResultValue2(), Value);
    Describe(*this, BuffID);
}

BuffData::BuffData(const RPSData& advantage) : BuffID(advantage.ID), Source(BuffSource::RPS), Value(advantage.DamageBonusPercent / 100)
{
    SetMeaning(*this, "RPS_Dmg_Perc");
    Describe(*this, "RPS_Dmg_Perc");
}

// ---- Belts and runes

BuffData::BuffData(const Ptr<BuffRuneEffectData>&, float) { NOT_BUILT(); }
BuffData::BuffData(const Ptr<NonBuffRuneEffectData>&, float, std::string_view, std::string_view) { NOT_BUILT(); }

namespace {
struct RuneScript {
    std::string_view name;
    BuffEffectType effect;
    BuffParamType paramType;
};
constexpr RuneScript kRuneScripts[] = {
    {"ModifyColorGemDmgPct", BuffEffectType::GemDamage, BuffParamType::Percent},
    {"IncreaseHPFlat", BuffEffectType::Health, BuffParamType::Absolute},
    {"MultiEntourageEquip", BuffEffectType::MultiEntourageEquip, BuffParamType::Absolute},
    {"PctChanceToCreateGem", BuffEffectType::ChanceCreateGemColor, BuffParamType::Percent},
    {"ReduceTagCounter", BuffEffectType::TagCounterReduce, BuffParamType::Absolute},
    {"PctChanceForExtraTurn", BuffEffectType::ExtraTurn, BuffParamType::Percent},
};
}
void BuffData::RegisterBuffData_BeltRuneR39(
    std::string_view script, float p1, std::string_view p2, std::string_view p3, std::string_view p4, float multiplier, BuffSource source)
{
    Source = source;
    for (const RuneScript& known : kRuneScripts) {
        if (known.name != script) continue;
        Effect = known.effect;
        ParamType = known.paramType;
        Value = Effect == BuffEffectType::MultiEntourageEquip ? p1 : p1 * multiplier;
        for (std::string_view target : {p2, p3, p4}) SetTarget(*this, target);
    }
}
void BuffData::RegisterCondition_R41(const Ptr<NonBuffRuneEffectData>& effect, std::string_view id)
{
    if (id.empty() || !effect) return;
    condition = New<EffectCondition_R41>();
    condition->Id = id;
    NOT_BUILT(); // the row tells the rest
}

// ---- As players see it

float BuffData::GetTruncatedNumber(float value) { return value - std::fmod(value, 0.01f); }
bool BuffData::ShouldAppendDescriptionForTooltip() const
{
    return Effect == BuffEffectType::GemDamage || Effect == BuffEffectType::Health || Effect == BuffEffectType::MoveEffectImprove;
}
std::string BuffData::UpdateDescForModGemReudceStrengthBuff(std::string_view text, int turns) const
{
    std::string result(text);
    for (const auto& [token, value] : {std::pair<std::string_view, std::string>{"<CLASSNAME>", WrestlerItem::GetClassName(affectClassGemType)},
             {"<MODGEM>", GetModGemName(ModGemType)}, {"<val2>", NumberText(float(RoundHalfAway(double(Value3) * 100, 2))) + "%"},
             {"<val1>", std::to_string(std::max(turns, 0))}})
        result = ReplaceAll(result, token, value);
    return result;
}
std::string BuffData::GetEntourageBonusAnalytic_R49(std::string_view) const
{
    return std::string(Type == BuffType::Buff ? "|plus_" : "|minus_") + (ParamType == BuffParamType::Percent ? "perc_" : "abs_") +
           NumberText(Value) + "_" + NameOf(Effect);
}
bool BuffData::ShouldShowBoostIconBattle_R41() const
{
    return Source == BuffSource::NonBuffRune && Type == BuffType::Debuff && ParamType == BuffParamType::Percent &&
           (Effect == BuffEffectType::GemDamage || Effect == BuffEffectType::MoveEffectImprove) && condition && !condition->permanent;
}
int BuffData::GetCurrentTurnLeft_R41(PlayerType) const
{
    NOT_BUILT(); // effects that have triggered are not kept yet
    return -1;
}
std::string BuffData::BoostIconTitleBattle_R41() { return ZQXLocalization::Get("!!R41_BATTLE_MESSAGE_DIZZY_TRIGGER"); }
