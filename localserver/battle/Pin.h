#pragma once
#include "localserver/battle/Rules.h"

namespace BattleServer {

class Match;

// A fighter on the mat: three turns to break out, or none when there is no health left.
class Pin {
public:
    static void Start(Match& match, int side);
    void Lower(Match& match, int damage); // what its gems do instead of hitting
    void Count(Match& match);             // as its turn begins
    bool IsBroken() const { return gauge <= 0 && !isLost; }
    bool IsOver() const { return turns == 0; }
    void KickOut(Match& match);

    int side;
    int gauge, total;
    bool isLost; // nobody gets up without health
    int turns = Rules::kPinTurns;
};

} // namespace BattleServer
