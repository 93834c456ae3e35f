#include "battle/rules/TriggerScriptData.h"
#include "data/FlatTable.h"
#include "data/tables/AbilityTriggerScript_generated.h"
#include "engine/core/Text.h"
#include "superstars/AbilityData.h"

FLAT_TABLE(3, TriggerScriptDataManager, "db_AbilityTriggerScript.bin", AbilityTriggerScriptFlatBuffer, ID)

std::string_view TriggerScriptData::TriggerScript() const { return View(raw->A0()); }
std::string_view TriggerScriptData::Description() const { return View(raw->A1()); }
std::string_view TriggerScriptData::Instructions() const { return View(raw->A2()); }
bool TriggerScriptData::SecondlyEffect() const { return EqualIgnoringCase(View(raw->C0()), "true"); }

const TriggerScriptData::Parsed& TriggerScriptData::GetParsed() const
{
    if (m_parsed) return *m_parsed;
    m_parsed = New<Parsed>();
    const flatbuffers::String* columns[kValues][2] = {{raw->B0(), raw->B1()}, {raw->B2(), raw->B3()}, {raw->B4(), raw->B5()},
        {raw->B6(), raw->B7()}, {raw->B8(), raw->B9()}, {raw->B10(), raw->B11()}};
    for (int i = 0; i < kValues; ++i) {
        bool lowestIsDamage;
        ParamValue lowest = AbilityData::ParseValData(View(columns[i][0]), lowestIsDamage);
        m_parsed->values[i] = MinMaxVal(std::move(lowest), AbilityData::ParseValData(View(columns[i][1]), m_parsed->isDamage[i]));
    }
    m_parsed->damage = MinMaxVal(ParseParam(View(raw->A3())), ParseParam(View(raw->A4())));
    return *m_parsed;
}
const MinMaxVal& TriggerScriptData::TriggerVal(int number) const { return GetParsed().values[number - 1]; }
bool TriggerScriptData::IsDamage(int number) const { return GetParsed().isDamage[number - 1]; }
const MinMaxVal& TriggerScriptData::Damage() const { return GetParsed().damage; }

GemModifier TriggerScriptData::GetGemModifierUsedInScript() const { return GetBoostTypeArray().modifier; }
TriggerScriptData::BoostTypes TriggerScriptData::GetBoostTypeArray() const
{
    NOT_BUILT();
    return {};
}
bool TriggerScriptData::IsSCGAbilityScript() const
{
    NOT_BUILT();
    return false;
}
std::string TriggerScriptData::GetSnowfallTargetGemName() const
{
    NOT_BUILT();
    return {};
}
std::string TriggerScriptData::GetRestrictedRandomDisplay(const BuffList& buffs) const
{
    NOT_BUILT();
    return {};
}
