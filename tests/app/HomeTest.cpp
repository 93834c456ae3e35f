#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/MiniTimer.h"
#include "app/home/MoreMenuController.h"
#include "app/home/R34TopMenuManager.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "tests/app/HomeFixture.h"
#include "ui/SimplePopupController.h"
#include "ui/UILoaders.h"
#include "ui/UIManager.h"

struct HomeTest : HomeFixture {};

static const std::string kBar = "/R34TopMenuManager/Top/Panel/";
static const std::string kTabs = "/BottomMenuController/Bar/Tabs/";

TEST_F(HomeTest, EveryEntryLeadsSomewhereAndBack)
{
    Picture("home");
    const std::pair<std::string, std::string> entries[] = {
        {kTabs + "Fight", "frontEnd_battle"},
        {kTabs + "Roster", "frontEnd_roster_default"},
        {kTabs + "Loot", "frontEnd_gacha_main"},
        {kTabs + "Store", "frontEnd_store"},
        {kBar + "Player", "frontEnd_player_profile_r34"},
        {kBar + "Settings", "frontEnd_more_menu"},
        {kBar + "Coins/More", "frontEnd_store"},
        {"/MainMenuController/Content/Modes/Career", "frontEnd_career_popup"},
        {"/MainMenuController/Content/Left/Locker/Ball", "frontEnd_inventory_grid"},
        {"/MainMenuController/Content/Left/Missions/Ball", "frontEnd_daily_mission_main"},
    };
    for (const auto& [button, screen] : entries) {
        const std::string there = WhereLeads(button);
        EXPECT_TRUE(there == screen || there == "popup") << button << " leads to " << there; // a feature that comes later says so
        if (there != "popup") {
            BottomMenuController::Instance()->BackToHomeMenu();
            Settle();
        }
        EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root") << button;
        EXPECT_TRUE(IsShown("/MainMenuController/Content")) << button;
        EXPECT_EQ(BottomMenuController::Instance()->mStatus, BottomMenuStatus::Show) << button;
    }
}

TEST_F(HomeTest, TheBarFollowsTheProfile)
{
    PlayerInfoScript::Player().Name = "<b>Sam";
    Seconds(4);
    EXPECT_EQ(TextAt(kBar + "Player/Name"), Text::Literal("<b>Sam"));
    PlayerInfoScript::Player().Name = PlayerInfoScript::Player().ID; // no name was chosen yet
    Seconds(4);
    EXPECT_EQ(TextAt(kBar + "Player/Name"), "");
}

TEST_F(HomeTest, TheTitleBarTakesTheProfilesPlace)
{
    EXPECT_EQ(WhereLeads(kTabs + "Fight"), "frontEnd_battle");
    Picture("fight");
    EXPECT_TRUE(TopMenuTitleBarController::Instance()->IsVisible());
    EXPECT_FALSE(R34TopMenuManager::Instance()->isShowingProfileBar);
    EXPECT_EQ(BottomMenuController::Instance()->mStatus, BottomMenuStatus::Hide);
    Press("/TopMenuTitleBarController/Bar/Home");
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    EXPECT_FALSE(TopMenuTitleBarController::Instance()->IsVisible());
    EXPECT_TRUE(R34TopMenuManager::Instance()->isShowingProfileBar);
    EXPECT_EQ(TopMenuTitleBarController::Instance()->CurrentScreenName, "frontEnd_main_menu_root");
}

TEST_F(HomeTest, TheBackKeyAsksBeforeTheGameEnds)
{
    Input::KeyDown(Key::Escape);
    Frames(1);
    Input::KeyUp(Key::Escape);
    Settle();
    EXPECT_TRUE(SimplePopupController::Instance()->IsActive());
    SimplePopupController::Instance()->OnClickNo();
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
}

TEST_F(HomeTest, MarksReachTheirDotsAndOutliveTheRun)
{
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    badges.SetBadgeState(BadgeGroup::Gacha, "Loot", true);
    badges.DispatchGachaBadgeChanged(0);
    EXPECT_TRUE(IsShown(kTabs + "Loot/Badge"));
    badges.SetBadgeState(BadgeGroup::Gacha, "Loot", false);
    badges.DispatchGachaBadgeChanged(0);
    EXPECT_FALSE(IsShown(kTabs + "Loot/Badge"));

    EXPECT_FALSE(badges.GetBadgeStateForGacha("Box_1"));           // nothing is noted
    EXPECT_TRUE(badges.GetBadgeState(BadgeGroup::Gacha, "Box_1")); // new, and noted
    EXPECT_TRUE(badges.GetBadgeStateForGacha("Box_1"));
    badges.SetBadgeState(BadgeGroup::Gacha, "Box_2", true, true);
    EXPECT_FALSE(badges.HasBadgeKey(BadgeGroup::Gacha, "Box_2"));
    Frames(2);
    BadgingSystemManager_R48& next = SceneObject::Make("Next").AddComponent<BadgingSystemManager_R48>();
    EXPECT_TRUE(next.GetBadgeStateForGacha("Box_1"));
    EXPECT_TRUE(next.HasBadgeKey(BadgeGroup::Gacha, "Loot"));

    Preferences::SetText("BADGING_SYSTEM_damaged", R"({"Gacha": 5, "Nothing": {}, "Roster": {"a": true, "b": 7}})");
    PlayerInfoScript::Player().ID = "damaged"; // what cannot be read is left out
    EXPECT_TRUE(next.IsMarked(BadgeGroup::Roster, "a"));
    EXPECT_FALSE(next.IsMarked(BadgeGroup::Roster, "b"));
}

TEST_F(HomeTest, OneChangeOfMenusAtATime)
{
    BottomMenuController& menu = *BottomMenuController::Instance();
    EXPECT_TRUE(menu.OnClickButton(MenuType::FightModal));
    EXPECT_FALSE(menu.OnClickButton(MenuType::FightModal));
    Settle();
    EXPECT_FALSE(menu.IsMenuChanging());
    EXPECT_FALSE(menu.MenuLocked);
    // A screen that never comes is given up.
    EXPECT_TRUE(menu.OnClickButtonScreenInfo(MenuType::Main, nullptr, "frontEnd_nowhere"));
    Seconds(9);
    EXPECT_TRUE(menu.IsMenuChanging());
    Seconds(2);
    EXPECT_FALSE(menu.IsMenuChanging());
}

TEST_F(HomeTest, ACountdownEndsOnce)
{
    int ends = 0;
    auto& timer = SceneObject::Make("Timer").AddComponent<MiniTimer>();
    timer.onTimerFinish = [&] { ++ends; };
    timer.StartCountDown(3);
    Seconds(2);
    EXPECT_TRUE(timer.isRunning);
    Seconds(2);
    EXPECT_FALSE(timer.isRunning);
    EXPECT_EQ(ends, 1);
}

TEST_F(HomeTest, TheSettingsKeepTheVolume)
{
    EXPECT_EQ(WhereLeads(kBar + "Settings"), "frontEnd_more_menu");
    Picture("settings");
    const Ref<MoreMenuController> settings = MoreMainMenuLoader::Instance()->MoreMenuController();
    const Ref<Slider> music = FindBelow(settings->GetObject(), "Music")->GetComponent<Slider>();
    EXPECT_EQ(music->GetValue(), 1);
    settings->OnMusicVolume(0.25f);
    settings->OnClickBack();
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    WhereLeads(kBar + "Settings");
    EXPECT_EQ(music->GetValue(), 0.25f);
}
