#pragma once
class Value;

// Gives the player the belts and runes that stand beside a reward: {"belts": [...], "runes": [...], "skill_rune": [...]}. Nothing
// for any other value.
void GrantBeltsAndRunes(const Value& granted);
