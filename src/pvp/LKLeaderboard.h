#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

// One place in the ranks of a tourney.
class LKLeaderboardEntry {
public:
    std::string playername, alliancename;
    int rankpoint = 0;      // the elo
    int rankpointdelta = 0; // places won since the ranks were last seen
    int rank = 0;
    std::string currentleague;
    bool isPlayer = false;
};

class LKLeaderboard {
public:
    static Ptr<LKLeaderboard> Read(const Value& payload); // none when the server has none; a row that cannot be read is left out

    List<Ptr<LKLeaderboardEntry>> leaderboard; // in the server's order
    int myrank = 0;
};
