/*
 * Checks the rules of social boxes by handing small tables and server answers to the classes and
 * comparing the results, without opening a screen. The first tests work on bare data: levels from
 * points, odds from what is left, and how long boosts last. The later ones share a fixture whose
 * manager holds an open box. ReadBox replaces that box as a new answer would, while the manager
 * keeps the earlier one to compare with. Messages for the log and the tracker are fed in as text
 * and resolved against the same box.
 */
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/scene/SceneObject.h"
#include "gacha/boxes/SBGActivityChannels.h"
#include "gacha/boxes/SBGBoostActive.h"
#include "gacha/boxes/SBGBoostData.h"
#include "gacha/boxes/SBGEvents.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGSegmentData.h"
#include "items/InventoryItem.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

TEST(SocialBoxRules, LevelsFollowThePoints)
{
    SBGSegmentData segment;
    segment.LevelPointReq = {0, 100, 300};
    // A level begins exactly at its requirement: 99 points are still level 1, 100 are level 2. The
    // last level has no next one to aim at, so 300 and 900 points both keep the range from 100 to
    // 300.
    const struct {
        int points, level, start, end;
    } cases[] = {{0, 1, 0, 100}, {99, 1, 0, 100}, {100, 2, 100, 300}, {300, 3, 100, 300}, {900, 3, 100, 300}};
    for (const auto& c : cases) {
        const SBGSegmentData::LevelData level = segment.GetLevelData(c.points);
        EXPECT_EQ(std::tie(level.level, level.start, level.end), std::tie(c.level, c.start, c.end)) << c.points;
    }
}

TEST(SocialBoxRules, OddsAreTheShareOfWhatIsLeft)
{
    SBGWeightTableData table;
    table.ItemsID = {"a", "b"};
    table.Tier = {1, 2};
    table.Weight = {2, 1};
    table.LevelUnlock = {1, 1};
    const Map<int, List<int>> tiers = {{1, {0}}, {2, {1}}};
    // Gives the percentages of both tiers at level 1. A tier counts with its weight times what is
    // left: 2 x 3 = 6 against 1 x 4 = 4 makes 60 and 40. Item 7 has no place in the table, so its
    // five must not count.
    const auto rates = [&](int levelOfSecond, int first, int second) {
        table.LevelUnlock[1] = levelOfSecond;
        const Map<int, float> all = table.GetTierRateByLevel(1, tiers, {}, {{0, first}, {1, second}, {7, 5}});
        return std::pair(std::lround(all[1]), std::lround(all[2]));
    };
    EXPECT_EQ(rates(1, 3, 4), std::pair(60L, 40L));
    // A tier with nothing opened yet gets -1, which tells it apart from one that is open but used
    // up.
    EXPECT_EQ(rates(5, 3, 4), std::pair(100L, -1L));
    // With nothing left the total is 0, and the rates must be 0 rather than the result of dividing
    // by it.
    EXPECT_EQ(rates(1, 0, 0), std::pair(0L, 0L));
}

TEST(SocialBoxRules, BoostsSayWhatTheyDoAndForHowLong)
{
    TestRun run;
    // Row 1 lasts by seconds, with 90.7 cut to 90. Row 2 lasts by pulls, as its 0 seconds count as
    // none given, and row 3 has neither, so it gets -1 and is not active. The parameter 1:50 fills
    // both places of the text; 5 is one value for two places, so row 2 keeps its text as written.
    const TableRows rows("SBGBoostDataManager",
        "BoostID,Description,EffectType,EffectParams,DurationSeconds,DurationPull\n"
        "1,{0} and {1},item_chance_improve,1:50,90.7,\n2,{0} and {1},item_chance_improve,5,0,3\n3,locks,Lock_Item,x,,\n");
    using Lasts = SBGBoostData::BoostDurationType;
    const struct {
        const char *id, *words;
        Lasts type;
        int duration;
        bool isActive;
    } cases[] = {
        {"1", "1 and 50", Lasts::Second, 90, true}, {"2", "{0} and {1}", Lasts::Pull, 3, true}, {"3", "locks", Lasts::None, -1, false}};
    const int64_t now = TFUtils::EpochTime();
    for (const auto& c : cases) {
        const Ptr<SBGBoostData> boost = SBGBoostDataManager::Instance().GetData(c.id);
        EXPECT_EQ(boost->GetDesc(), c.words);
        EXPECT_EQ(std::tie(boost->DurationType, boost->Duration), std::tie(c.type, c.duration)) << c.id;
        EXPECT_EQ(SBGBoostActive(boost, now, 0, 0, "").isActive, c.isActive) << c.id;
    }
    // Boost 1 lasts 90 seconds and began 100 seconds ago, so it is over. On the next line the
    // fourth argument adds 60, and 150 seconds keep it going.
    EXPECT_FALSE(SBGBoostActive(SBGBoostDataManager::Instance().GetData("1"), now - 100, 0, 0, "").isActive);
    EXPECT_TRUE(SBGBoostActive(SBGBoostDataManager::Instance().GetData("1"), now - 100, 0, 60, "").isActive);
    // The third argument is the number of pulls used: three of three end the boost although it has
    // just begun.
    EXPECT_FALSE(SBGBoostActive(SBGBoostDataManager::Instance().GetData("2"), now, 3, 0, "").isActive);
}

