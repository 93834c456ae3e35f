/*
 * Lets a player who presses all sorts of things loose on rigged boss battles, and demands that
 * each of them leads back to the home screen. For each setup the server is prepared first, then
 * the battle is entered and played in haste for up to a minute, and at last whatever stands in the
 * way is clicked aside.
 */
#include "app/startup/SceneFlowManager.h"
#include "battle/hud/BattlePauseController.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "engine/core/Random.h"
#include "engine/system/Clock.h"
#include "tests/app/HastyPlayer.h"
#include "tests/app/HomeFixture.h"
#include "tests/app/StartFixture.h"
#include "ui/popups/SimplePopupController.h"

class BossHaste : public HomeFixture {
protected:
    // It may be called at any moment, also while nothing is open: popups are answered only if one
    // is showing, and the results only once their controller is there.
    static void GoOn()
    {
        const Ref<SimplePopupController> popups = SimplePopupController::Instance();
        if (popups && popups->GetPopupPriority() != SimplePopupController::PopupPriority::None) popups->OnClickYes();
        if (PostMatchPanelLoader::HasController()) PostMatchPanelLoader::Instance()->theController->OnClickBackButton();
    }
};

// Somebody presses everything while breakers fly, superstars fall, and messages are lost.
TEST_F(BossHaste, SLOW_LeadsHome)
{
    const char* const setups[] = {
        R"({"turn": 12, "time": 60, "meters": 1, "breakers": ["BB_Defensive", "BB_Aggressive", "BB_Chaotic"]})",
        R"({"turn": 8, "time": 60, "round": 3, "meters": 1, "breakers": ["BB_Focused", "BB_Window", "BB_Coffee"]})",
        R"({"turn": 6, "time": 60, "health": [1, 100], "force": ["fall", "rise", "leave"]})",
        R"({"turn": 8, "time": 60, "round": 5, "meters": 1, "late": 3, "breakers": ["BB_Vacuum"]})",
        R"({"turn": 15, "time": 60, "lost": 2, "health": [100, 20]})",
        R"({"turn": 10, "time": 60, "cut": 15})",
    };
    uint64_t seed = 0;
    for (const char* const setup : setups) {
        SCOPED_TRACE(setup);
        // Each setup gets a seed of its own from its place in the list, so adding one in the
        // middle changes the presses in those after it.
        Random::Seed(++seed);
        server.NextBattle(setup);
        MeetBoss();
        // Coarse steps get through the minutes in fewer frames; the usual sixtieth is back before
        // the home screen settles.
        Clock::StepBy(1 / 12.0);
        HastyPlayer player(5);
        for (const double end = Clock::Real() + 60; Clock::Real() < end && SceneFlowManager::InBattleScene();) {
            if (BattlePauseController::PauseMenuOpen) BattlePauseController::Instance()->HidePauseMenu(); // or he would give up
            player.Act();
        }
        player.Rest();
        // GoOn runs before each look at the screen, since one click may only bring up the next
        // panel. If home is not reached, the test ends, as the next battle could not begin from
        // there.
        ASSERT_TRUE(Until([] { return GoOn(), Start::IsAtHome(); }, 300)) << TopScreen();
        Clock::StepBy(1 / 60.0);
        Settle();
    }
}
