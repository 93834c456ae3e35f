#include "tutorial/GuidedTargets.h"
#include "engine/scene/Find.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tests/app/HomeFixture.h"

#include <algorithm>

struct GuidedTargets : HomeFixture {
    static void ExpectTargetsOf(std::string_view screen)
    {
        int known = 0;
        for (const GuidedName& target : AllGuidedNames()) {
            if (target.screen != screen) continue;
            ++known;
            EXPECT_TRUE(Until([&] { return bool(FindGuidedTarget(target.name)); }, 5))
                << target.name << " on " << screen << " (" << TopScreen() << ")";
        }
        EXPECT_GT(known, 0) << screen;
    }
};

// Those of a full move, of the results, of the name's popup and of the first ticket are pressed by the first steps themselves.
TEST_F(GuidedTargets, StandOnTheirScreens)
{
    ExpectTargetsOf("frontEnd_main_menu_root");
    Tap("Tabs/Loot");
    ExpectTargetsOf("frontEnd_gacha_main");
    Tap(FindGuidedTarget("BTN_PREMIUM_SS_GACHA")->GetPath());
    ExpectTargetsOf("frontEnd_gacha_details");
    Tap("Bar/Home");
    Tap("Tabs/Roster");
    Tap(FindFirst<WrestlerTileScript>()->GetObject().GetPath());
    Tap("Tabs/Details");
    ExpectTargetsOf("frontEnd_roster_ss");
    Tap("Bar/Home");
    Tap("Modes/Career");
    ExpectTargetsOf("frontEnd_career_popup");
    Tap("Bar/Home");
    Tap("Tabs/Fight");
    ExpectTargetsOf("fight");
    Tap("List/Next");
    ExpectTargetsOf("map");
    Tap("Panel/Buttons/Go");
    ExpectTargetsOf("frontEnd_event");
    Press("Foot/Buttons/Fight");
    WaitForBattle();
    ExpectTargetsOf("battle");
}
