// What comes by itself when the player has come home: one thing, and then he gets to play.
#include "social/InAppMessageManager.h"
#include "tests/app/HomeFixture.h"
#include "tests/app/StartFixture.h"

class HomeVisits : public StartTest {
public:
    // Closes whatever comes by itself, and names it.
    std::string WhatComes()
    {
        constexpr double kCalm = 5;
        constexpr const char* kHome = "frontEnd_main_menu_root";
        std::string came;
        for (double calm = 0; calm < kCalm; calm += 0.5) {
            Seconds(0.5);
            const std::string top = HomeControls::TopScreen();
            const bool isMessage = InAppMessageManager::Instance()->IsShowing("HOME");
            if (top == kHome && !isMessage && !IsAsked()) continue;
            came += (isMessage ? "message" : IsAsked() ? "question" : top) + " ";
            Seconds(1.5); // while it comes in
            HomeControls::GoBack();
            Until([&] { return HomeControls::TopScreen() != top || top == kHome; }, 5);
            calm = 0;
        }
        return came;
    }
};

TEST_F(HomeVisits, BringOneThingAtATime)
{
    for (const char* key : {"calendar", "contests_since"}) server.Change([&](Value& player) { player.Map().Remove(key); });
    Begin();
    ASSERT_TRUE(ReachesHome());
    EXPECT_EQ(WhatComes(), "") << "the calendar of the first day has been claimed";

    server.GoAhead(7 * 24); // contests have ended and begun, the makers have a message, and a day waits in the calendar
    BeginAgain();
    ASSERT_TRUE(HomeControls::Reaches("frontEnd_monthly_calendar", 20));
    EXPECT_EQ(WhatComes(), "frontEnd_monthly_calendar ");
    int visits = 0;
    for (std::string came = "-"; !came.empty() && visits < 9; ++visits) {
        HomeControls::Open("frontEnd_player_profile_r34");
        HomeControls::GoBack();
        came = WhatComes();
        EXPECT_LE(std::count(came.begin(), came.end(), ' '), 1) << came;
    }
    EXPECT_GT(visits, 1) << "what had to wait is told later";
    EXPECT_LT(visits, 9) << "and not again and again";
}
