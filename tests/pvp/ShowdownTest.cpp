/*
 * Plays the daily showdown through the game's own screens against the local server: joining,
 * fighting, the ranks, revenge for a lost defence, the change of week and the prize by mail. Join
 * leads from the home screen to the hub, Win from the team screen to the results, and GoBackToHub
 * closes the circle. The tests change the player on the server and then check what the hub makes
 * of it. Time matters as much as taps: the clock starts on a Tuesday and is moved on by hours from
 * there.
 */
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/session/LKGame_R50.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Find.h"
#include "engine/system/Device.h"
#include "engine/system/MachineClock.h"
#include "events/mail/MailManager.h"
#include "localserver/Answers.h"
#include "localserver/people/Life.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKBattleReward.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/PVPOffensiveSSController.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/Purse.h"
#include "ui/lists/RankingList.h"
#include "ui/popups/SimplePopupController.h"

// From the machine's clock to Tuesday afternoon of next week: whenever the tests run, a showdown has begun the day before.
static int HoursUntilTuesday()
{
    // Adding 72 hours puts the zero of the week on Monday 00:00, and 40 hours after the next
    // Monday is Tuesday 16:00. On a Thursday at 00:00 sinceMonday is 72, and the result is 168 -
    // 72 + 40 = 136, five days and 16 hours on. It lies between 41 and 208, so the clock is never
    // set back.
    constexpr int64_t kHour = 3600, kWeek = 7 * 24;
    const int64_t sinceMonday = (MachineClock::Microseconds() / 1'000'000 / kHour + 3 * 24) % kWeek; // 1970 began on a Thursday
    return int(kWeek - sinceMonday + 40);
}

class Showdown : public HomeFixture {
protected:
    Showdown() : HomeFixture(SystemLanguage::English, HoursUntilTuesday())
    {
        for (bool& isOff : PlayerInfoScript::Player().DisableWarnings) isOff = true;
    }
    // The first visit explains the rules, and asks for a defence before anybody is attacked.
    void Join()
    {
        // An ASSERT leaves only this method, not the test that called it, which then goes on from
        // whatever screen is open.
        ASSERT_TRUE(Until([] { return PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::DailyShowdown); }));
        Tap("Tabs/Fight");
        Tap("List/Versus");
        ASSERT_TRUE(Reaches("frontEnd_pvp_tournament_rules"));
        Tap("Panel/Buttons/Go");
        EXPECT_EQ(TopScreen(), kHub);
        // The rules alone do not make him a participant; the yes to the popup behind the fight
        // button does.
        EXPECT_FALSE(PVPHubController::Instance()->IsJoinedTournament("Showdown"));
        const std::string standing = ShownStanding();
        Press("Foot/Fight");
        ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }));
        SimplePopupController::Instance()->OnClickYes();
        ASSERT_TRUE(Until([] { return PVPHubController::Instance()->IsJoinedTournament("Showdown") && TopScreen() == kHub; }))
            << TopScreen();
        Settle();
        EXPECT_EQ(ShownStanding(), standing) << "he begins as the page has promised";
    }
    // From the team screen to the end of the results.
    void Win()
    {
        // Laid down before the button that begins the battle. The seed is fixed, and 100 against 1
        // in health lets him win soon.
        server.NextBattle(R"({"seed": 7, "health": [100, 1]})");
        Press("Buttons/Fight");
        WaitForBattle();
        // Pressed only while auto play is off; after that the battle runs to its coins without
        // another tap.
        if (!LKGame_R50::Instance()->isAutoPlay) Press("AutoPlayUI_R58_IconButton");
        ASSERT_TRUE(Until([] { return IsShown("VersusCoins/Face"); }, 400));
        Seconds(1);
        Picture("showdown-coins");
        ASSERT_TRUE(Until([] { return IsShown("Bar/Big"); }, 400));
        Seconds(2);
    }
    void GoBackToHub()
    {
        Press("Bar/Small");
        ASSERT_TRUE(Reaches(kHub, 60));
        Seconds(4);
    }
    static std::string ShownStanding() { return TextAt("League/Card/Name") + TextAt("League/Card/Fame/Label"); }
    // Asked for anew at each call. Tests that compare before and after therefore copy the numbers,
    // not the pointer.
    static Ptr<LKTournamentPlayerData> Standing() { return PVPHubController::Instance()->CurrentTournamentPlayerData; }
    static constexpr const char *kHub = "frontEnd_versus_hub_r36", *kTeam = "frontEnd_versus_offensive_r36";
};

