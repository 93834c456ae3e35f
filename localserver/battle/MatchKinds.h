#pragma once
#include "battle/rules/Enums.h"
#include "localserver/battle/Board.h"

#include <string_view>

namespace BattleServer {

class Match;

// Something that may be worth points.
struct Deed {
    BattleScoreRule rule;
    int count = 1;
    GemType gem = GemType::None;
    GemModifier modifier = GemModifier::None;
    GemType move = GemType::None; // the colour of the move that did it
};

// What differs in some matches. All hooks may be missing; a match may be of several kinds.
struct MatchKind {
    std::string_view name;
    bool (*applies)(const Match& match);

    void (*begins)(Match& match) = nullptr;
    void (*turnBegins)(Match& match, int side) = nullptr;                         // may end the match
    bool (*gemArrives)(Match& match, Cell cell) = nullptr;                        // answers whether it has modified the gem
    double (*damage)(const Match& match, GemType color, double damage) = nullptr; // of a gem
    void (*happens)(Match& match, int side, const Deed& deed) = nullptr;
    int (*stars)(const Match& match) = nullptr;
};

// `only`, if not empty, names the one kind that counts, whatever the quest says.
std::vector<const MatchKind*> KindsOf(const Match& match, std::string_view only);

} // namespace BattleServer
