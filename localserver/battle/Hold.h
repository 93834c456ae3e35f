#pragma once
#include "battle/rules/Enums.h"
#include "localserver/battle/Frame.h"

#include <vector>

namespace BattleServer {

class Match;
struct Move;

// A fighter who cannot get away: it hurts each turn until the marked gems are broken.
class Hold {
public:
    static void Start(Match& match, int attacker, const Move& move, const std::vector<Cell>& gems);
    void Count(Match& match); // as a turn of the held side begins
    bool IsOver(const Match& match) const;
    void End(Match& match);

    int side; // that is held
    int damage, turns;
    GemType color;
    GemModifier leaves = GemModifier::None; // on those gems that were never broken
};

} // namespace BattleServer
