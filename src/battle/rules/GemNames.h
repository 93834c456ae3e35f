#pragma once
#include "battle/rules/Enums.h"

constexpr bool IsSnowfallGem(GemModifier modifier)
{
    return modifier >= GemModifier::SnowfallAll && modifier <= GemModifier::SnowfallRainbow;
}
constexpr bool IsSmokeGem(GemModifier modifier) { return modifier >= GemModifier::SmokeAll && modifier <= GemModifier::SmokeRainbow; }

// Where the scripts that create super-countdown gems keep what: "TriggerMinVal2". Empty for other scripts.
struct SCGParameters {
    std::string_view modifier, turns, endTurn, onTurn;
};
SCGParameters GetParamDefineSCG(std::string_view triggerScript);
