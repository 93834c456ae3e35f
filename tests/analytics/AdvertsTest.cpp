#include "analytics/LKAdsManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/scene/Find.h"
#include "engine/scene/Scene.h"
#include "engine/system/Services.h"
#include "sdk/AdsPackage.h"
#include "tests/support/Game.h"
#include "ui/popups/SimplePopupController.h"

class AdvertsTest : public testing::Test, public Game {
public:
    AdvertsTest()
    {
        GameConstants::norvaneSDKInited = false; // what an earlier game of this process had started is gone
        server.Change({{"adverts", "None"}});    // so that it pays when the test says so
    }
    void Start(bool hasAdverts)
    {
        Services::Get().adverts.hasAdverts = hasAdverts;
        SceneManager::Load("SpindleStartUpScene");
        ASSERT_TRUE(ReachesFrontEnd());
        Seconds(1);
        Listen();
        for (int press = 0; press < 2; ++press) LKAdsManager::Instance()->ShowRewardedVideo(LKAdsPlacementType::Store, "store");
    }
    void Listen()
    {
        LKAdsManager::Instance()->OnRewardsEarned += [this] { told += "reward "; };
        LKAdsManager::Instance()->OnAdvertShowing += [this](bool isShowing) { told += isShowing ? "begins " : "ends "; };
    }
    std::string told;
};

TEST_F(AdvertsTest, AVideoPaysWhenTheServerSaysSo)
{
    Start(true);
    Seconds(1);
    EXPECT_EQ(told, "begins ");
    server.Push(ValueList{97, 0});
    Seconds(1);
    EXPECT_EQ(told, "begins ends reward ");
    Seconds(6);
    EXPECT_EQ(told, "begins ends reward ") << "nobody waits any more";
    EXPECT_TRUE(LKAdsManager::Instance()->isVideoLoaded()) << "the next one is ready";
}

