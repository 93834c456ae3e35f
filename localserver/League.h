#pragma once
#include "localserver/Prizes.h"

// The player's league, as the answers of other features use it.

Value LeagueToday(Call& call); // its state, begun anew when the day or the month has changed
Value LeagueRowOf(const Call& call, const Value& league);
void EarnLeaguePoints(Call& call, int64_t points); // which may lead into the next league
ValueList PresentsWithFreeBag(Call& call);         // of today: "SoftCurrency:200", "Poster_TP_1_Red:2"
void TellLeagueData(Call& call);                   // after changes that the league's own answers have not made

// Rewards that the daily claim takes for the player, as "SoftCurrency:500" each. They count as claimed from now on.
ValueList TakeDailyMilestones(Call& call);
ValueList TakeTrackSteps(Call& call, int64_t pointsToCome);

// ---- What a day gives for nothing

Bonus CountDay(Call& call);          // he takes something of it: the day counts for his streak, and a full one raises what he gets
void ClaimDay(Call& call);           // settles it
void ShowDay(Call& call);            // what was settled today
void HandOverDay(Call& call);        // when the player has seen it
bool IsDayWaiting(const Call& call); // he has not yet, and may have gone on with another phone
