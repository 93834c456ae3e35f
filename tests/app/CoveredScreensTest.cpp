#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Find.h"
#include "engine/ui/Canvas.h"
#include "superstars/roster/RosterInventoryController.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

struct CoveredScreensTest : HomeSuite {};

static const std::string kHome = "/MainMenuController/Content/Left";

static bool IsSeen(const std::string& path)
{
    const Ref<SceneObject> object = FindObject(path);
    return object && !object->GetComponentAbove<Canvas>()->GetRootCanvas()->IsCovered();
}

TEST_F(CoveredScreensTest, APageOfTheSettingsStandsAloneAndLeadsBackToThem)
{
    const std::string settings = "UI_FrontEnd_More_Main(Clone)/Settings/Panel";
    Tap("/R34TopMenuManager/Top/Panel/Settings");
    Tap(settings + "/Rows/Notifications");
    EXPECT_EQ(TopScreen(), "frontEnd_notification_setting_r52");
    EXPECT_FALSE(IsSeen(settings));
    EXPECT_FALSE(IsSeen(kHome));
    GoBack();
    EXPECT_TRUE(IsSeen(settings));
    EXPECT_TRUE(IsSeen(kHome)); // around them
    GoBack();
    EXPECT_TRUE(IsSeen(kHome));
}

// The superstar's page has a window to the stage.
TEST_F(CoveredScreensTest, APageBelowAPopupIsNotSeenThroughTheNextPage)
{
    Open("frontEnd_roster_default");
    const Ref<Canvas> roster = UIManager::Instance()->GetScreen<RosterInventoryController>()->GetComponent<Canvas>();
    const std::string title = TopMenuTitleBarController::Instance()->CurrentScreenName;
    Open("frontEnd_Entourage_Welcome_Mentor");
    EXPECT_FALSE(roster->IsCovered());
    EXPECT_EQ(TopMenuTitleBarController::Instance()->CurrentScreenName, title);
    Open("frontEnd_roster_ss", {{"wrestler", PlayerInfoScript::Resources().Wrestlers[0]}});
    EXPECT_TRUE(roster->IsCovered());
    GoBack();
    EXPECT_FALSE(roster->IsCovered());
    EXPECT_EQ(TopScreen(), "frontEnd_Entourage_Welcome_Mentor");
    GoBack();
    EXPECT_EQ(TopScreen(), "frontEnd_roster_default");
}
