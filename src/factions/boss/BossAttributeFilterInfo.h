#pragma once
#include "battle/rules/Enums.h"

// One toggle of the roster's filter for the faction boss: what a superstar's moves must be able to do.
struct BossAttributeFilterInfo {
    ENUM_IN_CLASS(FilterType, None = 0, BreakGemColor, GenerateGemColor, BreakGemModifier, GenerateGemModifier, ColorMove, Bleed,
        Submission, Finisher, Heal)
    ENUM_IN_CLASS(
        Category, None = 0, MakeGemMove, DestroyGemMove, ColorMove, MakeGemModifier, DestroyGemModifier, EffectModifier, Heal, Finisher)
    FilterType filterType = FilterType::None;
    GemType gemType = GemType::None;
    GemModifier gemModifier = GemModifier::None;
    GemType moveColor = GemType::None;
    std::string boostValueStr;
    bool operator==(const BossAttributeFilterInfo&) const = default;
};
