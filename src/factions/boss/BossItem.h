#pragma once
#include "battle/rules/AbilityState.h"
#include "factions/boss/BossData.h"
#include "superstars/Forward.h"

class BossAbilityItem;
class PlayerBoostData;
class WrestlerItem;

// A boss's move in battle. It has no meter to fill.
class BossAbilityState : public AbilityState {
public:
    BossAbilityState() : AbilityState(nullptr, nullptr, false) {}
    static Ptr<BossAbilityState> Create(PlayerType side, Ptr<BossAbilityItem> item);

    Ptr<BossAbilityItem> bossAbilityItem;
};

// A boss with its moves laid out by turns.
class BossItem {
public:
    explicit BossItem(Ptr<BossData> row);

    Ptr<BossData> Form;
    List<List<Ptr<BossAbilityState>>> BossAbilityStateTurnList;
    List<Ptr<BossAbilityItem>> UniqueBossAbilityItems;

    Ptr<WrestlerItem> BaseWrestlerItem(); // none while the superstar table lacks it
    bool IsEveryTurnAbility(int index) const { return Form->EveryTurnAbilities.Contains(index); }
    BuffList GetAttributeBuffs() const;                                       // for those who fight it
    static Ptr<BuffData> MakeAttributeBuff(const PlayerBoostData& attribute); // none without its boost

private:
    Ptr<BossAbilityItem> MakeAbility(int index) const;

    Ptr<WrestlerItem> m_baseWrestler;
};
