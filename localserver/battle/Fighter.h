#pragma once
#include "battle/rules/Enums.h"
#include "localserver/battle/Buffs.h"
#include "localserver/battle/Tables.h"

#include <array>
#include <string>
#include <vector>

namespace BattleServer {

// What a move does, as its row says.
struct Script {
    static Script Read(const Record& row);

    struct Value {
        std::string first, last; // at the first and the last level; numbers, colours, modifiers or scripts
        int At(double growth) const;
    };
    static constexpr int kValues = 6;

    std::string id, routine;
    Value damage;
    std::array<Value, kValues> values;
    const Value& operator[](int number) const { return values[size_t(number - 1)]; } // from 1
};

struct Move {
    // The level follows from `points` spent on it, or is given.
    static Move Read(const Tables& tables, const std::string& id, int level, const std::string& table = "Ability");

    // The points that were spent buy one level after the other, at the prices of its owner's stars.
    static int LevelFor(const Tables& tables, int points, int stars);

    bool IsReady() const { return filled >= cost && frozenTurns == 0; }
    int Number(int value) const { return script[value].At(growth); }

    std::string id;
    GemType color = GemType::None;
    int level = 1, cost = 0, filled = 0, damage = 0, talent = 0;
    double growth = 0; // 0 at the first level, 1 at the last
    int priority = 0;  // the computer plays the highest first, of the same the first in the tray
    bool isFinisher = false, isDefensive = false, endsTurn = false, givesTurn = false, chargesMoves = false;
    int frozenTurns = 0; // by a boss
    struct Suppression {
        int points = 0, uses = 0;
    };
    std::vector<Suppression> suppressions; // by buffs of whoever stands opposite; they are part of the cost
    Script script;
};

// What goes on for some of the bearer's turns.
struct Lasting {
    enum Kind { Bleed, Heal, Damage, Stun };

    Kind kind;
    int amount = 0; // health, or percent of damage
    int turns = 1;  // counted when the bearer's turn begins: of 1 nothing is left while he acts
    GemType color = GemType::Rainbow;
};

// One of those who fight. All numbers follow from the tables as the game reads them, so that its screens agree.
struct Fighter {
    // `loadout` are the rows of an opponent whom a quest describes: what it can, and how much stronger or weaker it is.
    static Fighter Read(const Tables& tables, const Record& record, const std::vector<Record>& loadout);
    void Take(Buffs all); // and what they change at once: health, shield and the moves

    double MeanGemDamage() const;
    int OwnHealth() const; // without what buffs have added

    std::string id, group, classId;
    int health = 1, maximum = 1, ownMaximum = 1, shield = 0, fullShield = 0;
    GemType shieldGem = GemType::None; // where only such gems wear it down, blows do not
    int level = 1, skill = 1;
    int talent = 0; // as the game shows it
    PerGem<int> gemDamage;
    int critGemChance = 0, critMoveChance = 0, critGemDamage = 0, critMoveDamage = 0, dodgeGemChance = 0, dodgeMoveChance = 0;
    std::vector<Move> moves;
    Buffs buffs;
    std::vector<Lasting> lasting;
    bool isFemale = false, isBeaten = false;
};

} // namespace BattleServer
