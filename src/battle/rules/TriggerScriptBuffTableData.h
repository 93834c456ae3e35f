#pragma once
#include "battle/rules/Enums.h"
#include "data/DataManager.h"
#include <optional>

struct AbilityTriggerScriptBuffTableDataRaw;

// Which kind of buff changes each number of a routine, and which of its values hold the gem colour and the modifier that it
// works on. Rows go by the routine's name; "default" serves those without one.
class TriggerScriptBuffTableData : public FlatRow<AbilityTriggerScriptBuffTableDataRaw> {
public:
    using Types = std::array<BuffEffectType, 7>; // for the damage and the six values

    std::string_view gem() const; // "min1" to "max6", see TriggerScriptData; may be empty
    std::string_view mod_gem() const;
    // A column that names no type is logged, once, and changes nothing.
    const Types& type() const;

private:
    mutable std::optional<Types> m_type;
};

class TriggerScriptBuffTableDataManager : public DataManager<TriggerScriptBuffTableData> {
    BINARY_TABLE_MANAGER(TriggerScriptBuffTableDataManager)
};
