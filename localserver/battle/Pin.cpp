/*
 * Runs a pin from its start to the kick-out. Start puts the Pin into the match, Lower and Count
 * wear down its gauge and its turns, and KickOut removes it. Each step is also written to the
 * frame.
 */
#include "localserver/battle/Pin.h"

#include "localserver/battle/Match.h"
#include "localserver/battle/MatchKinds.h"

#include <algorithm>

namespace BattleServer {

void Pin::Start(Match& match, int side)
{
    const Fighter& fighter = match.sides[size_t(side)].Now();
    const int gems = Rules::kGaugeGems + Rules::kMoreGems * match.sides[size_t(side)].kickouts;
    // With a mean gem damage of 10 and one kick-out before, (9 + 3) * 10 = 120. At least 1, since
    // IsBroken takes 0 for broken.
    const int gauge = std::max(1, int(gems * fighter.MeanGemDamage()));
    match.pin = Pin{.side = side, .gauge = gauge, .total = gauge, .isLost = fighter.health <= 0};
    match.frame.Then(Steps::PinStartPin, side, gauge, gauge);
    if (match.pin->isLost && side == kOpponent) match.ForgetModifiers();
    match.frame.Then(Steps::PlaySSPinAnimation, 1 - side); // who pins
    match.Note(1 - side, {.rule = BattleScoreRule::Pin});
}

void Pin::Lower(Match& match, int damage)
{
    gauge = std::max(0, gauge - damage);
    match.frame.Then(Steps::PinPinning, side, gauge, total);
}

void Pin::Count(Match& match)
{
    --turns;
    match.frame.Then(Steps::UpdatePinCounter);
}

void Pin::KickOut(Match& match)
{
    match.frame.Then(Steps::PlayPinKickoutAnimation, side);
    match.frame.With(Steps::ShowKickOut);
    // Needs side, so it must come before the reset.
    match.frame.Then(Steps::PinKickout, side, 0);
    ++match.sides[size_t(side)].kickouts;
    match.marker = Rules::kMiddle; // the game centres it by itself
    match.pin.reset();             // with this very object
}

} // namespace BattleServer
