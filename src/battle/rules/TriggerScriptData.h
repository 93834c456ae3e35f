#pragma once
#include "battle/rules/BoostQuery.h"
#include "battle/rules/ParamValue.h"
#include "data/DataManager.h"
#include "engine/core/NotBuilt.h"

struct AbilityTriggerScriptFlatBufferDataRaw;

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

    GemModifier GetGemModifierUsedInScript() const;
    struct BoostTypes {
        std::array<BuffEffectType, kValues + 1> effects{}; // of the damage and the six values
        GemType gem = GemType::None;
        GemModifier modifier = GemModifier::None;
    };
    BoostTypes GetBoostTypeArray() const;

    bool IsSCGAbilityScript() const; // creates super-countdown gems
    std::string GetSnowfallTargetGemName() const;
    std::string GetRestrictedRandomDisplay(const BuffList& buffs) const;

private:
    struct Parsed {
        MinMaxVal values[kValues], damage;
        bool isDamage[kValues] = {};
    };
    const Parsed& GetParsed() const;
    mutable Ptr<Parsed> m_parsed;
};

class TriggerScriptDataManager : public DataManager<TriggerScriptData> {
    BINARY_TABLE_MANAGER(TriggerScriptDataManager)
};
