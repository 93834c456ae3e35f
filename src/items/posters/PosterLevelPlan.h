#pragma once
#include "engine/core/Map.h"
#include "superstars/shards/ShardPicks.h"

class MomentPosterItem;
class MomentPosterLevelData;

// The level in progress, once the planned ones are reached.
struct GroupLevelMilestone {
    int level = 0;
    Ptr<MomentPosterLevelData> levelData; // what the next one takes; none at the top
    int64_t currentEXP = 0;               // that lies within it
    int64_t maxProgressEXP = 0;           // that it takes; 0 at the top
};

// How far a moment poster would rise with shards of its superstars: the player chooses who gives some, and how many levels it
// shall be. Shards are taken in the order of the givers, with the experience that the poster has already.
class PosterLevelPlan {
public:
    using Giver = ShardPicks::Source; // its rate is the experience of one shard
    struct Cost {
        int64_t soft = 0, moment = 0;
    };

    void Begin(const Ptr<MomentPosterItem>& poster, List<Giver> givers);

    int Levels() const { return m_levels; }              // that are added
    int TopLevel() const;                                // of its stars; the tables may end before it
    int ReachableLevels() const;                         // with all shards of those who are chosen
    int PayableLevels(Cost purse) const;                 // of these
    void SetLevels(int levels);                          // as far as it can be reached
    void Toggle(ShardConversionWrestlerTileData& giver); // nobody else gives more for it
    void SelectAll(bool selected);
    bool HasSelected() const;

    Cost Price() const; // of the levels, or of the next one
    GroupLevelMilestone Milestone() const;
    Map<std::string, int> ShardsByID() const;
    const List<Giver>& Givers() const { return m_givers; }

private:
    Ptr<MomentPosterLevelData> RowAfter(int levels) const; // what it takes to get from there to the next one
    int64_t CheckExpRequire(int levels) const;
    int LevelsWith(int64_t experience) const;
    int64_t CheckShardPicked() const;
    void IncreaseShardToTargetAmount(int64_t experience);
    int64_t MaxShardConvertable() const;

    Ptr<MomentPosterItem> m_poster;
    List<Giver> m_givers;
    int m_levels = 0;
};
