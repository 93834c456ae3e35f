#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "campaign/Book_R46.h"
#include "campaign/CampaignEvents.h"
#include "campaign/ChapterData.h"
#include "campaign/MapCylinderController.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/QuestData.h"
#include "campaign/TourTileScript.h"
#include "core/InputLock.h"
#include "core/ServerHours.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Find.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "events/hubs/EventBase_R46.h"
#include "events/hubs/EventGrandTournamentSection_r505.h"
#include "events/hubs/EventsTimer.h"
#include "events/hubs/PVEUtils_R505.h"
#include "social/DeepLinkManager.h"
#include "social/InAppMessageManager.h"
#include "social/SimpleInAppMessagePopup.h"
#include "store/vip/PlayerSubscriptions.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

#include <algorithm>
#include <array>

struct Hubs : HomeSuite {
    Hubs() { MiscParams::Instance().PortalGrandTourRegisterUri = "https://portal.example/"; }
    // The screens below the top one, from the home up.
    static std::string Stack()
    {
        std::string names;
        for (const Ref<UIScreen>& screen : UIManager::Instance()->GetAllScreens()) names += screen->m_PrefabShortName + " ";
        return names;
    }
    // Scrolls on from the top until the middle of the tile can be touched.
    static void ShowTile(std::string_view path)
    {
        const Ref<ScrollView> list = FindObject("Body/List")->GetComponent<ScrollView>();
        const Ref<SceneObject> tile = FindObject(path);
        ASSERT_TRUE(tile) << path;
        const auto isInView = [&] {
            const float height = ToScreenPoint(*tile, Vector3(tile->GetRectTransform().GetRect().Center())).y;
            return height > 150 && height < float(Device::ScreenHeight()) - 150;
        };
        for (float position = 1; !isInView() && position > -0.1f; position -= 0.2f) {
            list->SetVerticalPosition(position);
            Frames(2);
        }
    }
    static std::string Back()
    {
        GoBack();
        Settle();
        return TopScreen();
    }
};

TEST_F(Hubs, CareerLeadsToTheNextMatchAndBackHome)
{
    Tap("Modes/Career");
    EXPECT_EQ(TopScreen(), "frontEnd_career_popup");
    EXPECT_EQ(TextAt("Road/Match"), "WHO LEFT THE DOOR OPEN?");
    Tap("Buttons/Fight");
    EXPECT_TRUE(Reaches("frontEnd_event_info")) << Stack();
    Settle();
    EXPECT_EQ(Back(), "frontEnd_pve_sidebar"); // the map
    EXPECT_EQ(Back(), "frontEnd_tour_select_r42");
    EXPECT_EQ(Back(), "frontEnd_career_popup");
    Back();
    EXPECT_TRUE(IsShown("Modes/Career"));
}

TEST_F(HomeFixture, CareerLeadsPastRoadsThatAreDoneUntilAllAre)
{
    LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    const auto note = [&](int difficulty, int stars) {
        for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetChapterListByBookID("Road"))
            for (const Ptr<QuestData>& quest : chapter->QuestsWithDifficulty(difficulty))
                progress.AddQuestToCompList(difficulty, quest, stars);
    };
    for (int difficulty : {0, 1}) note(difficulty, 3);
    note(2, -1); // open
    Tap("Modes/Career");
    EXPECT_EQ(PlayerInfoScript::Player().SelectedDifficulty, 0); // until he fights there
    EXPECT_EQ(TextAt("Road/Sign/Label"), "NEXT UP");
    const std::string match = ZQXLocalization::Get(BottomMenuController::FindNextQuest_R33()->LevelName());
    EXPECT_EQ(TextAt("Road/Match"), ToUpper(match)) << "the home shows the way to the same one";
    Tap("Buttons/Change");
    note(2, 3);
    GoBack();
    Settle();
    EXPECT_EQ(TextAt("Road/Sign/Label"), "ALL WON. ONCE MORE?");
    GoBack();
    Tap("Tabs/Fight");
    Picture("road-done");
    EXPECT_EQ(TextAt("Next/Caption"), "All Won. Once More?");
    Tap("/TopMenuTitleBarController/Bar/Home");
    Picture("road-done-home");
    EXPECT_EQ(TextAt("Quick/Ribbon/Text"), "ONCE MORE?");
}

