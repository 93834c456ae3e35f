#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Find.h"
#include "engine/ui/Canvas.h"
#include "superstars/roster/RosterInventoryController.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

struct CoveredScreensTest : HomeSuite {};

static const std::string kHome = "/MainMenuController/Content/Left";

TEST_F(CoveredScreensTest, APageOfTheSettingsStandsAloneAndLeadsBackToThem)
{
    const std::string settings = "UI_FrontEnd_More_Main(Clone)/Settings/Panel";
    Tap("/R34TopMenuManager/Top/Panel/Settings");
    Tap(settings + "/Rows/Notifications");
    EXPECT_EQ(TopScreen(), "frontEnd_notification_setting_r52");
    EXPECT_FALSE(IsShown(settings));
    EXPECT_FALSE(IsShown(kHome));
    GoBack();
    EXPECT_TRUE(IsShown(settings));
    EXPECT_TRUE(IsShown(kHome)); // around them
    GoBack();
    EXPECT_TRUE(IsShown(kHome));
}

// The superstar's page has a window to the stage.
TEST_F(CoveredScreensTest, APageBelowAPopupIsNotSeenThroughTheNextPage)
{
    Open("frontEnd_roster_default");
    const Ref<Canvas> roster = UIManager::Instance()->GetScreen<RosterInventoryController>()->GetComponent<Canvas>();
    Open("frontEnd_beltrune_welcome_popup");
    EXPECT_TRUE(roster->IsComponentEnabled());
    Open("frontEnd_roster_ss", {{"wrestler", PlayerInfoScript::Resources().Wrestlers[0]}});
    EXPECT_FALSE(roster->IsComponentEnabled());
    GoBack();
    EXPECT_TRUE(roster->IsComponentEnabled());
    EXPECT_EQ(TopScreen(), "frontEnd_beltrune_welcome_popup");
    GoBack();
    EXPECT_EQ(TopScreen(), "frontEnd_roster_default");
}
