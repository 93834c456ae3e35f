#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/MiniTimer.h"
#include "app/home/MoreMainMenuLoader.h"
#include "app/home/MoreMenuController.h"
#include "app/home/R34TopMenuManager.h"
#include "app/home/TopMenuController.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/StackCountManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/system/Device.h"
#include "engine/system/Preferences.h"
#include "engine/system/Services.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/ICMultiplayerEvent.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

struct HomeTest : HomeSuite {
    HomeTest() { game.comparesPurse = false; } // what the bar shows is pushed by hand
};

static const std::string kBar = "/R34TopMenuManager/Top/Panel/";
static const std::string kTabs = "/BottomMenuController/Bar/Tabs/";

static const std::string kHome = "/MainMenuController/Content/";
static const std::string kSettings = "Settings/Panel/Rows/";

// Presses it, and answers the screen that came or the text of the popup, which is closed again.
static std::string Follow(const std::string& button)
{
    HomeControls::Tap(button);
    SimplePopupController& popup = *SimplePopupController::Instance();
    if (!popup.IsActive()) return HomeControls::TopScreen();
    popup.OnClickYes();
    HomeControls::Settle();
    return "a popup";
}

TEST_F(HomeTest, EveryEntryLeadsSomewhereAndBack)
{
    const std::pair<std::string, std::string> entries[] = {
        {kTabs + "Fight", "frontEnd_battle"},
        {kTabs + "Roster", "frontEnd_roster_default"},
        {kTabs + "Loot", "frontEnd_gacha_main"},
        {kTabs + "Contests", BottomMenuController::GetTemplateID(MenuType::RBEEvent)},
        {kTabs + "Factions", "frontEnd_faction_welcome_prompt"},
        {kTabs + "Factions", "frontEnd_allianceNoAlliance"}, // the welcome comes once
        {kTabs + "Store", "frontEnd_store"},
        {kBar + "Player", "frontEnd_player_profile_r34"},
        {kBar + "Settings", "frontEnd_more_menu"},
        {kBar + "More", "frontEnd_store"},
        {kBar + "Vip", "frontEnd_vip_room"},
        {kHome + "Modes/Career", "frontEnd_career_popup"},
        {kHome + "Modes/Events", "frontEnd_events_popup"},
        {kHome + "Left/Mail/Ball", "frontEnd_player_profile_r34"},
        {kHome + "Left/Locker/Ball", "frontEnd_inventory_grid"},
        {kHome + "Left/Missions/Ball", "frontEnd_league_hub_screen"},
        {kHome + "Right/League", "frontEnd_league_hub_screen"},
    };
    Announce(R"([42050, 0, {"league_id": 8}])"); // where everything is open
    Seconds(1);
    for (const auto& [button, screen] : entries) {
        EXPECT_EQ(Follow(button), screen) << button;
        BottomMenuController::Instance()->BackToHomeMenu();
        Settle();
        ASSERT_EQ(TopScreen(), "frontEnd_main_menu_root") << button;
        EXPECT_TRUE(IsShown("/MainMenuController/Content")) << button;
        EXPECT_EQ(BottomMenuController::Instance()->mStatus, BottomMenuStatus::Show) << button;
    }
    Press(kHome + "Quick");
    EXPECT_TRUE(Reaches("frontEnd_event_info")); // the next match, on its map
    Seconds(2);                                  // it turns to the match
    Tap("/TopMenuTitleBarController/Bar/Home");
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
}

TEST_F(HomeTest, WhatTheServerPushesShowsByItself)
{
    EXPECT_TRUE(Until([] { return TextAt(kHome + "Right/League/Level") == "3"; })); // it counts up from the last test's league
    ICMultiplayerEvent::onLeagueBadgeChanged(false);
    const int64_t bags = StackCountManager::Instance()->Get(StackCountType::Stack_Inventory);
    EXPECT_EQ(TextAt(kHome + "Left/Locker/Ball/Badge/Mark"), std::to_string(bags));

    Announce(R"([9000, 0, {"Currency": {"SoftCurrency": [750, 500], "HardCurrency": [12, -788], "GymBagToken": [4, 1]}}])");
    Announce(R"([42050, 0, {"league_id": 2, "league_objective": {"O2": {"point": 100, "claimed": false}}}])");
    Seconds(4);
    EXPECT_EQ(TextAt(kBar + "Coins/Amount"), "750");
    EXPECT_EQ(TextAt(kBar + "Cash/Amount"), "12");
    EXPECT_EQ(TextAt(kHome + "Left/Locker/Ball/Badge/Mark"), std::to_string(bags + 1));
    EXPECT_EQ(TextAt(kHome + "Right/League/Level"), "2");
    EXPECT_TRUE(IsShown(kHome + "Right/League/Badge"));
}

