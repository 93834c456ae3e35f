/*
 * Reads ability scripts from their tables and answers what they do to gems and which buffs touch
 * them. GetParsed turns the text columns into typed values on first use and keeps them, and the
 * lookups by number or name go through it. What a value means depends on the routine: the buff
 * table names the values that hold the colour and modifier for buffs, while kRoutines names those
 * that hold the created modifier and the edge counts. The methods that judge or describe a script
 * start from one of these two and fetch the value by its key.
 */
#include "battle/rules/TriggerScriptData.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemModifierData.h"
#include "battle/rules/GemNames.h"
#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/tables/AbilityTriggerScript_generated.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "superstars/rows/AbilityData.h"

FLAT_TABLE(3, TriggerScriptDataManager, "db_AbilityTriggerScript.bin", AbilityTriggerScriptFlatBuffer, ID, .laterWins = true)
FLAT_TABLE(0, ConsumableTriggerScriptDataManager, "db_ConsumableTriggerScript.bin", AbilityTriggerScriptFlatBuffer, ID)
FLAT_TABLE(0, BossModGemAbilityTSDataManager, "db_BossModGemAbilityTriggerScript.bin", AbilityTriggerScriptFlatBuffer, ID)

std::string_view TriggerScriptData::TriggerScript() const { return View(raw->A0()); }
std::string_view TriggerScriptData::Description() const { return View(raw->A1()); }
std::string_view TriggerScriptData::Instructions() const { return View(raw->A2()); }
bool TriggerScriptData::SecondlyEffect() const { return EqualIgnoringCase(View(raw->C0()), "true"); }

const TriggerScriptData::Parsed& TriggerScriptData::GetParsed() const
{
    if (m_parsed) return *m_parsed;
    m_parsed = New<Parsed>();
    // Each value takes two columns, the lowest first and the highest second.
    const flatbuffers::String* columns[kValues][2] = {{raw->B0(), raw->B1()}, {raw->B2(), raw->B3()}, {raw->B4(), raw->B5()},
        {raw->B6(), raw->B7()}, {raw->B8(), raw->B9()}, {raw->B10(), raw->B11()}};
    for (int i = 0; i < kValues; ++i) {
        // Receives the flag of the lowest value, which is then dropped. IsDamage goes by the
        // highest value alone.
        bool lowestIsDamage;
        ParamValue lowest = AbilityData::ParseValData(View(columns[i][0]), lowestIsDamage);
        m_parsed->values[i] = MinMaxVal(std::move(lowest), AbilityData::ParseValData(View(columns[i][1]), m_parsed->isDamage[i]));
    }
    m_parsed->damage = MinMaxVal(ParseParam(View(raw->A3())), ParseParam(View(raw->A4())));
    return *m_parsed;
}
// Values are numbered from 1, so the number must lie between 1 and kValues. GetParameter makes
// sure of that before it calls.
const MinMaxVal& TriggerScriptData::TriggerVal(int number) const { return GetParsed().values[number - 1]; }
bool TriggerScriptData::IsDamage(int number) const { return GetParsed().isDamage[number - 1]; }
const MinMaxVal& TriggerScriptData::Damage() const { return GetParsed().damage; }

const ParamValue* TriggerScriptData::GetParameter(bool lowest, char digit) const
{
    if (digit < '1' || digit > '0' + kValues) return nullptr;
    // The character '3' becomes the number 3, which TriggerVal turns into index 2.
    const MinMaxVal& value = TriggerVal(digit - '0');
    return lowest ? &value.MinVal() : &value.MaxVal();
}
const ParamValue* TriggerScriptData::FindParameter(std::string_view name) const
{
    const bool lowest = name.starts_with("TriggerMinVal");
    if (!lowest && !name.starts_with("TriggerMaxVal")) return nullptr;
    // "TriggerMaxVal2" gives the highest of the second value. The length has to match, or
    // "TriggerMinVal12" would pass as value 2 by its last digit.
    return name.size() == std::string_view("TriggerMinVal1").size() ? GetParameter(lowest, name.back()) : nullptr;
}
const ParamValue* TriggerScriptData::GetTargetObject(std::string_view key) const
{
    // The same lookup for the short keys of the buff table and kRoutines: "max4" is the highest of
    // the fourth value. An empty key gives null, so a routine without such a value needs no check
    // before the call.
    const bool lowest = key.starts_with("min");
    if (!lowest && !key.starts_with("max")) return nullptr;
    return key.size() == std::string_view("min1").size() ? GetParameter(lowest, key.back()) : nullptr;
}

