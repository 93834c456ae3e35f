#pragma once
#include "localserver/Call.h"

class Faction;

// The feud as other answers meet it.

// Tells the player what has happened to his team since the last time. Whether there is more to come.
bool FollowFeud(Call& call);
bool IsInBrawl(const Call& call); // the player, now
// A match against somebody of the other team: what it brings, and how it leaves him.
void EndFeudMatch(Call& call, const Value& battle, const Value& result, const ValueList& superstars);
// How a faction came out of the last feud: {"rank", "score"}; null before the first one.
Value LastFeudOf(const Call& call, const Faction& faction);
std::string FeudTrophyOf(const Call& call); // of the player's faction, from the last one in which he took part
