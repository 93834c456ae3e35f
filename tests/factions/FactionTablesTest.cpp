/*
 * Loads small hand-written tables into the data managers of the factions and checks how rows are
 * parsed and looked up. The managers are singletons, and TableRows puts rows into the one it names
 * for as long as it lives, so each test sees its own rows and has to keep that object in scope
 * while it reads. Tests that need the clock, scene objects or a whole game also hold a TestRun or
 * Game from their first line. Rows that make no sense must be refused with TableError while they
 * load.
 */
#include "core/TFUtils.h"
#include "data/tables/FactionWarsLeaderboardsProtobuf.pb.h"
#include "events/contests/superstars/CSSTourDataSchedule_R44.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossLeaderboardData.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/boss/PersonalQoLMilestoneData.h"
#include "factions/boss/ScoutMissionData.h"
#include "factions/expeditions/FactionBonusObjectivePoolData.h"
#include "factions/expeditions/FactionMissionsData.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudLeaderboardData.h"
#include "factions/headquarters/FactionLockBoxInfoData.h"
#include "factions/headquarters/FactionMerchItemData.h"
#include "factions/headquarters/FactionTiersData.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionPermissionData.h"
#include "factions/quests/GroupFactionQuestData.h"
#include "tests/support/Game.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

TEST(FactionTables, RolesAreOrderedByRankWhateverTheFileSays)
{
    TestRun run;
    FactionPermissionsDataManager& roles = FactionPermissionsDataManager::Instance();
    {
        // By FactionRank the order is Leader 1, Officer 3, Recruit 5, whatever their order in the
        // rows. Guest gives no rank and comes out lowest, not highest as a plain zero would.
        const TableRows rows("FactionPermissionsDataManager", R"([{"RoleID": "Officer", "FactionRank": 3, "MemberKick": true},
            {"RoleID": "Guest"}, {"RoleID": "Leader", "FactionRank": 1}, {"RoleID": "Recruit", "FactionRank": 5}])");
        EXPECT_EQ(roles.GetHighestRole(), "Leader");
        EXPECT_EQ(roles.GetLowestRole(), "Guest");
        // A step of 1 leads upwards and -1 downwards, to the next existing rank and not the next
        // number: from Officer at 3 down to Recruit at 5. Both ends hold, so Leader stays Leader.
        // The unknown King lands on the lowest role itself and is not moved up from there.
        const std::tuple<const char*, int, const char*> moves[] = {
            {"Officer", 1, "Leader"}, {"Officer", -1, "Recruit"}, {"Leader", 1, "Leader"}, {"Guest", -1, "Guest"}, {"King", 1, "Guest"}};
        for (const auto& [from, step, to] : moves) EXPECT_EQ(roles.GetTargetRole(from, step)->ID, to) << from << step;
        EXPECT_TRUE(roles.GetMemberPermissions(New<AllianceUserData>(AllianceUserData{.Role = "Officer"}))->MemberKick);
        EXPECT_FALSE(roles.GetMemberPermissions(nullptr));
    }
    // The rows went away with the block above. An empty manager must answer with null and an empty
    // name and must not fail.
    EXPECT_FALSE(roles.GetTargetRole("Officer", 1));
    EXPECT_EQ(roles.GetHighestRole(), "");
}

