#pragma once
#include "battle/rules/Enums.h"
#include <string>

constexpr bool IsSnowfallGem(GemModifier modifier)
{
    return modifier >= GemModifier::SnowfallAll && modifier <= GemModifier::SnowfallRainbow;
}
constexpr bool IsSmokeGem(GemModifier modifier) { return modifier >= GemModifier::SmokeAll && modifier <= GemModifier::SmokeRainbow; }
// Whether what is meant for `target` counts for a gem: None is for all gems, SnowfallAll and SmokeAll for their family.
constexpr bool IsMatchedGemModCondition(GemModifier source, GemModifier target)
{
    return target == GemModifier::None || target == source || (target == GemModifier::SnowfallAll && IsSnowfallGem(source)) ||
           (target == GemModifier::SmokeAll && IsSmokeGem(source));
}

// Where the scripts that create super-countdown gems keep what: "TriggerMinVal2". Empty for other scripts.
struct SCGParameters {
    std::string_view modifier, turns, endTurn, onTurn;
};
SCGParameters GetParamDefineSCG(std::string_view triggerScript);
// Whether the turns stand in the value of that number; then `token` is what descriptions write for them.
bool ShouldApplyColorForSCGTurn(std::string_view triggerScript, int slot, std::string& token);

// As players read them; colours come in their colour. Empty for what is no single gem.
std::string GetGemName(GemType type);
std::string GetModGemName(GemModifier modifier);
std::string GetTargetGemName(std::string_view id); // a table's name of a colour or a modifier
// The text with the id "!!GEM_RED" has a shorter form with the id "!!R26_GEM_RED"; a text's key may be another than its id.
// Where there is no shorter form, the usual one serves.
std::string GetShortGemName(const std::string& key);

// "2,0,1,0": how many gems at the top, bottom, left and right.
std::array<int, 4> GetRestrictedRandomValues(std::string_view text);