// ---- Which buffs apply

const Ptr<TriggerScriptBuffTableData>& TriggerScriptData::GetBuffTable() const
{
    if (m_buffTable) return m_buffTable;
    TriggerScriptBuffTableDataManager& table = TriggerScriptBuffTableDataManager::Instance();
    m_buffTable = table.GetData(TriggerScript());
    // A routine without a row of its own shares "default". If that is missing too, the pointer
    // stays null, callers have to allow for it, and the next call searches again.
    if (!m_buffTable) m_buffTable = table.GetData("default");
    return m_buffTable;
}
template <class T>
static T ValueOf(const ParamValue* value)
{
    // A value that is missing or holds another type counts as None here, not as an error.
    const T* held = value ? std::get_if<T>(value) : nullptr;
    return held ? *held : T::None;
}
GemModifier TriggerScriptData::GetGemModifierUsedInScript() const
{
    return GetBuffTable() ? ValueOf<GemModifier>(GetTargetObject(GetBuffTable()->mod_gem())) : GemModifier::None;
}
TriggerScriptData::BoostTypes TriggerScriptData::GetBoostTypeArray() const
{
    if (!GetBuffTable()) return {};
    return {GetBuffTable()->type(), ValueOf<GemType>(GetTargetObject(GetBuffTable()->gem())), GetGemModifierUsedInScript()};
}

// ---- What kind of script it is. The routines keep the same things in different values.

namespace {

// Where a routine keeps what the descriptions and buff checks need. The texts are keys for
// GetTargetObject, and an empty one means that the routine has no such value.
struct RoutineValues {
    std::string_view routine;
    std::string_view created;          // the modifier that gems get
    bool namesTarget = true;           // descriptions name what a created snowfall or smoke gem turns into
    std::string_view restrictedRandom; // how many gems at each edge
};
constexpr RoutineValues kRoutines[] = {
    {"GenericSubmission", "max4"},
    {"ModifyRandomGems", "min2", true, "min4"},
    {"ModifyRandomGemsByColor", "max2", true, "min4"},
    {"ModifyRandomGemsByModifier", "max2", true, "min5"},
    {"ChooseGemsAndModify", "min2"},
    {"ChooseColumnAndModify", "min2"},
    {"ChooseRowAndModify", "min2"},
    {"ModifyAllGemsOfColor", "min2"},
    {"ModifyAllGemsByModifier", "min2"},
    {"ChooseGemsByColorAndModify", "min2"},
    {"SwapModifiedGemColor", "max2", false},
    {"SwapRandomGemsByColor", "max2", false},
    {"ChooseAreaAndModify", "min3"},
    {"ModifyRandomArea", "min3", false},
};
const RoutineValues& ValuesOf(std::string_view routine)
{
    // Serves routines that are not listed. It is static because a reference to it is returned.
    static constexpr RoutineValues none{};
    for (const RoutineValues& row : kRoutines)
        if (row.routine == routine) return row;
    return none;
}
std::string TextOf(const ParamValue* value) { return value ? ::TextOf(*value) : std::string(); }

// What a snowfall or smoke gem turns into, as the table calls it; empty for other gems, and for those that stand for all.
std::string GetTargetOf(GemModifier modifier)
{
    const bool isFamily = modifier == GemModifier::SnowfallAll || modifier == GemModifier::SnowfallNull ||
                          modifier == GemModifier::SmokeAll || modifier == GemModifier::SmokeNull;
    // The family members are ruled out before the row is looked up. For ordinary gems the empty
    // text tells callers to judge the gem itself.
    if (isFamily || (!IsSnowfallGem(modifier) && !IsSmokeGem(modifier))) return {};
    Ptr<GemModifierData> row = GemModifierDataManager::Instance().GetData(NameOf(modifier));
    return row ? row->TargetGemID : std::string();
}

} // namespace

bool TriggerScriptData::IsSCGAbilityScript() const
{
    // The name has the long form, as in "TriggerMinVal1", hence FindParameter and not
    // GetTargetObject.
    return TextOf(FindParameter(GetParamDefineSCG(TriggerScript()).modifier)) == NameOf(GemModifier::SuperCountdown);
}
// Here the highest of the sixth value serves as a flag and is compared as text.
bool TriggerScriptData::isSCG2ndEffect() const { return SecondlyEffect() && EqualIgnoringCase(::TextOf(TriggerVal6().MaxVal()), "true"); }