TEST(FactionTables, TheBossHasMissionsRanksAndMilestones)
{
    TestRun run;
    const TableRows missions("ScoutMissionDataManager",
        R"([{"ID": "Night", "A0": [10, 20, 40], "A1": "spy", "A2": "group:Era_A,group:Era_B,gender:1"},
        {"ID": "Day"}])",
        "ScoutMission");
    const ScoutMissionData &night = *ScoutMissionDataManager::Instance().GetData("Night"),
                           &day = *ScoutMissionDataManager::Instance().GetData("Day");
    // The result is the index of the last threshold reached in 10, 20, 40, or -1 below the first.
    // So 9 gives -1, 20 gives 1, and 100 stays at the last index, 2.
    for (const auto& [talent, milestone] : {std::pair(9, -1), {10, 0}, {20, 1}, {100, 2}}) EXPECT_EQ(night.GetMilestone(talent), milestone);
    // Repeated group entries add up to a list in their order, while gender is a number in the
    // text. A mission without this column, such as Day, has an empty requirement that asks for
    // nothing.
    EXPECT_EQ(night.SSRequirement.EraGroupIDs, (List<std::string>{"Era_A", "Era_B"}));
    EXPECT_EQ(night.SSRequirement.Gender, GenderType::Female);
    EXPECT_TRUE(day.SSRequirement.IsEmpty());

    const TableRows ranks(
        "BossLeaderboardDataManager", R"([{"ID": "Top", "A0": 1, "A1": 3, "A2": ["SoftCurrency:10"], "A3": "top"}])", "BossLeaderboard");
    const BossLeaderboardData& top = *BossLeaderboardDataManager::Instance().GetData("Top");
    EXPECT_EQ(std::tuple(top.MinRank, top.MaxRank, top.Rewards.Count(), top.FactionWarBoostID), std::tuple(1, 3, 1, "top"));

    const TableRows steps(
        "PersonalQoLMilestoneDataManager", R"([{"ID": "Way", "A0": [1, 3, 5], "A1": [1, 2, 3]}])", "PersonalQoLMilestone");
    // The milestone is found by way of the running event: its PersonalQOLID names the row Way.
    // Without a current event that carries this id there would be nothing to look up.
    SceneObject::Make("boss").AddComponent<BossEventManager>().currentBossEvent = New<BossEventData>(BossEventData{.PersonalQOLID = "Way"});
    // Seven points lie beyond the last of the milestones 1, 3 and 5, so both the current and the
    // highest point are reported as 5.
    FBQOLManager_R55::Instance().CurrentPersonalPoint = 7;
    const auto way = FBQOLManager_R55::Instance().GetPersonalMilestone();
    ASSERT_TRUE(way);
    EXPECT_EQ(std::tuple(way->currentPoint, way->maxProgressPoint), std::tuple(5, 5)) << "it ends with the last milestone";
    // The manager outlives this test, so its points are put back to zero for whichever test uses
    // it next.
    FBQOLManager_R55::Instance().CurrentPersonalPoint = 0;
}

TEST(FactionTables, TheClockTellsThePhaseOfTheBossEvent)
{
    TestRun run;
    using enum BossEventManager::Phase;
    BossEventManager& boss = SceneObject::Make("boss").AddComponent<BossEventManager>();
    EXPECT_FALSE(BossEventManager::IsEventRunning());
    constexpr int kMinute = 60;
    const struct {
        int minutes; // since the event began
        BossEventManager::Phase phase;
        // Playable lasts from the start of the event to the end of its third phase, the gaps
        // included. Scouting also covers the gap after the scouts' phase, at minute 7, but not the
        // one before it, at minute 3.
        bool isPlayable, isScouting;
    } cases[] = {{-1, None, false, false}, {1, FactionGroupQuest, true, false}, {3, ScoutMissionNotStarted, true, false},
        {5, ScoutMission, true, true}, {7, ScoutMissionEnded, true, true}, {9, BattleBoss, true, false}, {11, ReviewPeriod, false, false},
        {13, None, false, false}};
    for (const auto& c : cases) {
        // The clock stays as it is and the event is moved instead. For the case of 5 minutes the
        // start lies 5 minutes back, so now falls between the second phase's start at 4 and its
        // end at 6. All limits are even and all cases odd, which leaves a minute on either side
        // for a slow run.
        const auto at = [start = TFUtils::EpochTime() - c.minutes * kMinute](int minutes) { return start + minutes * kMinute; };
        boss.currentBossEvent = New<BossEventData>(BossEventData{.Phase1StartTime = at(0),
            .Phase1EndTime = at(2),
            .Phase2StartTime = at(4),
            .Phase2EndTime = at(6),
            .Phase3StartTime = at(8),
            .Phase3EndTime = at(10),
            .EventEndTime = at(12)});
        EXPECT_EQ(boss.GetCurrentEventPhase(), c.phase) << c.minutes;
        EXPECT_EQ(std::tuple(BossEventManager::IsEventRunning(), boss.IsBossEventPlayable(), boss.InScoutMissionPhase()),
            std::tuple(c.phase != None, c.isPlayable, c.isScouting))
            << c.minutes;
    }
}

