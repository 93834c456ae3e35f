/*
 * Carries out the special moves that a script names by routine. ChoiceFor says what has to be
 * picked first, Eligible which cells may be picked, and Perform then takes the picked cells and
 * does the move. Moves on gems are rows of a table, made of a verb, a way to pick and a shape, and
 * all run through PerformOnGems; the others have a function each. Both sorts change the match
 * directly and queue Steps on its frame. The answer is true when gems were broken, recoloured,
 * modified or moved about, and false for the rest, even if they did something.
 */
#include "localserver/battle/Moves.h"

#include "localserver/battle/Match.h"
#include "localserver/battle/MatchKinds.h"

#include <algorithm>

namespace BattleServer::Moves {

namespace {

using Cells = std::vector<Cell>;

// ---- Moves that work on gems: what happens, to which, and where the script keeps its words

enum class Verb { Destroy, Recolor, Modify };
// AtRandom shuffles the gems that fit and takes some, All takes each one that fits, and Chosen
// relies on the cells handed in.
enum class Pick { AtRandom, All, Chosen };
// RowAt and ColumnAt take their place on the board from the first value of the script, BottomRows
// takes from it how many rows.
enum class Shape { Gems, Row, Column, Area, RowAt, ColumnAt, BottomRows };

// One end of one of the script's six values.
struct Word {
    // 0 means that the move has no such word, so In gives an empty string. That string is static
    // because In returns a reference.
    int value = 0;
    bool isLast = false;
    const std::string& In(const Script& script) const
    {
        static const std::string none;
        return value == 0 ? none : isLast ? script[value].last : script[value].first;
    }
};
constexpr Word Low(int value) { return {value, false}; }
constexpr Word High(int value) { return {value, true}; }

struct GemMove {
    std::string_view routine;
    Verb verb;
    Pick pick;
    Shape shape;
    Word result = {}; // the new colour or modifier
    Word source = {}; // only gems of this colour, or with this modifier
    // Area moves use 4 here, as their values 1 and 2 are width and height and 3 is the modifier.
    int strength = 3; // the value that says how strong a new modifier is
};
using enum Verb;
using enum Pick;
using enum Shape;
// Mind which end holds what: most rows with both words keep the source in the low end and the
// result in the high end of value 2, but ChooseGemsByColorAndModify has them the other way round.
// The two ModifyAll rows have no count, so their source sits in value 1.
constexpr GemMove kGemMoves[] = {
    {"DestroyRandomGems", Destroy, AtRandom, Gems},
    {"DestroyNumColorGems", Destroy, AtRandom, Gems, {}, Low(2)},
    {"DestroyModifiedGems", Destroy, AtRandom, Gems, {}, Low(2)},
    {"DestroyRandomArea", Destroy, AtRandom, Area},
    {"DestroyRowIndex", Destroy, All, RowAt},
    {"DestroyColumnIndex", Destroy, All, ColumnAt},
    {"ChooseGemsAndDestroy", Destroy, Chosen, Gems},
    {"ChooseGemsByColorAndDestroy", Destroy, Chosen, Gems, {}, Low(2)},
    {"ChooseModifiedGemAndDestroy", Destroy, Chosen, Gems, {}, Low(2)},
    {"ChooseRowAndDestroy", Destroy, Chosen, Row},
    {"ChooseColumnAndDestroy", Destroy, Chosen, Column},
    {"ChooseAreaAndDestroy", Destroy, Chosen, Area},

    {"SwapRandomGems", Recolor, AtRandom, Gems, Low(2)},
    {"SwapRandomGemsByColor", Recolor, AtRandom, Gems, High(2), Low(2)},
    {"SwapModifiedGemColor", Recolor, AtRandom, Gems, High(2), Low(2)},
    {"SwapColorRandomArea", Recolor, AtRandom, Area, Low(3)},
    {"KickoutAndSwapRandomGems", Recolor, AtRandom, Gems, Low(2)},
    {"KickoutAndSwapRandomGemsByColor", Recolor, AtRandom, Gems, High(2), Low(2)},
    {"ChooseGemsAndSwapColor", Recolor, Chosen, Gems, Low(2)},
    {"ChooseGemsByColorAndSwapColor", Recolor, Chosen, Gems, High(2), Low(2)},
    {"ChooseAreaAndSwapColor", Recolor, Chosen, Area, Low(3)},

    {"ModifyRandomGems", Modify, AtRandom, Gems, Low(2)},
    {"ModifyRandomGemsByColor", Modify, AtRandom, Gems, High(2), Low(2)},
    {"ModifyRandomGemsByModifier", Modify, AtRandom, Gems, High(2), Low(2)},
    {"ModifyAllGemsOfColor", Modify, All, Gems, Low(2), Low(1)},
    {"ModifyAllGemsByModifier", Modify, All, Gems, Low(2), Low(1)},
    {"ModifyRandomArea", Modify, AtRandom, Area, Low(3), {}, 4},
    {"ModifyRowIndex", Modify, All, RowAt, Low(2)},
    {"ModifyColumnIndex", Modify, All, ColumnAt, Low(2)},
    {"ModifyBottomRows", Modify, All, BottomRows, Low(2)},
    {"ChooseGemsAndModify", Modify, Chosen, Gems, Low(2)},
    {"ChooseGemsByColorAndModify", Modify, Chosen, Gems, Low(2), High(2)},
    {"ChooseRowAndModify", Modify, Chosen, Row, Low(2)},
    {"ChooseColumnAndModify", Modify, Chosen, Column, Low(2)},
    {"ChooseAreaAndModify", Modify, Chosen, Area, Low(3), {}, 4},
};
// Null when the routine is no gem move. Otherwise the pointer leads into the static table.
const GemMove* FindGemMove(const std::string& routine)
{
    const auto found = std::find_if(std::begin(kGemMoves), std::end(kGemMoves), [&](const GemMove& row) { return row.routine == routine; });
    return found == std::end(kGemMoves) ? nullptr : found;
}

bool IsOf(const Gem& gem, const std::string& source)
{
    if (source.empty()) return true;
    // A source may be a colour or a modifier, and colour is tried first; that is why
    // DestroyNumColorGems and DestroyModifiedGems can share one form. Rainbow as a source fits
    // each gem, but a rainbow gem does not fit the source Red.
    if (const auto color = Parse<GemType>(source)) return gem.color == *color || *color == GemType::Rainbow;
    const GemModifier modifier = Parse(source, GemModifier::None);
    // Being frozen is a flag of the gem and not its modifier, so it needs its own test. A word
    // that is neither colour nor modifier fits nothing.
    return modifier == GemModifier::Freeze ? gem.isFrozen : gem.modifier == modifier && modifier != GemModifier::None;
}

Cells Rectangle(Cell cell, int width, int height)
{
    width = std::clamp(width, 1, Board::kColumns);
    height = std::clamp(height, 1, Board::kRows);
    // Pushes the corner back so that the whole rectangle lies on the board. If there were 7
    // columns, a width of 3 picked at column 6 would start at column 4.
    const Cell origin{std::min(Board::kColumns - width, cell.column), std::min(Board::kRows - height, cell.row)};
    Cells cells;
    for (int row = 0; row < height; ++row)
        for (int column = 0; column < width; ++column) cells.push_back({origin.column + column, origin.row + row});
    return cells;
}

// From the gems that somebody or the die has picked to all that they stand for.
Cells Spread(const Move& move, Shape shape, const Cells& picked)
{
    // Collects each cell once, in the order in which it first turns up. Two cells picked in one
    // row would otherwise bring that row in twice, and its gems would be broken or modified twice.
    Cells cells;
    for (Cell cell : picked) {
        const Cells more = shape == Row      ? Board::RowOf(cell)
                           : shape == Column ? Board::ColumnOf(cell)
                           : shape == Area   ? Rectangle(cell, move.Number(1), move.Number(2))
                                             : Cells{cell};
        for (Cell one : more)
            if (std::find(cells.begin(), cells.end(), one) == cells.end()) cells.push_back(one);
    }
    return cells;
}

// So many as the move says, and what buffs add.
int CountOf(const Fighter& fighter, const Move& move, const GemMove& row)
{
    const int count = std::max(0, move.Number(1));
    const std::string& result = row.result.In(move.script);
    // Buffs tell destroying from making gems. A result that is no colour, such as a modifier or
    // none, makes the query ask for the move's own colour.
    const BuffQuery query{.effect = row.verb == Destroy ? BuffEffectType::GemDestroy : BuffEffectType::Generate,
        .gem = Parse(result, move.color),
        .modifier = Parse(result, GemModifier::None)};
    // Only single gems become more through buffs; for the other shapes the count stays as the
    // script has it.
    return row.shape == Gems ? fighter.buffs.Boost(count, query, {}) : count;
}

Cells FindGems(Match& match, int side, const Move& move, const GemMove& row, const Cells& picked)
{
    // The picked cells are taken as they come, without a look at the source word, so they must
    // already have been chosen from what Eligible allows.
    if (row.pick == Chosen) return Spread(move, row.shape, picked);
    const int number = move.Number(1);
    // A place outside the board is moved to the nearest edge, so such a move still finds a row.
    if (row.shape == RowAt) return Board::RowOf({0, std::clamp(number, 0, Board::kRows - 1)});
    if (row.shape == ColumnAt) return Board::ColumnOf({std::clamp(number, 0, Board::kColumns - 1), 0});
    // Starts below the board on purpose: Rectangle pushes the corner up until it fits, so a number
    // of 2 gives the last two rows.
    if (row.shape == BottomRows) return Rectangle({0, Board::kRows}, Board::kColumns, number);
    const std::string& source = row.source.In(move.script);
    const std::string& result = row.result.In(move.script);
    Cells cells = match.board.CellsWhere([&](const Gem& gem) {
        // A gem that already has the new colour would use up one of the picks and change nothing.
        const bool isAlready = row.verb == Recolor && NameOf(gem.color) == result;
        // Without a source, gems that are modified or frozen are passed over, so no modifier gets
        // overwritten. With a source they stay in, since it may ask for just those.
        const bool isTaken = row.verb == Modify && source.empty() && (gem.modifier != GemModifier::None || gem.isFrozen);
        return IsOf(gem, source) && !isAlready && !isTaken && gem.color != GemType::Loot;
    });
    if (row.pick == All) return cells;
    match.dice.fight.Shuffle(cells);
    // An area needs one cell only, which becomes the corner of the rectangle. The count may exceed
    // the gems that fit; then all of them are taken.
    cells.resize(std::min(cells.size(), size_t(row.shape == Area ? 1 : CountOf(match.InRing(side), move, row))));
    return Spread(move, row.shape, cells);
}

bool PerformOnGems(Match& match, int side, const Move& move, const GemMove& row, const Cells& picked)
{
    const Cells cells = FindGems(match, side, move, row, picked);
    if (cells.empty()) return false;
    const std::string& result = row.result.In(move.script);
    const GemModifier modifier = Parse(result, GemModifier::None);
    // A missing or negative strength becomes 1.
    const int strength = std::max(1, move.Number(row.strength));
    match.ShowStamps(cells);

    if (row.verb == Destroy) {
        std::vector<Match::Broken> broken;
        // The colour is read now, before Break changes the board. The last number is the size
        // before the push, so the gems are numbered 0, 1, 2 and on.
        for (Cell cell : cells) broken.push_back({cell, Match::Why::Move, match.board.At(cell).color, int(broken.size())});
        const Blow blow = match.Break(std::move(broken));
        match.EndStamps(cells); // some gems take more than one hit
        match.Hit(side, blow);
        return true;
    }
    match.frame.Next();
    for (Cell cell : cells) {
        if (row.verb == Recolor) {
            match.Recolor(cell, Parse(result, move.color));
            // Reads the colour back from the board after the change, so the deed names what the
            // gem is now. With a result that does not parse, that comes from the move's own
            // colour.
            match.Note(side, {.rule = BattleScoreRule::ColorGemCreated, .gem = match.board.At(cell).color, .move = move.color});
        } else
            match.Modify(
                cell, modifier == GemModifier::RandomMod ? Modifiers::AtRandom(match.dice.fight) : modifier, strength, side, &move);
    }
    match.EndStamps(cells);
    // New colours can complete lines, which then break without any cell being named. Modifying
    // leaves colours alone and needs no such test.
    if (row.verb == Recolor && !match.board.FindLines().empty()) match.Hit(side, match.Break({}));
    return true;
}

// ---- All others

void ShowOffBoard(Match& match, int side, int kind, GemType color, int direction)
{
    match.frame.Then(Steps::ShowStampEffectNonBoard, side, kind, color, direction);
}

bool Heal(Match& match, int side, const Move& move, const Cells&)
{
    match.Heal(side, move.Number(1));
    return false;
}

// Points for, or from, the moves of a colour.
bool ChangeMeters(Match& match, int side, const Move& move, int points)
{
    const GemType color = Parse(move.script[2].first, GemType::Rainbow);
    ShowOffBoard(match, side, 0, color, points > 0 ? 1 : -1);
    match.frame.Next();
    for (Move& other : match.InRing(side).moves) {
        const int before = other.filled;
        // A move must not charge itself. When points are taken away the moves belong to the other
        // side, and one with the same id there has to lose points too, hence the test of the sign.
        const bool isItself = points > 0 && other.id == move.id;
        if (Overlap(other.color, color) && !isItself) match.Charge(side, other, points);
        // Shows the difference that Charge really made, which may be smaller than the points asked
        // for, and nothing at all when there was none.
        if (other.filled != before) match.frame.With(Steps::ShowFillAbilityTextEffect, side, other.id, other.filled - before);
    }
    return false;
}
bool ChargeMoves(Match& match, int side, const Move& move, const Cells&) { return ChangeMeters(match, side, move, move.Number(1)); }
// The same work as charging, with the side turned round and the points negated.
bool DrainMoves(Match& match, int side, const Move& move, const Cells&) { return ChangeMeters(match, 1 - side, move, -move.Number(1)); }

bool PushMarker(Match& match, int side, const Move& move, const Cells&)
{
    // During a pin the marker stays where it is.
    if (!match.hasMarker || match.pin) return false;
    ShowOffBoard(match, side, 1, GemType::None, 0);
    // It frightens, but does not pin.
    const int steps = side == kUser ? move.Number(1) : -move.Number(1);
    // The user pushes up and the opponent down, and neither reaches an end. From 2, an opponent's
    // move of 4 would give -2 and stops at 1.
    match.marker = std::clamp(match.marker + steps, 1, Rules::kNotches - 1);
    match.frame.Then(Steps::PinMoveMeter, match.marker, 1);
    return false;
}

bool ChangeCountdowns(Match& match, int side, const Move& move, const Cells&)
{
    const AffectedPlayer whose = Parse(move.script[2].first, AffectedPlayer::Owner);
    const int amount = move.Number(1);
    // Owner, also used when the word does not parse, means the gems of the side that makes the
    // move. Any value other than Both and Owner takes all countdowns that are not its own.
    const Cells cells = match.board.CellsWhere([&](const Gem& gem) {
        return gem.modifier == GemModifier::Countdown &&
               (whose == AffectedPlayer::Both || (gem.owner == side) == (whose == AffectedPlayer::Owner));
    });
    match.ShowStamps(cells);
    // The amount may be negative: a counter of 3 with -5 stops at 0. What happens at 0 is not
    // decided here.
    for (Cell cell : cells) match.board.At(cell).counter = std::max(0, match.board.At(cell).counter + amount);
    match.frame.Then(Steps::ModifyCountdown, whose, amount, 1);
    match.EndStamps(cells);
    return false;
}

// Two lines that lie as far apart as the move says.
bool SwapLines(Match& match, int side, const Move& move, bool isRows)
{
    const int last = (isRows ? Board::kRows : Board::kColumns) - 1;
    // Both numbers count lines from 0 and are held inside the board. Two that are too large end on
    // the same line, and then nothing is swapped.
    const int a = std::clamp(move.Number(1), 0, last), b = std::clamp(move.Number(2), 0, last);
    if (a == b) return false;
    for (int place = 0; place <= last; ++place) match.board.Exchange(isRows ? Swap{{place, a}, {place, b}} : Swap{{a, place}, {b, place}});
    match.frame.Then(isRows ? Steps::BoardSwapRow : Steps::BoardSwapColumn, a, b);
    // Only after the whole line has been exchanged are new lines looked for, so none is broken
    // halfway through.
    if (!match.board.FindLines().empty()) match.Hit(side, match.Break({}));
    return true;
}
bool SwapRows(Match& match, int side, const Move& move, const Cells&) { return SwapLines(match, side, move, true); }
bool SwapColumns(Match& match, int side, const Move& move, const Cells&) { return SwapLines(match, side, move, false); }

bool MixBoard(Match& match, int side, const Move&, const Cells&)
{
    Cells targets = Board::AllCells();
    match.dice.fight.Shuffle(targets);
    // The copy is needed because gems are written over cells whose old gem has not been moved yet.
    const Board before = match.board;
    for (size_t i = 0; i < targets.size(); ++i) match.board.At(targets[i]) = before.At(Board::AllCells()[i]);
    // The step carries the new places in the order of Board::AllCells, so entry 0 says where the
    // gem of the first cell went.
    match.frame.Then(Steps::RandomizeBlocks, Board::ToText(targets));
    if (!match.board.FindLines().empty()) match.Hit(side, match.Break({}));
    return true;
}

bool StealGems(Match& match, int side, const Move&, const Cells& picked)
{
    match.ShowStamps(picked);
    match.frame.Next();
    for (Cell cell : picked) {
        // Only the owner changes. The modifier and its counter stay, and For now judges the gem by
        // its new owner.
        match.board.At(cell).owner = side;
        match.frame.With(Steps::PZBlockSetOwner, cell, side);
    }
    match.EndStamps(picked);
    return false;
}

// A boss is neither held nor made dizzy, and nobody could come in for him. Answers whether it is one, and says so.
bool IsBoss(Match& match, int victim)
{
    if (!match.isAgainstBoss || victim != kOpponent) return false;
    // This queues a step, so ask only when something is really about to be done to him. The step
    // names the same routine for a hold, a stun and a forced tag.
    match.frame.With(Steps::ShowRecurringEffect, victim, "SkipNumberOfTurns", 1, /*isImmune=*/1);
    return true;
}

bool ForceTag(Match& match, int side, const Move&, const Cells&)
{
    const int other = 1 - side;
    if (IsBoss(match, other)) return false;
    const std::optional<size_t> next = match.Of(other).Next();
    // Nothing happens when nobody is left to come in, or while a pin is on.
    if (!next || match.pin) return false;
    match.frame.Then(Steps::PlayForceTagAnimation, side);
    match.ChangePlaces(other, *next);
    match.CheckGenders(other, /*isOwnWish=*/false);
    return false;
}

bool BreakOut(Match& match, int side, const Move&, const Cells&)
{
    // Only sets the numbers to 0 and leaves the pin and the hold in place. A pin that is already
    // lost is not touched, and neither is one whose side is the other.
    if (match.pin && match.pin->side == side && !match.pin->isLost) match.pin->gauge = 0;
    if (match.hold && match.hold->side == side) match.hold->turns = 0;
    return false;
}

bool Bleed(Match& match, int side, const Move& move, const Cells&)
{
    const int victim = 1 - side;
    const bool isImmune = match.InRing(victim).buffs.Find(BuffEffectType::BleedImmunity);
    // The die is rolled even for somebody immune, so immunity does not shift later rolls.
    const bool bleeds = match.dice.Chance("bleed", move.Number(1));
    std::vector<Lasting>& effects = match.InRing(victim).lasting;
    if (bleeds && !isImmune) effects.push_back({.kind = Lasting::Bleed, .amount = move.Number(2), .turns = std::max(1, move.Number(3))});
    // Counted after the push, so the new one is included: two old wounds and a new one show 3. For
    // somebody immune it stays at the old number.
    const auto stack = std::count_if(effects.begin(), effects.end(), [](const Lasting& one) { return one.kind == Lasting::Bleed; });
    if (bleeds) match.frame.With(Steps::ShowBleedEffect, victim, int(stack), std::max(1, move.Number(3)), isImmune);
    return false;
}

bool Stun(Match& match, int side, const Move& move, const Cells&)
{
    const int victim = 1 - side, turns = std::max(1, move.Number(1));
    if (IsBoss(match, victim)) return false;
    const bool isImmune = match.InRing(victim).buffs.Find(BuffEffectType::StunImmunity);
    // Each stun is added beside those already there, with its own turns. The step below is shown
    // even to somebody immune, with the flag that says so.
    if (!isImmune) match.InRing(victim).lasting.push_back({.kind = Lasting::Stun, .turns = turns});
    match.frame.With(Steps::ShowRecurringEffect, victim, move.script.routine, turns, isImmune);
    return false;
}

bool HealForTurns(Match& match, int side, const Move& move, const Cells&)
{
    const int turns = std::max(1, move.Number(3));
    match.InRing(side).lasting.push_back({.kind = Lasting::Heal, .amount = move.Number(1), .turns = turns});
    match.frame.With(Steps::ShowRecurringEffect, side, move.script.routine, turns, 0);
    return false;
}

// More damage of one colour; less for the other side when the share is negative.
bool BoostDamage(Match& match, int side, const Move& move, const Cells&)
{
    const int percent = move.Number(1), turns = std::max(1, move.Number(3));
    const GemType color = Parse(move.script[2].first, GemType::Rainbow);
    // 20 goes to the side that makes the move, while -20 is borne by the other side and weakens
    // its damage.
    const int bearer = percent > 0 ? side : 1 - side;
    std::vector<Lasting>& effects = match.InRing(bearer).lasting;
    effects.push_back({.kind = Lasting::Damage, .amount = percent, .turns = turns, .color = color});
    // Counts all damage effects of the bearer, whatever their colour or sign.
    const auto stack = std::count_if(effects.begin(), effects.end(), [](const Lasting& one) { return one.kind == Lasting::Damage; });
    match.frame.With(Steps::ShowDamageBooseEffect, bearer, color, percent, int(stack), turns);
    return false;
}

bool Suppress(Match& match, int side, const Move& move, const Cells&)
{
    const GemType color = Parse(move.script[1].last, GemType::Rainbow);
    int left = std::max(1, move.Number(3));
    match.frame.Next();
    for (Move& other : match.InRing(1 - side).moves) {
        // The order of the tests matters: a move of another colour is passed over before the count
        // goes down. With 1 left, the first move that fits is drained and later ones are skipped,
        // even if that first one had no points to lose.
        if (!Overlap(other.color, color) || left-- <= 0) continue;
        match.Charge(1 - side, other, -move.Number(1));
    }
    return false;
}

bool StartHold(Match& match, int side, const Move& move, const Cells& picked)
{
    if (!IsBoss(match, 1 - side)) Hold::Start(match, side, move, picked);
    return false;
}

struct OtherMove {
    std::string_view routine;
    bool (*perform)(Match& match, int side, const Move& move, const Cells& picked);
    bool isForVictim = false; // does nothing to somebody who dodges
};
// ChargeAbility and FillAbility are two names for the same work. Finisher does nothing here but
// has to be listed, so that IsKnown accepts it.
constexpr OtherMove kOtherMoves[] = {
    {"GenericSubmission", StartHold, true},
    {"Heal", Heal},
    {"ChangeMPByColorForHeal", HealForTurns},
    {"ChanceToCauseBleed", Bleed, true},
    {"SkipNumberOfTurns", Stun, true},
    {"ModifyDamageByColor", BoostDamage},
    {"ApplySuppressionEffect", Suppress, true},
    {"ChargeAbility", ChargeMoves},
    {"FillAbility", ChargeMoves},
    {"DepleteAbility", DrainMoves, true},
    {"MovePinMeter", PushMarker, true},
    {"ModifyCountdown", ChangeCountdowns},
    {"SwapRows", SwapRows},
    {"SwapColumns", SwapColumns},
    {"RandomizeGems", MixBoard},
    {"ChooseGemsToSteal", StealGems},
    {"ForceTag", ForceTag, true},
    {"Kickout", BreakOut},
    {"Finisher", [](Match&, int, const Move&, const Cells&) { return false; }},
};

} // namespace

// Looks in the same two tables as Perform, so a new row in either makes its routine known.
bool IsKnown(const std::string& routine)
{
    return FindGemMove(routine) ||
           std::any_of(std::begin(kOtherMoves), std::end(kOtherMoves), [&](const OtherMove& row) { return row.routine == routine; });
}

std::optional<Choice> ChoiceFor(const Move& move)
{
    const int count = std::max(1, move.Number(1));
    // A hold counts its gems in value 2, unlike the moves below, which use value 1.
    if (move.script.routine == "GenericSubmission")
        return Choice{
            .kind = Choice::GemsToHold, .count = std::max(1, move.Number(2)), .color = move.color, .modifier = GemModifier::Submission};
    if (move.script.routine == "ChooseGemsToSteal") return Choice{.kind = Choice::GemsToSteal, .count = count};
    const GemMove* row = FindGemMove(move.script.routine);
    if (!row || row->pick != Chosen) return std::nullopt;
    if (row->shape == Row) return Choice{.kind = Choice::Rows, .count = count};
    if (row->shape == Column) return Choice{.kind = Choice::Columns, .count = count};
    // Here values 1 and 2 are the size, so the count keeps its default. The size is passed on as
    // it is; Rectangle brings it into range later.
    if (row->shape == Area) return Choice{.kind = Choice::Areas, .width = move.Number(1), .height = move.Number(2)};
    const std::string& source = row->source.In(move.script);
    // Tries colour before modifier, as IsOf does. A source that is neither, or none, leaves any
    // gem to choose.
    if (const auto color = Parse<GemType>(source)) return Choice{.kind = Choice::GemsOfColor, .count = count, .color = *color};
    if (const auto modifier = Parse<GemModifier>(source))
        return Choice{.kind = Choice::GemsWithModifier, .count = count, .modifier = *modifier};
    return Choice{.kind = Choice::Gems, .count = count};
}

std::vector<Cell> Eligible(const Match& match, int side, const Choice& choice)
{
    return match.board.CellsWhere([&](const Gem& gem) {
        switch (choice.kind) {
        // Rainbow gems may be picked for any colour here, although IsOf does not count them when
        // the die picks.
        case Choice::GemsOfColor: return gem.color == choice.color || gem.color == GemType::Rainbow;
        case Choice::GemsWithModifier: return gem.modifier == choice.modifier;
        case Choice::GemsNotOfColor: return gem.color != choice.color;
        // Gems that already carry the modifier of the hold are left out, so none is taken for it
        // twice.
        case Choice::GemsToHold: return gem.color == choice.color && !gem.isFrozen && gem.modifier != choice.modifier;
        case Choice::GemsToSteal: // traps stay hidden, and what works for both sides alike is nobody's
            return gem.owner == 1 - side && gem.modifier != GemModifier::Trap &&
                   match.modifiers.For(kUser, gem) != match.modifiers.For(kOpponent, gem);
        // Rows, columns, areas and plain gems may start from any cell.
        default: return true;
        }
    });
}

bool Perform(Match& match, int side, const Move& move, const std::vector<Cell>& picked, bool hits)
{
    // Gem moves come first and do not look at hits: they work even when the other side dodges.
    if (const GemMove* row = FindGemMove(move.script.routine)) {
        // The two Kickout gem moves free the side first, so that happens even if no gem fits and
        // nothing is recoloured.
        if (move.script.routine.starts_with("Kickout")) BreakOut(match, side, move, picked);
        return PerformOnGems(match, side, move, *row, picked);
    }
    // After a dodge a move meant for the victim is not started at all and the answer is false,
    // just as for a routine that is in neither table.
    for (const OtherMove& row : kOtherMoves)
        if (row.routine == move.script.routine) return (hits || !row.isForVictim) && row.perform(match, side, move, picked);
    return false;
}

} // namespace BattleServer::Moves
