#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/pull/SBGPullResult.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGPullRoomController.h"
#include "gacha/boxes/SBGSegmentData.h"
#include "gacha/ShardSteps.h"
#include "items/RewardEntry.h"
#include "superstars/rows/PosterData.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

// What a draw from a social box brings, from the server's result to the box again.
class BoxPullTest : public HomeFixture {
public:
    void SetUp() override
    {
        HomeFixture::SetUp();
        SBGWeightTableData& table = *Boxes().selectedWeightTable;
        table.ItemsID = {"SoftCurrency", "Poster_1233B", "HardCurrency", "Token_Red"};
        table.Tier = {3, 1, 2, 3};
        table.QuantityPerAmount = {100, 1, 5, 2};
        table.Amount = table.LevelUnlock = table.HCValue = table.Weight = {1, 1, 1, 1};
        table.HiddenUntilPulled = {0, 0, 1, 0};
        const auto segment = New<SBGSegmentData>();
        segment->LevelPointReq = {0, 10, 30};
        Boxes().selectedSBGEvent->segmentData = segment;
    }
    static SBGManager& Boxes() { return *SBGManager::Instance(); }
    static Value Result(const List<int>& items, int left, int points = 4, int inAll = 6)
    {
        ValueList records;
        for (const int item : items)
            records.push_back(ValueMap{{"item_index", item}, {"balance", 50}, {"poster_usage", item == 1 ? 0 : 3}, {"converted_to", ""},
                {"converted_to_amount", 0}});
        return ValueMap{
            {"box_amount", left}, {"items", records}, {"bonus", ValueList()}, {"points_earned", points}, {"progress_point", inAll}};
    }
    SBGPullRoomController& Open(const Value& result)
    {
        Boxes().isInPullSequence = Boxes().isInPullRoom = Boxes().avoidUpdateWhenPulling = true;
        UIManager::Instance()->QueuePush(
            SBGPullRoomController::prefab_name, New<ScreenInfo>(ScreenInfo{{"pullBoxSuccessDataResponses", result}}));
        EXPECT_TRUE(Until([] { return IsShown("Room/Taps"); }, 10));
        return *UIManager::Instance()->GetScreen<SBGPullRoomController>();
    }
    static int CardsOnTable()
    {
        int cards = 0;
        for (int i = 0; i < 6; i++) cards += IsShown("Table/Card" + std::to_string(i));
        return cards;
    }
    void ExpectLeft()
    {
        EXPECT_TRUE(Reaches("frontEnd_main_menu_root"));
        EXPECT_FALSE(Boxes().isInPullSequence || Boxes().isInPullRoom || Boxes().avoidUpdateWhenPulling);
    }
};

TEST_F(BoxPullTest, ACardOfTheTableBringsTheReward)
{
    Open(Result({0}, 2));
    EXPECT_EQ(CardsOnTable(), 3); // never more than there were
    EXPECT_FALSE(IsShown("Room/Skip"));
    Press("Taps/1");
    Frames(90);
    Picture("box-reveal");
    EXPECT_EQ(TextAt("Room/Reveal/Amount"), "x100");
    ASSERT_TRUE(Reaches("frontEnd_sbg_pointearning_popup"));
    ASSERT_TRUE(Until([&] { return TextAt("Way/Label") == "6/10"; }, 10));
    Picture("box-points");
    Press("Buttons/Go");
    ExpectLeft();
}

TEST_F(BoxPullTest, ManyAreOpenedOrSkippedAndSummedUp)
{
    for (const bool skips : {false, true}) {
        SCOPED_TRACE(skips);
        Open(Result({0, 2, skips}, 0));
        EXPECT_EQ(CardsOnTable(), 3);
        for (int card = 0; !skips && card < 3; card++) {
            EXPECT_EQ(TextAt("Room/Left/Label"), "x" + std::to_string(3 - card));
            Press("Taps/" + std::to_string(card));
            ASSERT_TRUE(Until([&] { return CardsOnTable() == 2 - card || TopScreen() != SBGPullRoomController::prefab_name; }, 12)) << card;
        }
        if (skips) Press("Room/Skip");
        ASSERT_TRUE(Reaches("frontEnd_grabbag_summary"));
        Settle();
        Picture("box-summary");
        if (skips) { // a poster among them
            Tap("Item/UI_All_Poster_Tile(Clone)");
            EXPECT_EQ(TopScreen(), "frontEnd_poster_detail");
            Picture("box-superstar");
            Tap("Head/Close");
        }
        UIManager::Instance()->TopScreen()->Back();
        ASSERT_TRUE(Reaches("frontEnd_sbg_pointearning_popup"));
        Settle();
        Press("Buttons/Skip");
        Press("Buttons/Go");
        ExpectLeft();
    }
}

TEST_F(BoxPullTest, WhatItCannotReadDoesNotHoldUpTheRoom)
{
    Boxes().isInPullSequence = Boxes().isInPullRoom = Boxes().avoidUpdateWhenPulling = true;
    UIManager::Instance()->QueuePush(
        SBGPullRoomController::prefab_name, New<ScreenInfo>(ScreenInfo{{"pullBoxSuccessDataResponses", Result({77}, 1, -1, -1)}}));
    ASSERT_TRUE(Reaches(SBGPullRoomController::prefab_name));
    ExpectLeft();
    ExpectError("a reward of a social box");
}

static std::string Shown(const List<Ptr<RewardEntry>>& entries)
{
    std::string text;
    for (const Ptr<RewardEntry>& entry : SBGPullResult::SortSummaryRewarded(entries))
        text += entry->itemID + ":" + std::to_string(entry->Amount) + " ";
    return text;
}

TEST_F(BoxPullTest, TheSummaryJoinsWhatIsEqualAndSortsIt)
{
    const auto make = [](const char* id, int each, PosterUsageType usage = PosterUsageType::None) {
        const auto entry = New<RewardEntry>(id, 1, 0, -1, usage);
        entry->subQuantity = each;
        return entry;
    };
    EXPECT_EQ(Shown({}), "");
    EXPECT_EQ(
        Shown({make("Token_Red", 2), make("SoftCurrency", 100), make("Token_Red", 2), make("SoftCurrency", 100), make("HardCurrency", 5)}),
        "HardCurrency:5 SoftCurrency:200 Token_Red:4 ");

    const int points = PosterDataManager::Instance().GetData("Poster_1233B")->TrainingPoint();
    EXPECT_EQ(Shown({make("Poster_1011B", 1, PosterUsageType::TP), make("Poster_1233B", 1, PosterUsageType::TP), make("SoftCurrency", 1),
                  make("Poster_1233B", 1, PosterUsageType::New), make("Poster_1233B", 1, PosterUsageType::TP)}),
        "SoftCurrency:1 Poster_1233B:1 Poster_1233B:" + std::to_string(2 * points) +
            " Poster_1011B:" + std::to_string(PosterDataManager::Instance().GetData("Poster_1011B")->TrainingPoint()) + " ");

    EXPECT_EQ(ShardSteps(50, 3), (std::array{48, 49, 50, 50, 50}));
    EXPECT_EQ(ShardSteps(50, 12), (std::array{40, 42, 44, 46, 50}));
}