// The row of a feud, or the server's own, names the superstars who earn more in it, for three victories here.
TEST(FactionTables, AFeudPaysTheBonusOfItsContest)
{
    Game game("front end");
    // The schedule is text of the form start:end, in seconds. It opens a minute ago and closes in
    // a minute, so that GetCurrentSchedule below finds one that is running.
    const std::string now = std::to_string(TFUtils::EpochTime() - 60) + ":" + std::to_string(TFUtils::EpochTime() + 60);
    const TableRows rows(
        "FactionFeudDataManager", R"([{"FactionWarID": "Feud", "WarTimer": 60, "MaxMemberPerWar": 5, "MinSuperstarsRequired": 1,
        "FactionFeudScoringID": "s", "RBEID": "Jubilee", "CSSList": "SS_117", "CSSSchedules": ")" +
                                      now + R"(", "CSSBonus": "Coin:8",
        "CSSCondition": "win:3star_silver", "Attempt": 3}])");
    const Ptr<CSSTourDataBase_R48> tour = FactionFeudDataManager::Instance().GetData("Feud")->GetCSSTourData();
    ASSERT_TRUE(tour);
    // The tour takes its contest from RBEID and its number of attempts from Attempt. The second
    // condition parameter is the part of CSSCondition after the colon.
    EXPECT_EQ(std::tuple(tour->rbeID, tour->GetAttemptNumber(), tour->GetConditionParam_2()), std::tuple("Jubilee", 3, "3star_silver"));
    EXPECT_EQ(tour->GetCurrentSchedule()->GetHighestBonus("Coin"), 8);
}

TEST(FactionTables, ALevelLiesInTheHighestTierThatItReaches)
{
    TestRun run;
    // The rows are out of order on purpose, and two of them unlock at level 10. The text in the
    // first row's UpgradeItemValue does no harm, because the row names no item types for it to
    // belong to.
    const TableRows rows("FactionTiersDataManager", R"([{"ID": 1, "LevelUnlock": 2, "UpgradeItemValue": "unread"},
        {"ID": 4, "LevelUnlock": 20}, {"ID": 2, "LevelUnlock": 10},
        {"ID": 3, "LevelUnlock": 10, "BOTierLimit": 0, "UpgradeItemType": "a, b,c", "UpgradeItemValue": "5,10"}])");
    FactionTiersDataManager& tiers = FactionTiersDataManager::Instance();
    // Below the lowest unlock level, 2 here, there is no tier at all, so callers of GetTier must
    // expect null.
    EXPECT_FALSE(tiers.GetTier(1));
    for (const auto& [level, id] : {std::pair(9, "1"), {10, "3"}, {99, "4"}}) EXPECT_EQ(tiers.GetTier(level)->ID, id);
    for (int level : {0, 1, 10, 11}) EXPECT_EQ(tiers.isFactionAtTierUpLevel(level), level == 10);
    // Unlike GetTier, this lookup still gives tier 1 for a level that no row names. At the shared
    // level 10 the two differ as well: GetTier gives tier 3, while the limit of 2 on the next line
    // cannot be that of tier 3, which has 1.
    EXPECT_EQ(tiers.GetDataByUnlockLevel(1)->ID, "1");
    EXPECT_EQ(tiers.GetDataByUnlockLevel(10)->BOTierLimit, 2);
    EXPECT_EQ(tiers.GetData("3")->BOTierLimit, 1);
    EXPECT_EQ(tiers.GetData("3")->UpgradeItemType[1], " b");
    // The values are filled up with zeros to the number of types: three types and two values give
    // 5, 10, 0. The types keep their blanks, as the line above shows, so a comparison with a plain
    // b would fail.
    EXPECT_EQ(tiers.GetData("3")->UpgradeItemValue, (List<int>{5, 10, 0}));
}

