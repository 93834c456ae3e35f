#include "app/home/BottomMenuController.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/PlayerLeagueData.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/system/Preferences.h"
#include "events/league/DailyClaimPreview.h"
#include "events/league/DailyMissionTabContentController_r42.h"
#include "events/league/LaurelTabScrollerRewardTileCellView.h"
#include "events/missions/DailyMission.h"
#include "events/missions/DailyMissionData.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "events/missions/PlayerLaurelRewardEventManager.h"
#include "items/RewardEntry.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/SampleTables.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"

namespace {

constexpr const char* kHub = "frontEnd_league_hub_screen";

struct LeagueRoad : HomeFixture {
    PlayerLeagueManager& league = PlayerInfoScript::League();
    PlayerDailyMissionManager& missions = *league.GetDailyMissionManager();

    LeagueRoad() { WaitForLeague(); }
    int64_t Owned(const char* item) { return PlayerInfoScript::Resources().GetCurrencyAmount(item); }
    // They lie over the tabs.
    static void EndToasts()
    {
        ToastController::Instance()->OnClickSkipAll();
        EXPECT_TRUE(Until([] { return !ToastController::Instance()->IsShowing(); }));
    }
};

} // namespace

// The main road: a match is won, and all that counts it moves; then everything is claimed, and the player rises.
TEST_F(LeagueRoad, LeadsFromAWonMatchToTheNextLeague)
{
    for (const char* path : {"Tabs/Fight", "List/Road", "C1/Tile", "C1/Tour"}) Tap(path);
    server.NextBattle(R"({"seed": 7, "health": [100, 1]})");
    if (TopScreen() != "frontEnd_event") Tap("Panel/Buttons/Go");
    Press("Foot/Buttons/Fight");
    WaitForBattle();
    PlayMatch();
    ASSERT_TRUE(Until([] { return IsShown("Bar/Big"); }, 60));
    Seconds(2);
    Press("Bar/Big");
    ASSERT_TRUE(Until([] { return TopScreen() == "frontEnd_event_info"; }, 60)) << TopScreen();
    EXPECT_EQ(missions.dictDailyMission["M1"]->state, MissionState::Completed);
    EXPECT_EQ(missions.dictDailyMission["M2"]->progress, 1);
    BottomMenuController::Instance()->BackToHomeMenu();
    Settle();
    Tap("Left/Missions/Ball");
    ASSERT_EQ(TopScreen(), kHub);
    EndToasts();
    Picture("league-missions");
    const int64_t laurels = Owned("LaurelPoint");
    Tap("ClaimableReward");
    Seconds(2);
    EXPECT_EQ(missions.MissionPoint, 20);
    Tap("Road/1");
    EXPECT_EQ(TopScreen(), "frontEnd_reward_popup_r42");
    Tap("Panel/Buttons/Done");
    EXPECT_EQ(Owned("LaurelPoint"), laurels + 5);

    Tap("LeagueTab");
    Picture("league-goals");
    Tap("Goal/Side/Claim");
    EXPECT_EQ(league.CurrentLeagueLevel(), 3) << "the last goal is claimed when its popup has been read";
    Press("Panel/Buttons/Done");
    ASSERT_TRUE(Until([] { return TopScreen() == "frontEnd_league_up_moment"; }));
    EXPECT_EQ(league.CurrentLeagueLevel(), 4);
    Seconds(3);
    Picture("league-up-rewards");
    GoBack();
    EXPECT_EQ(TopScreen(), "frontEnd_league_up_moment") << "nobody leaves it by the back key";
    Press("Next");
    Seconds(1);
    Picture("league-up-opens");
    Press("Next");
    ASSERT_TRUE(Until([] { return TopScreen() == "frontEnd_league_up_onetime_offer"; })) << TopScreen();
    Settle();
    Picture("league-offer");
    Press("Buttons/No");
    ASSERT_TRUE(Until([] { return TopScreen() == "frontEnd_main_menu_root"; })) << TopScreen();
    EXPECT_TRUE(server.Complaints().empty());
}
