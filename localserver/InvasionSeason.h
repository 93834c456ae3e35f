#pragma once
#include "localserver/Call.h"

// A season of invasions: what the teams of a faction win in them adds up for a week, and it climbs from league to league. Stored are the
// points of those that the player has met, and his own. Once the season is over, his share comes by mail.

Value FactionInSeason(Call& call);                    // {"rank", "point"} of the player's; the rank among those of its league
void CountInvasionPoints(Call& call, int points);     // the player has won them
void KeepInvasionPoints(Call& call);                  // of all that are over, before the last one is forgotten
std::string LeagueInSeason(Call& call, int64_t time); // of the faction that the player fights for

// How the player's record names a faction, by its id: all that he founds share one number, but each keeps what it has won.
std::string KeyInSeason(const Call& call, const std::string& faction);

// The best hundred of the league that the player's faction is in, or of all, and how his own stands.
Value SeasonRanks(Call& call, const char* name, bool onlyOwnLeague);
