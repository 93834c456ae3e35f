// The home does not wait for the roster, the campaign's progress or the league. What it shows of them follows when they come.
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/QuickAccessBarController.h"
#include "app/home/R42HomeFreeBag.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Find.h"
#include "engine/ui/Text.h"
#include "tests/app/StartFixture.h"

struct LateArrivalsTest : StartTest {
    void StartWithLate(const char* path)
    {
        server.Fail(path, Fault::After(8000), 1);
        Begin();
        ASSERT_TRUE(ReachesHome());
    }
};

TEST_F(LateArrivalsTest, TheRosterBringsItsTalentAndTakesBackWrongMarks)
{
    StartWithLate("ic_multiplayer/superstars/get/");
    ASSERT_TRUE(StartUp().ShouldWaitForSSData);
    const Text& talent = *FindObject("Player/Talent/Number")->GetComponent<Text>();
    EXPECT_EQ(talent.GetText(), "");
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    for (const char* group : {"SS_117", "SS_102"}) badges.UpdateNewSSBadge(group); // the player owns the first

    ASSERT_TRUE(Until([] { return !StartUp().ShouldWaitForSSData; }, 20));
    EXPECT_EQ(talent.GetText(), ZQXLocalization::GetFormattedNumber(PlayerInfoScript::Resources().GetTotalTalentOfAllWrestlers()));
    Seconds(0.5);
    EXPECT_FALSE(badges.IsMarked(BadgeGroup::Roster, "SS_117"));
    EXPECT_TRUE(badges.IsMarked(BadgeGroup::Roster, "SS_102"));
}

TEST_F(LateArrivalsTest, TheNextMatchIsNamedOnlyOnceTheProgressIsKnown)
{
    StartWithLate("pve/progress/");
    ASSERT_TRUE(LKPVEProgressionData::IsAwaited());
    const QuickAccessBarController& bar = *FindFirst<QuickAccessBarController>();
    EXPECT_TRUE(bar.featuredEvents.empty());
    ASSERT_TRUE(Until([] { return !LKPVEProgressionData::IsAwaited(); }, 20));
    Frames(3);
    EXPECT_FALSE(bar.featuredEvents.empty());
}

TEST_F(LateArrivalsTest, TheLeagueBringsItsButtonsAndItsFreeBag)
{
    server.Change([&](Value& player) { player["league"].Set("id", 8); });
    StartWithLate("lk_league/get_player_league_data/");
    ASSERT_EQ(FindFirst<R42HomeFreeBag>()->BagID(), "Bag_Free");
    FindObject("Modes/Events")->SetActive(false); // as it is where the first league has no events
    ASSERT_TRUE(Until([] { return PlayerInfoScript::League().CurrentLeagueLevel() == 8; }, 20));
    Frames(3);
    EXPECT_TRUE(FindObject("Modes/Events"));
    EXPECT_EQ(FindFirst<R42HomeFreeBag>()->BagID(), "Bag_Free_Big");
}
