#pragma once
#include "battle/rules/ParamValue.h"
#include "battle/rules/TriggerScriptBuffTableData.h"
#include "data/DataManager.h"
#include "superstars/Forward.h"

struct AbilityTriggerScriptFlatBufferDataRaw;

// What a move does: a routine of the battle server with its parameters, and the texts that tell players about it.
class TriggerScriptData : public FlatRow<AbilityTriggerScriptFlatBufferDataRaw> {
public:
    static constexpr int kValues = 6;

    std::string_view TriggerScript() const; // the routine's name
    std::string_view Description() const;   // text keys
    std::string_view Instructions() const;
    const MinMaxVal& TriggerVal(int number) const; // 1 to 6
    const MinMaxVal& TriggerVal1() const { return TriggerVal(1); }
    const MinMaxVal& TriggerVal2() const { return TriggerVal(2); }
    const MinMaxVal& TriggerVal3() const { return TriggerVal(3); }
    const MinMaxVal& TriggerVal4() const { return TriggerVal(4); }
    const MinMaxVal& TriggerVal5() const { return TriggerVal(5); }
    const MinMaxVal& TriggerVal6() const { return TriggerVal(6); }
    bool IsDamage(int number) const; // the highest value was written as "Damage:..."
    const MinMaxVal& Damage() const;
    bool SecondlyEffect() const;

    // "TriggerMinVal3" is the third value at the lowest level, "TriggerMaxVal3" at the highest; none for other names.
    const ParamValue* FindParameter(std::string_view name) const;
    const ParamValue* GetTargetObject(std::string_view key) const; // the same as "min3" and "max3"

    const Ptr<TriggerScriptBuffTableData>& GetBuffTable() const; // may be none
    GemModifier GetGemModifierUsedInScript() const;
    struct BoostTypes {
        TriggerScriptBuffTableData::Types effects{};
        GemType gem = GemType::None;
        GemModifier modifier = GemModifier::None;
    };
    BoostTypes GetBoostTypeArray() const;

    bool IsSubmissionTriggerScript() const { return TriggerScript() == "GenericSubmission"; }
    bool IsSCGAbilityScript() const; // creates super-countdown gems
    bool isSCG2ndEffect() const;     // its second effect does
    // Whether a buff that weakens such gems (None: any that it can) weakens those of this script.
    bool IsAffectByReduceModGemStrengBuff(GemModifier modifier) const;
    std::string GetSnowfallTargetGemName() const; // what its snowfall or smoke gems turn into; empty for other scripts
    // How many gems it takes from each edge of the board. Throws InvalidConversion when its row names no modifier for them.
    std::string GetRestrictedRandomDisplay(const BuffList& buffs) const;

private:
    struct Parsed {
        MinMaxVal values[kValues], damage;
        bool isDamage[kValues] = {};
    };
    const Parsed& GetParsed() const;
    const ParamValue* GetParameter(bool lowest, char digit) const;

    mutable Ptr<Parsed> m_parsed;
    mutable Ptr<TriggerScriptBuffTableData> m_buffTable;
};

// The three tables of scripts. A move without a script has an empty id, which must find no row.
class TriggerScriptTable : public DataManager<TriggerScriptData> {
public:
    using DataManager::GetData;
    Ptr<TriggerScriptData> GetData(std::string_view id, bool allowNull = true) override
    {
        return id.empty() ? nullptr : DataManager::GetData(id, allowNull);
    }
};

class TriggerScriptDataManager : public TriggerScriptTable {
    BINARY_TABLE_MANAGER(TriggerScriptDataManager)
public:
    static bool IsAbilityAffectByReduceModGemStrengthBuff(const TriggerScriptData& script, GemModifier modifier);
    static bool IsModGemAffectByReduceModGemStrengthBuff(std::string_view gem, GemModifier modifier);
};
class ConsumableTriggerScriptDataManager : public TriggerScriptTable {
    BINARY_TABLE_MANAGER(ConsumableTriggerScriptDataManager)
};
// Of the gems that bosses change.
class BossModGemAbilityTSDataManager : public TriggerScriptTable {
    BINARY_TABLE_MANAGER(BossModGemAbilityTSDataManager)
};
