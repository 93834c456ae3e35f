#pragma once
#include "battle/rules/Enums.h"
#include <string_view>

// What a buff does, by the name that a table gives it.
struct BuffMeaning {
    BuffEffectType effect = BuffEffectType::None;
    BuffType type = BuffType::Buff;
    GemModifier modifier = GemModifier::None;
    AbilityType move = AbilityType::None;
    bool onlySnowfall = false, onlySmoke = false; // for gems that came that way
    BuffParamType paramType = BuffParamType::Absolute;
};

// Ids of boosts, trainers and links are an effect and "_Perc" or "_Abs": "Gem_Dmg_Perc". An effect without a name of its
// own goes by that of its member: "Thorns_Perc". Unknown ids do nothing.
BuffMeaning MeaningOf(std::string_view buffID);
// Belts and runes have names of their own for some of these ids.
BuffMeaning MeaningOfRuneScript(std::string_view script);
