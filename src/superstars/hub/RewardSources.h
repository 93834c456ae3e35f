#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"

#include <optional>

class ChapterData;
class InventoryItem;
class QuestData;
class RBEEventData;
class RewardEntry;

// Where an item, or the posters and shards of a group of superstars, can be won at present. A bag that may hold them counts, too.
class RewardSources {
public:
    struct Match {
        Ptr<QuestData> quest;
        int difficulty = 0;
        int tier = -1, place = -1; // of the reward in a fight card, from 0
    };
    struct Contest {
        Ptr<RBEEventData> event;
        int points = 0;    // of a milestone
        std::string ranks; // of a leaderboard: "3", "11 ~ 50"
    };

    struct Step {
        int points = 0;
        bool isForSubscribers = false;
    };

    explicit RewardSources(std::string itemID, Ptr<SSGroupData> group = nullptr); // with a group the item does not count

    bool IsRewardMatch(const RewardEntry& reward);

    // The easiest first, by the talent of the opponents.
    List<Match> OnTheRoad(); // at most one for each difficulty, none that is won
    List<Match> InFightCards();
    List<Match> InTours();

    std::optional<Contest> LowestMilestone();
    std::optional<Contest> LowestRanks(); // the bracket that reaches furthest down
    std::optional<Step> OnTheTrack();     // the month's next one that he has not claimed

private:
    bool IsWanted(const InventoryItem& item) const;
    bool MayHold(const std::string& bagToken);
    void AddMatches(List<Match>& matches, const List<Ptr<ChapterData>>& chapters);

    std::string m_itemID;
    Ptr<SSGroupData> m_group;
    Map<std::string, bool> m_bags; // by the token that opens them
};