TEST_F(HomeTest, TheFreeBagCountsDownToTheNextDay)
{
    const std::string bag = kHome + "Right/FreeBag";
    EXPECT_TRUE(IsShown(bag + "/Glow"));
    const int midnight = (TFUtils::EpochTime() / 86400 + 2) * 86400;
    TFUtils::UpdateServerTime(TFUtils::EpochToDateTime(midnight - 4));
    PlayerInfoScript::Player().DailyBagLastReceivedTime = uint32_t(midnight - 100);
    for (int kept : {1, 0}) { // one that was not opened shines, too
        PlayerInfoScript::Resources().SetCurrency("FreeBagLeagueToken", kept);
        MainMenuController::Instance()->FocusHome();
        Frames(2);
        EXPECT_EQ(IsShown(bag + "/Glow"), kept > 0);
    }
    const std::string left = TextAt(bag + "/Timer");
    Seconds(1.5);
    EXPECT_NE(TextAt(bag + "/Timer"), left);
    Seconds(5);
    EXPECT_TRUE(IsShown(bag + "/Glow"));
    EXPECT_FALSE(IsShown(bag + "/Timer"));
}

TEST_F(HomeTest, ALockedTabNamesItsLeagueAndOpensWithIt)
{
    BottomMenuController::Instance()->SetFirstTimeOpenAlliance(true);
    Announce(R"([42050, 0, {"league_id": 1}])");
    EXPECT_TRUE(Until([] { return IsShown(kTabs + "Factions/Lock"); }, 2));
    Press(kTabs + "Factions");
    Frames(5);
    const std::string notice = Format(ZQXLocalization::Get("!!R42_UNLOCK_AT_LEAGUE"), 2);
    EXPECT_TRUE(FindEvery<Text>().Any([&](const Ref<Text>& text) { return text->GetText() == notice; }));
    EXPECT_TRUE(BottomMenuController::Instance()->IsFirstTimeOpenAlliance());
    Announce(R"([42050, 0, {"league_id": 2}])");
    Seconds(3);
    EXPECT_FALSE(IsShown(kTabs + "Factions/Lock"));
    Follow(kTabs + "Factions");
    EXPECT_FALSE(BottomMenuController::Instance()->IsFirstTimeOpenAlliance());
}

TEST_F(HomeTest, AFactionThatDoesNotLoadLeavesNobodyWaiting)
{
    AllianceManager& factions = *AllianceManager::Instance();
    factions.SentGetPlayerFaction = true;
    factions.PlayerAllianceLoaded = false;
    Press(kTabs + "Factions");
    Seconds(14);
    EXPECT_TRUE(InputLock::IsLocked());
    Seconds(2);
    Settle();
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    factions.Reset();
}

// As the career's page and all links say.
TEST_F(HomeTest, ShowdownsOpenWithTheirLeague)
{
    Announce(R"([42050, 0, {"league_id": 1}])");
    Tap(kTabs + "Fight");
    Tap("List/Versus");
    EXPECT_EQ(TopScreen(), "frontEnd_battle");
    EXPECT_EQ(TextAt("List/Versus/Tournament"), Format(ZQXLocalization::Get("!!R42_UNLOCK_AT_LEAGUE"), 2));
    PlayerInfoScript::League().ResetLocalCache();
    SpindleStartUpScene::Instance()->ShouldWaitForLeagueData = true;
    Press("List/Versus"); // on a new device, before his league is known
    Announce(R"([42050, 0, {"league_id": 3}])");
    Seconds(1);
    EXPECT_EQ(TopScreen(), "frontEnd_battle");
    SpindleStartUpScene::Instance()->ShouldWaitForLeagueData = false;
    EXPECT_TRUE(Until([&] { return TopScreen() == "frontEnd_versus_hub_r36"; }, 5));
    Settle();
    Tap("TopMenuTitleBarController/Bar/Back");
    Tap("List/Versus");
    EXPECT_NE(TopScreen(), "frontEnd_battle");
}

TEST_F(HomeTest, TheProfileBarFinishesOneSlideBeforeTheNext)
{
    R34TopMenuManager& bar = *R34TopMenuManager::Instance();
    const Transform& panel = FindObject("/R34TopMenuManager/Top/Panel")->GetTransform();
    bar.HideProfileBar();
    Seconds(0.1);
    bar.ShowProfileBar();
    Seconds(0.15);
    EXPECT_GT(panel.GetLocalPosition().y, 50);
    Seconds(0.6);
    EXPECT_FLOAT_EQ(panel.GetLocalPosition().y, -55);
    EXPECT_TRUE(bar.isShowingProfileBar);
}

