#include "app/home/FrontEndRequestManager.h"
#include "app/startup/ICWaitIndicator.h"
#include "core/InputLock.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "tests/support/Game.h"
#include "ui/popups/SimplePopupController.h"

namespace {
const char *kSetting = "lk_userdata/get_client_setting", *kLeague = "lk_league/get_player_league_data",
           *kPosters = "lk_mp/get_moment_posters", *kMail = "ic_mail/get_mail_unreads", *kOffers = "offers/get_offer_sbl";

struct PollingOrderTest : testing::Test {
    Game game{"front end"};

    int Count(const char* path) { return game.server.CountRequests(path); }
    // Seconds until the server is asked once more.
    double WaitFor(const char* path)
    {
        const int before = Count(path);
        const double start = Clock::Real();
        EXPECT_TRUE(game.Until([&] { return Count(path) > before; }, 20)) << path;
        return Clock::Real() - start;
    }
    // A new manager has everything due at once.
    void BeginAnew()
    {
        DestroyNow(*FrontEndRequestManager::Instance());
        game.Run(2);
        SceneObject::Make("Polling").AddComponent<FrontEndRequestManager>();
    }
};
}

TEST_F(PollingOrderTest, AsksInTurnAndLeavesTheLocksOfOthers)
{
    BeginAnew();
    const InputLock::Hold lock;
    WaitFor(kSetting);
    for (const char* path : {kLeague, kPosters, kMail, kOffers}) EXPECT_GE(WaitFor(path), 0.2) << path;
    EXPECT_TRUE(InputLock::IsLocked());
}

TEST_F(PollingOrderTest, GoesOnQuietlyAfterFailures)
{
    BeginAnew();
    game.server.Fail(kLeague, Fault::WithStatus(503), 1); // asked for only once, so it is repeated
    game.server.Fail(kLeague, Fault::Closed);
    game.server.Fail(kPosters, Fault::WithStatus(502), 1);
    WaitFor(kLeague);
    EXPECT_NEAR(WaitFor(kLeague), 1, 0.2);
    EXPECT_NEAR(WaitFor(kPosters), 5, 0.5);
    EXPECT_NEAR(WaitFor(kMail), 5, 0.8);
    EXPECT_EQ(SimplePopupController::Instance()->GetPopupPriority(), SimplePopupController::PopupPriority::None);
    EXPECT_FALSE(InputLock::IsLocked() || ICWaitIndicator::Instance()->Shown());
}