TEST(FactionTables, AnUpgradeItemKnowsItsSources)
{
    using enum FactionInventorySourceType;
    TestRun run;
    // Source types are matched without regard to upper and lower case, and blanks around the
    // reward types are dropped. A value may be a number or text, and a row may do without rewards.
    const TableRows rows("FactionInventorySourceDataManager", R"([
        {"ID": 1, "SourceType": "lockboxtier", "RewardType": "a , b", "RewardValue": "1,2"},
        {"ID": 2, "SourceType": "FactionFeudEnd", "RewardType": "b", "RewardValue": 3},
        {"ID": 3, "SourceType": "LockboxTier", "RewardType": "b", "RewardValue": "4"}, {"ID": 4, "SourceType": "FactionRBEEnd"}])");
    FactionInventorySourceDataManager& sources = FactionInventorySourceDataManager::Instance();
    // Item b appears in three rows, but each type is listed once, in the order of its first row.
    // The lookup by type keeps the rows apart and finds both of the lockbox ones, 1 and 3.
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
    // The sign continues the board of the row before it. Here no board has begun yet, so the row
    // is dropped and only a and b are counted below. The second sign adds a tier at rank 2 to
    // board a.
    add("^", 0);
    add("a", 1, "SoftCurrency:3; HardCurrency", "g");
    add("^", 2);
    add("b", 1);
    // A later row with a known id adds a tier to its board even with another board in between. The
    // gate stays that of the board's first row.
    add("a", 4, "", "other");
    const TableRows rows("FactionFeudLeaderboardDataManager", list.SerializeAsString());
    FactionFeudLeaderboardDataManager& boards = FactionFeudLeaderboardDataManager::Instance();
    EXPECT_EQ(boards.GetDatabase().Count(), 2);
    const FactionFeudLeaderboardData& board = *boards.GetData("a");
    EXPECT_EQ(board.gate, "g");
    ASSERT_EQ(board.Tiers.Count(), 3);
    EXPECT_EQ(board.Tiers[0].SeasonEndRewards().Count(), 2);
    // The tiers of a begin at ranks 1, 2 and 4. Each runs up to just before the next one, so rank
    // 3 still belongs to the second, and rank 0 lies before them all.
    EXPECT_EQ(board.GetTier(3), &board.Tiers[1]);
    EXPECT_EQ(board.GetTier(4), &board.Tiers[2]);
    EXPECT_EQ(board.GetTier(333), &board.Tiers[2]) << "the last one has no end";
    EXPECT_FALSE(board.GetTier(0));
}

TEST(FactionTables, MilestonesOfGroupQuestsSkipEmptyTiers)
{
    const TableRows quests("GroupFactionQuestDataManager", R"([{"ID": "HealMembers", "WeightByTiers": [1, 2]}, {"ID": "Q17"}])");
    EXPECT_EQ(GroupFactionQuestDataManager::Instance().GetData("HealMembers")->Type, GroupFactionQuestType::HealMembers);
    // An id that is also the name of a quest type sets the type. Any other, such as this one,
    // falls back to collecting stars of solo quests.
    EXPECT_EQ(GroupFactionQuestDataManager::Instance().GetData("Q17")->Type, GroupFactionQuestType::CollectSoloQuestStar);
    const TableRows milestones("GroupFactionQuestMilestoneDataManager", R"([{"ID": "1", "RewardsByTiers": "A: 5,B:x;;B:2"}])");
    const auto& tiers = GroupFactionQuestMilestoneDataManager::Instance().GetData("1")->RewardEntriesByTiers;
    // The empty part between the two semicolons takes up no place, so B:2 stands at index 1 and
    // not 2. An amount that is no number counts as 0, and a blank before the number does not
    // matter.
    ASSERT_EQ(tiers.Count(), 2);
    EXPECT_EQ(tiers[0][0].Quantity, 5);
    EXPECT_EQ(tiers[0][1].Quantity, 0);
    EXPECT_EQ(tiers[1][0].ItemID, "B");
}

