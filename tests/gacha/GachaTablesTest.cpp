#include "app/profile/PlayerLeagueManager.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "data/tables/GachaPoolsV2Protobuf.pb.h"
#include "data/tables/GachaWeightsProtobuf.pb.h"
#include "engine/core/Text.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GachaFeaturedItem.h"
#include "gacha/GachaPoolDataManager.h"
#include "gacha/GachaRewardPoster.h"
#include "gacha/GachaWeightDataManager.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "superstars/SuperstarFixture.h"
#include "tests/support/Game.h"

#include <google/protobuf/text_format.h>

namespace {

template <class Message>
std::string FileOf(const std::string& text)
{
    Message message;
    EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(text, &message));
    return message.SerializeAsString();
}

std::string IdsOf(const List<Ptr<RewardEntry>>& rewards)
{
    List<std::string> ids;
    for (const Ptr<RewardEntry>& reward : rewards) ids.Add(reward->itemID);
    return JoinTexts(ids, " ");
}

class GachaTables : public Superstars {
protected:
    // A game that an earlier test started has parsed the weights; these tests begin with them unparsed, and leave them so.
    GachaTables()
    {
        Weights().Unload();
        LoadSampleTables();
    }
    ~GachaTables() override { Weights().Unload(); }

    static GachaWeightDataManager& Weights() { return GachaWeightDataManager::Instance(); }
    static GachaEventDataManager& Events() { return GachaEventDataManager::Instance(); }
    void ParseWeights()
    {
        GachaWeightDataManager::ParseData();
        ASSERT_TRUE(Until([] { return Weights().IsParsedData(); }));
    }
    // Those that are yet to begin have a "?".
    static std::string CurrentEvents()
    {
        List<std::string> ids;
        for (const Ptr<GachaEventStatus>& status : Events().GetCurrentEvents()) ids.Add(status->Event->ID + (status->Active ? "" : "?"));
        return JoinTexts(ids, " ");
    }
};

} // namespace

