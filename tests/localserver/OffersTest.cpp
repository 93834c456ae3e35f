#include "engine/core/Json.h"
#include "engine/core/MessagePack.h"
#include "localserver/Answers.h"
#include "localserver/Call.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"
#include "tests/support/TestRun.h"

// The last message of the answer; none when there is nothing to tell.
static Value Ask(const SampleContent& content, Value& player, const char* path, const std::string& body)
{
    Request request;
    request.body = body;
    Call call(request, player, content);
    FindAnswer("POST", path)->Run(call);
    return call.messages.empty() ? Value() : call.messages.back();
}

// What was bought last week is in stock again.
TEST(Offers, AreRestockedForEachRun)
{
    const SampleContent content;
    Value player = content.NewPlayer();
    const auto isSold = [&] { return Ask(content, player, "offers/purchase", R"({"offer_id": "Offer_Monday"})")[1].To<int>() >= 0; };
    constexpr int64_t kMonday = 1798416000; // 28 December 2026
    for (int week = 0; week < 2; ++week) {
        const int64_t monday = kMonday + week * 7 * kSecondsPerDay;
        SetClock((monday + 3600) * 1000);
        EXPECT_TRUE(isSold());
        EXPECT_TRUE(isSold());
        EXPECT_FALSE(isSold());
        SetClock((monday + kSecondsPerDay) * 1000);
        EXPECT_FALSE(isSold()) << "it is Tuesday";
    }
    SetClock(0);
}

TEST(Offers, ACheapPaymentBringsNoDearOne)
{
    const SampleContent content;
    Value player = content.NewPlayer();
    int payments = 0;
    const auto pay = [&](const std::string& offer) {
        const std::string transaction = "t" + std::to_string(++payments);
        const ValueMap payment{
            {"package_id", "Cash_Pocket"}, {"offer_id", offer}, {"transaction_id", transaction}, {"receipt", "test-" + transaction}};
        return Ask(content, player, "ic_billing/credit_purchase", Json::Write(payment))[1].To<int>() >= 0;
    };
    EXPECT_FALSE(pay("Offer_Suitcase"));
    EXPECT_EQ(AmountIn(player["vip"], "spent_cents"), 0);
    EXPECT_TRUE(pay("Offer_Pocket"));
    EXPECT_TRUE(pay(""));
}

// Also after a new start, which asks for all of them.
TEST(Offers, AreLeftAloneForAWhileOnceTheyWereSeen)
{
    const SampleContent content;
    Value player = content.NewPlayer();
    const auto ask = [&](const char* path, const char* body) { return Ask(content, player, path, body); };
    ask("offers/offer_sbl_seen", R"({"offer_id": "sbl_Offer_Winter", "end_time": 720})");
    ask("offers/offer_sbl_seen", R"({"offer_id": "nothing", "end_time": 720})");
    const Value seen = ask("offers/get_offer_sbl", "{}")[2]["offer_sbl"];
    ASSERT_EQ(seen.Count(), 1);
    EXPECT_EQ(seen[0]["id"].Text(), "sbl_Offer_Winter");
    EXPECT_GT(AmountIn(seen[0], "expire"), NowSeconds());
}

// Small tiles show pictures and amounts that stand in a table of their own.
TEST(Offers, ShowTheAmountsThatTheyBring)
{
    const SampleContent content;
    int shown = 0;
    for (const Value& offer : content.Table("Offers").List()) {
        const Value display = offer.Contains("OfferDisplayID") ? content.Row("OfferDisplay", offer["OfferDisplayID"].Text()) : Value();
        if (!display || !display.Contains("LayoutType") || display["LayoutType"] != Value("BGAndItemsCentered")) continue;
        ValueList brought;
        for (const char* column : {"Bonus1", "Bonus2", "Bonus3"})
            if (offer.Contains(column)) brought.push_back("x" + std::to_string(Portion(offer[column].Text()).amount));
        if (offer.Contains("HardCurrencyPackageID"))
            brought.push_back(
                "x" + std::to_string(AmountIn(content.Row("StoreData", offer["HardCurrencyPackageID"].Text()), "CurrencyCountTo")));
        EXPECT_EQ(Json::Write(display["OfferItemTexts"]), Json::Write(brought)) << offer["OffersID"].Text();
        ++shown;
    }
    EXPECT_GT(shown, 0);
}

// Short events stand for a long one before them.
TEST(Reports, AFewBytesDoNotBecomeMoreThanTheMachineHolds)
{
    const SampleContent content;
    Value player = content.NewPlayer();
    const auto report = [&](int shortOnes) {
        ValueMap fields;
        for (int i = 0; i < 1000; ++i) fields.Set("field" + std::to_string(i), i);
        ValueList events;
        events.push_back(ValueList{0, 0, 0, "long", 0, fields});
        for (int i = 0; i < shortOnes; ++i) events.push_back(ValueList{0, 0, 0, nullptr, 0, ValueMap()});
        Request request;
        request.body = MessagePack::Write(ValueList{0, 0, 0, 0, events});
        Call call(request, player, content);
        FindAnswer("POST", "services/event/x")->Run(call);
        return call.reported.size();
    };
    EXPECT_EQ(report(20), 21u);
    EXPECT_EQ(report(50000), 0u);
}

// The game's list may be older than what another device has done.
TEST(BeltSales, WhatIsInUseStays)
{
    const SampleContent content;
    Value player = content.NewPlayer();
    const auto ask = [&](const char* path, const char* body) { Ask(content, player, path, body); };
    ask("lk_belt_rune/equip_rune", R"({"rune_id": "rune-1", "belt_id": "belt-1"})");
    const int belts = player["belts"]["belts"].Count(), runes = player["belts"]["runes"].Count();
    ask("lk_belt_rune/dust_rune", R"({"rune_ids": "[\"rune-1\", \"rune-2\"]"})");
    ask("lk_belt_rune/dust_belt", R"({"belt_ids": "[\"belt-1\", \"belt-2\"]"})");
    EXPECT_EQ(player["belts"]["runes"].Count(), runes - 1);
    EXPECT_EQ(player["belts"]["belts"].Count(), belts - 1);
}

TEST(Outfits, WaitForTheirSuperstar)
{
    const SampleContent content;
    Value player = content.NewPlayer();
    player["skins"].List().push_back("Suit_105");
    player["posters"].Set("Poster_1053B", 1);
    Ask(content, player, "lk_superstars/superstar/recruit", R"({"poster_id": "Poster_1053B"})");
    const Value newcomer = player["superstars"].List().back();
    EXPECT_EQ(newcomer["ID"].Text(), "SS_MondayMorgan_3Star_Bronze");
    EXPECT_EQ(newcomer["SkinsOwned"], Value(ValueList{"Suit_105"}));
}
