#pragma once
#include "battle/rules/panels/BattleRuleRow.h"

class BossAttributeData;

// The line for one thing in which a foe is stronger than its row says.
class BossAttributeScalingController_R46 : public BattleRuleRow {
    COMPONENT(BossAttributeScalingController_R46, BattleRuleRow)
public:
    void Populate(const BossAttributeData& attribute);
};
