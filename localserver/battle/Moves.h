#pragma once
#include "localserver/battle/Fighter.h"
#include "localserver/battle/Frame.h"

#include <functional>
#include <optional>
#include <vector>

namespace BattleServer {

class Match;

// What a move needs somebody to pick on the board.
struct Choice {
    enum Kind { Gems = 1, GemsOfColor, GemsWithModifier, Rows, Columns, Areas, GemsNotOfColor, GemsToHold, GemsToSteal };

    Kind kind;
    int count = 1;
    GemType color = GemType::None;
    GemModifier modifier = GemModifier::None;
    int width = 0, height = 0; // of an area
};

// What moves do. Each is named by its script's routine.
namespace Moves {

std::optional<Choice> ChoiceFor(const Move& move); // none when the move finds its gems by itself
// The gems that may be picked. For rows, columns and areas, one gem stands for all.
std::vector<Cell> Eligible(const Match& match, int side, const Choice& choice);
// `picked` is what was chosen, if the move asked; `hits` is false when the other side has dodged. Answers whether gems have changed.
bool Perform(Match& match, int side, const Move& move, const std::vector<Cell>& picked, bool hits);
bool IsKnown(const std::string& routine);

} // namespace Moves

} // namespace BattleServer
