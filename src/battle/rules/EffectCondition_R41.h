#pragma once
#include "engine/core/Enum.h"
#include <string>

enum class EffectConditionType : int;

// When a rune's effect counts. The battle server tells when it triggers.
class EffectCondition_R41 {
public:
    std::string Id; // of the rune, set or belt, and of its effect
    EffectConditionType type = EffectConditionType(0);
    bool permanent = false;
};
