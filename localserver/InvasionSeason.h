#pragma once
#include "localserver/Call.h"

// A season of invasions: factions gather points for a week, all of their members together, and climb from league to league. Stored is
// only what the player has won. Once the season is over, his share comes by mail.

Value FactionInSeason(Call& call);                          // {"rank", "point"} of the player's; the rank among those of its league
void CountInvasionPoints(Call& call, int points);           // the player has won them
std::string LeagueInSeason(const Call& call, int64_t time); // of the player's faction at that time

// The best hundred of the league that the player's faction is in, or of all, and how his own stands.
Value SeasonRanks(Call& call, const char* name, bool onlyOwnLeague);
