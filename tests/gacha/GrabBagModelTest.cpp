#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagManager.h"
#include "gacha/GrabBagPoolData.h"
#include "gacha/GrabBagRewards.h"
#include "gacha/IListExtensions.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "store/offers/ActiveOfferInfo.h"
#include "store/screen/StoreRowData.h"
#include "superstars/rows/PosterData.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

using GrabBagRewards::Rewards;
using Type = GrabBagInfo::PoolItemType;

class GrabBagModelTest : public EngineTest {
public:
    GrabBagModelTest() { LoadSampleTables(); }

    static Ptr<GrabBagData> Row(std::string_view json)
    {
        const Value cells = Json::Parse(json);
        const Ptr<GrabBagData> row = New<GrabBagData>();
        row->Populate(Record(cells));
        return row;
    }
    static Ptr<RewardEntry> Reward(std::string_view id, int amount, PosterUsageType usage = PosterUsageType::None, int balance = 0)
    {
        return New<RewardEntry>(id, amount, 0, -1, usage, balance);
    }
    static std::string Listed(const Rewards& rewards)
    {
        std::string text;
        for (const Ptr<RewardEntry>& reward : rewards)
            text += reward->ItemRewarded->GetItemID() + ":" + std::to_string(reward->Amount) + " ";
        return text;
    }
    static int PointsOf(std::string_view poster) { return PosterDataManager::Instance().GetData(poster)->TrainingPoint(); }
};

TEST_F(GrabBagModelTest, ReadsCostsAndPullCounts)
{
    const struct {
        const char* row;
        int cost;
        bool hasCurrency;
        int fewest, most;
    } cases[] = {
        {R"({"BagCost": "HardCurrency:250", "PullCount_1": 0, "PullCount_2": 3, "PullCount_3": 0, "PullCount_4": 10})", 250, true, 3, 10},
        {R"({"BagCost": "HardCurrency", "PullCount_1": 5, "PullCount_2": "x", "PullCount_3": 2})", 1, true, 2, 5},
        {R"({"BagCost": "HardCurrency:many"})", 1, true, 0, 0},
        {R"({"BagCost": ""})", 1, false, 0, 0},
    };
    for (const auto& c : cases) {
        const Ptr<GrabBagData> row = Row(c.row);
        EXPECT_EQ(std::tuple(row->Cost(), bool(row->Curency()), row->PullCountMin, row->PullCountMax),
            std::tuple(c.cost, c.hasCurrency, c.fewest, c.most))
            << c.row;
    }
}

TEST_F(GrabBagModelTest, OddsSkipWhatIsMalformed)
{
    const Ptr<GrabBagData> row =
        Row(R"({"DropRate": "70:common;nothing;30:rare", "Rarity": "R3:x:SoftCurrency,Token_Red;nothing;R4:short"})");
    EXPECT_EQ(row->GetDropRateByLeague(1), (List<ToolTipItem>{{"70", "common"}, {"30", "rare"}}));
    EXPECT_EQ(row->GetDropRateByLeague(7).size(), 2u);
    ASSERT_EQ(row->Rarities().size(), 1u);
    EXPECT_EQ(Listed(row->Rarities()[0].RewardEntries), "SoftCurrency:1 Token_Red:1 ");
}

TEST_F(GrabBagModelTest, IsOnSaleWithinItsTimes)
{
    EXPECT_EQ(Row(R"({"End": "3/15/2023 9:05 PM"})")->EndTime, DateTime(2023, 3, 15, 21, 5));
    EXPECT_THROW(Row(R"({"End": "soon"})"), FormatError);

    const DateTime now = TFUtils::ServerTimeUtc();
    const struct {
        std::optional<DateTime> start, end;
        bool isExpired, isCurrent;
        int timeLeft;
    } cases[] = {
        {{}, {}, false, true, 0}, {now, now, false, true, 0}, {{}, now.AddSeconds(-1), true, false, 0},
        {now.AddSeconds(1), now.AddSeconds(90), true, false, 90}, {DateTime(), DateTime(), true, true, 0}, // "always"
    };
    for (const auto& c : cases) {
        const Ptr<GrabBagData> row = New<GrabBagData>();
        row->StartTime = c.start;
        row->EndTime = c.end;
        EXPECT_EQ(std::tuple(row->IsExpire(), row->IsCurrent(), GrabBag(row, false).TimeLeft()),
            std::tuple(c.isExpired, c.isCurrent, c.timeLeft));
    }
}

TEST_F(GrabBagModelTest, GroupsWhatThePoolsHold)
{
    const auto info =
        GrabBagInfo::OfUnclaimed(New<GrabBag>(Row(R"({"BagStock": 3, "BagPool_1": "Wages", "BagPool_2": "", "BagPool_3": "Small_Change",
        "BagPool_4": "nobody knows", "BagPool_5": "Tokens", "BagPool_6": "Training"})"),
            true));
    const List<GrabBagInfo::PoolGroup> groups = info->GeneratePool();
    List<Type> types;
    for (const GrabBagInfo::PoolGroup& group : groups)
        if (types.empty() || types.back() != group.type()) types.Add(group.type()); // each token is a group of its own
    EXPECT_EQ(types, (List<Type>{Type::PosterTP, Type::Token, Type::CurrencySoft}));
    List<int> coins;
    for (const GrabBagInfo::PoolItemData& item : groups.back().items) coins.Add(item.val);
    EXPECT_EQ(coins, (List<int>{200, 500, 500, 1500, 1500, 4000})); // one of each pool that has it

    EXPECT_EQ(info->GeneratePool(1).size(), 1u);
    EXPECT_EQ(info->GeneratePool(99).size(), groups.size());
    EXPECT_TRUE(info->GeneratePool(0).empty() && GrabBagInfo().GeneratePool().empty());
    EXPECT_EQ(std::tuple(info->availableCount(), info->Stock()), std::tuple(0, 3));
    info->SetStock(-2);
    EXPECT_EQ(info->unclaimedCount(), 0);
}

