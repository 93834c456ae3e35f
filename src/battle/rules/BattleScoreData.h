#pragma once
#include "battle/rules/Enums.h"
#include "data/DataManager.h"
#include "engine/core/NotBuilt.h"

struct BattleScoreFlatBufferDataRaw;

// What brings points in a battle that is won by them.
class BattleScoreData : public FlatRow<BattleScoreFlatBufferDataRaw> {
public:
    BattleScoreRule Rule = BattleScoreRule::None;
    GemType GemColorParam = GemType::None, MoveColorParam = GemType::None;
    GemModifier GemModifierParam = GemModifier::None;
};
