#include "analytics/LKAnalyticsTransaction.h"
#include "analytics/PaymentFunnel.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "battle/BattleRecord.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "items/CurrencyManager.h"
#include "sdk/AnalyticsPackage.h"
#include "tests/app/HomeFixture.h"

static std::string Describe(const GTI& gti)
{
    return gti.transactionSubtype + " " + gti.transactionType + " " + gti.referenceType + "/" + gti.referenceSubtype;
}

TEST(Gti, SaysWhatAChangeMeans)
{
    const struct {
        const char *type, *description, *begun, *reported;
    } cases[] = {
        {"progression", "Superstar Evolve", "character_evolve spend roster/character", "superstar_evolve spend roster/character"},
        {"progression", "strap_earn", "strap_earn spend roster/equipment", "strap_earn spend roster/equipment"},
        {"progression", "Action_Slot_Unlock", "perk_slot_unlock spend roster/perk", "perk_slot_unlock spend roster/perk"},
        {"gacha", "Daily", "daily_open spend loot/daily", "daily_open spend loot/daily"},
        {"gacha", "Limited Time", "limited_time_open spend loot/limited_time", "limited_time_open spend loot/limited_time"},
        {"gacha", "Quest", " spend loot/", " spend loot/"},
        {"battle", "PvE", "battle_end_reward earn battle/the_road", "battle_end_reward earn battle/the_road"},
        {"battle", "premium_ticketed", "premium_ticketed earn battle/limited_time_tour", "premium_ticketed earn battle/limited_time_tour"},
        {"use", "Health", "consume_use consume battle/", "consume_use consume battle/"},
        {"use", "PvE", "consume_use consume battle/the_road", "pve_use consume battle/the_road"},
        {"recycle", "Spend", "recycle spend /", "recycle earn profile/miscellaneous"},
        {"rewards", "daily_mission", " earn profile/rewards", "daily_mission earn profile/daily"},
        {"iap", "Free Ticket", "  /", "free_ticket iap store/main"},
        {"offer_pop_up", "UponLogin", "  /", "upon_login iap store/main"},
        {"duplicate_poster", "Reactivation Grab Bag", "  /", "reactivation_grab_bag earn profile/duplicate_poster"},
        {"duplicate_poster", "event reward", "  /", "event reward earn profile/duplicate_poster"},
        {"duplicate_poster", "!!OFFERS_SECTION_MAR2020_SOB", "  /", "!!OFFERS_SECTION_MAR2020_SOB earn profile/duplicate_poster"},
        {"web_currency_spend", "earn_item", "  /", "earn_item earn web/id-1"},
        {"web_flash_market_buy_item_canceled", "not_enough_ruby_coins", "  /", "not_enough_ruby_coins spend web/flash_market"},
        {"progression", "superstar evolve", " spend roster/", " spend roster/"},
        {"nobody's", "", "  /", "  /"},
    };
    for (const auto& c : cases) {
        GTI gti(c.type, c.description, "id-1");
        EXPECT_EQ(Describe(gti), c.begun) << c.type << " " << c.description;
        gti.Reclassify(c.type, c.description, "id-1");
        EXPECT_EQ(Describe(gti), c.reported) << c.type << " " << c.description;
        EXPECT_EQ(gti.transactionId, "id-1");
    }
}

TEST(Gti, TheServerSaysItBetter)
{
    TestRun run;
    const Value record = Json::Parse(R"({"type": "progression", "desc": "Superstar Evolve", "id": "s-1", "time": 1000, "extra": {
        "context": "SS_1", "gti": [{"transaction_subtype": "shard_conversion", "transaction_type": "earn"}, 5, {"reference_type": "b"}]}})");
    const Ptr<LKAnalyticsTransaction> why = LKAnalyticsTransaction::FromServer(record);
    EXPECT_EQ(why->mTransactionID, "s-1");
    EXPECT_EQ(why->mTransactionStartTime, 1000u);
    EXPECT_EQ(why->gti->transactionId.size(), 36u) << "the derived one keeps its own";
    EXPECT_EQ(why->extra_info, Value(ValueMap{{"context", "SS_1"}}));
    EXPECT_TRUE(record["extra"].Contains("gti")) << "the reply belongs to others";
    ASSERT_EQ(why->extraGTI.Count(), 2);
    EXPECT_EQ(why->ForShardConversion()->gti->transactionType, "earn");

    record.Set("gti", ValueMap{{"reference_type", "store"}});
    EXPECT_EQ(Describe(*LKAnalyticsTransaction::FromServer(record)->gti), "  store/");
    record.Set("ignore", true);
    EXPECT_TRUE(LKAnalyticsTransaction::FromServer(record)->ignoreGameTransactions);
    EXPECT_FALSE(LKAnalyticsTransaction::FromServer({})->ignoreGameTransactions);
}

namespace {
struct ReportsOfHome : HomeSuite {
    ReportsOfHome()
    {
        AnalyticsPackage::onEvent += [this](const std::string& name, const Value& fields) { told.Add({name, fields}); };
    }
    ~ReportsOfHome() override { AnalyticsPackage::onEvent.Clear(); }
    void SetUp() override
    {
        HomeSuite::SetUp();
        game.comparesPurse = false; // transactions are made up
        told.clear();
    }

    struct Event {
        std::string name;
        Value fields;
    };
    List<Value> Of(std::string_view name) const
    {
        List<Value> found;
        for (const Event& event : told)
            if (event.name == name) found.Add(event.fields);
        return found;
    }
    List<Event> told;
};
}

