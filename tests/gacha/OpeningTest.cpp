#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GachaManager.h"
#include "gacha/opening/CardPackController.h"
#include "gacha/opening/GachaSequenceController.h"
#include "gacha/opening/GachaSequenceLoader.h"
#include "gacha/opening/GachaTray.h"
#include "gacha/opening/OpenMultipleGachaController.h"
#include "gacha/opening/TopScrollBarController.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"
#include "ui/text/Grouped.h"

static const char* const kPull = "lk_gacha/r7/open_gacha/";

static std::string Record(std::string_view id, int amount = 1, PosterUsageType usage = PosterUsageType::None, ValueMap more = {})
{
    ValueMap record{{"item_id", id}, {"amount", amount}, {"drop_level", 1}, {"balance", 12}, {"poster_usage", int(usage)},
        {"converted_to", ""}, {"converted_to_amount", 0}};
    for (const auto& [key, value] : more) record.Set(key, value);
    return Json::Write(record);
}

class OpeningTest : public HomeFixture {
public:
    static GachaManager& Pulls() { return *GachaManager::Instance(); }
    static bool IsOpening() { return GachaSequenceController::Instance()->IsSequenceActive(); }
    static GachaModeEnum Mode() { return GachaSequenceLoader::Instance()->GachaMode; }
    static int Taps() { return CardPackController::Instance()->CurrentTaps(); }

    // Pulls and waits for the answer.
    void Pull(int amount = 1, Ptr<GachaEventStatus> event = nullptr)
    {
        if (!event) event = GachaEventDataManager::Instance().GetCurrentEvents()[0];
        const auto isDone = New<bool>(false); // a pull may end after this function
        Pulls().OpenGacha(event, true, amount, 0, [isDone](bool, const Value&) { *isDone = true; });
        EXPECT_TRUE(Until([&] { return *isDone || SimplePopupController::Instance()->IsActive(); }, 130));
    }
    void Open(const ValueList& records)
    {
        server.Answer(kPull, Json::Write(ValueList{6000, 0, records}));
        Pull(records.Count());
        GachaSequenceController::Instance()->Show(Pulls().RewardEntries, records.Count(), Pulls().GachaEvent, nullptr);
        ASSERT_TRUE(IsOpening());
    }
    bool WaitFor(std::string_view path, double seconds = 20)
    {
        return Until([&] { return IsShown(path) && !InputLock::IsLocked(); }, seconds);
    }
    // Nothing of the opening is left behind.
    void ExpectLeft()
    {
        EXPECT_FALSE(IsOpening());
        EXPECT_FALSE(ToastController::Instance()->block);
        EXPECT_EQ(Clock::Scale(), 1);
        EXPECT_TRUE(Until([] { return !InputLock::IsLocked(); }, 3)); // held while screens come and go
        Settle();
        EXPECT_TRUE(IsShown("Loot"));
    }
};

TEST_F(OpeningTest, APackageOpensByTapsBySkipAndByItself)
{
    for (const char* way : {"taps", "skip", "nothing"}) {
        SCOPED_TRACE(way);
        Open({Record("SoftCurrency", 500)});
        ASSERT_TRUE(Until([] { return TopScrollBarController::Instance()->isLoadDone; }));
        if (way == std::string("taps")) Press("TapArea");
        if (way == std::string("skip")) Press("BottomBar/Button_Skip");
        ASSERT_TRUE(WaitFor("OpenSingleGachaController/Root/BottomBar/Button_OK"));
        EXPECT_EQ(TextAt("Package(Clone)/Body/Card/Amount"), "x500");
        EXPECT_EQ(Mode(), GachaModeEnum::Gacha);
        Press("BottomBar/Button_OK");
        EXPECT_EQ(Mode(), GachaModeEnum::None);
        ExpectLeft();
    }
}