TEST_F(HomeTest, AfterABattleWithoutAQuestTheHomeIsNotBlocked)
{
    PlayerInfoScript::Progress().LastActiveQuest = "gone";
    InputLock::Lock();
    MainMenuController& home = *MainMenuController::Instance();
    home.StartRoutine(home.GoToMapDirectlyAfterBattle("", false));
    Seconds(14);
    EXPECT_TRUE(InputLock::IsLocked());
    Seconds(2);
    EXPECT_FALSE(InputLock::IsLocked());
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
    EXPECT_TRUE(TopMenuTitleBarController::Instance()->IsVisible());
    EXPECT_FALSE(R34TopMenuManager::Instance()->isShowingProfileBar);
    EXPECT_EQ(BottomMenuController::Instance()->mStatus, BottomMenuStatus::Hide);
    Tap("/TopMenuTitleBarController/Bar/Home");
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    EXPECT_FALSE(TopMenuTitleBarController::Instance()->IsVisible());
    EXPECT_TRUE(R34TopMenuManager::Instance()->isShowingProfileBar);
    EXPECT_EQ(TopMenuTitleBarController::Instance()->CurrentScreenName, "frontEnd_main_menu_root");
}

TEST_F(HomeTest, TheTitleStaysUnderScreensThatKeepIt)
{
    const TopMenuTitleBarController& bar = *TopMenuTitleBarController::Instance();
    WhereLeads(kHome + "Left/Locker/Ball");
    TopMenuController::Instance()->OnClickSettings();
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_more_menu");
    EXPECT_TRUE(bar.IsVisible());
    MoreMainMenuLoader::Instance()->MoreMenuController()->OnClickBack();
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_inventory_grid");
    EXPECT_EQ(bar.CurrentScreenName, "frontEnd_inventory_grid");
    EXPECT_TRUE(bar.IsVisible());

    BottomMenuController::Instance()->OnClickButton(MenuType::FightModal); // from one titled screen to another
    Settle();
    EXPECT_EQ(bar.CurrentScreenName, "frontEnd_battle");
    EXPECT_TRUE(bar.IsVisible());
    Tap("/TopMenuTitleBarController/Bar/Back");
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    EXPECT_TRUE(IsShown("/MainMenuController/Content"));
    EXPECT_FALSE(bar.IsVisible());
    EXPECT_TRUE(R34TopMenuManager::Instance()->isShowingProfileBar);
}

TEST_F(HomeTest, TheBarTellsGainsAndExactAmounts)
{
    const int64_t xp = PlayerInfoScript::Player().RankXP() + 7;
    Announce(R"([9000, 0, {"None": {"RankXP": [)" + std::to_string(xp) + R"(, 7]}, "Currency": {"SoftCurrency": [50000, 1]}}])");
    Seconds(0.3);
    EXPECT_EQ(TextAt(kBar + "Player/Gain"), "+7");
    Picture("gain");
    Seconds(2.2);
    EXPECT_FALSE(IsShown(kBar + "Player/Gain"));
    Press(kBar + "Coins");
    Seconds(0.5);
    Picture("coins");
    EXPECT_TRUE(FindEvery<Text>().Any([](const Ref<Text>& text) { return text->GetText().starts_with("Coins 50,000\n"); }));
}

// After a reply or a question, when something else may just hold the input.
TEST_F(HomeTest, WhoeverIsSentHomeArrives)
{
    BottomMenuController& menu = *BottomMenuController::Instance();
    Tap(kTabs + "Roster");
    {
        const InputLock::Hold lock;
        menu.BackToHomeMenu();
        Seconds(1);
        EXPECT_EQ(TopScreen(), "frontEnd_roster_default");
    }
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    EXPECT_TRUE(menu.OnClickButton(MenuType::FightModal));
    menu.BackToHomeMenu();
    EXPECT_TRUE(Reaches("frontEnd_battle"));
    EXPECT_TRUE(Reaches("frontEnd_main_menu_root"));
    Settle();
}

TEST_F(HomeTest, TheBackKeyAsksBeforeTheGameEnds)
{
    GoBack();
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
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    badges.SetBadgeState(BadgeGroup::Gacha, "Loot", true);
    EXPECT_TRUE(menu.OnClickButton(MenuType::FightModal));
    EXPECT_FALSE(menu.OnClickButton(MenuType::FightModal));
    EXPECT_FALSE(menu.OnClickButton("Gacha"));
    EXPECT_TRUE(badges.GetBadgeState(BadgeGroup::Gacha, "Loot")) << "he has not seen it";
    const Vector2 mail = ToScreenPoint(*FindObject(kHome + "Left/Mail/Ball"));
    Input::TouchDown(0, mail);
    Frames(1);
    Input::TouchUp(0, mail);
    Settle();
    EXPECT_NE(TopScreen(), "frontEnd_player_profile_r34");
    EXPECT_FALSE(menu.IsMenuChanging());
    EXPECT_FALSE(menu.MenuLocked);
    // A screen that never comes is given up.
    EXPECT_TRUE(menu.OnClickButtonScreenInfo(MenuType::Main, nullptr, "frontEnd_nowhere"));
    Seconds(14);
    EXPECT_TRUE(menu.IsMenuChanging());
    Seconds(2);
    EXPECT_FALSE(menu.IsMenuChanging());
}