TEST(FactionTables, ALockboxRunsAgainAndAgain)
{
    const TableRows rows(
        "FactionLockBoxInfoDataManager", R"([{"ID": 1, "Repeat": 3, "ActiveStateDurationSeconds": 3600, "TierPointReq": "10,20",
        "StartDate": "2026-01-05 00:00:00", "EndDate": "2026-01-06 00:00:00", "TierRewardGrabBagID": "A,B"},
        {"ID": 2, "StartDate": "2026-01-04 00:00:00", "EndDate": "2026-01-04 12:00:00"}])");
    FactionLockBoxInfoDataManager& boxes = FactionLockBoxInfoDataManager::Instance();
    const FactionLockBoxInfoData& box = *boxes.GetData("1");
    for (const auto& [points, tier] : {std::pair(0, 0), {10, 1}, {19, 1}, {20, 2}, {99, 2}}) EXPECT_EQ(box.GetCurrentTier(points), tier);
    // The three runs follow one another, each as long as the span from StartDate to EndDate, one
    // day here. The second therefore starts on January 6 at midnight, and collecting begins after
    // its active 3600 seconds, at one o'clock.
    EXPECT_EQ(box.LockBoxSchedule[1].CollectionTime, DateTime(2026, 1, 6, 1));
    EXPECT_EQ(box.GetCurrentSchedule(DateTime(2026, 1, 7, 2)).StartTime, DateTime(2026, 1, 7));
    // Each run of a repeated box stands in the timeline by itself: three of the first box and one
    // of the second.
    EXPECT_EQ(boxes.GetLockboxTimeline().Count(), 4);
    EXPECT_EQ(boxes.GetCurrentLockBox(DateTime(2026, 1, 7))->ID, "1");
    EXPECT_EQ(boxes.GetCurrentLockBox(DateTime(2027, 1, 7))->ID, "2"); // none runs: the first of all
}

