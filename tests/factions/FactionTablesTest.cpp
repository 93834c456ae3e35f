#include "data/tables/FactionWarsLeaderboardsProtobuf.pb.h"
#include "factions/feud/FactionFeudLeaderboardData.h"
#include "factions/headquarters/FactionTiersData.h"
#include "factions/headquarters/GroupFactionQuestData.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionPermissionData.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

TEST(FactionTables, RolesAreOrderedByRankWhateverTheFileSays)
{
    TestRun run;
    FactionPermissionsDataManager& roles = FactionPermissionsDataManager::Instance();
    {
        const TableRows rows("FactionPermissionsDataManager", R"([{"RoleID": "Officer", "FactionRank": 3, "MemberKick": true},
            {"RoleID": "Guest"}, {"RoleID": "Leader", "FactionRank": 1}, {"RoleID": "Recruit", "FactionRank": 5}])");
        EXPECT_EQ(roles.GetHighestRole(), "Leader");
        EXPECT_EQ(roles.GetLowestRole(), "Guest");
        const std::tuple<const char*, int, const char*> moves[] = {
            {"Officer", 1, "Leader"}, {"Officer", -1, "Recruit"}, {"Leader", 1, "Leader"}, {"Guest", -1, "Guest"}, {"King", 1, "Guest"}};
        for (const auto& [from, step, to] : moves) EXPECT_EQ(roles.GetTargetRole(from, step)->ID, to) << from << step;
        EXPECT_TRUE(roles.GetMemberPermissions(New<AllianceUserData>(AllianceUserData{.Role = "Officer"}))->MemberKick);
        EXPECT_FALSE(roles.GetMemberPermissions(nullptr));
    }
    EXPECT_FALSE(roles.GetTargetRole("Officer", 1));
    EXPECT_EQ(roles.GetHighestRole(), "");
}

TEST(FactionTables, ALevelLiesInTheHighestTierThatItReaches)
{
    TestRun run;
    const TableRows rows("FactionTiersDataManager", R"([{"ID": 1, "LevelUnlock": 2, "UpgradeItemValue": "unread"},
        {"ID": 4, "LevelUnlock": 20}, {"ID": 2, "LevelUnlock": 10},
        {"ID": 3, "LevelUnlock": 10, "BOTierLimit": 0, "UpgradeItemType": "a, b,c", "UpgradeItemValue": "5,10"}])");
    FactionTiersDataManager& tiers = FactionTiersDataManager::Instance();
    EXPECT_FALSE(tiers.GetTier(1));
    for (const auto& [level, id] : {std::pair(9, "1"), {10, "3"}, {99, "4"}}) EXPECT_EQ(tiers.GetTier(level)->ID, id);
    for (int level : {0, 1, 10, 11}) EXPECT_EQ(tiers.isFactionAtTierUpLevel(level), level == 10);
    EXPECT_EQ(tiers.GetDataByUnlockLevel(1)->ID, "1");
    EXPECT_EQ(tiers.GetDataByUnlockLevel(10)->BOTierLimit, 2);
    EXPECT_EQ(tiers.GetData("3")->BOTierLimit, 1);
    EXPECT_EQ(tiers.GetData("3")->UpgradeItemType[1], " b");
    EXPECT_EQ(tiers.GetData("3")->UpgradeItemValue, (List<int>{5, 10, 0}));
}

TEST(FactionTables, AnUpgradeItemKnowsItsSources)
{
    using enum FactionInventorySourceType;
    TestRun run;
    const TableRows rows("FactionInventorySourceDataManager", R"([
        {"ID": 1, "SourceType": "lockboxtier", "RewardType": "a , b", "RewardValue": "1,2"},
        {"ID": 2, "SourceType": "FactionFeudEnd", "RewardType": "b", "RewardValue": 3},
        {"ID": 3, "SourceType": "LockboxTier", "RewardType": "b", "RewardValue": "4"}, {"ID": 4, "SourceType": "FactionRBEEnd"}])");
    FactionInventorySourceDataManager& sources = FactionInventorySourceDataManager::Instance();
    EXPECT_EQ(sources.GetSourceTypesForItem("b"), (List<FactionInventorySourceType>{LockboxTier, FactionFeudEnd}));
    EXPECT_EQ(sources.GetSourceDataByTypeForItem("b", LockboxTier).Count(), 2);
    EXPECT_THROW(TableRows("FactionInventorySourceDataManager", R"([{"SourceType": "Luck"}])"), TableError);
}

TEST(FactionTables, ALeaderboardsBandsEndBeforeTheNextTier)
{
    FactionWarsLeaderboardsProto list;
    auto add = [&](const std::string& id, int rank, const std::string& rewards = {}, const std::string& gate = {}) {
        FactionWarsLeaderboardsDataRaw& raw = *list.add_items();
        raw.set_leaderboardid(id);
        raw.set_minimumrank(rank);
        raw.set_tierseasonendreward(rewards);
        raw.set_gate(gate);
    };
    add("^", 0);
    add("a", 1, "SoftCurrency:3; HardCurrency", "g");
    add("^", 2);
    add("b", 1);
    add("a", 4, "", "other");
    const TableRows rows("FactionFeudLeaderboardDataManager", list.SerializeAsString());
    FactionFeudLeaderboardDataManager& boards = FactionFeudLeaderboardDataManager::Instance();
    EXPECT_EQ(boards.GetDatabase().Count(), 2);
    const FactionFeudLeaderboardData& board = *boards.GetData("a");
    EXPECT_EQ(board.gate, "g");
    ASSERT_EQ(board.Tiers.Count(), 3);
    EXPECT_EQ(board.Tiers[0].SeasonEndRewards().Count(), 2);
    EXPECT_EQ(board.GetTier(3), &board.Tiers[1]);
    EXPECT_EQ(board.GetTier(4), &board.Tiers[2]);
    EXPECT_FALSE(board.GetTier(5));
}

TEST(FactionTables, MilestonesOfGroupQuestsSkipEmptyTiers)
{
    const TableRows quests("GroupFactionQuestDataManager", R"([{"ID": "HealMembers", "WeightByTiers": [1, 2]}, {"ID": "Q17"}])");
    EXPECT_EQ(GroupFactionQuestDataManager::Instance().GetData("HealMembers")->Type, GroupFactionQuestType::HealMembers);
    EXPECT_EQ(GroupFactionQuestDataManager::Instance().GetData("Q17")->Type, GroupFactionQuestType::CollectSoloQuestStar);
    const TableRows milestones("GroupFactionQuestMilestoneDataManager", R"([{"ID": "1", "RewardsByTiers": "A: 5,B:x;;B:2"}])");
    const auto& tiers = GroupFactionQuestMilestoneDataManager::Instance().GetData("1")->RewardEntriesByTiers;
    ASSERT_EQ(tiers.Count(), 2);
    EXPECT_EQ(tiers[0][0].Quantity, 5);
    EXPECT_EQ(tiers[0][1].Quantity, 0);
    EXPECT_EQ(tiers[1][0].ItemID, "B");
}