TEST_F(HomeTest, ComingBackAsksWhetherTheLeagueHasChanged)
{
    const char* const league = "lk_league/get_player_league_data/";
    const int before = server.CountRequests(league);
    Tap(kBar + "Player");
    EXPECT_EQ(server.CountRequests(league), before);
    Tap("CloseProfile");
    EXPECT_EQ(server.CountRequests(league), before + 1);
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

TEST_F(HomeTest, EveryRowOfTheSettingsAnswers)
{
    WhereLeads(kBar + "Settings");
    for (const char* row : {"Notifications", "Calendar", "Mail", "Blocked", "Delete"}) {
        const std::string there = Follow(kSettings + row);
        EXPECT_NE(there, "frontEnd_more_menu") << row;
        EXPECT_NE(there, "another popup") << row;
        if (there != "comes later") UIManager::Instance()->TopScreen()->Back();
        Settle();
    }
}

TEST_F(HomeTest, TheSettingsLinkAnAccountAndPartFromIt)
{
    Services::Get().facebook.answer = {.success = true, .userId = "7", .token = "access"};
    WhereLeads(kBar + "Settings");
    EXPECT_FALSE(IsShown(kSettings + "Facebook/Tick"));
    Press(kSettings + "Facebook");
    Seconds(2);
    Picture("linked");
    SimplePopupController::Instance()->OnCloseConnectReward();
    Settle();
    EXPECT_TRUE(IsShown(kSettings + "Facebook/Tick"));

    const Ref<MainMenuController> home = MainMenuController::Instance();
    Tap(kSettings + "Facebook");
    Picture("unlink");
    EXPECT_EQ(server.CountRequests("account/disconnectAuth/"), 0); // not before the player has agreed
    SimplePopupController::Instance()->OnClickYes();
    EXPECT_TRUE(Until([&] { return !home; })) << "The game does not start anew.";
    EXPECT_EQ(server.CountRequests("account/disconnectAuth/"), 1);
    EXPECT_TRUE(Until([&] { return MainMenuController::HasInstance() && MainMenuController::IsOnTop(); }, 30));
    EXPECT_FALSE(PlayerInfoScript::Player().UsingFacebook);
    WaitForLeague();
}

TEST_F(HomeTest, TheHomeIsSeenAgainAfterTheTitleBarsHomeButton)
{
    Tap("Locker/Ball");
    Tap("Home");
    EXPECT_EQ(FindObject("/MainMenuController/Content")->GetComponent<CanvasGroup>()->GetAlpha(), 1);
}

TEST_F(HomeTest, ATourForSubscribersWearsTheirSign)
{
    Open("frontEnd_circuit", {{"mode", MenuType::PVECircuitSelect_Missions}});
    ASSERT_TRUE(Until([] { return bool(FindObject("T8/VipTile/Subs/Signs/1")); })) << TopScreen();
    EXPECT_TRUE(IsShown("T8/VipTile/Subs/Signs/1/Missing"));
    EXPECT_FALSE(IsShown("T8/VipTile/Subs/Signs/2"));
    Picture("circuits-subscribers");
    GoBack();
}

// A link does not wait until a screen stands before it asks for the next one.
TEST_F(HomeTest, WhatALinkPassesStaysOutOfSight)
{
    const Ref<UIManager> stack = UIManager::Instance();
    stack->QueuePush("frontEnd_career_popup");
    ASSERT_TRUE(Reaches("frontEnd_career_popup"));
    const Ref<UIScreen> passed = stack->TopScreen();
    stack->QueuePush("frontEnd_circuit", New<ScreenInfo>(ScreenInfo{{"mode", MenuType::PVECircuitSelect}}));
    Settle();
    Seconds(1);
    ASSERT_NE(stack->TopScreen(), passed);
    EXPECT_EQ(passed->GetComponentBelow<CanvasGroup>()->GetAlpha(), 0);
    GoBack();
    EXPECT_EQ(stack->TopScreen(), passed);
    EXPECT_EQ(passed->GetComponentBelow<CanvasGroup>()->GetAlpha(), 1);
    GoBack();
}
