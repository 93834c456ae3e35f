#include "app/home/MainMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeague.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/ChapterProgress_R46.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/MapCylinderController.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/UICSSBonusIconBattleHub_R44.h"
#include "events/contests/superstars/UICSSBonusIconCylinder_R44.h"
#include "events/contests/superstars/UICSSBonusPrematchController_R44.h"
#include "events/contests/superstars/UICSSBoostedIcon_R44.h"
#include "events/hubs/EventBase_R46.h"
#include "social/DeepLinkManager.h"
#include "store/screen/ContextualUpsellPopupController_R45.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/app/HomeFixture.h"
#include "tests/campaign/CampaignRows.h"
#include "ui/stack/UIManager.h"

// The road of a player to a quest, and back from it.
class MapTest : public HomeFixture {
public:
    using HomeFixture::HomeFixture;
    void OpenMap()
    {
        for (const char* path : {"Tabs/Fight", "List/Road", "C1/Tour"}) Tap(path);
    }
};

TEST_F(MapTest, TapsLeadToAQuest)
{
    OpenMap();
    EXPECT_EQ(TopScreen(), "frontEnd_event_info");
    const Ref<MapCylinderController> map = MapCylinderController::Instance();
    ASSERT_TRUE(map);
    EXPECT_EQ(map->MapNodeScripts.size(), 9u);
}

TEST_F(MapTest, ATourOfALaterLeagueCannotBeFoughtYet)
{
    server.Change([](Value& player) { player["league"].Set("id", 1); });
    PlayerInfoScript::League().currentPlayerLeague->UpdateLeagueLevel(1, /*isDataChange=*/false);
    for (const char* path : {"Tabs/Fight", "List/Tours"}) Tap(path);
    EXPECT_TRUE(IsShown("T1/Tile/Lock"));
    EXPECT_FALSE(IsShown("T1/Tile/Fresh"));
    for (const char* path : {"T1/Tile", "T1/Tour"}) Tap(path);
    const Ref<MapCylinderController> map = MapCylinderController::Instance();
    ASSERT_TRUE(map && map->LeagueLocked);
    for (const Ref<MapCylinderNodeScript>& node : map->MapNodeScripts)
        if (node->IsQuestNode()) EXPECT_EQ(node->ProgressionStatus(), MapProgression::Locked) << node->MapNodeData->Quest->ID;
}

// A link, or a tile that leads to a quest, pressed as soon as the home is there.
class QuickJump : public testing::Test, public Game, public HomeControls {
public:
    QuickJump() : Game("front end") {}
};

TEST_F(QuickJump, WaitsForTheBookOfACup)
{
    ASSERT_TRUE(Reaches("frontEnd_main_menu_root"));
    ASSERT_FALSE(PlayerInfoScript::Books().parseDataDone);
    DeepLinkManager::Instance()->JumpToPvEChapter(Quest("Q_CUP_001")->Chapter(), "Q_CUP_001", -1, /*openPreparation=*/false);
    DeepLinkManager::Instance()->StartDeepLinkJump(/*shade=*/true);
    EXPECT_TRUE(Reaches("frontEnd_event_info", 20));
}

TEST_F(MapTest, WhoCannotJoinACupIsToldWhy)
{
    const Ref<MainMenuController> home = MainMenuController::Instance();
    home->StartRoutine(home->GoToMapDirectlyAfterBattle("Q_CUP_001", /*openPreparation=*/false));
    ASSERT_TRUE(Reaches("frontEnd_event_info", 30));
    Settle();
    const Ptr<ChapterProgress_R46> progress = PVEUtils_R46::GetChapterProgressById("T3", 0);
    ASSERT_EQ(std::exchange(progress->FreeEntry, 0), 1);
    EXPECT_EQ(WhereLeads("Panel/Buttons/Go"), ContextualUpsellPopupController_R45::templateName) << "it wants a ticket";
    Picture("map-ticket");
    UIManager::Instance()->QueuePop();
    Settle();
    EXPECT_EQ(FindObject("Panel/Buttons/Go")->GetTag(), "Costs") << "a hasty finger joins nothing that takes a ticket";

    progress->FreeEntry = 1;
    server.Answer("lk_modular_pve/join_chapter/", "[46005, -50002]");
    EXPECT_EQ(WhereLeads("Panel/Buttons/Go"), "popup") << "it is over";
    EXPECT_TRUE(Reaches("frontEnd_battle", 30));
}

