#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/List.h"
#include <string>

// When the effect of a belt or rune counts. The battle server tells when it has triggered.
class EffectCondition_R41 {
public:
    std::string Id; // of the rune, set or belt, and of its effect
    EffectConditionType type = EffectConditionType::None;
    List<std::string> values; // of the condition: a colour, a share of health
    BuffEffectType effect = BuffEffectType::None;
    BuffType buffType = BuffType::Buff;
    int turns = 0;      // for which it holds; 0: for the rest of the battle
    float increase = 0; // what each further trigger adds

    int timesTriggered = 0; // since it last ran out
    int currentTurn = 0;    // turns that are left

    bool IsTriggered() const { return timesTriggered > 0; }
    bool IsPermanent() const { return turns <= 0; }
};
