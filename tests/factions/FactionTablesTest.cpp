#include "factions/headquarters/FactionTiersData.h"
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