TEST_F(Hubs, EachTileLeadsSomewhere)
{
    const struct {
        const char *hub, *tile, *screen;
    } cases[] = {
        {"Modes/Career", "Buttons/Change", "frontEnd_tour_select_r42"}, // there is only one book
        {"Modes/Career", "Daily/Tiles/T1", "frontEnd_tour_select_r42"},
        {"Modes/Career", "Daily/Tiles/T1/Icons/Prizes", "frontEnd_tour_reward_popup_r34"},
        {"Modes/Career", "Vip/Tiles/T7", "frontEnd_vip_required_info_popup"},
        {"Modes/Events", "Tours/Tiles/T8", "frontEnd_subs_offer_details_r32"},
        {"Modes/Events", "Books/Head/Side/Shop", "frontEnd_battle_shop_r47"},
        {"Modes/Events", "Books/Head/Side/Info", "frontEnd_stipulation_tutorial_r49"},
        {"Modes/Events", "GrandTour/Tiles/Hourglass-1/Icons/Rules", "frontEnd_grand_tour_rule_r505"},
        {"Modes/Events", "GrandTour/Tiles/Hourglass-1/Title", "frontEnd_grand_tour_register_r505"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.tile);
        Tap(c.hub);
        ShowTile(c.tile);
        Tap(c.tile);
        EXPECT_EQ(TopScreen(), c.screen);
        for (int i = 0; i < 4 && !IsShown("Modes/Career"); ++i) Back();
    }
}

TEST_F(Hubs, WhatIsNewIsMarkedOnTheHomeUntilThePlayerHasBeenThere)
{
    Tap("Modes/Events");
    const auto firstOf = [](std::string_view section) { return std::string(FindObject(section)->GetChild(0).GetName()); };
    const std::string tour = firstOf("Tours/Tiles"), book = firstOf("Books/Tiles");
    Back();
    BadgingSystemManager_R48::Instance()->SetBadgeState(BadgeGroup::Event, BadgingSystemManager_R48::GetChapterBadgeID(tour, 0), true);
    for (const std::string& tile : {"Books/Tiles/" + book, "Tours/Tiles/" + tour}) {
        Tap("Modes/Events");
        ShowTile(tile);
        Tap(tile);
        while (TopScreen() != "frontEnd_events_popup") Back();
        Back();
        EXPECT_EQ(IsShown("Modes/Events/Badge"), tile.starts_with("Books")) << tile;
    }
}

TEST_F(Hubs, TheGrandTournamentAsksOnceForTheRegistration)
{
    const char* const tour = "GrandTour/Tiles/Hourglass-1/Title";
    Preferences::Delete("ViewedGrandTourRegister-Hourglass");
    Preferences::SetInt(GameConstants::HasPlayedTicketedEventTutorial, 1);
    Tap("Modes/Events");
    ShowTile(tour);
    Tap(tour);
    EXPECT_EQ(TopScreen(), "frontEnd_grand_tour_register_r505");
    EXPECT_EQ(Back(), "frontEnd_tour_select_r42"); // the way on, and not away
    EXPECT_EQ(Back(), "frontEnd_events_popup");
    Tap(tour);
    EXPECT_EQ(TopScreen(), "frontEnd_tour_select_r42");
}

// Nor does it lie below the map after a match.
TEST_F(Hubs, WhatTicketsAreIsToldOnceEvenIfItIsClosedAtOnce)
{
    Preferences::Delete(GameConstants::HasPlayedTicketedEventTutorial);
    const std::string cup = "Books/Tiles/Cup-1";
    Tap("Modes/Events");
    ShowTile(cup);
    Tap(cup);
    EXPECT_EQ(TopScreen(), "frontEnd_ticketed_event_tutorial");
    EXPECT_EQ(Back(), "frontEnd_tour_select_r42");
    EXPECT_EQ(Back(), "frontEnd_events_popup");
    Tap(cup);
    EXPECT_EQ(TopScreen(), "frontEnd_tour_select_r42");
    Picture("tickets");
    for (const auto& [button, title] : {std::pair("Tickets/Ticket", "Cup Tickets"), {"Tickets/Chips", "Cup Chips"}}) {
        Tap(button);
        EXPECT_EQ(TextAt("frontEnd_inventory_modal(Clone)/Panel/Title"), title);
        Back();
    }
    Tap("Tickets/Ticket/Add");
    EXPECT_EQ(TopScreen(), "frontEnd_store");
}

