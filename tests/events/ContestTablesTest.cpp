#include "core/TFUtils.h"
#include "data/tables/RBEMilestonesProtobuf.pb.h"
#include "data/tables/RBEPointMethodsProtobuf.pb.h"
#include "engine/core/Json.h"
#include "engine/core/Math.h"
#include "events/contests/RBELeaderboard.h"
#include "events/contests/RBELeaderboardData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEPointMethodData.h"
#include "events/contests/RBEPointMethodEntry.h"
#include "events/contests/RBEPointMethodGroupData.h"
#include "events/contests/RBESegmentData.h"
#include "items/RewardEntry.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

#include <google/protobuf/text_format.h>

namespace {

template <class Message>
std::string Binary(const std::string& text)
{
    Message message;
    EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(text, &message));
    return message.SerializeAsString();
}

RBEPointMethodData MethodOf(std::string_view json)
{
    const Value record = Json::Parse(json);
    RBEPointMethodData method;
    method.Populate(Record(record));
    return method;
}

int PointsOf(const Ptr<RBEMilestoneEntry>& step) { return step ? step->MilestonePoint : -1; }

} // namespace

TEST(ContestTables, TheSampleSegmentFindsItsRewardsAndOutlivesAnUnload)
{
    TestRun run;
    LoadSampleTables();
    const Ptr<RBESegmentData> segments = RBESegmentDataManager::Instance().GetData("Tidy_S");
    for (const char* table : {"RBESegmentDataManager", "RBEMilestoneDataManager"}) TableEntry::Find(table).Unload();
    EXPECT_FALSE(RBEMilestoneDataManager::Instance().GetMilestoneEntryOfNumberID(1, kAnyLeague));

    const RBESegmentEntry& segment = segments->SegmentEntries[0];
    EXPECT_TRUE(segment.MilestoneReward->GetLastMilestoneEntry()->RewardEntries()[0]->ItemRewarded);
    EXPECT_TRUE(segment.BonusMethod->GetPointMethodEntriesByLeague(2).empty());
    EXPECT_EQ(segment.BonusMethod->GetPointMethodEntriesByLeague(3)[0], RBEPointMethodDataManager::Instance().GetData("Tidy_Hard"));

    const RBELeaderboardData& ranks = *segment.LeaderboardReward;
    const auto range = [](const Ptr<RBELeaderboardEntry>& bracket) { return bracket ? bracket->GetLeaderboardRankRangeString() : "none"; };
    for (const auto& [rank, current, next] :
        {std::tuple(1, "1", "none"), {10, "2~10", "1"}, {11, "11~100", "2~10"}, {9999, "none", "1,001~5,000"}}) {
        EXPECT_EQ(range(ranks.GetCurrentLeaderboardEntry(rank)), current) << rank;
        EXPECT_EQ(range(ranks.GetNextLeaderboardEntry(rank)), next) << rank;
    }
}

TEST(ContestTables, ABadTaskCostsOnlyItselfAndGroupsFindTheOthers)
{
    TestRun run;
    run.ExpectError("A row of RBEPointMethodDataManager");
    const TableRows tasks("RBEPointMethodDataManager", Binary<RBEPointMethodsProto>(R"(
        items { PointType: "plain" }
        items { PointType: "bad" Scores: "1;2;" }
        items { PointType: "blitz" CompletionCondition: "blitz" Scores: "1;2.5" ET: "2024-03-01 08:00:00" EndTime: 5 MaxLeague: 2 }
        items { PointType: "plain" Score: 9 })"));
    RBEPointMethodDataManager& table = RBEPointMethodDataManager::Instance();
    EXPECT_EQ(table.GetDataCount(), 2);
    EXPECT_EQ(table.GetData("plain")->Score, 0);
    const Ptr<RBEPointMethodData> blitz = table.GetData("blitz");
    EXPECT_EQ(blitz->CompletionType, MissionType::GB);
    EXPECT_EQ(blitz->ScheduleScores, (List<int>{1, 3}));
    EXPECT_EQ(blitz->EndTime, DateTime(2024, 3, 1, 8));
    EXPECT_TRUE(RBEPointMethodEntry("plain", RBEPointMethodType::Bonus, false).IsActiveForCSS(nullptr));
    EXPECT_FALSE(RBEPointMethodEntry("bad", RBEPointMethodType::Bonus, false).IsActiveForCSS(nullptr));

    const TableRows groups("RBEPointMethodGroupDataManager", R"([{"PointMethodGroup": "G", "PointType": "blitz"},
        {"PointMethodGroup": "G", "PointType": "bad"}, {"PointMethodGroup": "G", "PointType": "plain"}, {"PointMethodGroup": "Empty"}])");
    const Ptr<RBEPointMethodGroupData> group = RBEPointMethodGroupDataManager::Instance().GetData("G");
    for (const auto& [league, count] : {std::pair(kAnyLeague, 2), {2, 2}, {3, 1}})
        EXPECT_EQ(group->GetPointMethodEntriesByLeague(league).Count(), count) << league;
    EXPECT_TRUE(RBEPointMethodGroupDataManager::Instance().ContainsKey("Empty"));
}

