#include "core/TFUtils.h"
#include "data/tables/FightCardsProtobuf.pb.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "pvp/cards/FightCardData.h"
#include "pvp/cards/FightCardMapData.h"
#include "pvp/cards/FightCardRewardsData.h"
#include "superstars/Enums.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

TEST(FightCardTables, TheSampleCardsFindTheirSlotsAndRewards)
{
    TestRun run;
    LoadSampleTables();
    const Ptr<FightCardData> gala = FightCardDataManager::Instance().GetData("Card_Gala");
    ASSERT_TRUE(gala);
    EXPECT_EQ(gala->FightCardType, FightCardData::CardType::Premium);
    EXPECT_EQ(gala->PrimaryColor_1(), Color::FromBytes(40, 110, 200));
    EXPECT_EQ(gala->BattleHubIcon, "") << "no folder without a picture";

    for (const Ptr<FightCardData>& card : FightCardDataManager::Instance().GetDatabase()) {
        const List<Ptr<FightCardRewardsData>> tiers = FightCardRewardsDataManager::Instance().GetRewardsForID(card->RewardID);
        ASSERT_GE(tiers.Count(), 2) << card->ID;
        for (int i = 0; i < tiers.Count(); ++i) {
            EXPECT_EQ(tiers[size_t(i)]->MinTalent, i == 0 ? 0 : tiers[size_t(i - 1)]->MaxTalent + 1) << card->ID;
            EXPECT_EQ(tiers[size_t(i)]->Items.Count(), card->OpponentNum) << card->ID;
            for (const FightCardRewardsData::RewardItem& item : tiers[size_t(i)]->Items)
                EXPECT_TRUE(item.reward()->ItemRewarded) << item.stringID;
        }
    }
}

TEST(FightCardTables, MapsHaveTwelveOpponents)
{
    TestRun run;
    const TableRows rows(
        "FightCardMapDataManager", R"([{"MapTemplateID": "M", "BGTheme": "Marlow", "Opponent_1": "A", "Opponent_12": "L"}])");
    const Ptr<FightCardMapData> map = FightCardMapDataManager::Instance().GetData("M");
    ASSERT_TRUE(map);
    EXPECT_EQ(map->BGTheme + map->Opponents[0] + map->Opponents[11], "MarlowAL");
}

TEST(FightCardTables, ACardRunsBetweenDatesOrOnAWeekday)
{
    TestRun run;
    TFUtils::UpdateServerTime(DateTime(2024, 3, 6, 23, 0, 0, Zone::Utc)); // a Wednesday
    struct Case {
        const char *start, *end;
        bool isDaily;
        WeekDay day;
        int hoursLeft;
    };
    const Case cases[] = {
        {"2024-03-01 08:00:00", "2024-03-07 08:00:00", false, WeekDay::Sunday, 9},
        {"", "2024-03-07T08:00:00+02:00", false, WeekDay::Sunday, 7},
        {"", "2024-03-01 08:00:00", false, WeekDay::Sunday, 0},
        {"Monday,Wednesday", "2024-03-07 08:00:00", true, WeekDay::Monday, 9},
        {"Monday", "Wednesday,10:00", true, WeekDay::Wednesday, 1},
        {"monday", "", true, WeekDay::Sunday, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::string(c.start) + " to " + c.end);
        FightCardsDataRaw raw;
        raw.set_starttime(c.start);
        raw.set_endtime(c.end);
        const auto card = New<FightCardData>();
        card->Populate(raw);
        EXPECT_EQ(card->Daily, c.isDaily);
        EXPECT_EQ(card->DayActive, c.day);
        EXPECT_NEAR(double(FightCardDataManager::TimeUntilFightCardEnd(card)), c.hoursLeft * 3600, 5);
    }

    const Value record = ValueMap{{"StartTime", "monday"}, {"BattleHubIcon", "Bell"}};
    FightCardData fromJson;
    fromJson.Populate(Record(record));
    EXPECT_EQ(fromJson.DayActive, WeekDay::Monday);
    EXPECT_EQ(fromJson.BotMoveMod, 0.33f);
    EXPECT_EQ(fromJson.BattleHubIcon, "UI/FightCards/Bell");
}

TEST(FightCardTables, ACardHasAGenderWhenAllItsSlotsAgree)
{
    TestRun run;
    const TableRows slots("FightCardSlotTemplateDataManager",
        R"([{"SlotID": "men", "Slots": 2}, {"SlotID": "women", "GenderReq": [1, 1]}, {"SlotID": "mixed", "GenderReq": [1, 2]}])");
    for (const auto& [first, second, gender] : {std::tuple("men", "", GenderType::Male), {"unknown", "women", GenderType::Female},
             {"men", "women", GenderType::Universal}, {"mixed", "", GenderType::Universal}, {"", "", GenderType::Universal}}) {
        FightCardData card;
        card.SlotID_1 = first;
        card.SlotID_2 = second;
        EXPECT_EQ(card.GetFightCardGenderType(), gender) << first << " " << second;
    }
}

TEST(FightCardTables, RewardsEndAtAGapAndABadTierCostsOnlyItself)
{
    TestRun run;
    LoadSampleTables();
    run.ExpectError("FightCardRewardsDataManager");
    const TableRows rows("FightCardRewardsDataManager", R"([{"RewardTierID": "twice", "Tier": 1},
        {"RewardTierID": "bad", "RewardTable_1": "SoftCurrency:lots"},
        {"RewardTierID": "twice", "Tier": 2, "RewardTable_1": "SoftCurrency:7", "RewardTable_2": "Token_Red", "RewardTable_4": "VSC"}])");
    FightCardRewardsDataManager& table = FightCardRewardsDataManager::Instance();
    EXPECT_TRUE(table.GetRewardsForID("bad").empty());
    ASSERT_EQ(table.GetRewardsForID("twice").Count(), 2); // better line-ups win more
    const Ptr<FightCardRewardsData> tier = table.GetRewardsForID("twice")[1];
    EXPECT_EQ(tier->Tier, 2);
    ASSERT_EQ(tier->Items.Count(), 2);
    EXPECT_EQ(tier->Items[0].reward()->Amount, 7);
    EXPECT_EQ(tier->Items[1].reward()->Amount, 1);

    for (const auto& [text, isKnown, expected] : {std::tuple("SoftCurrency:7", true, 7), {"SoftCurrency", true, 0}, {"", false, 0}}) {
        Ptr<CurrencyData> currency;
        int amount = -1;
        FightCardRewardsData::GetCurrencyData(text, currency, amount);
        EXPECT_EQ(std::pair(bool(currency), amount), std::pair(isKnown, expected)) << text;
    }
}