// A manager with an open box of five prizes: two great ones, three others.
class OpenBoxTest : public testing::Test, public TestRun {
public:
    OpenBoxTest() : boxes(SceneObject::Make("Boxes").AddComponent<SBGManager>())
    {
        boxes.selectedSBGEventID = "box";
        // These amounts equal the full ones in the weight table, so nothing has been drawn yet.
        ReadBox(R"({"last_level_bonus_claimed": 1})", {3, 2, 5, 5, 5}, 1);
        boxes.ProcessSegment("s");
        // Both caches point at this first box. ReadBox later selects a new object instead of
        // changing this one, so the caches keep the starting amounts.
        boxes.cacheLastSBGEventData = boxes.cacheLastSBGEventDataClaimed = boxes.selectedSBGEvent;
    }
    // Builds a server answer and makes it the selected box, with the amounts left given by item
    // position. The segment and the boosts are set after parsing, so they replace fields of the
    // same name in the text. The box has to be selected before UpdateSBGData, which works on the
    // selected one.
    void ReadBox(const std::string& more, const List<int>& left, int level, const std::string& boosts = "[]")
    {
        ValueList items;
        for (int i = 0; i < left.Count(); i++) items.push_back(ValueMap{{"item_index", i}, {"amount", left[size_t(i)]}});
        const Value player = Json::Parse(more);
        player.Set("segment_id", "s");
        player.Set("personal_boosts", Json::Parse(boosts));
        const auto box = New<SBGEventDetailsDataResponse>();
        box->Read(ValueMap{{"box_content", ValueMap{{"items", items}, {"version", 4}}},
            {"box_progress", ValueMap{{"version", 4}, {"level", level}, {"shared_boosts", ValueList()}}}, {"user_data", player}});
        boxes.selectedSBGEvent = box;
        boxes.UpdateSBGData();
    }

    // Members are built in the order they are declared, so the tables are in place before the last
    // one, boxes, makes the manager.
    const TableRows currencies{"CurrencyDataManager", "CurrencyID,CurrencyName\nSoftCurrency,coins\nHardCurrency,cash\n"};
    const TableRows events{"SBGEventDataManager", "EventID,Priority,SBGType\nbox,1,0\n"};
    const TableRows segments{
        "SBGSegmentDataManager", R"([{"SegmentID": "s", "GachaWeightTable": "w", "LevelPointReq": [0, 10], "HighPrizeTier": 1}])"};
    // Items 0 and 1 are of tier 1, the great prizes by HighPrizeTier, and item 1 at 200 is worth
    // more than item 0 at 50. Item 3 is the one that opens at level 2.
    const TableRows weights{"SBGWeightTableDataManager",
        "TableID,ItemsID,Amount,Tier,LevelUnlock,HCValue,Weight,QuantityPerAmount,Version\n"
        "w,\"SoftCurrency,HardCurrency,a,b,c\",\"3,2,5,5,5\",\"1,1,2,2,2\",\"1,1,1,2,1\",\"50,200,1,2,3\",\"1,1,1,1,1\",\"1,1,1,1,1,9\","
        "4\n"};
    const TableRows boosts{"SBGBoostDataManager", "BoostID,EffectType,EffectParams,DurationPull\n7,lock_item,1,5\n"};
    SBGManager& boxes;
};

TEST_F(OpenBoxTest, TellsWhatHasChanged)
{
    // Since the first box two of item 0, two of item 1 and all five of item 2 have gone. Item 2 is
    // of tier 2 and is not reported.
    ReadBox("{}", {1, 0, 0, 5, 5}, 2);
    EXPECT_EQ(boxes.GetSBGItemDiff(false, false), (List<int>{1, 1, 0, 0})); // the dearest first
    // Asking also moves the remembered box on, so the same question brings nothing the second
    // time.
    EXPECT_EQ(boxes.GetSBGItemDiff(false, false), List<int>());
    // With the first flag item 1 is still reported, as that question has not been asked yet. Both
    // of its two are gone, while item 0 has one left and is not listed.
    EXPECT_EQ(boxes.GetSBGItemDiff(true, false), (List<int>{1, 1}));
    // The remembered level is put back to 1. The box is at level 2, so item 3 counts as newly
    // opened.
    boxes.cacheLastSBGEventDataUnlocked = {1, {}};
    EXPECT_EQ(boxes.GetSBGItemDiff(false, true), List<int>{3});
}

