#pragma once
#include "engine/core/Map.h"
#include "engine/core/Value.h"

#include <array>
#include <string>

class WrestlerItem;

// What the makers are to hear of one battle. It grows from the moment that the player enters until the results are shown, and goes out
// as one event. A copy is kept on the device, so that a battle whose game has died is still told, as a lost one.
class BattleRecord {
public:
    static BattleRecord& Current();

    void Begin(int opponentTalent); // anew, with all that is known before the first move
    void Renew();                   // the same battle, once its server has told the health of all
    bool IsOpen() const { return fields.IsMap(); }
    void Set(const std::string& key, const Value& value); // nothing without a record, as the next
    void Count(const std::string& key, int by = 1);
    std::string Text(const std::string& key) const; // empty when it is missing
    void Keep() const;
    void Drop();
    bool Restore(); // what an earlier run of the game has left

    Value fields;
    int opponentTalent = -1;
    int64_t startTime = 0, loadingStartTime = 0; // Unix seconds of the server
    int movesUsed = 0;
    std::array<int, 3> consumablesUsed{};
    Map<std::string, int> damageTaken, damageDone; // by the names of the player's superstars
    Map<std::string, ValueList> rewards;           // of the battle, as their transactions were told: name and amount by long id
    std::array<Value, 2> momentBoosts;             // of the next battle's superstars, as JSON

    static std::string LongIdOf(const WrestlerItem& superstar);
    static std::string ChallengeOfReturning(); // as JSON, in the battle that brings back who was away for long; else empty
    static std::string OutcomeOfQuit();        // how a battle ends that nobody has ended
};