TEST_F(OpeningTest, ASuperstarNeedsMoreTapsAndEnters)
{
    Open({Record("Poster_1233B", 1, PosterUsageType::New)});
    ASSERT_TRUE(Until([] { return TopScrollBarController::Instance()->isLoadDone; }));
    for (int tap = 1; tap <= 8; tap++) {
        EXPECT_FALSE(CardPackController::Instance()->IsDoneRevealSuperStar) << tap;
        Press("TapArea");
        Seconds(0.2);
        EXPECT_EQ(Taps(), tap);
    }
    EXPECT_TRUE(Until([] { return CardPackController::Instance()->IsDoneRevealSuperStar; }, 1));
    ASSERT_TRUE(WaitFor("Tap/Words", 20)); // of his entrance
    Press("Root/Tap");
    ASSERT_TRUE(WaitFor("BottomBar/Button_OK"));
    Press("BottomBar/Button_OK");
    ExpectLeft();
}

TEST_F(OpeningTest, WhoPausesStartsAgainFromTheLastStar)
{
    Open({Record("Poster_1233B", 1, PosterUsageType::New)});
    ASSERT_TRUE(Until([] { return TopScrollBarController::Instance()->isLoadDone; }));
    for (int tap = 0; tap < 6; tap++) {
        Press("TapArea");
        Seconds(0.2);
    }
    EXPECT_EQ(Taps(), 6);
    Seconds(2);
    EXPECT_EQ(Taps(), 4);
    EXPECT_EQ(TextAt("Guide/Words"), "Keep tapping!");
}

TEST_F(OpeningTest, ManyComeInABoxAndLeadToTheResult)
{
    for (const char* way : {"taps", "skip", "auto"}) {
        SCOPED_TRACE(way);
        ValueList records;
        for (int i = 1; i <= 10; i++) records.push_back(Record("SoftCurrency", i));
        Open(records);
        const OpenMultipleGachaController& opening = *OpenMultipleGachaController::Instance();
        ASSERT_TRUE(WaitFor("OpenMultipleGachaController/Skip"));
        EXPECT_EQ(Clock::Scale(), 1);
        if (way == std::string("skip")) {
            Press("OpenMultipleGachaController/Skip");
        } else if (way == std::string("auto")) {
            Press("OpenMultipleGachaController/Auto");
            ASSERT_TRUE(Until([] { return GachaSequenceController::Instance()->Tray->GachaCount->GetText() == "10/10"; }, 40));
            Press("Tray/Foot/Skip");
        } else {
            for (int i = 1; i <= 10; i++) {
                EXPECT_EQ(TextAt("Remaining/Label"), "x" + std::to_string(11 - i));
                ASSERT_TRUE(Until([] { return CardPackController::Instance() && !CardPackController::Instance()->IsDoneRevealSuperStar; }));
                Press("TapArea");
                ASSERT_TRUE(Until([&] { return opening.CurrentRevealedItemAmount() == i; })) << i;
            }
            EXPECT_EQ(TextAt("Remaining/Label"), "x1");
            ASSERT_TRUE(WaitFor("OpenMultipleGachaController/Next"));
            Press("OpenMultipleGachaController/Next");
        }
        EXPECT_EQ(GachaSequenceController::Instance()->mRewardItems.size(), 10u);
        ASSERT_TRUE(Reaches("frontEnd_gacha_result_r54"));
        Settle();
        Press("Loot"); // of its buttons
        ExpectLeft();
    }
}

TEST_F(OpeningTest, ARefusedAndALostPullShowNothingAndLeaveTheWayFree)
{
    SimplePopupController& popup = *SimplePopupController::Instance();
    server.Answer(kPull, "[6000, -5]");
    Pull();
    ASSERT_TRUE(Until([&] { return popup.IsActive(); }));
    EXPECT_EQ(popup.Title->GetText() + ": " + popup.Body->GetText(), "Something Went Wrong: The server says: -5");
    EXPECT_FALSE(Pulls().HasRewards());
    popup.OnClickYes();
    Settle();

    // The player asks again, and gets what the first attempt has won.
    server.Answer(kPull, Json::Write(ValueList{6000, 0, ValueList{Record("SoftCurrency", 7)}}));
    server.Fail(kPull, Fault::NoReply);
    Pull();
    ASSERT_TRUE(popup.IsActive());
    popup.OnClickYes();
    ASSERT_TRUE(Until([] { return Pulls().HasRewards(); }, 130));
    EXPECT_FALSE(IsOpening());
    Settle();
    EXPECT_FALSE(InputLock::IsLocked());
}

