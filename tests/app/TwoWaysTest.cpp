// Two ways to one page show the same: home from the start or from another page, and each page open while a day or an event begins or
// opened after a new start.
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "localserver/people/Person.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/SharedClock.h"
#include "tests/support/ShownParts.h"

#include <algorithm>
#include <ostream>
#include <regex>
#include <set>
#include <vector>

using Parts = std::multiset<std::string>;

// Without what goes by the second, by chance or by other players, and what is new only until he has looked.
static Parts Seen()
{
    static const std::regex kTime("[0-9]+ ?[dhms]\\b"), kPassing("Toast|SimplePopup|/Chat/|/New/|Content/Quick|Content/Strip/Tiles");
    Parts parts;
    for (const std::string& part : ShownParts())
        if (!std::regex_search(part, kPassing)) parts.insert(std::regex_replace(part, kTime, "<time>"));
    return parts;
}

static std::string OnlyIn(const Parts& parts, const Parts& others)
{
    std::vector<std::string> missing;
    std::ranges::set_difference(parts, others, std::back_inserter(missing));
    std::string text;
    for (const std::string& part : missing) text += "\n  " + part;
    return text;
}

class TwoWays : public testing::Test, public Game, public HomeControls {
public:
    TwoWays() { server.Change({{"faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}}}}); }

    void Start()
    {
        if (std::exchange(m_hasStarted, true)) QuitGame(), App::Prepare();
        SceneManager::Load("SpindleStartUpScene");
        ASSERT_TRUE(ReachesFrontEnd());
        WaitForLeague();
        Seconds(15); // the home's questions are answered
        CloseWhatCame();
    }
    static void CloseWhatCame()
    {
        for (int calm = 0, tries = 0; calm < 6 && tries < 60; Seconds(0.5), ++tries)
            if (TopScreen() == "frontEnd_main_menu_root") ++calm;
            else calm = 0, GoBack();
        ASSERT_EQ(TopScreen(), "frontEnd_main_menu_root");
    }

private:
    const SharedClock m_clock;
    bool m_hasStarted = false;
};

// ---- The home

struct HomeMoment {
    const char *name, *moment;
    friend void PrintTo(const HomeMoment& one, std::ostream* out) { *out << one.name; }
};
class HomeAfterStart : public TwoWays, public testing::WithParamInterface<HomeMoment> {};

TEST_P(HomeAfterStart, SLOW_IsAsAfterAnotherPage)
{
    SharedClock::GoNear(GetParam().moment, -600);
    Start();
    const Parts started = Seen();
    Open("frontEnd_player_profile_r34");
    GoBack();
    Seconds(5);
    CloseWhatCame();
    const Parts returned = Seen();
    EXPECT_EQ(OnlyIn(started, returned), "") << "only after the start";
    EXPECT_EQ(OnlyIn(returned, started), "") << "only after another page";
}

INSTANTIATE_TEST_SUITE_P(All, HomeAfterStart,
    testing::Values(HomeMoment{"WhileTheBossIsScouted", "BossEvents.Scouting"}, HomeMoment{"WhileTheBossIsFought", "BossEvents.Battle"},
        HomeMoment{"AfterAnInvasion", "InvasionDetail.BattleEnd"}),
    [](const auto& run) { return std::string(run.param.name); });

// ---- Pages in front of which time passes

struct OpenPage {
    const char *name, *moment;
    std::vector<const char*> way; // pressed from the home
    friend void PrintTo(const OpenPage& page, std::ostream* out) { *out << page.name; }
};
class PageInFront : public TwoWays, public testing::WithParamInterface<OpenPage> {
public:
    void GoThere()
    {
        for (const char* button : GetParam().way) {
            Press(button);
            Settle();
            Seconds(2);
        }
    }
};

TEST_P(PageInFront, SLOW_ShowsWhatANewStartShows)
{
    SharedClock::GoNear(GetParam().moment, 600);
    Start();
    GoThere();
    SharedClock::GoNear(GetParam().moment, 5);
    Seconds(30);
    const Parts inFront = Seen();
    Start();
    GoThere();
    const Parts started = Seen();
    EXPECT_EQ(OnlyIn(inFront, started), "") << "only in the game that was in front";
    EXPECT_EQ(OnlyIn(started, inFront), "") << "only after a new start";
}

INSTANTIATE_TEST_SUITE_P(All, PageInFront,
    testing::Values(OpenPage{"HomeAtMidnight", "2027-01-06T00:00", {}}, OpenPage{"HomeOnMonday", "2027-01-04T00:00", {}},
        OpenPage{"HomeInANewMonth", "2027-02-01T00:00", {}}, OpenPage{"HomeAtTheInvasionsEnd", "InvasionDetail.BattleEnd", {}},
        OpenPage{"EventsOnMonday", "2027-01-04T00:00", {"Modes/Events"}},
        OpenPage{"EventsOnThursday", "2027-01-07T00:00", {"Modes/Events"}},
        OpenPage{"CareerAtMidnight", "2027-01-06T00:00", {"Modes/Career"}}, OpenPage{"LootOnMonday", "2027-01-04T00:00", {"Tabs/Loot"}},
        OpenPage{"FactionOnMonday", "2027-01-04T00:00", {"Tabs/Factions"}}),
    [](const auto& run) { return std::string(run.param.name); });
