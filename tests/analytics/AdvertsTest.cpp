#include "analytics/LKAdsManager.h"
#include "app/startup/ICWaitIndicator.h"
#include "engine/scene/Scene.h"
#include "engine/system/Services.h"
#include "tests/support/Game.h"
#include "ui/popups/SimplePopupController.h"

class AdvertsTest : public testing::Test, public Game {
public:
    void Start(bool hasAdverts)
    {
        Services::Get().adverts.hasAdverts = hasAdverts;
        SceneManager::Load("SpindleStartUpScene");
        ASSERT_TRUE(ReachesFrontEnd());
        Seconds(1);
        LKAdsManager::Instance()->OnRewardsEarned += [this] { told += "reward "; };
        LKAdsManager::Instance()->OnAdvertShowing += [this](bool isShowing) { told += isShowing ? "begins " : "ends "; };
        LKAdsManager::Instance()->ShowRewardedVideo(LKAdsPlacementType::Store, "store");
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
