#pragma once
#include "engine/core/Enum.h"

ENUM(EffectSource, BeltBonus = 0, RuneSet, BuffRunePrimary, BuffRuneSecondary, SkillRune)

// One effect of an opponent's belt or runes. The server describes it by a short text: "set:2", "rune:3:10".
class WrestlerEffectDataHelper {
public:
    WrestlerEffectDataHelper(std::string_view text, EffectSource source);

    EffectSource source;
    std::string effectID;
    float value = 0; // how often a rune set counts, or the value of a secondary effect
    int runeStar = 0, runeLevel = 0;

    bool IsSkillRune() const { return source == EffectSource::SkillRune; }
    std::string ToString(); // a rune set that counts 0 times counts once from then on
};