TEST_F(Hubs, AfterTheQualificationOnlyTheBestGoOn)
{
    const List<Ptr<Book_R46>> books = PVEUtils_R505::GetActiveGrandTourBook();
    ASSERT_EQ(books.size(), 1u);
    Chapter_R46& qualification = *books[0]->GrandTourQualificationRound;
    Tap("Modes/Events");
    EXPECT_TRUE(FindObject("GrandTour/Tiles/Hourglass-1/Icons/Rules"));
    const auto setRank = [&](int rank) {
        qualification.Rank = rank;
        ICMultiplayerEvent::OnUpdateLeaderboardRank();
        Frames(2);
        return bool(FindObject("GrandTour/Tiles/Hourglass-1/Icons/Rules"));
    };
    qualification.RawWebGrandTourEndTime = qualification.RawWebGrandTourLeaderBoardExpiredTime = 1;
    EXPECT_FALSE(setRank(-1));
    EXPECT_TRUE(IsShown("GrandTour/Tiles/Hourglass-1"));
    EXPECT_TRUE(setRank(books[0]->CapQualifiedPlayer()));
    EXPECT_FALSE(setRank(books[0]->CapQualifiedPlayer() + 1));
}

TEST_F(Hubs, WhatIsOverLeavesAndTheLastOneLeavesTheHallQuiet)
{
    Tap("Modes/Events");
    EXPECT_FALSE(IsShown("Body/Nothing"));
    const Ref<SceneObject> hub = FindObject("Body/List");
    for (const Ref<EventBase_R46>& tile : hub->GetComponentsBelow<EventBase_R46>()) {
        const Ref<SceneObject> section = tile->GetObject().GetParent()->GetParent();
        const bool isLast = section->GetComponentsBelow<EventBase_R46>().size() == 1;
        tile->Hide();
        Frames(2);
        EXPECT_FALSE(tile);
        EXPECT_EQ(section->IsActive(), !isLast);
    }
    EXPECT_TRUE(IsShown("Body/Nothing"));
    Tap("Body/Nothing/Button");
    EXPECT_EQ(TopScreen(), "frontEnd_career_popup");
}

// The game stands still while the player is in another app; the server does not.
TEST_F(Hubs, TimeGoesOnInTheBackground)
{
    Tap("Modes/Events");
    const Ref<EventsTimer> timer = FindObject("Body/List")->GetComponentBelow<EventsTimer>();
    bool isOver = false;
    timer->Refresh();
    timer->UpdateTimer(40, [&] { isOver = true; });
    App::SetPaused(true);
    Seconds(45);
    App::SetPaused(false);
    EXPECT_TRUE(Until([&] { return isOver; }, 2));
}

// The league decides what is open, and comes a moment after the home.
TEST_F(Hubs, AClosedTourIsThereAgainWhenItOpensInFrontOfThePlayer)
{
    LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    const auto knowsBoth = [&] { // the bus leaves when the fête begins
        return std::ranges::all_of(std::array{"T2", "T6"}, [&](const char* tour) {
            return progress.IsQuestUnlocked(0, ChapterDataManager::Instance().GetData(tour)->Quests()[0], nullptr);
        });
    };
    progress.ClearLimitedTimeChapterProgress(); // as at the first login of a day
    EXPECT_FALSE(knowsBoth());
    ServerHours::onNewHour();
    EXPECT_TRUE(Until(knowsBoth, 10));
}

TEST_F(Hubs, ALeagueOpensWhatItBringsWhileThePlayerLooks)
{
    Announce(R"([42050, 0, {"league_id": 1}])");
    Seconds(1);
    Tap("Modes/Events");
    EXPECT_FALSE(IsShown("Tours/Tiles"));
    Announce(R"([42050, 0, {"league_id": 2}])");
    Seconds(1);
    EXPECT_TRUE(FindObject("Tours/Tiles")->GetChild(0).GetComponent<EventBase_R46>()->IsLocked()); // announced
    Announce(R"([42050, 0, {"league_id": 3}])");
    Seconds(1);
    EXPECT_FALSE(FindObject("Tours/Tiles")->GetChild(0).GetComponent<EventBase_R46>()->IsLocked());
}

