// What a player sees when a phase ends while he looks on.
#include "engine/scene/Find.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/ui/Text.h"
#include "localserver/people/Person.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/SharedClock.h"
#include "ui/stack/UIManager.h"

#include <ostream>
#include <vector>

struct PhaseEnd {
    const char* name;
    const char* moment;
    std::vector<const char*> way; // pressed from the home
    const char* comes;            // a screen, or an object of one

    friend void PrintTo(const PhaseEnd& end, std::ostream* out) { *out << end.name; }
};

class PhaseEnds : public testing::Test, public Game, public HomeControls, public testing::WithParamInterface<PhaseEnd> {
public:
    static void CloseWhatCame()
    {
        for (int calm = 0; calm < 3; Seconds(0.5))
            if (TopScreen() == "frontEnd_main_menu_root") ++calm;
            else calm = 0, GoBack();
    }
    static bool HasCome(const std::string& what) { return TopScreen() == what || IsShown(what); }

    void GoThere()
    {
        SharedClock::GoNear(GetParam().moment, 300);
        server.Change({{"faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}}}});
        SceneManager::Load("SpindleStartUpScene");
        ASSERT_TRUE(ReachesFrontEnd());
        WaitForLeague();
        CloseWhatCame();
        for (const char* button : GetParam().way) {
            Press(button);
            Settle();
            Seconds(2);
            if (IsShown("Panel/Close")) Tap("Panel/Close"); // what a page has to say at the first visit
        }
        EXPECT_FALSE(HasCome(GetParam().comes)) << TopScreen();
        server.Change([](Value& player) {
            if (player.Contains("invasion")) player["invasion"].Set("chosen", true); // who has, shares its team's prize
        });
    }
    static void ExpectWhatIsNext()
    {
        EXPECT_TRUE(Until([] { return HasCome(GetParam().comes); }, 40)) << TopScreen();
        Settle();
        Seconds(3);
        Picture(std::string("phase-") + GetParam().name);
        for (const Ref<Text>& text : FindEvery<Text>()) EXPECT_NE(text->GetText(), "00s") << text->GetObject().GetPath();
    }

private:
    const SharedClock m_clock;
};

TEST_P(PhaseEnds, SLOW_ShowWhatIsNext)
{
    GoThere();
    SharedClock::GoNear(GetParam().moment, 3);
    ExpectWhatIsNext();
}

TEST_P(PhaseEnds, SLOW_ShowWhatIsNextToWhoComesBackToTheGame)
{
    GoThere();
    App::SetPaused(true);
    SharedClock::GoNear(GetParam().moment, 1);
    Seconds(5);
    App::SetPaused(false);
    ExpectWhatIsNext();
}

static constexpr const char *kFactions = "/BottomMenuController/Bar/Tabs/Factions", *kContests = "/BottomMenuController/Bar/Tabs/Contests";

INSTANTIATE_TEST_SUITE_P(All, PhaseEnds,
    testing::Values(PhaseEnd{"InvasionBegins", "InvasionDetail.BattleStart", {kFactions, "Tabs/Arena"}, "Ways/Map"},
        PhaseEnd{"InvasionIsOver", "InvasionDetail.BattleEnd", {kFactions, "Tabs/Arena"}, "Claim/Claim"},
        PhaseEnd{"BossArrives", "BossEvents.Battle", {kFactions, "Tabs/Boss"}, "Foot/Create"},
        PhaseEnd{"BossLeaves", "BossEvents.BattleEnd", {kFactions, "Tabs/Boss"}, "warning_popup_r53"},
        PhaseEnd{"ContestEnds", "RBEEvents.EndTime/Contest", {kContests}, "Side/Results"},
        PhaseEnd{"BooksBegin", "2026-12-31T00:00", {"Modes/Events"}, "GrandTour/Tiles/Hourglass-1"},
        PhaseEnd{"FinalOpens", "2026-12-30T00:00", {"Modes/Events", "Tiles/Hourglass-1"}, "T5/Ticketed"}),
    [](const auto& run) { return std::string(run.param.name); });
