/*
 * Tests showdown pieces by calling them directly instead of tapping a way to them: the match
 * channel, the league panel, the popups for a match that cannot start and the reward tile of the
 * shop. They work on the game's own singletons, which are shared with whatever runs next. So what
 * a test opens it also closes again, by unsubscribing, hiding, clicking or destroying.
 */
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Instantiate.h"
#include "items/RewardEntry.h"
#include "pvp/MatchChannel.h"
#include "pvp/MatchStartErrors.h"
#include "pvp/PVPHubController.h"
#include "pvp/PVPLeaderboardRewardController.h"
#include "pvp/shop/VersusShopGrabbagContainerTileScript_R36.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/PubNubManager.h"
#include "superstars/tiles/PosterTileScript.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/text/ZQXText.h"

// What no way in the game leads to yet.
struct ShowdownParts : HomeSuite {};

TEST_F(ShowdownParts, MatchesHaveAChannel)
{
    // Subscribing takes no name, so the channel has to follow from the player's own ID; the same
    // name is built here to ask for it.
    const std::string name = "pvpmatch_" + PlayerInfoScript::Player().ID;
    MatchChannelSubscribe();
    EXPECT_TRUE(PubNubManager::Instance()->IsSubscribed(name));
    MatchChannelUnsubscribe();
    EXPECT_FALSE(PubNubManager::Instance()->IsSubscribed(name));
}

TEST_F(ShowdownParts, LeaguesCanStandInAPanel)
{
    const Ref<PVPLeaderboardRewardController> leagues = PVPLeaderboardRewardPanelLoader::Find();
    ASSERT_TRUE(leagues);
    // Populate takes no tournament as an argument, so the hub's current one is set first; the
    // first of the table will do.
    PVPHubController::Instance()->CurrentTournament = VersusTourneyDataManager_R36::Instance().GetDatabase()[0];
    leagues->Populate();
    EXPECT_TRUE(leagues->StartCenteringCell("1"));
    EXPECT_FALSE(leagues->StartCenteringCell("unknown"));
    PVPLeaderboardRewardPanelLoader::Instance()->MenuHideFunc();
    Frames(3);
    EXPECT_FALSE(PVPLeaderboardRewardPanelLoader::Instance()->HasController());
}

TEST_F(ShowdownParts, SayWhyAMatchCannotStart)
{
    const std::pair<int, const char*> reasons[] = {{-2020, "Not Now"}, {-2056, "Not Now"}, {-25050, ""}};
    for (const auto& [code, title] : reasons) {
        ProcessPVPMatchStartError(code);
        ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }));
        EXPECT_EQ(SimplePopupController::Instance()->currentPopupData()->Title, title) << code;
        // Closed before the next code comes, or the wait above would be content with the old
        // popup.
        SimplePopupController::Instance()->OnClickYes();
        Settle();
    }
}

TEST_F(ShowdownParts, RewardsOfTheShopHaveTheirFrame)
{
    const Ref<SceneObject> object = Instantiate(ZQXResourceManager::LoadTemplate("Prefabs/Versus/ShopReward"));
    const auto tile = object->GetComponent<VersusShopGrabbagContainerTileScript_R36>();
    tile->Populate(New<RewardEntry>("Poster_TP_1_Red", 2), PosterTileMode{});
    EXPECT_TRUE(tile->txtPosterVal->GetObject().IsActiveItself());
    // The same tile is filled again, so the label that the poster needed has to be switched off
    // and not merely left alone.
    tile->Populate(New<RewardEntry>("SoftCurrency", 5), PosterTileMode{});
    EXPECT_FALSE(tile->txtPosterVal->GetObject().IsActiveItself());
    DestroySoon(object);
}
