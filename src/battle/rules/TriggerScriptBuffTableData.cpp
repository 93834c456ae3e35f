/*
 * Tells which buff type changes the damage and the six values of a routine, and which values hold
 * its gem colour and modifier. The types are parsed from seven text columns on the first call of
 * type() and kept in the row, so later calls return the same array.
 */
#include "battle/rules/TriggerScriptBuffTableData.h"
#include "data/FlatTable.h"
#include "data/tables/AbilityTriggerBuffTable_generated.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"

FLAT_TABLE(0, TriggerScriptBuffTableDataManager, "db_AbilityTriggerBuffTable.bin", AbilityTriggerScriptBuffTable, ID)

std::string_view TriggerScriptBuffTableData::gem() const { return View(raw->A0()); }
std::string_view TriggerScriptBuffTableData::mod_gem() const { return View(raw->A1()); }

static BuffEffectType ParseType(std::string_view name, std::string_view routine)
{
    // An empty column is no mistake, so it gives None without a log entry.
    if (name.empty()) return BuffEffectType::None;
    const std::optional<BuffEffectType> type = Parse<BuffEffectType>(name, EnumText::OrDigits);
    if (!type) LogError(Format("the routine {0} names the unknown buff type {1}", routine, name));
    return type.value_or(BuffEffectType::None);
}

const TriggerScriptBuffTableData::Types& TriggerScriptBuffTableData::type() const
{
    if (m_type) return *m_type;
    Types& types = m_type.emplace();
    // The damage comes first, then the six values. The loop runs by the size of Types, so both
    // must keep the same length.
    const flatbuffers::String* columns[] = {raw->B0(), raw->B1(), raw->B2(), raw->B3(), raw->B4(), raw->B5(), raw->B6()};
    for (size_t i = 0; i < types.size(); ++i) types[i] = ParseType(View(columns[i]), ID);
    return types;
}
