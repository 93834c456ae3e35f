#pragma once
#include "battle/rules/BoostQuery.h"
#include "battle/rules/ParamValue.h"
#include "data/DataManager.h"
#include <optional>

struct AbilityTriggerScriptBuffTableDataRaw;
struct AbilityTriggerScriptFlatBufferDataRaw;

// What buffs do to the numbers of a routine, and which of its values hold the gem colour and the modifier that it works on.
class TriggerScriptBuffTableData : public FlatRow<AbilityTriggerScriptBuffTableDataRaw> {
public:
    static constexpr size_t kTypes = 7; // the damage and six values
    std::string_view gem() const;       // "min1" to "max6", see TriggerScriptData; may be empty
    std::string_view mod_gem() const;
    const std::array<BuffEffectType, kTypes>& type() const;

private:
    mutable std::optional<std::array<BuffEffectType, kTypes>> m_type;
};
class TriggerScriptBuffTableDataManager : public DataManager<TriggerScriptBuffTableData> {
    BINARY_TABLE_MANAGER(TriggerScriptBuffTableDataManager)
};

// What a move does: a routine of the battle server with its parameters, and the texts that tell players about it.
class TriggerScriptData : public FlatRow<AbilityTriggerScriptFlatBufferDataRaw> {
public:
    static constexpr int kValues = 6;

    std::string_view TriggerScript() const; // the routine's name
    std::string_view Description() const;   // text keys
    std::string_view Instructions() const;
    const MinMaxVal& TriggerVal(int number) const; // 1 to 6
    bool IsDamage(int number) const;               // the highest value was written as "Damage:..."
    const MinMaxVal& Damage() const;
    bool SecondlyEffect() const;

    // "TriggerMinVal3" is the third value at the lowest level, "TriggerMaxVal3" at the highest; none for other names.
    const ParamValue* FindParameter(std::string_view name) const;
    const ParamValue* GetTargetObject(std::string_view key) const; // the same as "min3" and "max3"

    const Ptr<TriggerScriptBuffTableData>& GetBuffTable() const; // may be none
    GemModifier GetGemModifierUsedInScript() const;
    struct BoostTypes {
        std::array<BuffEffectType, TriggerScriptBuffTableData::kTypes> effects{}; // of the damage and the six values
        GemType gem = GemType::None;
        GemModifier modifier = GemModifier::None;
    };
    BoostTypes GetBoostTypeArray() const;

    bool IsSubmissionTriggerScript() const { return TriggerScript() == "GenericSubmission"; }
    bool IsSCGAbilityScript() const; // creates super-countdown gems
    bool isSCG2ndEffect() const;     // its second effect does
    // Whether a buff that weakens such gems (None: any that it can) weakens those of this script.
    bool IsAffectByReduceModGemStrengBuff(GemModifier modifier) const;
    std::string GetSnowfallTargetGemName() const;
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

class TriggerScriptDataManager : public DataManager<TriggerScriptData> {
    BINARY_TABLE_MANAGER(TriggerScriptDataManager)
public:
    static bool IsAbilityAffectByReduceModGemStrengthBuff(const TriggerScriptData& script, GemModifier modifier);
    static bool IsModGemAffectByReduceModGemStrengthBuff(std::string_view gem, GemModifier modifier);
};
class ConsumableTriggerScriptDataManager : public DataManager<TriggerScriptData> {
    BINARY_TABLE_MANAGER(ConsumableTriggerScriptDataManager)
};
// Of the gems that bosses change.
class BossModGemAbilityTSDataManager : public DataManager<TriggerScriptData> {
    BINARY_TABLE_MANAGER(BossModGemAbilityTSDataManager)
};