TEST_F(Hubs, SpecialRulesAreExplainedOnceAndTheWayLeadsToThem)
{
    Announce(R"([42050, 0, {"league_id": 8}])");
    Seconds(1);
    Preferences::Delete("ViewedStipulationTutorial");
    Tap("Modes/Events");
    ASSERT_EQ(TopScreen(), "frontEnd_stipulation_tutorial_r49");
    Tap("Panel/Buttons/Go");
    EXPECT_EQ(TopScreen(), "frontEnd_events_popup");
    EXPECT_LT(FindObject("Body/List")->GetComponent<ScrollView>()->GetVerticalPosition(), 0.5f);
    Back();
    Tap("Modes/Events");
    EXPECT_EQ(TopScreen(), "frontEnd_events_popup");
}

TEST_F(Hubs, TwoPressesAtOnceOpenOneScreen)
{
    for (const char* tile : {"Daily/Tiles/T1", "Buttons/Change", "Buttons/Fight"}) {
        SCOPED_TRACE(tile);
        Tap("Modes/Career");
        for (int i = 0; i < 2; ++i) FindObject(tile)->GetComponent<Button>()->Click();
        Settle();
        Seconds(2);
        EXPECT_NE(TopScreen(), "frontEnd_career_popup");
        for (int i = 0; i < 3 && TopScreen() != "frontEnd_career_popup"; ++i) Back();
        EXPECT_EQ(TopScreen(), "frontEnd_career_popup");
        Back();
        EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    }
}

// As the news and the calendar have them.
TEST_F(Hubs, ALinkLeadsToABook)
{
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.quests/T1");
    EXPECT_TRUE(Until([] { return TopScreen() == "frontEnd_tour_select_r42" || TopScreen() == "frontEnd_pve_sidebar"; })) << Stack();
    Settle();
    while (TopScreen() == "frontEnd_event_info" || TopScreen() == "frontEnd_pve_sidebar" || TopScreen() == "frontEnd_tour_select_r42")
        Back();
    EXPECT_EQ(TopScreen(), "frontEnd_career_popup");
}

// The hubs do without what is lost, and ask again the next time.
TEST_F(Hubs, AnswersThatAreLostKeepNobodyOut)
{
    const std::string versus = "lk_versus/overall/get_tourney_data_all/";
    for (const char* hub : {"Modes/Career", "Modes/Events"}) {
        SCOPED_TRACE(hub);
        server.Fail(versus, Fault::NoReply);
        Tap(hub);
        const std::string screen = TopScreen();
        EXPECT_NE(screen, "frontEnd_main_menu_root");
        EXPECT_FALSE(InputLock::IsLocked());
        Seconds(30);
        EXPECT_EQ(TopScreen(), screen);
        EXPECT_FALSE(SimplePopupController::Instance()->IsActive());
        Back();
        server.Heal();
        const int asked = server.CountRequests(versus);
        Tap(hub);
        EXPECT_EQ(server.CountRequests(versus), asked + 1);
        Back();
    }
}

struct HubsAndBattles : HomeFixture {
    HubsAndBattles() : HomeFixture(SystemLanguage::English) { WaitForLeague(); }
};

TEST_F(HubsAndBattles, TheCellarOpensToWhoBuysItsKey)
{
    Tap("Modes/Events");
    Tap("Tours/Tiles/T8");
    ASSERT_EQ(TopScreen(), "frontEnd_subs_offer_details_r32");
    Press("Panel/Buttons/1");
    ASSERT_TRUE(Until([] { return PlayerInfoScript::Subscriptions().HaveAnyGroupIsSubscriber(); }, 60));
    Seconds(3);
    for (int i = 0; i < 6 && TopScreen() != "frontEnd_events_popup"; ++i) Hubs::Back();
    ASSERT_EQ(TopScreen(), "frontEnd_events_popup");
    Tap("Tours/Tiles/T8");
    EXPECT_EQ(TopScreen(), "frontEnd_tour_select_r42");
}