bool TriggerScriptData::IsAffectByReduceModGemStrengBuff(GemModifier modifier) const
{
    return TriggerScriptDataManager::IsAbilityAffectByReduceModGemStrengthBuff(*this, modifier);
}
bool TriggerScriptDataManager::IsAbilityAffectByReduceModGemStrengthBuff(const TriggerScriptData& script, GemModifier modifier)
{
    const ParamValue* created = script.GetTargetObject(ValuesOf(script.TriggerScript()).created);
    // For ModifyRandomGems the key is "min2", so the lowest of the second value is judged. A
    // routine that is not listed yields null and counts as not affected.
    return created && IsModGemAffectByReduceModGemStrengthBuff(::TextOf(*created), modifier);
}
bool TriggerScriptDataManager::IsModGemAffectByReduceModGemStrengthBuff(std::string_view gem, GemModifier modifier)
{
    const GemModifier created = Parse(gem, GemModifier::None);
    // A snowfall or smoke gem with a known target is judged by that target alone and never reaches
    // the switch.
    if (std::optional<GemModifier> target = Parse<GemModifier>(GetTargetOf(created))) return modifier == *target;
    switch (modifier) {
    // None stands for several kinds at once, but Heal is not among them and has to be asked for by
    // name. A Strike gem thus answers to None and to Strike, not to Block.
    case GemModifier::None: return created == GemModifier::Multiplier || created == GemModifier::Block || created == GemModifier::Strike;
    case GemModifier::Multiplier:
    case GemModifier::Strike:
    case GemModifier::Block:
    case GemModifier::Heal: return created == modifier;
    default: return false;
    }
}

std::string TriggerScriptData::GetSnowfallTargetGemName() const
{
    const RoutineValues& values = ValuesOf(TriggerScript());
    if (!values.namesTarget) return {};
    // The path runs from the value's text to a modifier, from there to the id of its target, and
    // last to the name for display.
    return GetTargetGemName(GetTargetOf(Parse(TextOf(GetTargetObject(values.created)), GemModifier::None)));
}

// The text of each edge ends in a comma, which the last one loses.
static std::string DescribeEdges(const std::array<int, 4>& counts)
{
    constexpr std::string_view kEdges[] = {"!!BUFF_TOP", "!!BUFF_BOTTOM", "!!BUFF_LEFT", "!!BUFF_RIGHT"};
    std::string text;
    // The counts are in the order of kEdges. {2, 0, 1, 0} gives the top text, a blank, the left
    // text and a blank.
    for (size_t i = 0; i < counts.size(); ++i)
        text += counts[i] < 1 ? " " : ZQXLocalization::Fill(kEdges[i], Format("<color=green>{0}</color>", counts[i]));
    // Trimming has to come before the comma check, as the blank of an empty last edge would hide
    // the comma. If all is blank, the search returns npos, npos + 1 wraps to 0 and the whole text
    // goes.
    text.erase(text.find_last_not_of(" \t\r\n") + 1);
    if (text.size() > 1 && text.ends_with(',')) text.pop_back();
    return text;
}

std::string TriggerScriptData::GetRestrictedRandomDisplay(const BuffList& buffs) const
{
    // Routines without edge counts keep these zeros, which still pass through the buffs below.
    std::array<int, 4> counts{};
    GemModifier modifier = GemModifier::None;
    // For ModifyRandomGems the modifier comes from "min2" and the counts from "min4".
    if (const RoutineValues& values = ValuesOf(TriggerScript()); !values.restrictedRandom.empty()) {
        const GemModifier* created = std::get_if<GemModifier>(GetTargetObject(values.created));
        // A null from GetTargetObject also ends up here, since get_if passes null on. Unlike in
        // ValueOf, a missing or wrong type is an error, because a listed routine with edge counts
        // must name the gem it creates.
        if (!created) throw InvalidConversion(Format("the script {0} has no gem modifier in {1}", ID, values.created));
        modifier = *created;
        counts = GetRestrictedRandomValues(TextOf(GetTargetObject(values.restrictedRandom)));
    }
    return DescribeEdges(BoostController::ApplyModifyRestrictedRandomForPreview(
        buffs, counts, {.secondary = SecondlyEffect(), .modifier = modifier, .script = this}));
}
