#pragma once
#include "localserver/Call.h"

// A season of invasions: factions gather points for a week, all of their members together, and climb from league to league. Stored is
// only what the player has won. Once the season is over, his share comes by mail.

Value FactionInSeason(Call& call);                // {"rank", "point"} of the player's; the rank among those of its league
std::string LeagueInSeason(Call& call);           // of the player's faction
void CountInvasionPoints(Call& call, int points); // the player has won them

// The best hundred of the league that the player's faction is in, or of all, and how his own stands.
Value SeasonRanks(Call& call, const char* name, bool onlyOwnLeague);
