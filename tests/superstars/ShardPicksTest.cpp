/*
 * Checks how ShardPicks spreads a wanted number of whole shards over sources of different worth.
 * Offer replaces the sources, the picks are then raised or lowered, and Taken prints the shards
 * picked from each source, followed by the whole shards they make together.
 */
#include "superstars/shards/ShardPicks.h"

#include <gtest/gtest.h>

// Shards of some are worth a half or a third of one of another's.
class ShardPicksTest : public testing::Test {
public:
    // By how many of its shards make one, and how many there are.
    void Offer(std::initializer_list<std::pair<int, int>> offers)
    {
        List<ShardPicks::Source> sources;
        for (const auto& [rate, owned] : offers) {
            const auto source = New<ShardConversionWrestlerTileData>();
            source->owned = owned;
            source->rate = rate;
            sources.Add(source);
        }
        picks.SetSources(sources);
    }
    std::string Taken()
    {
        std::string taken;
        for (const ShardPicks::Source& source : picks.Sources()) taken += std::to_string(source->shardPicked) + " ";
        return taken + "= " + std::to_string(picks.WholeShards());
    }
    ShardPicks picks;
};

TEST_F(ShardPicksTest, TakeNoShardTooMany)
{
    Offer({{3, 8}, {6, 15}});
    // 8/3 + 14/6 is exactly 5, so the fifteenth shard of the second source is left alone.
    picks.IncreaseTo(5);
    EXPECT_EQ(Taken(), "8 14 = 5");
    // Lowering starts with the last source: 8/3 + 8/6 = 4.
    picks.DecreaseTo(4);
    EXPECT_EQ(Taken(), "8 8 = 4");
    picks.DecreaseTo(0);
    EXPECT_EQ(Taken(), "0 0 = 0");
    // Counts what is owned, as nothing is picked by now: 8/3 + 15/6 is a little over 5.
    EXPECT_TRUE(picks.CanMake(5) && !picks.CanMake(6));

    Offer({{2, 1}, {3, 3}});
    picks.IncreaseTo(2);
    EXPECT_EQ(Taken(), "1 3 = 1");
    // 1/2 + 2/3 still makes a whole one, while 1/2 + 1/3 would not, so just one shard goes back.
    picks.DecreaseTo(1);
    EXPECT_EQ(Taken(), "1 2 = 1") << "never below";
}

TEST_F(ShardPicksTest, LeaveOutWhomThePlayerKeeps)
{
    // A rate of 0 yields nothing, however many shards are owned.
    Offer({{3, 6}, {0, 50}, {3, 6}});
    picks.Toggle(*picks.Sources()[0]);
    picks.IncreaseTo(9);
    EXPECT_EQ(Taken(), "0 0 6 = 2");
    EXPECT_EQ(picks.BySuperstar().Count(), 1);
    picks.SelectAll(false);
    EXPECT_FALSE(picks.HasSelected() || picks.IncreaseTo(1));
}
