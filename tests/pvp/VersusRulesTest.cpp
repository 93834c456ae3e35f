/*
 * Checks two rules of the versus mode on plain numbers, without a running game: when the shop has
 * news, and how far a player has moved in the ranks.
 */
#include "pvp/LKLeaderboard.h"
#include "pvp/PVPHubPanel.h"
#include "pvp/PVPLeaderboardCache.h"

#include <gtest/gtest.h>

TEST(VersusRules, TheShopHasNewsOnceUntilItChanges)
{
    constexpr int64_t kHour = 3600, refreshed = 100 * kHour;
    constexpr int kEightHours = 8 * 60;
    EXPECT_TRUE(PVPHubPanel::FindShopNews(refreshed, 0, kEightHours, refreshed + 1).isNew);
    // Seen one second after the refresh, the shop has nothing new until 8 hours after it. At 17
    // hours that time is long over, so there is news again.
    const auto seen = PVPHubPanel::FindShopNews(refreshed, refreshed + 1, kEightHours, refreshed + 2);
    EXPECT_FALSE(seen.isNew);
    EXPECT_EQ(seen.next, refreshed + 8 * kHour);
    EXPECT_TRUE(PVPHubPanel::FindShopNews(refreshed, refreshed + 1, kEightHours, refreshed + 17 * kHour).isNew);
    EXPECT_EQ(PVPHubPanel::FindShopNews(refreshed, refreshed + 1, 0, refreshed + 17 * kHour).next, 0) << "it never changes by itself";
}

TEST(VersusRules, RanksTellWhoHasMovedSinceTheyWereLastSeen)
{
    const auto see = [](std::string_view tourney, int rank) {
        // A new entry each time, so the old rank can only come from the cache. The change is old
        // minus new: 12 to 9 gives 3, 9 to 10 gives -1.
        const auto entry = New<LKLeaderboardEntry>();
        entry->playername = "Otto";
        entry->rank = rank;
        PVPLeaderboardCache::ApplyRankDelta(tourney, {entry});
        return entry->rankpointdelta;
    };
    EXPECT_EQ(see("Attic", 12), 0);
    EXPECT_EQ(see("Attic", 9), 3);
    EXPECT_EQ(see("Cellar", 40), 0) << "of another tourney";
    EXPECT_EQ(see("Attic", 10), -1);
}
