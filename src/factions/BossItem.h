#pragma once
#include "battle/rules/AbilityState.h"
#include "battle/rules/BoostQuery.h"
#include "data/DataManager.h"

class BossAbilityItem;
class WrestlerItem;
struct BossFlatBufferDataRaw;

// The faction's boss at one difficulty.
class BossData {
public:
    std::string ID;
    std::string SSID, SkinViualID; // its body, and how that looks
    int Diff = 1;
    int HP = 0;
    List<std::string> Abilities;
    List<int> AbilitiesTurn;      // places in Abilities, turn after turn
    List<int> MoveNumbers;        // how many of those each turn takes
    int LoopPoint = 0;            // the turn at which it goes on after the last
    List<int> EveryTurnAbilities; // places in Abilities
    List<std::string> Attributes; // its strengths and weaknesses: rows of PlayerBoostData
    List<std::string> Rewards;
    void Populate(const BossFlatBufferDataRaw& raw);
};
class BossDataManager : public DataManager<BossData> {
    BINARY_TABLE_MANAGER(BossDataManager)
};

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
    BuffList GetAttributeBuffs() const; // for those who fight it

private:
    Ptr<BossAbilityItem> MakeAbility(int index) const;

    Ptr<WrestlerItem> m_baseWrestler;
};
