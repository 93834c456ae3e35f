#pragma once
#include "battle/rules/Enums.h"

class TriggerScriptData;

// What a number is asked to be boosted for: whose it is, and the gems and the move it comes from.
// Write only what matters: {.effect = BuffEffectType::GemDamage, .input = damage, .gem = GemType::Red}.
struct BoostQuery {
    PlayerType attacker = PlayerType::User;
    PlayerType defender = PlayerType::Opponent;
    BuffEffectType effect = BuffEffectType::None;
    float input = 0;
    bool secondary = false; // the move's second effect
    GemType gem = GemType::None;
    GemModifier modifier = GemModifier::None;
    GemType moveColor = GemType::None;
    AbilityType moveType = AbilityType::None;
    bool ignoreDamageReduction = false;
    bool snowfall = false, smoke = false; // what created the gem
    const TriggerScriptData* script = nullptr;
    bool ignoreTurnReduction = false;
    bool bossMove = false;
};

struct BoostEffect {
    float value = 0;
    float defence = 0; // the share that the other side's defence takes
};
