#pragma once
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

class GachaRewardPoster;
class RewardEntry;

// What a gacha, a quest or a pool of drops can give. It is only for display: the server draws.
//
// A table is filled on a worker thread, which must not look at the game's items. So it notes ids, and they become rewards when
// the main thread first asks for them.
class GachaWeightTable {
public:
    using Rewards = List<Ptr<RewardEntry>>;
    static constexpr int kNoPriority = -1;

    struct Drop {
        std::string itemID; // or the id of a pool
        int weight = 0;     // a rank, not a chance
        int amount = 0, dropLevel = 0;
        int priority = kNoPriority;
        std::string skinID;
        Ptr<GachaRewardPoster> poster;
    };
    struct LeagueLevelSegment {
        int minLeague = 0, maxLeague = 0;
        bool Covers(int leagueLevel) const { return minLeague <= leagueLevel && leagueLevel <= maxLeague; }
    };

    void AddEntry(Drop drop);
    void AddSegmentData(std::string_view itemID, int minLeague, int maxLeague);

    const Rewards& WeightEntries();         // without the ids that name no item
    List<std::string> WeightEntriesSkins(); // the skin that comes with each of them, or an empty text
    const Rewards& TopRewards();
    void CompleteInitialization(); // finds the top rewards anew
    // Those with the highest priority. When none has one, those with the lowest weight and all that tie with the last.
    Rewards GetTopRewards(int limit);

    // What a player of this league can get, the drops of pools included; the lowest priority first.
    Rewards GetAllPossibleRewards(int leagueLevel);
    Rewards AllPossibleRewards(int leagueLevel) { return GetAllPossibleRewards(leagueLevel); }
    bool isLeagueLevelAccess(std::string_view itemID, int leagueLevel) const;
    bool hasSegment(int leagueLevel) const;

    // Whether the first comes before the second.
    static bool CompareWeight(const Ptr<RewardEntry>& a, const Ptr<RewardEntry>& b);
    static bool ComparePriority(const Ptr<RewardEntry>& a, const Ptr<RewardEntry>& b);
    static bool ComparePriorityAcsending(const Ptr<RewardEntry>& a, const Ptr<RewardEntry>& b);

    std::string ID;
    Map<std::string, int> WeightEntriesDict; // the first weight of every id, also of pools

private:
    List<Drop> m_unresolved;
    Rewards m_entries, m_topRewards;
    Map<std::string, List<LeagueLevelSegment>> m_segments; // by item
};
