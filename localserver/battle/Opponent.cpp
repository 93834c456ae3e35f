/*
 * Judges what a side could do next and picks from it: a swap, a ready move, the gems for that
 * move, or a tag. The methods only return their choice and leave it to the caller to carry it out.
 * Swaps are scored by trying them on the match's own board and taking them back, so the board
 * changes for a moment even in const methods. The skill sets how much enters the score and how
 * often a lesser swap is taken. All chance comes from the match's dice for opponents.
 */
#include "localserver/battle/Opponent.h"

#include "localserver/battle/Match.h"

#include <algorithm>

namespace BattleServer {

namespace {

// What enters the value of a swap, and how often the second or third best is taken.
struct Skill {
    bool knowsColors, chargesMoves, knowsSpecialGems, looksAhead;
    int errsPercent;
};
// One row for each skill, found at skill - 1. Each row knows all that the row above knows, and one
// thing more.
constexpr Skill kSkills[] = {
    {false, false, false, false, 50},
    {true, false, false, false, 35},
    {true, true, false, false, 20},
    {true, true, true, false, 10},
    {true, true, true, true, 5},
};
// A line of 3 gems for a move with cost 10 and damage 100 adds 0.4 * 100 * 3 / 10 = 12.
constexpr double kWorthOfCharge = 0.4;                // of the move's damage, for its whole meter
constexpr double kWorthOfFour = 5, kWorthOfFive = 12; // gems

} // namespace

// The clamp keeps skill - 1 within kSkills. The match is held by reference and must outlive this
// object.
Opponent::Opponent(Match& match, int side, int skill) : m_match(match), m_side(side), m_skill(std::clamp(skill, 1, 5)) {}

// Counts only the lines that stand right after the swap; nothing is cleared and nothing falls.
// Each way out must pass the second Exchange, or the trial swap would stay on the real board.
double Opponent::WorthOf(const Swap& swap, int side, bool looksAhead) const
{
    const Skill& skill = kSkills[m_skill - 1];
    const Fighter& fighter = m_match.InRing(side);
    const double gemDamage = skill.knowsColors ? fighter.MeanGemDamage() : 1;
    Board& board = m_match.board;
    board.Exchange(swap);
    double worth = 0;
    for (const Line& line : board.FindLines()) {
        for (Cell cell : line.cells) {
            const Gem& gem = board.At(cell);
            worth += skill.knowsColors ? m_match.DamageOf(side, gem, line.color) : 1;
            if (!skill.knowsSpecialGems) continue;
            const GemEffect effect = m_match.modifiers.EffectFor(side, gem);
            // Harm to oneself weighs half as much again as healing. Gems that go along count as
            // mean gems, whatever their colour.
            worth += effect.heals - 1.5 * effect.hurts + gemDamage * double(m_match.modifiers.TakenAlong(side, gem, cell).size());
            if (gem.modifier == GemModifier::Submission || (gem.modifier == GemModifier::Countdown && gem.owner != side))
                worth += 4 * gemDamage;
        }
        if (skill.chargesMoves)
            for (const Move& move : fighter.moves)
                if (move.color == line.color && move.filled < move.cost)
                    worth += kWorthOfCharge * move.damage * double(line.cells.size()) / std::max(1, move.cost);
        if (skill.knowsSpecialGems) worth += gemDamage * (line.length == 4 ? kWorthOfFour : line.length > 4 ? kWorthOfFive : 0);
    }
    // Half of the other side's best answer is taken off: 40 for this swap and 30 for the answer
    // leave 25. The trial swap still lies on the board here, and the inner call passes false, so
    // the search ends one step deep.
    if (looksAhead) { // at what it would leave to the other
        double best = 0;
        for (const Swap& next : board.FindSwaps()) best = std::max(best, WorthOf(next, 1 - side, false));
        worth -= 0.5 * best;
    }
    board.Exchange(swap);
    return worth;
}

// The best first.
std::vector<Swap> Opponent::RankSwaps() const
{
    std::vector<std::pair<double, Swap>> swaps;
    // Compares the worth alone, so equal swaps keep the order in which FindSwaps gave them.
    const auto sort = [&] { std::stable_sort(swaps.begin(), swaps.end(), [](const auto& a, const auto& b) { return a.first > b.first; }); };
    for (const Swap& swap : m_match.board.FindSwaps()) swaps.emplace_back(WorthOf(swap, m_side, false), swap);
    sort();
    if (kSkills[m_skill - 1].looksAhead) {
        // Looking ahead scores every answer to a swap, so only the five best of the first ranking
        // get it. The rest are dropped, and at skill 5 the result holds five swaps at most.
        constexpr size_t kLookedInto = 5;
        swaps.resize(std::min(swaps.size(), kLookedInto));
        for (auto& [worth, swap] : swaps) worth = WorthOf(swap, m_side, true);
        sort();
    }
    std::vector<Swap> ranked;
    for (const auto& [worth, swap] : swaps) ranked.push_back(swap);
    return ranked;
}

std::optional<Swap> Opponent::ChooseSwap()
{
    const std::vector<Swap> swaps = RankSwaps();
    if (swaps.empty()) return std::nullopt;
    Die& die = m_match.dice.opponents;
    const bool errs = die.Below(100) < kSkills[m_skill - 1].errsPercent;
    // An error takes index 1 or 2. The min keeps that in range: with two swaps it gives 1, with a
    // single one 0.
    return swaps[errs ? std::min(swaps.size() - 1, size_t(1 + die.Below(2))) : 0];
}

std::optional<size_t> Opponent::ChooseMove()
{
    const std::vector<Move>& moves = m_match.InRing(m_side).moves;
    const Fighter& other = m_match.InRing(1 - m_side);
    const bool isHeld = m_match.IsHeld(m_side);
    // Below skill 3 nothing is used until all moves are ready, defensive ones included. Being held
    // lifts this.
    const bool waitsForAll =
        m_skill < 3 && !isHeld && std::any_of(moves.begin(), moves.end(), [](const Move& move) { return !move.IsReady(); });
    if (waitsForAll) return std::nullopt;
    std::vector<size_t> slots;
    for (size_t slot = 0; slot < moves.size(); ++slot) {
        const Move& move = moves[slot];
        // A held fighter may use only defensive moves, a free one only the others.
        if (!move.IsReady() || move.isDefensive != isHeld) continue;
        // With 60 of 100 health left to the other, 120 > 100 keeps the finisher back; at 50 it may
        // be used.
        if (m_skill >= 4 && move.isFinisher && 2 * other.health > other.maximum) continue; // kept for when it ends the match
        slots.push_back(slot);
    }
    if (slots.empty()) return std::nullopt;
    // Equal priorities keep the order of the slots. What is returned is an index into the
    // fighter's moves, not into this list.
    std::ranges::stable_sort(slots, std::greater(), [&](size_t slot) { return moves[slot].priority; });
    return slots[m_skill < 3 ? size_t(m_match.dice.opponents.Below(int(slots.size()))) : 0]; // beginners try one or the other
}

std::vector<Cell> Opponent::ChooseGems(const Choice& choice)
{
    const auto worthOf = [&](Cell cell) {
        // A cell stands for its whole row or column. For an area only the cell itself is weighed.
        const std::vector<Cell> cells = choice.kind == Choice::Rows      ? Board::RowOf(cell)
                                        : choice.kind == Choice::Columns ? Board::ColumnOf(cell)
                                                                         : std::vector<Cell>{cell};
        int worth = 0;
        for (Cell one : cells) worth += m_match.DamageOf(m_side, m_match.board.At(one), m_match.board.At(one).color);
        return worth;
    };
    std::vector<Cell> left = Moves::Eligible(m_match, m_side, choice), picked;
    // Shuffled before the stable sort, so that gems of equal worth come in random order. Gems to
    // hold are not sorted at all and stay random.
    m_match.dice.opponents.Shuffle(left);
    if (choice.kind != Choice::GemsToHold)
        std::stable_sort(left.begin(), left.end(), [&](Cell a, Cell b) { return worthOf(a) > worthOf(b); });
    for (Cell cell : left) {
        // Two cells of one row would choose that row twice, so the later one is passed over; the
        // same goes for columns. Fewer than count may be picked when the eligible cells run out.
        const bool isTaken = std::any_of(picked.begin(), picked.end(), [&](Cell one) {
            return (choice.kind == Choice::Rows && one.row == cell.row) || (choice.kind == Choice::Columns && one.column == cell.column);
        });
        if (!isTaken && int(picked.size()) < choice.count) picked.push_back(cell);
    }
    if (!picked.empty())
        m_match.frame.Then(Steps::PlayerAIConfirmUseAbility, choice.kind, choice.width, choice.height, Board::ToText(picked));
    return picked;
}

bool Opponent::WantsToTag() const
{
    const Side& side = m_match.Of(m_side);
    const std::optional<size_t> next = side.Next();
    if (!next || m_skill < 2 || m_match.IsHeld(m_side)) return false;
    // Shares are compared, not points: 30 of 100 is 0.3, and a partner with 200 of 500 has 0.4, so
    // a tag is wanted.
    const auto left = [](const Fighter& fighter) { return double(fighter.health) / fighter.maximum; };
    return left(side.Now()) < 0.35 && left(side.fighters[*next]) > left(side.Now());
}

} // namespace BattleServer
