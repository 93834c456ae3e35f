#pragma once
#include "localserver/Call.h"

// Battles between players, as the start and the end of a battle see them.

// What the battle has to remember of it; null when it may not begin, which the call has been told.
Value BeginShowdown(Call& call);
void EndShowdown(Call& call, const Value& battle, bool isVictory, const ValueList& superstars, const ValueList& fighters);

// By the loot gems that the player has destroyed: percent of full health for those who have won and still stand.
int64_t HealthBonusOf(const Call& call, const Value& result);

// Notoriety and coins of the period in each that he has joined, for the game's start.
ValueList StandingsInShowdowns(Call& call);

// What is left of the day's coins in showdowns that the daily claim fills up. It counts as earned from now on.
int64_t TakeShowdownCoins(Call& call);

// Those that have come by the end of a showdown's week. The game shows them as mail.
void SendWeeklyRewards(Call& call);
ValueList UnreadWeeklyRewards(Call& call); // their ids
