#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "pvp/VersusRequests.h"

class LKLeaderboardEntry;

// Remembers for as long as the game runs at which rank it has seen each player, and tells who has moved since.
class PVPLeaderboardCache {
public:
    static constexpr size_t capacity = 1000;                                     // names, for each board of a tourney
    static inline LeaderboardType mLeaderboardCurType = LeaderboardType::Global; // the board asked for last, since no reply names its own
    static void ApplyRankDelta(std::string_view tourneyID, const List<Ptr<LKLeaderboardEntry>>& entries);

private:
    using Ranks = Map<std::string, int>;   // by name, the oldest first
    struct PVPLeaderboardCacheController { // of a tourney
        Ranks global, faction;
    };
    static inline Map<std::string, PVPLeaderboardCacheController> s_tourneys;
};