TEST_F(Showdown, ADefenceIsSetAStrangerFoughtAndTheEloCounted)
{
    server.Change(
        [](Value& player) { Life::LeaveAlone(player, NowSeconds() + kSecondsPerDay); }); // a defence won meanwhile would count, too
    Join();
    ASSERT_EQ(Standing()->defensiveSS.size(), 2u);
    const int elo = Standing()->elo, coins = PlayerInfoScript::Resources().VersusCurrency();
    Picture("showdown-hub");
    Tap("Doors/Ranks");
    EXPECT_EQ(TopScreen(), "frontEnd_pvp_leaderboard");
    EXPECT_EQ(server.CountRequests("lk_versus/overall/get_leaderboard/"), 1);
    const Ref<ScrollerController> ranks = FindEvery<RankingList>()[0]->scroller;
    Tap("You/Row"); // to where he stands
    EXPECT_TRUE(Until([&] { return ranks->GetScrollerPos() > 0; }));
    Seconds(2);
    Picture("showdown-ranks");
    GoBack();
    Tap("Foot/Fight");
    EXPECT_EQ(TopScreen(), kTeam);
    Seconds(3);
    Picture("showdown-team");

    // "Fight" leads to the empty place
    const Ref<PVPOffensiveSSController> team = FindScreen<PVPOffensiveSSController>();
    // The array counts from 0 and SelectedSlot from 1, so emptying [1] must lead to slot 2. The
    // wrestler is kept in second and put back before the fight, which is to be fought by the whole
    // team.
    const Ptr<WrestlerItem> second = std::exchange(Standing()->offensiveSS[1], nullptr);
    // The place was emptied behind the screen's back, so the screen is told to look again.
    team->OnFocus();
    Picture("showdown-empty-place");
    Tap("Buttons/Fight");
    ASSERT_EQ(TopScreen(), "frontEnd_roster_default");
    EXPECT_EQ(team->SelectedSlot, 2);
    Standing()->offensiveSS[1] = second;
    GoBack();

    Win();
    EXPECT_EQ(TextAt("Bar/Big/Label"), "Once More");
    Picture("showdown-result");
    ASSERT_TRUE(ICMultiplayer::lastPVPBattleReward);
    EXPECT_GT(ICMultiplayer::lastPVPBattleReward->eloDelta, 0);
    EXPECT_GT(PlayerInfoScript::Resources().VersusCurrency(), coins);
    GoBackToHub();
    // The delta has to be the whole difference, which holds only while nobody attacks him in the
    // meantime.
    EXPECT_EQ(Standing()->elo, elo + ICMultiplayer::lastPVPBattleReward->eloDelta);
}

TEST_F(Showdown, BeginsAnewBeforeThePlayersEyes)
{
    // Two weeks, because the clock moves on by one below, and a fight in that time could change
    // the rating.
    server.Change([](Value& player) { Life::LeaveAlone(player, NowSeconds() + 2 * 7 * kSecondsPerDay); });
    Join();
    server.Change([&](Value& player) { player["versus"]["Showdown"].Set("elo", 1234); });
    // Leaving the hub and coming back brings the 1234 from the server into the game.
    Tap("Doors/Ranks");
    GoBack();
    EXPECT_EQ(Standing()->elo, 1234);
    // GoAhead takes the whole distance from the machine's clock, so the hours already gained are
    // added. The game keeps a server time of its own, which has to be moved by the same week.
    server.GoAhead(HoursAhead() + 7 * 24);
    TFUtils::UpdateServerTime(TFUtils::ServerTimeUtc().AddDays(7));
    // 1117 lies halfway between 1000 and 1234.
    EXPECT_TRUE(Until([] { return Standing()->elo == 1117; }, 5)) << "that was last week's";
    EXPECT_TRUE(Until([] { return IsShown("News/Words") && TextAt("News/Words") == "Moving down"; }, 8));
    Picture("showdown-new-week");
}

