#pragma once
#include "battle/rules/Enums.h"
#include <string_view>

// What the id of a buff in the tables of boosts and trainers stands for. Unknown ids do nothing.
struct BuffMeaning {
    BuffEffectType effect = BuffEffectType::None;
    BuffType type = BuffType::Buff;
    GemModifier modifier = GemModifier::None;
    AbilityType move = AbilityType::None;
    BuffParamType paramType = BuffParamType::Absolute;
};
BuffMeaning MeaningOf(std::string_view buffID);