TEST_F(HubsAndBattles, SLOW_FromAMatchTheWayBackLeadsThroughTheHub)
{
    Tap("Modes/Events");
    const std::string tour = "Tours/Tiles/" + std::string(FindObject("Tours/Tiles")->GetChild(0).GetName());
    Hubs::Back();
    const struct {
        const char *mode, *hub;
        std::string press;
    } cases[] = {{"Modes/Career", "frontEnd_career_popup", "Buttons/Fight"}, {"Modes/Events", "frontEnd_events_popup", tour}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.mode);
        Tap(c.mode);
        Tap(c.press);
        if (TopScreen() == "frontEnd_tour_select_r42") FindFirst<TourTileScript>()->OnClick();
        Seconds(3);
        const Ref<MapCylinderController> map = MapCylinderController::Instance();
        if (TopScreen() == "frontEnd_pve_sidebar") map->ShowQuestInfo(map->CurrentChapter->Quests()[0]->ID);
        ASSERT_TRUE(Reaches("frontEnd_event_info")) << Hubs::Stack();
        Settle();
        server.NextBattle(R"({"seed": 7, "health": [100, 1]})");
        Tap("Panel/Buttons/Go");
        Press("Foot/Buttons/Fight");
        WaitForBattle();
        PlayMatch();
        ASSERT_TRUE(Until([] { return IsShown("Bar/Big"); }, 60));
        Seconds(2);
        if (const char* newRank = "UI_PlayerRankup(Clone)/Panel/Close"; IsShown(newRank)) { // it stands over the results
            Press(newRank);
            Seconds(1);
        }
        Press("Bar/Big");
        ASSERT_TRUE(Until([] { return SceneFlowManager::InFrontEnd() && TopScreen() == "frontEnd_event_info"; }, 60)) << Hubs::Stack();
        Settle();
        EXPECT_EQ(Hubs::Back(), "frontEnd_pve_sidebar");
        EXPECT_EQ(Hubs::Back(), "frontEnd_tour_select_r42");
        EXPECT_EQ(Hubs::Back(), c.hub);
        Hubs::Back();
        EXPECT_TRUE(IsShown("Modes/Career"));
    }
}

struct HubsOfTheWeek : HomeFixture, testing::WithParamInterface<int> {
    HubsOfTheWeek() : HomeFixture(SystemLanguage::English, GetParam() * 24) { WaitForLeague(); }
};
INSTANTIATE_TEST_SUITE_P(Days, HubsOfTheWeek, testing::Range(0, 7));

TEST_P(HubsOfTheWeek, SLOW_HaveNoTileThatLeadsNowhere)
{
    Preferences::SetInt("ViewedStipulationTutorial", 1);
    server.Push(Json::Parse(R"([42050, 0, {"league_id": 8}])"));
    Until([] { return InAppMessageManager::Instance()->IsShowing("HOME"); }, 3); // some days begin with news
    for (const Ref<SimpleInAppMessagePopup>& news : FindEvery<SimpleInAppMessagePopup>()) news->Close();
    Settle();
    for (const char* mode : {"Modes/Career", "Modes/Events"}) {
        Tap(mode);
        const std::string hub = TopScreen();
        List<std::string> tiles;
        for (const Ref<EventBase_R46>& tile : FindObject("Body/List")->GetComponentsBelow<EventBase_R46>())
            if (!tile->IsLocked()) tiles.Add("Tiles/" + std::string(tile->GetObject().GetName()));
        EXPECT_FALSE(tiles.empty());
        for (const std::string& tile : tiles) {
            SCOPED_TRACE(tile);
            Hubs::ShowTile(tile);
            Tap(tile);
            const Ref<SceneObject> pressed = FindObject(tile);
            const bool isPage = pressed && pressed->GetComponent<EventGrandTournamentUnqualifiedItem_R505>(); // in the browser
            EXPECT_EQ(TopScreen() == hub, isPage);
            while (TopScreen() != hub && !IsShown("Modes/Career")) Hubs::Back();
            if (IsShown("Modes/Career")) Tap(mode);
        }
        while (TopScreen() != "frontEnd_main_menu_root") Hubs::Back(); // an offer for whoever has looked around may lie there
    }
}
