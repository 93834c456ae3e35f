/*
 * Puts a fighter in a hold that hurts once a turn until it runs out or its gems are gone. Start
 * marks the gems and stores the hold in the match; Match then calls Count as the held side's turn
 * begins, asks IsOver before the next turn, and calls End to let go.
 */
#include "localserver/battle/Hold.h"

#include "localserver/battle/Match.h"
#include "localserver/battle/MatchKinds.h"

#include <algorithm>

namespace BattleServer {

static std::vector<Cell> MarkedGems(const Match& match)
{
    return match.board.CellsWhere([](const Gem& gem) { return gem.modifier == GemModifier::Submission; });
}

void Hold::Start(Match& match, int attacker, const Move& move, const std::vector<Cell>& gems)
{
    const int victim = 1 - attacker;
    if (gems.empty() || match.pin || match.hold || match.isAgainstBoss) return;
    const Buff* shorter = match.InRing(victim).buffs.Find(BuffEffectType::ReduceSubmissionDuration);
    // The hold lasts at least one turn: 4 less a reduction of 2 gives 2, but 2 less 3 gives -1,
    // which becomes 1.
    const int turns = std::max(1, move.Number(3) - (shorter ? int(shorter->value3) : 0));
    const BuffQuery query{.effect = BuffEffectType::MoveSubmissionDamage, .gem = move.color, .move = AbilityType::Submission};
    match.hold = Hold{.side = victim,
        .damage = match.InRing(attacker).buffs.Boost(move.Number(1), query, match.InRing(victim).buffs),
        .turns = turns,
        .color = move.color,
        .leaves = Parse(move.script[4].last, GemModifier::None)};
    match.frame.Next();
    for (Cell cell : gems) match.Modify(cell, GemModifier::Submission, turns, attacker, &move);
    match.frame.Then(Steps::GenericSubmission_Start, move.id, victim, int(gems.size()), move.color);
    match.frame.Then(Steps::GenericSubmission_ShowBanner, attacker);
}

void Hold::Count(Match& match)
{
    --turns;
    match.Note(1 - side, {.rule = BattleScoreRule::SubmissionTurn});
    match.frame.Next();
    for (Cell cell : MarkedGems(match)) {
        Gem& gem = match.board.At(cell);
        // The counter stops at 1: what ends the hold is its own turns or the lack of marked gems,
        // not a counter at zero.
        gem.counter = std::max(1, gem.counter - 1);
        match.frame.With(Steps::UpdateGemModCounter, cell, gem.counter, 0);
    }
    match.Lose(side, damage);
    if (match.InRing(side).health == 0) match.frame.Then(Steps::GenericSubmission_Tap);
}

bool Hold::IsOver(const Match& match) const { return turns <= 0 || MarkedGems(match).empty(); }

void Hold::End(Match& match)
{
    match.frame.Then(Steps::GenericSubmission_Break);
    match.frame.Next();
    const int attacker = 1 - side;
    const GemModifier left = leaves;
    // MarkedGems hands over a separate list, so changing modifiers does not disturb the loop.
    for (Cell cell : MarkedGems(match)) match.Modify(cell, left, 1, attacker, nullptr);
    match.hold.reset(); // with this very object
}

} // namespace BattleServer
