#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class FactionFeudData;
class FactionFeudLeaderboardData;
struct FactionFeudLeaderboardEntryData;
class RewardEntry;

// What a feud brings to the factions, tier by tier. Ranks, prizes and announcements ask here, so that they agree.
namespace FeudPrizes {

// The present feud; between two of them the last one. None before the first.
Ptr<FactionFeudData> ShownFeud();
Ptr<FactionFeudLeaderboardData> Leaderboard(); // of that feud, or else the first of the table; may be none

Ptr<FactionFeudLeaderboardEntryData> OwnRow(); // of the player's faction in the ranks; may be none
int OwnRank();                                 // 0: none

struct Tier {
    int firstRank = 0, lastRank = 0; // the last tier has no end
    std::string caption;             // "1st place", "4th to 10th place"
    std::string trophyArt;           // empty without a trophy
    std::string boosts;              // what the trophy brings
    List<Ptr<RewardEntry>> rewards;

    bool Holds(int rank) const { return firstRank <= rank && rank <= lastRank; }
};
List<Tier> Tiers();
int TierOf(int rank); // its place in the list; -1 for a rank that wins nothing

} // namespace FeudPrizes