static int64_t OwnedOf(std::string_view id)
{
    const InventoryItem item(id);
    const LKResourceData& resources = PlayerInfoScript::Resources();
    switch (item.ItemType) {
    case InventoryItemType::Currency: return resources.GetCurrencyAmount(item.Currency->ID);
    case InventoryItemType::Token: return resources.GetTokenCount(item.Token);
    case InventoryItemType::Poster: return resources.GetPosterCount(item.Poster);
    default: return -1;
    }
}

static std::string HiddenCanvases()
{
    std::string names;
    for (const Ref<Canvas>& canvas : FindEvery<Canvas>())
        if (!canvas->IsComponentEnabled()) names += canvas->GetObject().GetName() + " ";
    return names;
}

TEST_F(OpeningTest, WhatWasWonIsThereWhenTheGameEndsInTheMiddle)
{
    const std::string hidden = HiddenCanvases();
    const Ptr<GachaEventStatus> event = GachaEventDataManager::Instance().GetCurrentEvents()[0];
    server.Change([&](Value& player) { player["currencies"].Set(event->Event->Currency->ID, 100); });
    Pull(10);
    ASSERT_GE(Pulls().RewardEntries.Count(), 10); // outfits come on top
    Map<std::string, int64_t> balances;           // as the server told them last
    for (const Ptr<RewardEntry>& entry : Pulls().RewardEntries) {
        ASSERT_TRUE(entry->ItemRewarded) << entry->itemID;
        const InventoryItemType type = entry->GetItemType();
        if (type == InventoryItemType::Skin || (type == InventoryItemType::Poster && !entry->IsNewPoster())) continue; // no balance
        int64_t& balance = balances.Make(entry->itemID);
        balance = std::max<int64_t>(balance, entry->ItemRewarded->Balance);
    }
    GachaSequenceController::Instance()->Show(Pulls().RewardEntries, 10, event, nullptr);
    ASSERT_TRUE(Until([] { return bool(CardPackController::Instance()); }, 20)); // the first one waits for a tap

    QuitGame();
    ICMultiplayer::Reset();
    App::Prepare();
    SceneManager::Load("SpindleStartUpScene");
    ASSERT_TRUE(ReachesFrontEnd());
    EXPECT_EQ(Clock::Scale(), 1);
    EXPECT_EQ(HiddenCanvases(), hidden);
    for (const auto& [id, balance] : balances) EXPECT_GE(OwnedOf(id), balance) << id;
}

TEST_F(OpeningTest, SLOW_TenThousandDrawsAgreeWithTheOddsShown)
{
    constexpr int kDraws = 10'000, kAtOnce = 500;
    for (const char* id : {"Gacha_Village", "Gacha_Fame"}) {
        SCOPED_TRACE(id);
        const auto status = New<GachaEventStatus>(GachaEventStatus{.Event = GachaEventDataManager::Instance().GetData(id), .Active = true});
        ASSERT_TRUE(status->Event);
        server.Change([&](Value& player) { player["currencies"].Set(status->Event->Currency->ID, kDraws * status->Event->Cost); });
        Map<std::string, int> drawn;
        for (int i = 0; i < kDraws; i += kAtOnce) {
            Pull(kAtOnce, status);
            for (const Ptr<RewardEntry>& entry : Pulls().RewardEntries)
                if (!entry->isBonusItem && entry->GetItemType() != InventoryItemType::Skin)
                    drawn.Make(entry->GetGachaDisplayerTierString())++;
        }
        const List<ToolTipItem>& shown = status->Event->GetDropRateByLeague(1);
        EXPECT_GE(shown.size(), 2u);
        for (const ToolTipItem& line : shown)
            EXPECT_NEAR(drawn.Get(ZQXLocalization::Get(line.Desc)) * 100.0 / kDraws, ParseNumber<double>(line.Value), 2) << line.Desc;
    }
}