TEST_F(GrabBagModelTest, ManyBagsShowWhatIsAlikeOnce)
{
    using enum PosterUsageType;
    const Rewards rewards = {Reward("Poster_TP_1_Red", 1, TP), Reward("Poster_1011B", 1, TP, 60), Reward("SoftCurrency", 5),
        Reward("Poster_TP_1_Red", 2, TP), Reward("Poster_1012B", 1, TP, 40), Reward("Token_Red", 3), Reward("Poster_TP_1_Red", 1, TP)};
    EXPECT_EQ(Listed(GrabBagRewards::Compact(rewards)), "SoftCurrency:5 Token_Red:3 Poster_1012B:1 Poster_1011B:1 Poster_TP_1_Red:" +
                                                            std::to_string(4 * PointsOf("Poster_TP_1_Red")) + " ");
    EXPECT_EQ(rewards.back()->Amount, 1);

    Rewards belts;
    for (const char* rarity : {"Rare", "Epic", "Rare"}) {
        const auto belt = ::New<BeltItem_R39>(Value(ValueMap{{"Slots", ValueMap()}, {"Group", ValueList()}}));
        belt->Rarity = rarity;
        belts.Add(::New<RewardEntry>(::New<InventoryItem>(belt), 1));
    }
    belts = GrabBagRewards::Compact(belts);
    ASSERT_EQ(belts.size(), 2u);
    EXPECT_EQ(belts[0]->Amount, 2);
}

TEST_F(GrabBagModelTest, SummariesPutTheBestFirst)
{
    using enum PosterUsageType;
    const Rewards rewards = {Reward("Token_Red", 3), Reward("Poster_1011B", 1, TP), Reward("SoftCurrency", 5),
        Reward("Poster_1021B", 1, PosterUsageType::New), Reward("Poster_TP_1_Red", 2, TP), Reward("Poster_1032B", 1, PosterUsageType::New),
        Reward("GachaToken", 9), Reward("HardCurrency", 1), Reward("Poster_1021B", 2, TP), Reward("Poster_1011B", 1, TP),
        Reward("SoftCurrency", 2), Reward("Token_Red", 4)};
    const std::string shards = std::to_string(2 * PointsOf("Poster_1011B"));
    EXPECT_EQ(Listed(GrabBagRewards::SortSummaryRewarded(rewards)),
        "HardCurrency:1 SoftCurrency:7 Poster_1032B:1 Poster_1021B:1 Poster_1021B:" + shards + " Poster_1011B:" + shards +
            " Poster_TP_1_Red:2 GachaToken:9 Token_Red:7 ");

    // That of the gacha has another order.
    List<RewardItem> items = {{Reward("SoftCurrency", 1)}, {Reward("Poster_1011B", 2), true}, {Reward("nobody knows", 1)},
        {Reward("SoftCurrency", 7)}, {Reward("Token_Red", 1)}, {Reward("Poster_1021B", 1)}, {Reward("Poster_1032B", 1), true}, {}};
    Rewards sorted;
    for (const RewardItem& item : IListExtensions::GetSortedListRewardItems(items)) sorted.Add(item.MainRewardEntry);
    EXPECT_EQ(Listed(sorted), "Poster_1032B:1 Poster_1021B:1 Poster_1011B:2 Token_Red:1 SoftCurrency:7 SoftCurrency:1 ");
}

TEST_F(GrabBagModelTest, ListsAreCutIntoRows)
{
    EXPECT_EQ(IListExtensions::SplitList<int>({1, 2, 3, 4}, 3), (List<List<int>>{{1, 2, 3}, {4}}));
    EXPECT_TRUE(IListExtensions::SplitList<int>({1, 2}, 0).empty());

    const std::pair<List<std::string>, List<int>> cases[] = {
        {{"Single3", "Single3", "Single3", "Single3", "Single3"}, {3, 2}},
        {{"Single2", "2", "Single3"}, {2, 0}},
        {{"Banner", "nonsense", "Combo", "Combo"}, {0, 0, 0, 0}},
    };
    for (const auto& [kinds, sharing] : cases) {
        List<Ptr<ActiveOfferInfo>> offers;
        for (const std::string& kind : kinds)
            offers.Add(New<ActiveOfferInfo>(GrabBagInfo::OfAvailable(New<GrabBag>(Row(R"({"CombinationType": ")" + kind + "\"}"), false))));
        List<int> found;
        for (const Ptr<StoreRowData>& row : StoreRowData::Combine(offers)) found.Add(row->offersInfoForFakeCombo.Count());
        EXPECT_EQ(found, sharing) << kinds[0];
    }
}