TEST_F(AdvertsTest, TheLocalServerPaysForAPretendedFilm)
{
    server.Change({{"adverts", "Store:5"}});
    Adverts::filmLength = 2;
    Start(true);
    Seconds(1);
    EXPECT_TRUE(FindObject("Film(Clone)")) << "it says that it is none";
    const int cash = PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency");
    Seconds(5);
    Adverts::filmLength = 0;
    EXPECT_EQ(told, "begins ends reward ");
    EXPECT_FALSE(FindObject("Film(Clone)"));
    EXPECT_EQ(PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency"), cash + 5);
}

TEST_F(AdvertsTest, WithoutAnyTheRingEndsAfterFiveSeconds)
{
    Start(false);
    Seconds(3);
    EXPECT_TRUE(ICWaitIndicator::Instance()->Shown());
    Seconds(3);
    EXPECT_FALSE(ICWaitIndicator::Instance()->Shown());
    EXPECT_TRUE(SimplePopupController::Instance()->IsActive());
    EXPECT_FALSE(LKAdsManager::Instance()->isVideoExpectedToLoad()) << "so no tile offers one";
}

TEST_F(AdvertsTest, TheServerMayPayBeforeTheFilmIsOver)
{
    Start(true);
    Seconds(1);
    server.Push(ValueList{97, 0});
    Seconds(1);
    told.clear();
    const IAdsApi::Heard& film = AdsPackage::AdsApi()->Rewarded();
    film.shown();
    server.Push(ValueList{97, 0});
    Seconds(1);
    film.finished();
    Seconds(6);
    EXPECT_EQ(told, "begins reward ends ") << "nobody says that it is late";
}

TEST_F(AdvertsTest, WhoeverAsksBeforeTheMediatorsAreReadyGetsHis)
{
    Services::Get().adverts.hasAdverts = true;
    bool hasEnded = false;
    LKAdsManager::Instance()->LoadRewardedVideo(LKAdsPlacementType::Home, "carousel", [&] { hasEnded = true; });
    SceneManager::Load("SpindleStartUpScene");
    ASSERT_TRUE(ReachesFrontEnd());
    Seconds(1);
    EXPECT_TRUE(hasEnded);
    EXPECT_TRUE(LKAdsManager::Instance()->isVideoLoaded());
    EXPECT_TRUE(LKAdsManager::Instance()->didLastVideoLoadSucceed);
}

TEST_F(AdvertsTest, OnlyThoseBetweenTwoScreensFailInSilence)
{
    Start(true);
    Seconds(1);
    server.Push(ValueList{97, 0});
    Seconds(1);
    Listen();
    const Ptr<IAdsApi> ads = AdsPackage::AdsApi();
    SimplePopupController& popups = *SimplePopupController::Instance();
    const auto close = [&] {
        for (; popups.IsActive(); Seconds(1)) popups.OnClickYes();
    };
    for (const char* place : {"end_match", "elsewhere"}) {
        close();
        LKAdsManager::Instance()->ShowInterstitial(place);
        Seconds(1);
        close();
        ads->Interstitial().showFailed("NO_FILL");
        Seconds(1);
        EXPECT_EQ(popups.IsActive(), std::string_view(place) != "end_match") << place;
    }
}

TEST_F(AdvertsTest, GoOnAfterAReload)
{
    Start(true);
    Seconds(10);
    SpindleStartUpScene::Instance()->ReloadGame();
    Frames(3);
    ASSERT_TRUE(ReachesFrontEnd());
    Seconds(1);
    EXPECT_TRUE(LKAdsManager::Instance()->isVideoLoaded());
    Listen();
    told.clear();
    LKAdsManager::Instance()->ShowRewardedVideo(LKAdsPlacementType::Store, "store");
    Seconds(1);
    EXPECT_EQ(told, "begins ");
}

static DateTime At(int day, int hour, int minute) { return {2024, 3, day, hour, minute, 0, Zone::Utc}; }

// How many videos the server has counted, at which time, and whether another one may be shown.
TEST(AdvertLimits, FollowTheServersHoursAndDays)
{
    Game game;
    LKAdsManager& ads = *LKAdsManager::Instance();
    MiscParams& rules = MiscParams::Instance();
    rules.AdsRequestResetDaily = 70;
    rules.AdsRequestResetHour = 5;
    const struct {
        int resetHour;
        DateTime last, now; // in UTC
        int hourViews, dayViews;
        bool isAllowed;
    } cases[] = {
        {0, At(4, 10, 20), At(4, 10, 50), 5, 5, false},
        {0, At(4, 10, 20), At(4, 10, 50), 4, 5, true},
        {0, At(4, 10, 20), At(4, 11, 5), 5, 5, true},
        {0, At(4, 10, 20), At(4, 11, 5), 5, 70, false},
        {0, At(3, 23, 59), At(4, 0, 1), 9, 99, true},
        {5, At(3, 6, 0), At(4, 3, 0), 0, 70, false}, // the day begins at five
        {5, At(3, 4, 0), At(4, 3, 0), 0, 70, true},
    };
    for (const auto& c : cases) {
        rules.AdsLimitDailyReset = c.resetHour;
        TFUtils::UpdateServerTime(c.now);
        ads.ParseAdsLimit(ValueMap{{"last_time", c.last.ToUnix() * 1000}, {"hour_view", c.hourViews}, {"day_view", c.dayViews}});
        EXPECT_EQ(ads.isRewardAdsEnable, c.isAllowed) << c.last.ToText() << " " << c.now.ToText() << " " << c.dayViews;
    }
    ads.ParseAdsLimit(ValueMap{{"day_view", 69}});
    EXPECT_EQ(ads.dayView, 69);
    EXPECT_EQ(ads.hourView, 0) << "as it was";
    for (const Value& broken :
        {Value(), Value("none"), Value(ValueMap{{"last_time", int64_t(9e18)}}), Value(ValueMap{{"last_time", "soon"}})})
        ads.ParseAdsLimit(broken); // it comes with the login
    EXPECT_EQ(ads.dayView, 69);
}
