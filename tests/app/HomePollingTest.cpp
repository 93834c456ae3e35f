#include "app/home/FrontEndManager.h"
#include "net/ICMultiplayer.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/SharedClock.h"

struct HomePollingTest : HomeFixture {};

TEST_F(HomePollingTest, GoesOnAfterALostRequest)
{
    const std::string settings = "lk_userdata/get_client_setting/";
    Seconds(8);
    for (const char* once : {"lk_userdata/get_client_setting/", "lk_league/get_player_league_data/", "lk_mp/get_moment_posters/",
             "ic_mail/get_mail_unreads/", "lk_sbg/get_active_events/", "lk_belt_rune/get_belt_rune_by_user_id/", "offers/get_offer_sbl/"})
        EXPECT_EQ(server.CountRequests(once), 1) << once;

    const SharedClock clock;
    clock.GoNear("2027-01-05T10:00", -600); // on the hour all is asked anew
    Seconds(8);
    while (TopScreen() != "frontEnd_main_menu_root") GoBack(); // the calendar
    const int asked = server.CountRequests(settings);
    EXPECT_EQ(asked, 2);

    server.Fail(settings, Fault::Closed);
    Seconds(102);
    EXPECT_EQ(server.CountRequests(settings), asked + 2); // and its silent repetition
    Seconds(102);
    EXPECT_EQ(server.CountRequests(settings), asked + 3);

    // Not while the player is elsewhere, nor while he waits for something.
    FrontEndManager::Instance()->OnHomeScreenLostFocus();
    Seconds(102);
    ICMultiplayer::Instance()->BlockTillMessage(ICMPMessageType::RBE_TOAST, nullptr, nullptr, false);
    FrontEndManager::Instance()->OnHomeScreenFocus();
    Seconds(2);
    EXPECT_EQ(server.CountRequests(settings), asked + 3);
    ICMultiplayer::Instance()->EndBlock(true, 0, true);
    Seconds(6);
    EXPECT_EQ(server.CountRequests(settings), asked + 4);
}
