#include "app/home/BottomMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "engine/scene/Scene.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "localserver/people/Person.h"
#include "localserver/RunningWeeks.h"
#include "tests/app/HomeFixture.h"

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
    }
    static bool Reaches(std::string_view screen, double seconds = 20)
    {
        return Until([&] { return TopScreen() == screen; }, seconds);
    }
};

TEST_F(FeudRoadTest, LeadsFromTheClubhouseIntoABrawl)
{
    Begin("StartTime");
    Press("Foot/Go");
    ASSERT_TRUE(Reaches("frontEnd_factionfeud_modals")) << TopScreen(); // the rules, once
    Settle();
    Tap("Buttons/Go");
    Tap("Buttons/Join");
    EXPECT_TRUE(Reaches("frontEnd_factionFeud_warAnims", 120)) << TopScreen();
    Seconds(3);
    Tap("Body/Touch");
    Settle();
    Seconds(2);
    Press("Others/Fighter(Clone)");
    Settle();
    Picture("road-1");
    Press("Foot/Select");
    Settle();
    Seconds(4);
    Picture("road-2");
    Press("Own/Fighter(Clone)/Link");
    Settle();
    FindScreen<PVEPrepScreenController>()->OnClickOpponent();
    Settle();
    Picture("road-3");
    EXPECT_EQ(TopScreen(), "frontEnd_factionFeud_opponentSelection");
    Press("Opponent/Superstars/Place(Clone)/Tile");
    Settle();
    Picture("road-4");
    EXPECT_EQ(TopScreen(), "frontEnd_event");
    server.NextBattle(R"({"health": [100, 1]})");
    Press("Buttons/Fight");
    WaitForBattle();
    Picture("road-5");
    PlayMatch();
    Seconds(15);
    Press("Bar/Big");
    Picture("road-6");
    EXPECT_TRUE(Reaches("frontEnd_factionFeud", 60)) << TopScreen();
    Picture("road-7");
    Seconds(4);
    Picture("road-8");
    EXPECT_EQ(TopScreen(), "x");
}
