#pragma once
#include "battle/rules/BuffEffects.h"
#include "localserver/battle/Tables.h"

#include <string>
#include <vector>

namespace BattleServer {

// What a number is asked to be boosted for.
struct BuffQuery {
    BuffEffectType effect = BuffEffectType::None;
    GemType gem = GemType::None; // of the gem or the move
    GemModifier modifier = GemModifier::None;
    AbilityType move = AbilityType::None;
};

struct Buff {
    bool IsInForce() const { return isConditional ? timesTriggered > 0 : !isLimited || left > 0; }
    bool IsFor(const BuffQuery& query) const;
    double Strength() const { return value + std::max(0, timesTriggered - 1) * increase; }

    std::string id;
    BuffMeaning meaning;
    GemType gem = GemType::None;
    double value = 0, value2 = 0, value3 = 0; // of a percentage, a share: 0.15 is 15 %
    bool isLimited = false;                   // to so many hits or turns
    BuffDurationType countsBy = BuffDurationType::Turn;
    int left = 0;
    int moves = 0; // that a suppression makes dearer, `left` times each

    // Of a rune that waits for something to happen.
    bool isConditional = false;
    std::string conditionId;
    EffectConditionType condition = EffectConditionType::None;
    std::vector<std::string> conditionValues;
    int turns = 0; // for which it holds; 0 is for good
    double increase = 0;
    int timesTriggered = 0;
};

// All that makes one fighter stronger, from every source that the game has named.
class Buffs : public std::vector<Buff> {
public:
    // `key` is the fighter's id in what the game has said; `side` 0 the user's.
    static Buffs Read(const Tables& tables, const Record& battle, const Record& fighter, const std::string& group, int side);

    double Total(const BuffQuery& query, BuffType type = BuffType::Buff) const; // percentages and plain numbers alike
    Buff* Find(BuffEffectType effect);                                          // in force; null when there is none
    const Buff* Find(BuffEffectType effect) const { return const_cast<Buffs*>(this)->Find(effect); }
    // As the game rounds: up, and never below 0. The other side's defence lowers the result.
    int Boost(double base, const BuffQuery& query, const Buffs& others, double advantagePercent = 0) const;
    int Reduce(double base, const BuffQuery& query) const; // of what is to cost less
};

} // namespace BattleServer