TEST_F(Showdown, FindsNobodyElseOnceItIsOver)
{
    Join();
    Tap("Foot/Fight");
    ASSERT_TRUE(Reaches(kTeam));
    Seconds(3);                                // until his opponents stand there
    // Tuesday 16:00 and 127 hours make Sunday 23:00. The screen was opened while the showdown
    // still ran, so it is the refresh that has to notice the end.
    server.GoAhead(HoursAhead() + 5 * 24 + 7); // Sunday evening
    Press("Head/Refresh");
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 5));
    EXPECT_EQ(TextAt("Panel/Title"), "Showdown Over");
}

TEST_F(Showdown, WhoHasKnockedOvernightIsRepaidOnce)
{
    Join();
    // Unlike in the other tests, the server has not been told to leave him alone, for this day
    // must bring attacks on his defence.
    server.GoAhead(HoursAhead() + 24);
    Tap("Doors/Log");
    EXPECT_EQ(TopScreen(), "frontEnd_versus_battle_log_r36");
    server.Change([](Value& player) { Life::LeaveAlone(player, NowSeconds() + kSecondsPerDay); }); // the log stays as it is
    Picture("showdown-log");
    EXPECT_TRUE(Until([&] { return DifferencesInPurse(server.Player()).empty(); }, 5)) << "what the defence has won is not told";
    // Five taps, one of them on the tab just chosen, may cost a single request together; what has
    // been fetched is shown again.
    const int asked = server.CountRequests("lk_versus/overall/get_battle_logs/");
    for (const char* tab : {"Attacks", "Attacks", "Defences", "Attacks", "Defences"}) Tap(tab);
    EXPECT_EQ(server.CountRequests("lk_versus/overall/get_battle_logs/"), asked + 1);
    Tap("List/Container/Battle/Revenge"); // the last that was lost
    ASSERT_EQ(TopScreen(), kTeam);
    Win();
    GoBackToHub();
    Tap("Doors/Log");
    EXPECT_TRUE(IsShown("List/Container/Battle/Repaid"));
}

class EndOfShowdown : public HomeFixture {
protected:
    // The player comes with a showdown that ended one second into 1970, so it is over before the
    // first screen appears.
    EndOfShowdown() : HomeFixture(ValueMap{{"versus", ValueMap{{"Showdown", LastYear()}}}}) {}
    static Value LastYear()
    {
        const Value team = ValueList{"SS_104", "SS_101"};
        return ValueMap{{"begin", 0}, {"end", 1}, {"elo", 1120}, {"fights", 3}, {"coins", 0}, {"period", 0}, {"refreshes", 0}, {"hour", 0},
            {"lost", 0}, {"offence", team}, {"defence", team}};
    }
};

TEST_F(EndOfShowdown, IsPaidByMail)
{
    const int64_t coins = PlayerInfoScript::Resources().SoftCurrency();
    Tap("Mail/Ball");
    Tap("RewardsTab");
    Picture("showdown-mail");
    // The mail is waited for, as ClaimAll might otherwise find the box still empty.
    EXPECT_TRUE(Until([] { return MailManager::Instance()->GetMailCount(Mailbox::VersusRewardBox) == 1; }));
    Tap("ClaimAll");
    EXPECT_EQ(TopScreen(), "frontEnd_mailRewardEarned");
    EXPECT_GE(PlayerInfoScript::Resources().SoftCurrency(), coins + 2000);
}

struct ShowdownShop : HomeSuite {};

// The shelves may have changed since the player looked at them.
TEST_F(ShowdownShop, WhatHasGoneMeanwhileIsSaid)
{
    for (const char* refusal : {"[36203, -2105]", "[36203, -1]"}) {
        Announce(refusal);
        EXPECT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 5)) << refusal;
        // Closed each time, so that the second refusal has to bring a popup of its own.
        SimplePopupController::Instance()->OnClickYes();
        Settle();
    }
}