TEST(ContestTables, ATaskIsOpenInItsWindows)
{
    TestRun run;
    TFUtils::UpdateServerTime(DateTime::FromUnix(1000));
    constexpr int kClosed = -1;
    const std::pair<const char*, int> cases[] = {
        {R"({"StartTime": 900, "EndTime": 1100})", 900},
        {R"({"StartTime": 800, "EndTime": 900})", kClosed},
        {R"({"RewardSchedules": "100:200;950:1050;"})", 950},
        {R"({"RewardSchedules": "300:300"})", 300},
        {R"({"RewardSchedules": "100"})", kClosed},
    };
    for (const auto& [json, start] : cases) {
        const RBEPointMethodData method = MethodOf(json);
        EXPECT_EQ(method.IsActiveForCSS(), start != kClosed) << json;
        EXPECT_EQ(method.GetStartTimestampForCSS(), std::max(0, start)) << json;
    }
}

TEST(ContestTables, ATaskNamesItsTargets)
{
    TestRun run;
    LoadSampleTables();
    const SampleTexts texts;
    RBEPointMethodData method =
        MethodOf(R"({"CompletionCondition": "levelAbility", "CompletionType2": "group:Era_Neon", "BonusPoint": 4})");
    EXPECT_EQ(method.Score, 4);
    EXPECT_EQ(method.CompletionConditionDisplay(), "Level");
    EXPECT_EQ(method.GetCSSID(), "Era_Neon");
    EXPECT_EQ(MethodOf(R"({"CompletionType2": "group:Nobody"})").GetCSSID(), "");

    const std::string chapter = method.ParseCompletionType("chapter:C1"), coins = InventoryItem("SoftCurrency").GetItemName();
    const std::pair<const char*, std::string> cases[] = {{"difficulty:hell:ignored", "Unreasonable"}, {"difficulty:easy", ""},
        {"quest:Q_QXN_002", chapter + " #2"}, {"group:Color_Red", "Powerhouse"}, {"group:Rarity_2", "2"}, {"group:Nobody", ""},
        {"currency:SoftCurrency", coins}, {"SoftCurrency", coins}, {"superstar:Nobody", ""}, {"book:Nowhere", ""}, {"weather:fine", ""}};
    for (const auto& [target, text] : cases) EXPECT_EQ(method.ParseCompletionType(target), text) << target;
    EXPECT_EQ(RBEPointMethodData::ColorHexTag(RBEPointMethodData::GetRGB("Purple")), "<color=#FF00FF>");
}

