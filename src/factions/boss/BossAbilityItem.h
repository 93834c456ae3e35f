#pragma once
#include "factions/boss/BossAbilityData.h"
#include "superstars/model/AbilityItem.h"

// A move as one boss has it.
class BossAbilityItem : public AbilityItem {
public:
    BossAbilityItem(Ptr<BossAbilityData> row, bool isEveryTurn) : Form(std::move(row)), isEveryTurnAbility(isEveryTurn) {}
    bool Exist(std::string_view abilityId) const; // whether that ability does the same

    Ptr<BossAbilityData> Form; // none for an unknown id
    bool isEveryTurnAbility = false;
};