// A live event that pays more for one superstar, in one quest, for a while.
TEST_F(MapTest, AQuestTellsWhatALiveEventPaysThere)
{
    const auto event = New<RBEEventData>();
    event->ID = "Jubilee";
    event->CurrencyID = "SoftCurrency";
    const DateTime now = TFUtils::ServerTimeUtc();
    event->StartTime = now.AddDays(-1);
    event->EndTime = now.AddDays(1);
    const auto user = New<RBEUser>();
    user->EventID = "Jubilee";

    OpenMap();
    RBEManager& events = *RBEManager::Instance();
    events.lastRBEUserData = {user};
    events.lastRBEEvents = {event};
    const std::string hour = std::to_string(now.ToUnix() - 1800) + ":" + std::to_string(now.ToUnix() + 1800);
    const CampaignRows rows(R"([{"ID": "Tour", "QuestLine": "Main"}])",
        R"([{"QuestID": "Party", "A0": "Tour", "Css": [{"I1": "Jubilee", "I2": "SS_117", "I3": ")" + hour +
            R"(", "I4": "SoftCurrency:50"}]},
            {"QuestID": "Usual", "A0": "Tour"}])");
    const Ptr<QuestData> party = Quest("Party");
    QuestDataManager::Instance().PostLoadData();
    EXPECT_TRUE(events.cssManager->GetTours("Jubilee"));
    const Ptr<CSSTourDataBase_R48> tour = party->GetCSSTourData();
    ASSERT_TRUE(tour && tour->IsActive());
    const LKResourceData& owned = PlayerInfoScript::Resources();
    EXPECT_EQ(tour->GetRBECurrencyBonus(*owned.GetWrestlerBySSGroupID("SS_117")), 50);
    EXPECT_EQ(tour->GetRBECurrencyBonus(*owned.GetWrestlerBySSGroupID("SS_114")), std::nullopt);

    const Ref<UICSSBonusIconCylinder_R44> bonus = FindFirst<UICSSBonusIconCylinder_R44>();
    bonus->UpdateCSSBonusIcon(party);
    EXPECT_EQ(TextAt("Contest/Words"), "Bonus  +50");
    Settle();
    Picture("map-contest");
    bonus->UpdateCSSBonusIcon(Quest("Usual"));
    EXPECT_FALSE(IsShown("Contest/Words"));
    event->EndTime = now.AddDays(-0.5);
    bonus->UpdateCSSBonusIcon(party);
    EXPECT_FALSE(IsShown("Contest/Words")) << "it is over";
    event->EndTime = now.AddDays(1);
    Push("frontEnd_event");
    Settle();
    const Ref<UICSSBonusPrematchController_R44> lineUp = FindFirst<UICSSBonusPrematchController_R44>();
    lineUp->Setup(*party, {owned.GetWrestlerBySSGroupID("SS_117"), nullptr, owned.GetWrestlerBySSGroupID("SS_114")});
    EXPECT_TRUE(lineUp->IsCSSIconActiveByIndex(0));
    EXPECT_FALSE(lineUp->IsCSSIconActiveByIndex(1)) << "nobody is there";
    Picture("preparation-contest");
    const Ref<EventBase_R46> tile = Instantiate(Template::Load("Prefabs/Hubs/Card"), &lineUp->GetObject())->GetComponent<EventBase_R46>();
    tile->cssBonusIcon->Populate({party, Quest("Usual")}, /*locked=*/false);
    EXPECT_EQ(tile->cssBonusIcon->GetComponentsBelow<UICSSBoostedIcon_R44>().size(), 1U);
    Settle();
    Picture("hub-contest");
}