TEST_F(GachaTables, ItemsNameTheirTablesAndLeagues)
{
    TableRows pools("GachaPoolDataManager", FileOf<GachaPoolsV2Proto>(R"(items {id: "Pool"
        drops {Poster: "Poster_1013B" DisplayTier: "RARITY7" StickerImage: "tag_gold" priority: 5} drops {}
        drops {Skin: "Pyjamas_101" DisplayTier: "rarity2" StickerImage: "Tag_Gold"}})"));
    TableRows weights("GachaWeightDataManager", FileOf<GachaWeightsProto>(R"(
        items {ItemID: "SoftCurrency" itemlist: ["G1", "G2", "G1_Priority"]}
        items {ItemID: "HardCurrency" itemlist: "G2" Segment {minLeague: 1 maxLeague: 5 itemlist: "G1"}}
        items {ItemID: "Pool" Segment {minLeague: 5 maxLeague: 9 itemlist: "G1"}}
        items {ItemID: "Nothing" itemlist: "G1"})"));
    EXPECT_FALSE(Weights().GetData("G1"));
    ParseWeights();

    const Ptr<GachaWeightTable> table = Weights().GetData("G1");
    EXPECT_EQ(table->WeightEntries()[0]->Weight, 3);
    EXPECT_EQ(table->WeightEntries()[0]->Priority, 1);
    EXPECT_EQ(IdsOf(table->TopRewards()), "SoftCurrency");
    EXPECT_EQ(IdsOf(Weights().GetData("G2")->WeightEntries()), "SoftCurrency") << "segments take the place of the item's own list";
    const std::pair<int, const char*> leagues[] = {
        {0, "SoftCurrency"}, {1, "HardCurrency"}, {5, "HardCurrency Pyjamas_101 Pyjamas_101 Poster_1013B"}, {10, ""}};
    for (const auto& [league, rewards] : leagues) {
        EXPECT_EQ(IdsOf(table->AllPossibleRewards(league)), rewards);
        EXPECT_EQ(table->hasSegment(league), league < 10);
    }

    const List<Ptr<RewardEntry>> drops = GachaPoolDataManager::Instance().GetData("Pool")->WeightEntries();
    EXPECT_EQ(drops[0]->Weight, 3) << "the empty drop keeps its place";
    EXPECT_EQ(drops[0]->rewardPoster->displayTier, GachaRewardPoster::DisplayTier::RARITY7);
    EXPECT_EQ(drops[0]->rewardPoster->tagName, GachaRewardPoster::TagName::Gold);
    EXPECT_EQ(drops[1]->rewardPoster->displayTier, GachaRewardPoster::DisplayTier::RARITY1);
    EXPECT_EQ(drops[1]->rewardPoster->tagName, GachaRewardPoster::TagName::None);
}

TEST_F(GachaTables, TopRewardsWithoutPrioritiesIncludeTies)
{
    GachaWeightTable table;
    table.AddEntry({.itemID = "VSC", .weight = 3});
    table.AddEntry({.itemID = "SoftCurrency", .weight = 2});
    table.AddEntry({.itemID = "HardCurrency", .weight = 2});
    table.AddEntry({.itemID = "HealthPack", .weight = 1});
    EXPECT_EQ(IdsOf(table.GetTopRewards(2)), "HealthPack SoftCurrency HardCurrency");
}

TEST_F(GachaTables, WeightsThatWereUnloadedWhileTheyWereParsedStayAway)
{
    GachaWeightDataManager::ParseData();
    Weights().Unload();
    Frames(3);
    EXPECT_EQ(Weights().GetDataCount(), 0);
    EXPECT_FALSE(Weights().IsParsedData());
}

TEST_F(GachaTables, ListedAreTheEventsThatAreOpenOrNearAndHaveRewards)
{
    TFUtils::UpdateServerTime(DateTime(2024, 3, 6, 12, 0, 0, Zone::Utc));
    ExpectError("A row of GachaEventDataManager");
    TableRows rows("GachaEventDataManager", R"([
        {"ID": "Always", "WeightsTable": "Loot_Village"},
        {"ID": "BadDate", "WeightsTable": "Loot_Village", "Start": "soon"},
        {"ID": "Empty", "WeightsTable": "Gone"},
        {"ID": "Begins", "WeightsTable": "Loot_Village", "Start": "2024-03-06 12:00:00", "End": "2040-03-06 12:00:00"},
        {"ID": "Over", "WeightsTable": "Loot_Village", "Start": "2024-03-01 12:00:00", "End": "2024-03-06 11:59:00"},
        {"ID": "Near", "WeightsTable": "Loot_Village", "Start": "2024-03-06 13:59:00", "End": "2024-03-07 12:00:00"},
        {"ID": "Always", "WeightsTable": "Loot_Village", "Start": "2024-03-06 13:59:00", "End": "2024-03-07 12:00:00"},
        {"ID": "Far", "WeightsTable": "Loot_Village", "Start": "2024-03-06 14:01:00", "End": "2024-03-07 12:00:00"}])");
    const int previewHours = std::exchange(MiscParams::Instance().SpecialQuestPreviewHours, 2);
    EXPECT_EQ(CurrentEvents(), "");
    EXPECT_EQ(Events().GetCurrentEventsForCSS().Count(), 4) << "it does not ask for rewards";

    ParseWeights();
    TFUtils::UpdateServerTime(DateTime(2024, 3, 6, 12, 0, 0, Zone::Utc));
    EXPECT_EQ(CurrentEvents(), "Always Begins Near?") << "the list from before is gone";
    const List<Ptr<GachaEventStatus>> current = Events().GetCurrentEvents();
    EXPECT_EQ(Events().GetEventGachaTimeLeft(current[0]), 0);
    EXPECT_EQ(Events().GetEventGachaTimeLeft(current[1]), 5844 * 86400) << "its end lies behind 2038";
    EXPECT_EQ(Events().GetEventGachaTimeLeft(current[2]), 119 * 60);
    EXPECT_FALSE(Events().IsEventActive(current[2]->Event));

    MiscParams::Instance().SpecialQuestPreviewHours = 0;
    EXPECT_EQ(CurrentEvents(), "Always Begins Near?");
    Events().ForceRefreshEvents();
    EXPECT_EQ(CurrentEvents(), "Always Begins");
    MiscParams::Instance().SpecialQuestPreviewHours = previewHours;
}