TEST_F(OpeningTest, OneBrokenRecordHidesNoOther)
{
    server.Answer(
        kPull, Json::Write(ValueList{6000, 0,
                   ValueList{Record("SoftCurrency", 1, PosterUsageType::None, {{"converted_to", "HardCurrency"}, {"balance", 40}}), "{}",
                       R"({"item_id": "SoftCurrency"})", Record("GachaToken", 2),
                       Record("SoftCurrency", 3, PosterUsageType::None, {{"converted_to", "HardCurrency"}, {"balance", 20}})},
                   ValueMap{{"transaction_type", "pull"}}}));
    Pull(3);
    ExpectError("a reward of a pull");
    std::string amounts;
    for (const Ptr<RewardEntry>& entry : Pulls().RewardEntries) amounts += std::to_string(entry->Amount) + " ";
    EXPECT_EQ(amounts, "3 2 1 "); // by balance, where two have become the same
    EXPECT_TRUE(Pulls().LastAnalyticsTransaction);
}

TEST_F(OpeningTest, TheBandAndTheResultAreFilledByRules)
{
    const auto poster = [](const char* id, PosterUsageType usage = PosterUsageType::New) { return New<RewardEntry>(id, 1, 0, 1, usage); };
    const auto coins = New<RewardEntry>("SoftCurrency", 5), cash = New<RewardEntry>("HardCurrency", 5);
    const List<Ptr<RewardEntry>> strip = TopScrollBarController::FillStrip({coins, poster("Poster_1233B"), cash});
    int superstars = 0;
    for (size_t i = 0; i < 7; i++) superstars += strip[i]->IsSSPoster();
    EXPECT_EQ(superstars, 5);
    EXPECT_EQ(strip.size(), 9u);

    std::string order;
    for (const Ptr<RewardEntry>& entry : GachaSequenceController::GetSortedList({coins, New<RewardEntry>("GachaToken", 1),
             poster("Poster_1011B"), poster("Poster_1233B"), New<RewardEntry>("Token_Red", 1), poster("Poster_1022B")}))
        order += entry->itemID + " ";
    EXPECT_EQ(order, "Poster_1233B Poster_1022B Poster_1011B Token_Red SoftCurrency GachaToken ");

    List<Ptr<RewardEntry>> same{poster("Poster_1011B", PosterUsageType::TP), coins, poster("Poster_1011B")};
    GachaManager::ArrangeRewardOrder(same);
    EXPECT_EQ(same[0]->ItemRewarded->PosterUsage, PosterUsageType::New);
}

TEST_F(OpeningTest, ATrayShowsEachRewardAndCountsWhatSecondSkinsHaveBecome)
{
    const Ref<GachaTray> tray = Instantiate(Template::Load("Prefabs/Opening/Tray"))->GetComponent<GachaTray>();
    const int64_t coins = PlayerInfoScript::Resources().SoftCurrency();
    List<Ptr<RewardEntry>> rewards{New<RewardEntry>("SoftCurrency", 5), New<RewardEntry>("Token_Red", 1)};
    for (int i = 0; i < 2; i++) {
        rewards.Add(New<RewardEntry>("Pyjamas_101", 1));
        rewards.back()->ConvertedToItem = New<RewardEntry>("SoftCurrency", 20);
    }
    tray->Begin(rewards);
    EXPECT_EQ(tray->currencyCounters["SoftCurrency"], coins - 40); // the server has credited both
    tray->NewGachaTrayRevealSequence();
    EXPECT_TRUE(Until([&] { return tray->GachaCount->GetText() == "4/4"; }, 40));
    EXPECT_TRUE(Until([&] { return tray->val_CounterCurrencyTotal->GetText() == Grouped(coins); }));
}
