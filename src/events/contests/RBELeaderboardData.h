#pragma once
#include "events/contests/RBEBoardEntry.h"
#include "events/contests/RBEGroupedDataManager.h"

// A range of ranks, and what it pays when the contest ends.
class RBELeaderboardEntry : public RBEBoardEntry {
public:
    RBELeaderboardEntry() : RBEBoardEntry(RBEBoardType::Leaderboard) {}

    std::string GetLeaderboardRankRangeString() const; // "1", "2~10"

    std::string LeaderboardID;
    int LeaderboardMin = 0, LeaderboardMax = 0; // both count as inside
};

// The rewards of a contest's leaderboard, from the best ranks down.
class RBELeaderboardData {
public:
    using Bracket = Ptr<RBELeaderboardEntry>;

    void AddLeaderboardEntry(Bracket bracket) { LeaderboardEntries.Add(std::move(bracket)); }
    Bracket GetCurrentLeaderboardEntry(int rank) const; // may be none
    Bracket GetNextLeaderboardEntry(int rank) const;    // the next better one, or none; the last for a rank outside them all

    std::string ID;
    List<Bracket> LeaderboardEntries;
};

class RBELeaderboardDataManager : public RBEGroupedDataManager<RBELeaderboardData> {
    BINARY_TABLE_MANAGER(RBELeaderboardDataManager)
public:
    void ReadRecord(const Record& record) override; // a bracket as JSON

private:
    RBELeaderboardEntry& AddBracket(std::string_view leaderboardID);
};
