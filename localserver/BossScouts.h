#pragma once
#include "localserver/Call.h"

// What the player and his faction do in the events against their boss, as other features see it.

Value RunningBossEvent(const Call& call); // its row in the calendar; null between two of them

// Stands in the player's line-up against this boss, and fights nowhere else until it has left.
bool WaitsForBoss(const Call& call, const Value& superstar);

// Names the player's record of the levels whose first prizes he has; each boss has one of his own.
std::string PaidLevelsOf(const Value& boss);

// A battle against the boss has ended. Its score counts in the rankings, the battle itself for the milestones of player and faction.
void CountBossBattle(Call& call, int64_t score);

// To who leaves his faction: its milestones. What its rank brings comes when the battle is over.
void LeaveBossBattle(Call& call);

// What the faction's milestones give at present, of one type in the table "FactionQoLBenefit": 0.1 for ten percent.
double BossBenefit(const Call& call, const std::string& type);
