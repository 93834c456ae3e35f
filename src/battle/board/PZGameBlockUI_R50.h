#pragma once
#include "battle/rules/ParamValue.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class AbilityState;

// One gem on the board as it is shown.
class PZGameBlockUI_R50 : public Component {
    COMPONENT(PZGameBlockUI_R50, Component)
public:
    GemType gemType = GemType::None;
    GemModifier gemModifier = GemModifier::None;
    int ownerPlayerIndex = -1; // 0 the player, 1 the opponent
    int counter = 0;
    int originalModGemStrength = -1; // before a buff changed it
    ParamValue gemModifierParam1, gemModifierParam2;
    Ptr<AbilityState> gemModifierAbilityState; // the move that gave it its modifier

    GemModifier GetGemModifier() const; // None when it does not affect the side that plays
    int GetMultiplier() const;
    float GetInterpolatedParamsValue() const;
};
