/*
 * Checks the monthly calendar, from the arithmetic of days and bonuses up to a claim made on the
 * screen. The first test sets the device clock and small tables and reads the states computed from
 * them. The others play against a local server whose calendar record is set beforehand and whose
 * answers are cut, refused or replaced. They watch the client's money, and where a claim is
 * repeated they also compare it with the server's record, so that a prize is neither lost nor paid
 * twice.
 */
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "engine/system/Clock.h"
#include "events/calendar/MonthlyCalendarInfo.h"
#include "events/calendar/MonthlyCalendarManager.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/SampleTables.h"
#include "ui/popups/SimplePopupController.h"

namespace {

constexpr const char *kScreen = "frontEnd_monthly_calendar", *kClaim = "lk_userdata/claim_monthly_calendar_reward/";

// Coins and cash: the first of January pays in cash.
int64_t Money()
{
    const LKResourceData& purse = PlayerInfoScript::Resources();
    return purse.GetCurrencyAmount("SoftCurrency") + purse.GetCurrencyAmount("HardCurrency");
}

struct CalendarClaims : HomeSuite {
    void TearDown() override
    {
        // The test leaves a last claim of 1 behind, which is long past. A time far ahead replaces
        // it before the shared teardown runs, so that no day is due any more.
        server.Change({{"calendar", Json::Parse(R"({"last": 99999999999, "claims": 0, "bonus": 0})")}});
        HomeSuite::TearDown();
    }
};

struct FirstVisitOfADay : HomeFixture {
    // Passed to the base constructor, the record is in place before the test body runs, so the
    // visit starts with a day still open.
    FirstVisitOfADay() : HomeFixture(ValueMap{{"calendar", Json::Parse(R"({"last": 1, "claims": 0, "bonus": 0})")}}) {}
};

} // namespace

TEST(MonthlyCalendar, CountsClaimsAndBonuses)
{
    TestRun run;
    // The device clock counts microseconds, ToUnix seconds.
    Clock::SetDevice(DateTime(2021, 3, 15, 9).ToUnix() * 1'000'000);
    using enum MonthlyCalendarRewardState;
    const TableRows days("MonthlyCalendarDataManager", "ID,RewardID,Amount,Featured\n1,coin,100,\n");
    // The targets stand out of order and one of them is -1; the cases below must still find the
    // bonuses at 7 and 14.
    const TableRows bonuses("MonthlyCalendarBonusDataManager", "ClaimTarget,RewardID,Amount\n14,gem,1\n-1,gem,1\n7,gem,1\n");
    const MonthlyCalendarInfo before(0, false, 0, 0);
    EXPECT_EQ(before.rewardList[0].rewardState, Nextday);
    EXPECT_EQ(before.rewardList[1].rewardState, Upcoming);
    // The first argument is the day to be claimed, counted from 1, while the list counts from 0.
    // So day 3 is entry 2, the two before it are claimed and entry 3 is tomorrow's.
    MonthlyCalendarInfo info(3, false, 0, 0);
    const MonthlyCalendarRewardState expected[] = {Claimed, Claimed, Claimable, Nextday, Upcoming};
    for (size_t i = 0; i < std::size(expected); ++i) EXPECT_EQ(info.rewardList[i].rewardState, expected[i]) << i;
    EXPECT_FALSE(info.rewardList[1].rewardData); // the table is shorter than the month
    info.UpdateDataAfterClaimDailyReward();
    EXPECT_EQ(info.rewardList[2].rewardState, Claimed);
    EXPECT_EQ(info.GetCurrentClaimNumber(), 3);
    Clock::SetDevice(DateTime(2021, 3, 31, 9).ToUnix() * 1'000'000);
    EXPECT_EQ(MonthlyCalendarInfo(3, false, 0, 0).rewardList[3].rewardState, Upcoming); // tomorrow a new month begins

    // On day 7 six days have been claimed and the bonus at 7 is still out of reach; on day 8 it is
    // open. Once it has been taken, lastClaim is 7 and the next one opens on day 15, after 14
    // claims.
    const struct {
        int day, lastClaim;
        bool isClaimable;
    } cases[] = {{7, 0, false}, {8, 0, true}, {14, 7, false}, {15, 7, true}, {28, 14, false}};
    for (const auto& c : cases) EXPECT_EQ(MonthlyCalendarInfo(c.day, false, c.lastClaim, 0).IsBonusClaimable(), c.isClaimable) << c.day;
}

// Whatever becomes of the answer: the same day can be claimed again, and pays once.
TEST_F(CalendarClaims, ArePaidOnceWhateverGetsLost)
{
    for (const bool isLost : {true, false}) {
        SCOPED_TRACE(isLost ? "lost" : "refused");
        server.Heal();
        // Puts the record back to an open day, as the round before has claimed it. The client has
        // to fetch it anew to learn of this.
        server.Change({{"calendar", Json::Parse(R"({"last": 1, "claims": 0, "bonus": 0})")}});
        MonthlyCalendarManager::Instance()->GetMonthlyCalendar();
        Settle();
        Open(kScreen);
        const int64_t before = Money();
        server.Fail(kClaim, isLost ? Fault(Fault::Cut) : Fault::WithStatus(500));
        Press("Day1");
        ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 70));
        server.Heal();
        SimplePopupController::Instance()->OnClickYes(); // lost: the game asks again
        Settle();
        // The repeated request may already have brought the prize. The day is tapped again if the
        // money has not moved.
        if (Money() == before) Tap("Day1");
        Seconds(1);
        server.Settle();
        EXPECT_GT(Money(), before);
        const Value kept = server.Player()["currencies"];
        // The client's sum must match the server's: a prize booked on one side alone, or twice on
        // one side, would show here.
        EXPECT_EQ(kept["SoftCurrency"].To<int64_t>() + kept["HardCurrency"].To<int64_t>(), Money());
        EXPECT_EQ(server.Player()["calendar"]["claims"].To<int>(), 1);
        EXPECT_FALSE(MonthlyCalendarManager::Instance()->HasUnclaimedEntry());
        GoBack();
        EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    }
}

TEST_F(FirstVisitOfADay, OpensTheCalendarWhichGivesWhatIsOpenWhenItCloses)
{
    ASSERT_TRUE(Reaches(kScreen, 30));
    Settle();
    const int64_t before = Money();
    GoBack();
    ASSERT_TRUE(Reaches("frontEnd_main_menu_root"));
    // Nobody has pressed a day here, so the money can only come from closing the calendar.
    EXPECT_GT(Money(), before);
    EXPECT_TRUE(PlayerInfoScript::Player().Notices.empty());
    Seconds(5);
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root"); // once a day
    EXPECT_EQ(server.CountRequests(kClaim), 1);
}

TEST_F(FirstVisitOfADay, LetsThePlayerOutWhenTheServerRefuses)
{
    // The server does answer, so this is a refusal and not a fault of the connection.
    server.Answer(kClaim, "[3171, -28119]");
    ASSERT_TRUE(Reaches(kScreen, 30));
    Settle();
    GoBack();
    ASSERT_TRUE(Reaches("frontEnd_main_menu_root"));
    Seconds(10);
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    // The day stays open after the refusal. The calendar must still not come up again by itself,
    // or the player could not get out of it.
    EXPECT_TRUE(MonthlyCalendarManager::Instance()->HasUnclaimedEntry());
}
