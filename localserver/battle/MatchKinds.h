#pragma once
#include "battle/rules/Enums.h"
#include "localserver/battle/Board.h"

#include <string_view>

namespace BattleServer {

class Match;
struct Move;

// What differs in some matches. All hooks may be missing; a match may be of several kinds.
struct MatchKind {
    std::string_view name;
    bool (*applies)(const Match& match);

    void (*begins)(Match& match) = nullptr;
    void (*turnBegins)(Match& match, int side) = nullptr; // may end the match
    bool (*gemArrives)(Match& match, Cell cell) = nullptr; // answers whether it has modified the gem
    void (*gemBreaks)(Match& match, int side, const Gem& gem) = nullptr;
    double (*damage)(const Match& match, GemType color, double damage) = nullptr; // of a gem
    void (*blow)(Match& match, int side, int damage, const Move* move) = nullptr;
    void (*ends)(Match& match, int winner) = nullptr;
    int (*stars)(const Match& match) = nullptr;
};

// `only`, if not empty, names the one kind that counts, whatever the quest says.
std::vector<const MatchKind*> KindsOf(const Match& match, std::string_view only);

} // namespace BattleServer