TEST_F(GachaTables, AnEventKnowsItsPricesAndTexts)
{
    TableRows currencies("CurrencyDataManager", "CurrencyID,AlternateCurrency,AlternateCurrencyCost\nCash,,0\nTicket,Cash,30\n");
    TableRows rows("GachaEventDataManager", R"([{"ID": "e", "Currency": "Ticket", "Cost": 1, "GachaPullOption_2": 10,
        "GachaPullOption_2_Discount": 0.1, "HideTimer": "TRUE", "GachaArt": "Tent", "GuaranteedRewards": ["", "1:!!RARE:FF0000"],
        "DropRate": "D:1", "DropRateSegment": [{"minLeague": 1, "maxLeague": 3, "DropRate": "A:1"}, {"minLeague": 4, "maxLeague": 6, "DropRate": "B:2%;C"}],
        "FeaturedItem_IDs": " Poster_1013B ,FOO:2,TRAINER_SKILL:abc,ERA,GEM:Red ;; "}, {"ID": "GACHAEVENT_PREMIUM_TUTORIAL"}])");
    GachaEventData& event = *Events().GetData("e");
    EXPECT_EQ(event.GetCost(10, 0.1f), 270);
    EXPECT_EQ(event.GetCost(0, 0), -1);
    const struct {
        int cash, tickets;
        bool isEnough;
    } purses[] = {{269, 0, false}, {270, 0, true}, {0, 1, true}};
    for (const auto& purse : purses) {
        Resources().SetCurrencyInventory({{"Cash", purse.cash}, {"Ticket", purse.tickets}});
        EXPECT_EQ(event.IsEnoughCurrencyToPull(), purse.isEnough) << purse.cash;
    }

    EXPECT_TRUE(event.HideTimer);
    EXPECT_EQ(event.GachaArt, "UI/Gacha/Tent");
    EXPECT_EQ(event.EventBackgroundTexture, "");
    EXPECT_EQ(event.GetDropRateByLeague(5), (List<ToolTipItem>{{"B", "2%"}}));
    EXPECT_EQ(event.GetDropRateByLeague(7), (List<ToolTipItem>{{"D", "1"}}));
    EXPECT_TRUE(event.isGuaranteedGachaEvent());
    for (int index : {-1, 0, 2}) EXPECT_EQ(event.GetGuaranteedRewards_R54(index), "");

    EXPECT_FALSE(event.GetFeaturedItem(1));
    const Ptr<GachaFeaturedItem> featured = event.GetFeaturedItem(0);
    EXPECT_EQ(featured->item->GetItemID(), "Poster_1013B");
    EXPECT_EQ(featured->feature_list[0].move_index, 2);
    EXPECT_EQ(featured->feature_list[1].trainer_talent, 0);
    EXPECT_EQ(featured->feature_list[2].trainer_talent, 300);
    EXPECT_EQ(featured->feature_list[3].stats_type, GemType::Red);

    for (int level : {4, 6})
        for (const Ptr<GachaEventData>& row : Events().GetDatabase()) row->SetLeagueLevel(level);
    EXPECT_EQ(event.leagueLevel(), 4);
    EXPECT_EQ(Events().GetData(1)->leagueLevel(), 1);
}

TEST(GachaOnTheHome, TheWeightsAreParsedAndGachasOfOtherLeaguesLeftOut)
{
    Game game("front end");
    ASSERT_TRUE(game.Until([] { return GachaWeightDataManager::Instance().IsParsedData(); }));
    GachaEventDataManager& events = GachaEventDataManager::Instance();
    events.GetCurrentEvents(); // before the server has told the league
    ASSERT_TRUE(game.Until([] { return PlayerInfoScript::League().CurrentLeagueLevel() == 3; }));
    const Ptr<GachaEventData> fame = events.GetData("Gacha_Fame"); // two pools of posters
    EXPECT_EQ(fame->GetPossibleRewards(fame->leagueLevel()).Count(), 29) << "whom a subscription lends cannot be drawn";
    List<std::string> ids;
    for (const Ptr<GachaEventStatus>& event : events.GetCurrentEvents())
        if (event->Event->Priority == 3) ids.Add(event->Event->ID);
    EXPECT_EQ(JoinTexts(ids, " "), "GACHAEVENT_PREMIUM_TUTORIAL Gacha_Town") << "raffles are for leagues, or for beginners";
}
