#include "app/home/BottomMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "engine/scene/Find.h"
#include "engine/scene/Scene.h"
#include "engine/ui/ScrollView.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "localserver/people/Person.h"
#include "localserver/RunningWeeks.h"
#include "pvp/FightClubController.h"
#include "pvp/FightClubWrestlerSlot_1_2_Script.h"
#include "social/DeepLinkManager.h"
#include "tests/app/HomeFixture.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialState.h"
#include "ui/popups/SimplePopupController.h"

static FactionFeudManager& Feuds() { return *FactionFeudManager::Instance(); }

// The player is in a faction, and its feud has come as far as a column of its row says.
class FeudRoadTest : public testing::Test, public Game, public HomeControls {
public:
    void Begin(const char* moment)
    {
        server.GoAhead(RunningWeeks::HoursUntil(std::string("FactionWars.") + moment));
        server.player.Set("faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}});
        SceneManager::Load("SpindleStartUpScene");
        ASSERT_TRUE(ReachesFrontEnd());
        WaitForLeague();
        BottomMenuController::Instance()->_showWelcomePromptThisSession = true;
        Press("/BottomMenuController/Bar/Tabs/Factions");
        ASSERT_TRUE(Until([] { return TopScreen() == "frontEnd_allianceMain"; }, 20)) << TopScreen();
        Settle();
        Tap("Tabs/Arena");
        while (TopScreen() != "frontEnd_allianceMain") GoBack(); // what the invasion has to say at the first visit
        FindObject("Body/Scroll")->GetComponent<ScrollView>()->SetVerticalPosition(0);
        Settle();
        Picture("arena");
    }
    static bool Reaches(std::string_view screen, double seconds = 20)
    {
        return Until([&] { return TopScreen() == screen; }, seconds);
    }
};

// The referee leads from the clubhouse into the feud.
TEST_F(FeudRoadTest, SLOW_IsShownToWhoDoesNotKnowFeuds)
{
    Begin("StartTime");
    Tap("Tabs/Missions");
    TutorialController& lessons = *TutorialController::Instance();
    ASSERT_TRUE(lessons.StartTutorialBlock("FactionR23_Arena"));
    for (const char* target : {"Tabs/Arena", "Feud/Open/Foot/Go", "Collider"}) {
        ASSERT_TRUE(Until([&] { return bool(lessons.DisplayedState()); }, 15)) << target << " " << TopScreen();
        Seconds(2);
        Picture("lesson-feud");
        Press(target);
    }
    EXPECT_TRUE(Until([&] { return !lessons.IsAnyTutorialActive(); }, 5));
    EXPECT_TRUE(lessons.IsBlockComplete("FactionR23_Arena"));
    EXPECT_EQ(TopScreen(), "frontEnd_factionFeud");
}

// Rules, the team, the search, a rival, one of his superstars, a fight and back.
TEST_F(FeudRoadTest, SLOW_LeadsFromTheClubhouseIntoAFightAndBack)
{
    Begin("StartTime");
    Press("Feud/Open/Foot/Go");
    ASSERT_TRUE(Reaches("frontEnd_factionfeud_modals")) << TopScreen();
    Settle();
    Tap("Buttons/Go");
    Tap("Buttons/Join");
    ASSERT_TRUE(Reaches("frontEnd_factionFeud_warAnims", 120)) << TopScreen();
    Seconds(3);
    Tap("Body/Touch");
    ASSERT_TRUE(Reaches("frontEnd_factionFeud")) << TopScreen();
    Settle();
    FindScreen<FactionFeudController>()->OnClickSelectOpponent(""); // a mate may have claimed the one on any tile
    ASSERT_TRUE(Reaches("frontEnd_factionFeud_opponentSelection")) << TopScreen();
    Press("Foot/Select");
    ASSERT_TRUE(Until([] { return bool(Feuds().GetClaimedOpponent()); }, 10));
    Seconds(4); // the board shows it
    Press("Own/Fighter(Clone)/Link");
    ASSERT_TRUE(Reaches("frontEnd_event")) << TopScreen();
    Settle();
    FindScreen<PVEPrepScreenController>()->OnClickOpponent();
    ASSERT_TRUE(Reaches("frontEnd_factionFeud_opponentSelection")) << TopScreen();
    Press("Opponent/Superstars/Place(Clone)/Tile");
    ASSERT_TRUE(Reaches("frontEnd_event")) << TopScreen();
    server.NextBattle(R"({"health": [100, 1]})");
    Press("Buttons/Fight");
    WaitForBattle();
    PlayMatch();
    ASSERT_TRUE(Until([] { return IsShown("Bar/Big"); }, 60));
    Press("Bar/Big");
    ASSERT_TRUE(Reaches("frontEnd_factionFeud", 60)) << TopScreen();
    ASSERT_TRUE(Until([] { return Feuds().GetClaimedOpponent() && !Feuds().GetClaimedOpponent()->fightsWon.empty(); }, 10));
    EXPECT_GT(Feuds().GetSelf()->warBrawlScore, 0);
    EXPECT_TRUE(Until([] { return IsShown("Own/Fighter(Clone)/Content/Pips/1/Mark"); }, 10));
}

// A changed line-up is saved, or lost only after a question.
TEST_F(FeudRoadTest, KeepsTheLineUp)
{
    Begin("StartTime");
    Press("Feud/Open/Foot/Go");
    ASSERT_TRUE(Reaches("frontEnd_factionfeud_modals")) << TopScreen();
    Settle();
    Tap("Buttons/Go");
    for (const bool saves : {false, true}) {
        Tap("Buttons/LineUp");
        ASSERT_EQ(TopScreen(), "frontEnd_factionfeud_fightcard");
        FightClubController& lineUp = *FindScreen<FightClubController>();
        lineUp.PlaceWrestler(FindEvery<FightClubWrestlerSlot_1_2_Script>().front(), nullptr);
        Settle();
        Picture(saves ? "line-up-saved" : "line-up-changed");
        if (saves) {
            Tap("Buttons/Save");
        } else {
            GoBack();
            EXPECT_EQ(TopScreen(), "frontEnd_factionfeud_modals");
            Picture("line-up-leave");
            Tap("Buttons/Go");
        }
        EXPECT_EQ(TopScreen(), "frontEnd_factionFeud");
        Seconds(1);
        EXPECT_EQ(TextAt("LineUp/Tile/Content/Stats/Standing"), saves ? "4/4" : "5/5");
    }
    Feuds().ForceRefreshFeudData(); // as the server has it
    Seconds(2);
    EXPECT_EQ(TextAt("LineUp/Tile/Content/Stats/Standing"), "4/4");
}

TEST_F(FeudRoadTest, SLOW_SurvivesLostAnswers)
{
    Begin("StartTime");
    Press("Feud/Open/Foot/Go");
    ASSERT_TRUE(Reaches("frontEnd_factionfeud_modals")) << TopScreen();
    Settle();
    Tap("Buttons/Go");
    server.Fail("lk_ff/join_team/", Fault::NoReply);
    Press("Buttons/Join");
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 120));
    Tap("Ok");
    EXPECT_FALSE(Feuds().isSendingJoinTeamRequest);
    Press("Buttons/Join");
    EXPECT_TRUE(Reaches("frontEnd_factionFeud_warAnims", 120)) << TopScreen();
    Seconds(3);
    Tap("Body/Touch");
    ASSERT_TRUE(Reaches("frontEnd_factionFeud")) << TopScreen();
    Settle();

    FindScreen<FactionFeudController>()->OnClickSelectOpponent("");
    ASSERT_TRUE(Reaches("frontEnd_factionFeud_opponentSelection")) << TopScreen();
    Settle();
    server.Fail("lk_ff/claim_opponent/", Fault::NoReply);
    Press("Foot/Select");
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 120));
    Tap("Ok");
    Settle();
    if (TopScreen() == "frontEnd_factionFeud_opponentSelection") Press("Foot/Select");
    EXPECT_TRUE(Until([] { return bool(Feuds().GetClaimedOpponent()); }, 10));
    EXPECT_TRUE(Reaches("frontEnd_factionFeud")) << TopScreen();
}

TEST_F(FeudRoadTest, LinksLeadToTheFeud)
{
    Begin("StartTime");
    GoBack();
    Settle();
    for (int i = 0; i < 2; ++i) DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.factionwar");
    ASSERT_TRUE(Until([] { return IsOnStack("frontEnd_factionFeud"); }, 20)) << TopScreen();
    Settle();
    Picture("link");
    while (TopScreen() != "frontEnd_factionFeud") GoBack();
    GoBack();
    EXPECT_EQ(TopScreen(), "frontEnd_allianceMain");
}