TEST(FactionTables, AMissionPaysMoreForFittingSuperstars)
{
    const TableRows missions("FactionMissionsDataManager", R"([{"ID": 1, "Type": "TierUp3", "Rarity": "rare"},
        {"ID": 2, "Type": "Tutorial", "Rarity": "Epic", "PreparationTime": 600}])");
    FactionMissionsDataManager& all = FactionMissionsDataManager::Instance();
    EXPECT_EQ(all.GetData("1")->upTier, 3);
    // The icon follows the tier that the mission type aims at and not the row's rarity, which is
    // rare here.
    EXPECT_TRUE(all.GetData("1")->iconTexture().ends_with("mission_TierUp_Legendary"));
    // The tutorial mission waits 5 whatever its row says, so a changed PreparationTime in the
    // table has no effect on it.
    EXPECT_EQ(all.GetTutorialMissionData()->PreparationTime, 5);

    const TableRows rows(
        "FactionBonusObjectivePoolDataManager", R"([{"ID": 7, "MissionRarity": "Common", "MissionType": "Money", "gr": "1,2",
        "Requirements": "NOREQ:T500:2, SS_X:L10:1, TT:900", "RewardValue": "10,20,30,40"}])");
    const auto& tiers = FactionBonusObjectivePoolDataManager::Instance().GetData("7")->TierData;
    // The rewards decide how many tiers there are. The first asks for nothing but joining, so the
    // requirements are shifted by one against the rewards: SS_X is the second requirement but
    // belongs to the third tier, with its reward of 30.
    ASSERT_EQ(tiers.Count(), 4);
    // Writes the requirements in their stored order, so the comparisons below check the order as
    // well as the content.
    const auto describe = [](const BonusObjectiveTierData& tier) {
        std::string text;
        for (const auto& [require, value] : tier.listRequirement) text += require + "=" + value + " ";
        return text;
    };
    EXPECT_EQ(describe(tiers[0]), "Join_To_Earn=1 ");
    EXPECT_EQ(describe(tiers[1]), "NOREQ= Talent=500 NUM=2 ");
    EXPECT_EQ(describe(tiers[2]), "SS=SS_X Level=10 NUM=1 ");
    EXPECT_EQ(describe(tiers[3]), "Sum_Talent=900 ");
    EXPECT_TRUE(tiers[2].IsRequiredSS);
    EXPECT_EQ(tiers[2].RewardValue, "30");
    // Each of these lacks a part: the first says nothing about whom it concerns, the second has no
    // count, and the third leaves the middle empty. Such a row must stop the loading and not
    // become a tier that anyone could fulfil.
    for (const char* bad : {"L10:1", "SS:L10", "NOREQ::1"})
        EXPECT_THROW(TableRows("FactionBonusObjectivePoolDataManager",
                         R"([{"MissionRarity": "Common", "RewardValue": "1,1", "Requirements": ")" + std::string(bad) + R"("}])"),
            TableError)
            << bad;
}

TEST(FactionTables, MerchandiseNamesItsKind)
{
    const TableRows rows("FactionMerchItemDataManager",
        R"([{"ID": 1, "Type": "Token", "Tags": "Best", "IsPersonal": 1}, {"ID": 2, "Type": "3", "Tags": "None", "MerchItemID": "Gold"}])");
    FactionMerchItemDataManager& items = FactionMerchItemDataManager::Instance();
    EXPECT_TRUE(items.GetItemByID(1)->IsPersonal);
    // A type can be given by name, as in the first row, or by number: 3 is the grab bag. A tag
    // that is not known is refused, as the last check shows.
    EXPECT_EQ(items.GetItemByID(2)->Type, FactionMerchItemData::TypeType::GrabBag);
    EXPECT_EQ(items.GetItemByCurrencyTokenID("Token_Gold_2")->ID, "2");
    EXPECT_FALSE(items.GetItemByCurrencyTokenID("Silver"));
    EXPECT_THROW(TableRows("FactionMerchItemDataManager", R"([{"ID": 1, "Type": "Token", "Tags": "Cheap"}])"), TableError);
}

TEST(FactionTables, AFeudSaysWhatItsPhaseIs)
{
    TestRun run;
    const std::string needed = R"("WarTimer": 60, "MaxMemberPerWar": 5, "MinSuperstarsRequired": 3, "FactionFeudScoringID": "S", )";
    const TableRows rows("FactionFeudDataManager",
        "[{" + needed + R"("FactionWarID": "Soon", "PrepStateCarousel": "p", "OpenStateCarousel": "o"}, {)" + needed +
            R"("FactionWarID": "Old", "StartTime": "2020-01-01 00:00:00", "PrepStateCarousel": "p", "OpenStateCarousel": "o"}])");
    FactionFeudDataManager& feuds = FactionFeudDataManager::Instance();
    // A feud without a StartTime counts as still to come, so it shows the carousel of its
    // preparation and has time left before it starts. For the old one the start alone decides: it
    // still shows the open carousel, though its time is long over.
    EXPECT_EQ(feuds.GetData("Soon")->EventCarouselID(), "p");
    EXPECT_GT(feuds.GetData("Soon")->priorTimeLeft(), 0);
    EXPECT_EQ(feuds.GetData("Old")->EventCarouselID(), "o");
}