TEST(ContestTables, NeighbouringMilestonesMakeALadder)
{
    TestRun run;
    const TableRows rows("RBEMilestoneDataManager", Binary<RBEMilestonesProto>(R"(
        items { RBEMilestoneID: "A" ID: 1 MilestonePoints: 100 MilestoneRewards: "coin:10,gem,cup:many" }
        items { RBEMilestoneID: "A" ID: 2 MilestonePoints: 200 }
        items { RBEMilestoneID: "A" ID: 3 MilestonePoints: 300 MinLeagueReq: 2 ChaseMilestoneLeagueReq: 5 }
        items { RBEMilestoneID: "B" ID: 4 MilestonePoints: 400 MinLeagueReq: 3 }
        items { RBEMilestoneID: "A" ID: 4 MilestonePoints: 500 })"));
    RBEMilestoneDataManager& table = RBEMilestoneDataManager::Instance();
    EXPECT_EQ(table.GetDataCount(), 3);
    EXPECT_EQ(PointsOf(table.GetMilestoneEntryOfNumberID(4, 3)), 400);
    EXPECT_EQ(table.GetMilestoneEntryOfNumberID(4, 2), table.GetData(2)->GetLastMilestoneEntry());
    EXPECT_EQ(table.GetMilestoneEntryOfNumberID(4, 2)->MilestoneIndex, 1);

    const RBEMilestoneData& ladder = *table.GetData("A");
    for (const auto& [league, count] : {std::pair(kAnyLeague, 3), {5, 3}, {6, 2}})
        EXPECT_EQ(ladder.GetMileStoneEntriesByLeague(league).Count(), count) << league;
    EXPECT_EQ(PointsOf(ladder.GetNextMilestoneEntry(100, 6)), 200);
    EXPECT_EQ(PointsOf(ladder.GetNextNextMilestoneEntry(100, 5)), 300);
    EXPECT_EQ(PointsOf(ladder.GetPreviousMilestoneEntry(100, 6)), -1);
    EXPECT_EQ(PointsOf(ladder.GetPreviousMilestoneEntry_R45(100, 6)), 100);
    EXPECT_EQ(PointsOf(ladder.GetLastMilestoneEntry(199, 6)), 200);
    EXPECT_EQ(PointsOf(ladder.GetLastMilestoneEntry(200, 6)), -1);

    List<int> amounts;
    for (const Ptr<RewardEntry>& reward : ladder.GetNextMilestoneEntry(0, 1)->RewardEntries()) amounts.Add(reward->Amount);
    EXPECT_EQ(amounts, (List<int>{10, 1, 0}));

    const Value asJson = Json::Parse(R"({"RBEMilestoneID": "A", "ID": 5, "MilestonePoints": 600})");
    table.ReadRecord(Record(asJson));
    EXPECT_EQ(table.GetMilestoneEntryOfNumberID(5, 1)->MilestoneIndex, 2);
}

TEST(ContestTables, SegmentsGatherByGroupAndRulesSortByWeight)
{
    TestRun run;
    const TableRows segments("RBESegmentDataManager", R"([{"SegmentGroup": "S1", "Milestone": "Nowhere"}, {"SegmentGroup": "S2"},
        {"SegmentGroup": "S1", "SegmentRange": [{"Category": "Talent", "Max": 9}, {"Category": "Luck"}]}])");
    const List<RBESegmentEntry>& entries = RBESegmentDataManager::Instance().GetData("S1")->SegmentEntries;
    ASSERT_EQ(entries.Count(), 2);
    EXPECT_FALSE(entries[0].MilestoneReward);
    EXPECT_EQ(entries[1].SegmentRange[0].CategoryType(), SegmentationType::Talent);
    EXPECT_EQ(entries[1].SegmentRange[0].FromSS, -1);
    EXPECT_FALSE(entries[1].SegmentRange[1].CategoryType());
    EXPECT_TRUE(RBESegmentDataManager::Instance().GetData(2)->SegmentEntries.empty());

    const TableRows rules("RBESegmentRulesDataManager_r34", R"([{"SegmentGroup": "Bare"},
        {"SegmentGroup": "S1", "SegmentRangeRules": [{"RangeRules": [{"Weight": 5}, {"Weight": 20}, {"Weight": 10}]}]}])");
    List<int> weights;
    for (const RangeRule& range : RBESegmentRulesDataManager_r34::Instance().GetData("S1")->SegmentRangeRules[0].RangeRules)
        weights.Add(range.Weight);
    EXPECT_EQ(weights, (List<int>{20, 10, 5}));
}

TEST(ContestTables, RulesPutAPlayerIntoARangeAndASegmentOfIt)
{
    TestRun run;
    const TableRows rules("RBESegmentRulesDataManager_r34", R"([{"SegmentGroup": "S1", "SegmentRangeRules": [
        {"Category": "Talent", "RangeRules": [{"Min": 0, "Max": 999, "Weight": 2}, {"Min": 1000, "Max": 3000, "Jump": 500, "Weight": 1}]},
        {"Category": "Level", "RangeRules": [{"Min": 5, "Max": 50}]}]}])");
    const struct {
        RBEManager::Standing player;
        int index, segment;
    } cases[] = {{{.level = 5, .talent = 1999}, 1, 2}, {{.level = 50, .talent = 999}, 0, 0}, {{.level = 4, .talent = 999}, -1, 0}};
    for (const auto& c : cases) {
        const auto joined = RBEManager::getJoinableRangeIndex(*RBESegmentRulesDataManager_r34::Instance().GetData("S1"), c.player);
        ASSERT_EQ(joined.has_value(), c.index >= 0) << c.player.level;
        if (!joined) continue;
        EXPECT_EQ((*joined)[0].index, c.index) << c.player.talent;
        EXPECT_EQ((*joined)[0].segment, c.segment) << c.player.talent;
    }
}

TEST(RanksOfContests, CanBeFilledToLookAtThem)
{
    RBELeaderboard ranks;
    ranks.FillForDebug();
    ASSERT_EQ(ranks.LeaderboardEntries.Count(), 20);
    for (size_t i = 0; i < 20; ++i) {
        const RBEEntry& entry = *ranks.LeaderboardEntries[i];
        EXPECT_EQ(entry.Rank, int(i) + 1);
        EXPECT_FALSE(entry.UserName.empty());
        if (i > 0) EXPECT_LE(entry.Score, ranks.LeaderboardEntries[i - 1]->Score);
    }
}
