#pragma once
#include "engine/core/Callback.h"

#include <string>

class RBEEventData;

// What several screens of contests ask and say alike.

bool NeedsFaction(const RBEEventData& event); // it is for factions, and the player is in none, or his has not joined it
// Whether the player may go in. Otherwise he is told what is missing, and the button there leads to it.
// `join` takes him to the factions; without one the contest's screens know the way.
bool MayEnterContest(const RBEEventData& event, Callback<> join = nullptr);

std::string RankText(int rank); // "Rank 12"; below 1 that there is none yet
