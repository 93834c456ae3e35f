#pragma once
#include "events/contests/RBEUser.h"

// The ranking of a contest as the server has told it last.
class RBELeaderboard {
public:
    static RBELeaderboard OfAll(const Value& leaderboard); // players, or factions in a contest of factions
    static RBELeaderboard OfFaction(const Value& members); // of the player's faction; who has left it comes last
    Ptr<RBEEntry> Find(std::string_view userName) const;   // may be none
    void FillForDebug();                                   // up to 20 places, with made-up names and scores

    List<Ptr<RBEEntry>> LeaderboardEntries; // by rank
    std::string EventID;                    // empty for the faction's
    bool isFaction = false;

private:
    void Rank(const Ptr<RBEEntry>& entry);
};
