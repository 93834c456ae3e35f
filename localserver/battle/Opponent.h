#pragma once
#include "localserver/battle/Board.h"
#include "localserver/battle/Moves.h"

#include <optional>

namespace BattleServer {

class Match;

// What a side does that nobody plays for: the opponent's, or the user's on auto-play. It sees the board as a person does and does not
// know what will fall. From 1 to 5 it thinks of more and errs less.
class Opponent {
public:
    Opponent(Match& match, int side, int skill);

    std::vector<Swap> RankSwaps() const; // the best first
    std::optional<Swap> ChooseSwap();
    std::optional<size_t> ChooseMove();                 // none when it keeps them
    std::vector<Cell> ChooseGems(const Choice& choice); // and shows them
    bool WantsToTag() const;

private:
    double WorthOf(const Swap& swap, int side, bool looksAhead) const;

    Match& m_match;
    int m_side, m_skill;
};

} // namespace BattleServer