TEST_F(ReportsOfHome, EachMovementIsToldTwice)
{
    const auto why = LKAnalyticsTransaction::Make("battle", "PvP", ValueMap{{"quantity", 7}, {"context", "Cup"}, {"battle_id", "b-1"}});
    LKAnalyticsManager::TrackGameTransaction("VictoryGachaToken", "Name", 2.9, 12, why, ValueMap{{"context", "lost"}, {"more", true}}, 0.5);
    ASSERT_EQ(told.Count(), 2);
    const Value& event = told[0].fields;
    EXPECT_EQ(event["item_id"].Text(), "VictoryBagMediumR21Token");
    EXPECT_EQ(event["quantity"].Double(), 2.9) << "what the report says itself holds";
    EXPECT_EQ(event["context"].Text(), "Cup");
    EXPECT_TRUE(event["more"].Bool());
    EXPECT_EQ(event["item_ev"].Double(), 0.5);
    EXPECT_EQ(BattleRecord::Current().rewards["VictoryBagMediumR21Token"][0].Text(), "Name");

    const Value& twin = told[1].fields;
    EXPECT_EQ(told[1].name, "sys.gti");
    EXPECT_EQ(twin["item_quantity"].Int32(), 2);
    EXPECT_EQ(twin["reference_event_id"].Text(), "Cup");
    EXPECT_EQ(twin["reference_play_id"].Text(), "b-1");
    EXPECT_EQ(twin["reference_memo"].Text(), "battle / PvP");
    EXPECT_EQ(twin["transaction_id"].Text(), why->mTransactionID);
}

TEST_F(ReportsOfHome, WhatTheServerChangesIsToldOnce)
{
    const int64_t money = PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency");
    CurrencyManager::ConvertCurrency("HC_to_FightCardTicket", nullptr);
    game.Seconds(1);
    const List<Value> events = Of("sys.game_transaction");
    ASSERT_EQ(events.Count(), 2);
    for (const Value& event : events) {
        EXPECT_EQ(event["trans_type"].Text(), "buy");
        EXPECT_EQ(event["context"].Text(), "HC_to_FightCardTicket");
        EXPECT_EQ(event["transaction_id"], events[0]["transaction_id"]);
        if (event["item_id"].Text() == "HardCurrency") EXPECT_EQ(event["item_balance"].Double(), money + event["quantity"].Double());
    }
}

TEST_F(ReportsOfHome, SomeAreNobodysBusiness)
{
    LKResourceData& owned = PlayerInfoScript::Resources();
    owned.AddCurrencyToInventoryLocal("SoftCurrency", 5, LKAnalyticsTransaction::IGNORE());
    LKAnalyticsManager::TrackGameTransaction("DailyGachaToken", "", 1, 1, nullptr);
    EXPECT_TRUE(Of("sys.game_transaction").empty());
    LKAnalyticsManager::TrackGameTransaction("SoftCurrency", "", 1, 1, nullptr);
    ASSERT_EQ(Of("sys.game_transaction").Count(), 1);
    EXPECT_NEAR(Of("sys.game_transaction")[0]["time"].Double(), TFUtils::EpochTimeUint(), 2);
}

TEST_F(ReportsOfHome, BattlesOfCardsAndPopupsHaveTheirWords)
{
    GameStateData& state = PlayerInfoScript::State();
    state.IsFightCard = true;
    LKAnalyticsManager::TrackGameTransaction("SoftCurrency", "", 1, 1, LKAnalyticsTransaction::Make("battle", "PvE"));
    state.IsFightCard = false;
    state.TrackScreenTriggerPoint.Set("Offer_1", "home");
    state.TriggerPointId = "UponLogin";
    LKAnalyticsManager::TrackGameTransaction(
        "SoftCurrency", "", 1, 1, LKAnalyticsTransaction::Make("offer_pop_up", "manual", ValueMap{{"context", "Offer_1"}}));
    state.TrackScreenTriggerPoint.clear();
    const List<Value> events = Of("sys.game_transaction"), twins = Of("sys.gti");
    ASSERT_EQ(events.Count(), 2);
    EXPECT_EQ(events[0]["trans_desc"].Text(), "fight_card");
    EXPECT_EQ(events[0]["context"].Text(), "fight_card_node_completed");
    EXPECT_EQ(events[1]["reference_id"].Text(), "home");
    EXPECT_EQ(twins[1]["transaction_subtype"].Text(), "upon_login");
    EXPECT_EQ(twins[1]["transaction_promo_id"].Text(), "Offer_1");
}

TEST_F(ReportsOfHome, AVisitToTheStoreIsToldStepByStep)
{
    using Step = PaymentFunnel::Step;
    PaymentFunnel::SetStep(Step::EnterStore); // no visit, no report
    PaymentFunnel::SetCategory(PaymentFunnel::Category::TopBarCashCoinTap);
    PaymentFunnel::SetCategory(PaymentFunnel::Category::NECPopup); // the first start counts
    PaymentFunnel::SetStepStoreLoaded("A;B");
    PaymentFunnel::SetStepStoreLoaded("C");
    PaymentFunnel::ignoreStep = Step::CloseNECPopup;
    PaymentFunnel::SetStep(Step::CloseNECPopup);
    PaymentFunnel::SetStep(Step::PurchaseSuccess);
    PaymentFunnel::SetStep(Step::ExitStore);
    std::string steps;
    for (const Value& event : Of("payment_funnel"))
        steps += event["step_order"].To<std::string>() + event["step_name"].Text() + ":" + event["offer_id"].Text() + " ";
    EXPECT_EQ(steps, "1home_screen:null 2offers_loaded:A;B 3purchase_success:null ");
    EXPECT_EQ(Of("payment_funnel")[0]["funnel_category"].Text(), "top_bar_cash_coin_tap");
}
