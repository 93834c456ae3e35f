/*
 * Watches how the home screen's requests are spaced, by counting what reaches the local server.
 * WaitFor measures the game's time up to the next request for a path, so the order of its calls in
 * a test is also the expected order of the polls. BeginAnew replaces the request manager to start
 * from a known point.
 */
#include "app/startup/ICWaitIndicator.h"
#include "core/InputLock.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "net/FrontEndManager.h"
#include "net/FrontEndRequestManager.h"
#include "net/ICMultiplayer.h"
#include "tests/support/Game.h"
#include "ui/SimplePopupController.h"

namespace {
const char *kSetting = "lk_userdata/get_client_setting", *kLeague = "lk_league/get_player_league_data",
           *kPosters = "lk_mp/get_moment_posters", *kMail = "ic_mail/get_mail_unreads", *kOffers = "offers/get_offer_sbl";

struct HomePollingTest : testing::Test {
    Game game{"front end"};

    int Count(const char* path) { return game.server.CountRequests(path); }
    // Seconds until the server is asked once more.
    double WaitFor(const char* path)
    {
        // Counting starts at the call, so a request that came together with the previous one would
        // not be seen and the wait would run to its limit of 20.
        const int before = Count(path);
        const double start = Clock::Real();
        EXPECT_TRUE(game.Until([&] { return Count(path) > before; }, 20)) << path;
        return Clock::Real() - start;
    }
    // A new manager has everything due at once.
    void BeginAnew()
    {
        DestroyNow(*FrontEndRequestManager::Instance());
        // Lets the old manager's requests run out, so that they are not taken for those of the new
        // one.
        game.Run(2);
        SceneObject::Make("Polling").AddComponent<FrontEndRequestManager>();
    }
};
}

TEST_F(HomePollingTest, AsksInTurnAndAgainWhenThePlayerIsHome)
{
    BeginAnew();
    WaitFor(kSetting);
    for (const char* path : {kLeague, kPosters, kMail, kOffers}) EXPECT_GE(WaitFor(path), 0.2) << path;

    const int settings = Count(kSetting), posters = Count(kPosters);
    FrontEndManager::Instance()->OnHomeScreenLostFocus();
    // Away from home nothing is asked, however long it takes. On return the settings are fetched
    // at once, while the posters are not asked for again within the next 2.
    game.Run(105);
    EXPECT_EQ(Count(kSetting), settings);
    FrontEndManager::Instance()->OnHomeScreenFocus();
    EXPECT_LT(WaitFor(kSetting), 0.1);
    game.Run(2);
    EXPECT_EQ(Count(kPosters), posters);
}

TEST_F(HomePollingTest, GoesOnQuietlyAfterFailuresAndOtherWaits)
{
    BeginAnew();
    game.server.Fail(kLeague, Fault::WithStatus(503), 1); // asked for only once, so it is repeated
    // The faults are used up in order: the first attempt gets the 503, its repeat about 1 later is
    // cut off. After that failure the next poll waits about 5, and so does the one after the
    // posters' 502.
    game.server.Fail(kLeague, Fault::Closed);
    game.server.Fail(kPosters, Fault::WithStatus(502), 1);
    WaitFor(kLeague);
    EXPECT_NEAR(WaitFor(kLeague), 1, 0.2);
    EXPECT_NEAR(WaitFor(kPosters), 5, 0.5);
    EXPECT_NEAR(WaitFor(kMail), 5, 0.8);
    EXPECT_EQ(SimplePopupController::Instance()->GetPopupPriority(), SimplePopupController::PopupPriority::None);

    const int offers = Count(kOffers);
    // A block for something else holds the polls back. 12 is well beyond the pause of 5 after a
    // failure, so the missing request is due to the block, and it follows once the block ends.
    ICMultiplayer::Instance()->BlockTillMessage(ICMPMessageType::RBE_TOAST, nullptr, nullptr, true);
    game.Run(12);
    EXPECT_EQ(Count(kOffers), offers);
    ICMultiplayer::Instance()->EndBlock(true, 0, true);
    WaitFor(kOffers);
    EXPECT_FALSE(InputLock::IsLocked() || ICWaitIndicator::Instance()->Shown());
}