// The walk after a first victory, without the match before it.
class WalkTest : public MapTest {
public:
    WalkTest() : MapTest(ValueMap{{"quests", ValueMap{{"Q_QXN_001", 3}}}})
    {
        const Ptr<QuestData> won = QuestDataManager::Instance().GetData("Q_QXN_001");
        PlayerInfoScript::Progress().AddQuestToNewList(0, won, LKPVEProgressionData::CLEAR_FIRSTTIME_KEY, 1);
        PlayerInfoScript::Progress().LastActiveQuest = won->ID;
        for (const char* path : {"Tabs/Fight", "List/Road"}) Tap(path);
        Press("C1/Tour");
        EXPECT_TRUE(Until([] {
            return MapCylinderController::HasInstance() && MapCylinderController::Instance()->FirstTimeClearedPresentationInProgress;
        }));
    }
};

TEST_F(WalkTest, EndsAtTheNextQuest)
{
    Settle();
    ASSERT_TRUE(Reaches("frontEnd_event_info"));
    Settle();
    EXPECT_EQ(TextAt("Panel/Title"), "2 - Mind the Mats");
}

TEST_F(WalkTest, LeavesTheInputFreeWhenTheMapHides)
{
    MapCylinderController::Instance()->MenuHideFunc();
    EXPECT_TRUE(Until([] { return !InputLock::IsLocked(); }, 5));
    EXPECT_FALSE(MapCylinderController::Instance()->FirstTimeClearedPresentationInProgress);
}

// Matches are won by the next blow, or lost by it. The server keeps what the player has when the game starts again.
class RoadTest : public testing::Test {
public:
    struct Visit : MapTest {
        using MapTest::MapTest;
        void TestBody() override {}
        // From the quest panel into the ring and back: to the map after a win, else to the preparation for another try.
        void Fight(bool wins)
        {
            server.NextBattle(wins ? R"({"seed": 7, "health": [100, 1]})" : R"({"seed": 7, "health": [1, 100]})");
            if (TopScreen() != "frontEnd_event") Tap("Panel/Buttons/Go");
            Press("Foot/Buttons/Fight");
            WaitForBattle();
            PlayMatch();
            ASSERT_TRUE(Until([&] { return IsShown("Bar/Big"); }, 60));
            Seconds(2);
            Press("Bar/Big");
            const char* next = wins ? "frontEnd_event_info" : "frontEnd_event";
            ASSERT_TRUE(Until([&] { return SceneFlowManager::InFrontEnd() && TopScreen() == next; }, 60)) << TopScreen();
            Settle();
        }
        std::string Chosen() { return TextAt("Panel/Title"); }
    };
};

TEST_F(RoadTest, SLOW_WinsAreThereAfterARestart)
{
    Value kept;
    {
        Visit visit;
        visit.OpenMap();
        for (const char* next : {"2 - Mind the Mats", "3 - The Caretaker's Broom", "4 - Lost Property"}) {
            visit.Fight(/*wins=*/true);
            EXPECT_EQ(visit.Chosen(), next);
        }
        visit.Fight(/*wins=*/false);
        EXPECT_EQ(PlayerInfoScript::State().CurrentActiveQuest->ID, "Q_QXN_004") << "a lost quest is offered again";
        visit.Fight(/*wins=*/true);
        EXPECT_EQ(visit.Chosen(), "5 - Double Booking");
        visit.server.Settle();
        kept = visit.server.Player();
    }
    Visit visit(kept);
    visit.OpenMap();
    EXPECT_EQ(visit.Chosen(), "5 - Double Booking");
    EXPECT_EQ(kept["quests"].size(), 4u);
}