TEST_F(OpenBoxTest, LocksNeverLeaveNothingToDraw)
{
    // Boost 7 locks tier 1 for five pulls, so its early start does not end it. The empty entry
    // behind it must be passed over, which the count of 1 confirms.
    const std::string lock = R"([{"boost_id": 7, "start_ts": 1, "pull_used": 0}, {}])";
    ReadBox("{}", {3, 2, 5, 5, 5}, 1, lock);
    EXPECT_TRUE(boxes.IsLockedByBoost(0));
    EXPECT_EQ(boxes.selectedSBGEvent->totalBoostActive, 1);
    ReadBox("{}", {3, 2, 0, 5, 0}, 1, lock); // what is left of the others opens at level 2
    // Items 2 and 4 are used up and item 3 is closed at level 1. Keeping the lock would leave
    // nothing to draw, so it is lifted and the boost dropped.
    EXPECT_FALSE(boxes.IsLockedByBoost(0));
    EXPECT_TRUE(boxes.selectedSBGEvent->PersonalBoosts.empty());
}

TEST_F(OpenBoxTest, ABrokenAnswerChangesNothing)
{
    const Ptr<SBGEventDetailsDataResponse> box = boxes.selectedSBGEvent;
    // The first text brings a new cost but lacks the rest; the second names a segment that is in
    // no table. If Read kept part of an answer before throwing, the 9 would show up in HCCost.
    for (const char* text : {R"({"box_content": {"hc_cost": 9}})", R"({"user_data": {"segment_id": "none", "personal_boosts": []}})"})
        EXPECT_ANY_THROW(box->Read(Json::Parse(text))) << text;
    EXPECT_EQ(box->HCCost, 0);
    EXPECT_EQ(box->SegmentID, "s");
}

// Takes a message as text and hands it straight to the channel's processing. The result is null
// when the message makes no prize or level entry.
struct OpenLog : SBGActivityLogChannel {
    Ptr<SBGActivityEntryInfo> Hear(const std::string& text)
    {
        return As<SBGActivityEntryInfo>(ProcessDeserializedMessage(Json::Parse(text)));
    }
};
struct OpenTracker : SBGActivityTrackerChannel {
    void Hear(const std::string& text) { ProcessDeserializedMessage(Json::Parse(text)); }
};

TEST_F(OpenBoxTest, ItsLogKnowsPrizesAndLevels)
{
    OpenLog log;
    // None of these makes an entry: another command, an activity type without one, a message
    // without data, and the progress of someone else.
    for (const char* text : {R"({"command": 15001, "data": {"activity_type": 2}})", R"({"command": 15002, "data": {"activity_type": 3}})",
             R"({"command": 15002})", R"({"command": 15002, "data": {"activity_type": 4, "progress_id": "another player's"}})"})
        EXPECT_FALSE(log.Hear(text)) << text;

    const auto prize = [&](int index) {
        return log.Hear(
            R"({"command": 15002, "time": 60, "data": {"activity_type": 2, "player_name": "Greta", "item_id": "SoftCurrency", "item_idx": )" +
            std::to_string(index) + "}}");
    };
    // The message names SoftCurrency each time, but a position inside the box wins over the name.
    // Position 7 is past the five items, so there the name decides.
    EXPECT_EQ(prize(1)->item->GetItemID(), "HardCurrency"); // of the box
    EXPECT_EQ(prize(7)->item->GetItemID(), "SoftCurrency"); // which has no such place
    EXPECT_EQ(prize(1)->TimeOfSubmission, DateTime::FromUnix(60));
    // Each call reads the message anew, so this compares the contents of two separate entries.
    EXPECT_TRUE(prize(1)->Equals(*prize(1)));
    EXPECT_FALSE(prize(1)->Equals(*prize(0)));
}

TEST_F(OpenBoxTest, TheTrackerRemembersWhoDrewWhat)
{
    OpenTracker tracker;
    boxes.selectedWeightTable->ShowInActivityTracker[0] = 1;
    // Only item 0 is marked for the tracker. Greta drew it twice but is listed once; item 2 is not
    // marked and 99 is not in the table, so neither adds a key to the map.
    tracker.Hear(R"({"command": 15002, "data": {"player_name": "Greta", "item_idxs": [0, 0, 2, 99]}})");
    tracker.Hear(R"({"command": 15002, "data": {"player_name": "Hilda", "item_idxs": [0]}})");
    EXPECT_EQ(boxes.itemShowInTracker[0], (List<std::string>{"Greta", "Hilda"}));
    EXPECT_EQ(boxes.itemShowInTracker.Count(), 1);
}
