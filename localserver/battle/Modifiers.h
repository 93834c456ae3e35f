#pragma once
#include "localserver/battle/Board.h"
#include "localserver/battle/Tables.h"

#include <optional>

namespace BattleServer {

class Match;

// What a gem does for the side that breaks it.
struct GemEffect {
    int times = 1;      // it counts as so many gems
    int charge = 1;     // so many points for moves, each of these times
    int moreDamage = 0; // to the other side
    int heals = 0;      // the one who breaks it
    int hurts = 0;
    bool hits = true;
};

// The kinds of modified gems. A row of the table says for whom each works: for both sides, the gem's owner or the other.
class Modifiers {
public:
    explicit Modifiers(const Tables& tables);

    bool Accepts(GemModifier modifier, GemType color) const; // a gem of that colour may get it
    // The modifier, or none when it does nothing for that side.
    GemModifier For(int side, const Gem& gem) const;
    GemEffect EffectFor(int side, const Gem& gem) const;
    std::vector<Cell> TakenAlong(int side, const Gem& gem, Cell cell) const; // when it breaks there
    static bool IsFixed(GemModifier modifier);                               // such a gem cannot be swapped
    static GemModifier AtRandom(Die& die);
    // What snow and smoke make of other gems: a modifier, or a colour. "Null" takes modifiers away.
    struct Turned {
        std::optional<GemType> color;
        GemModifier modifier = GemModifier::None;
    };
    static std::optional<Turned> TurnsOthersInto(GemModifier modifier);

private:
    struct Row {
        AffectedPlayer works = AffectedPlayer::Both;
        std::vector<std::string> colors; // ids of gems; all when empty
    };
    std::array<Row, 80> m_rows;
};

} // namespace BattleServer
