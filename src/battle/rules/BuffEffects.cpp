/*
 * Turns the id that a table gives a buff into a BuffMeaning. The suffix is cut off first, then the
 * rest is tried as an enum name, as an improved gem modifier and as a row of kEffects, a later
 * match replacing an earlier one. Names from belts and runes are first translated into such ids
 * and then take the same path.
 */
#include "battle/rules/BuffEffects.h"

namespace {

using enum BuffEffectType;

struct NamedEffect {
    std::string_view name;
    BuffMeaning meaning;
};
constexpr NamedEffect kEffects[] = {
    {"Gem_Dmg", {GemDamage}},
    {"Gem_Dmg_Snowfall", {.effect = GemDamage, .onlySnowfall = true}},
    {"Gem_Dmg_Smoke", {.effect = GemDamage, .onlySmoke = true}},
    {"Gem_Def", {GemDamage, BuffType::Debuff}},
    {"RPS_Dmg", {GemDamage}},
    {"Move_Dmg", {MoveEffectImprove}},
    {"Move_Def", {MoveEffectImprove, BuffType::Debuff}},
    {"Move_Bonus_Dmg_Fshr", {.effect = MoveEffectImprove, .move = AbilityType::Finisher}},
    {"Move_Submission_Dmg", {MoveSubmissionDamage}},
    {"Move_Bleed", {MoveBleedImprove}},
    {"Move_Heal", {MoveHealImprove}},
    {"Move_Cost_Red", {MoveCostReduce}},
    {"Move_Charge", {Charge}},
    {"Move_StartCharge", {StartCharge}},
    {"Move_Suppression", {Suppression, BuffType::Debuff}},
    {"Move_Destroy", {GemDestroy}},
    {"Move_Destroy_Rnd", {GemDestroy}},
    {"Move_Generate", {Generate}},
    {"MoveGenerate_Self", {MoveGenerateBuffSelf}},
    {"MoveGenerate_Opp", {MoveGenerateBuffOpp}},
    {"HP", {Health}},
    {"EM_Score_Stipulation", {MentorIncreaseScore}},
    {"EM_Score_Showdown", {MentorIncreaseScore}},
    {"EM_Score_Feud", {MentorIncreaseScore}},
    {"EM_Currency", {MentorIncreaseCurrency}},
};

struct RuneScript {
    std::string_view name, buffID;
};
// These ids go through MeaningOf, so they need their suffix: without "_Perc" a chance would count
// as absolute.
constexpr RuneScript kRuneScripts[] = {
    {"ModifyColorGemDmgPct", "Gem_Dmg_Perc"},
    {"IncreaseHPFlat", "HP_Abs"},
    {"PctChanceToCreateGem", "ChanceCreateGemColor_Perc"},
    {"ReduceTagCounter", "TagCounterReduce_Abs"},
    {"PctChanceForExtraTurn", "ExtraTurn_Perc"},
};

} // namespace

BuffMeaning MeaningOf(std::string_view buffID)
{
    const bool isPercent = buffID.ends_with("_Perc");
    // Only the last part goes: "Gem_Dmg_Perc" becomes "Gem_Dmg". An id with neither suffix stays
    // whole and counts as absolute.
    if (isPercent || buffID.ends_with("_Abs")) buffID = buffID.substr(0, buffID.rfind('_'));
    BuffMeaning meaning{Parse(buffID, None)};
    static constexpr std::string_view kModifierImproved = "ModGem_Effect_";
    if (buffID.starts_with(kModifierImproved)) {
        const std::string_view name = buffID.substr(kModifierImproved.size());
        // The id says "Multi" where the enum says Multiplier, so parsing alone would not do.
        const std::optional<GemModifier> modifier = name == "Multi" ? GemModifier::Multiplier : Parse<GemModifier>(name);
        if (modifier) meaning = {.effect = GemEffectImprove, .modifier = *modifier};
    }
    for (const NamedEffect& row : kEffects)
        if (row.name == buffID) meaning = row.meaning;
    // Must come last, since a match above replaces the whole meaning, paramType included.
    // "Move_Def_Perc" thus ends as MoveEffectImprove, Debuff and Percent.
    if (isPercent) meaning.paramType = BuffParamType::Percent;
    return meaning;
}

BuffMeaning MeaningOfRuneScript(std::string_view script)
{
    for (const RuneScript& row : kRuneScripts)
        if (row.name == script) return MeaningOf(row.buffID);
    // A script that is not listed may itself be a buff id.
    return MeaningOf(script);
}
