#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/system/Preferences.h"
#include "events/returning/RCManager_R55.h"
#include "events/returning/RCSegmentData.h"
#include "tests/app/HomeFixture.h"
#include "tests/app/StartFixture.h"
#include "tests/support/SampleTables.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"

namespace {

constexpr int64_t kDay = 86400;
constexpr const char *kProgress = "lk_reactivation/get_reactivation_progression/",
                     *kClaim = "lk_reactivation/claim_reactivation_challenge_rewards/";

Value Progress(int64_t start, const char* tasks)
{
    return ValueMap{{"rc_segment_id", "Welcome_Back"}, {"start_time", start * 1000}, {"progression", Json::Parse(tasks)}};
}

// The server's clock decides: he was last here in 1970.
struct ReturningPlayer : HomeFixture {
    ReturningPlayer() : HomeFixture(ValueMap{{"last_visit", 1}}) {}
    static int Coins() { return int(PlayerInfoScript::Resources().SoftCurrency()); }
    static bool IsDone(const char* block) { return TutorialController::Instance()->IsBlockComplete(block); }
};
struct AwayForSomeDays : testing::Test, Game, HomeControls {
    AwayForSomeDays() : Game("front end", ValueMap{{"last_visit", DateTime::UtcNow().ToUnix() - 5 * kDay}}) {}
};

} // namespace

TEST_F(ReturningPlayer, FindsALetterAndThenAWeekOfTasks)
{
    ASSERT_TRUE(Reaches("frontEnd_rc_envelope_r55"));
    Settle();
    ASSERT_TRUE(Until([&] { return server.CountRequests(kProgress) > 0; }));
    server.Settle();
    Frames(3);
    EXPECT_FALSE(PlayerInfoScript::State().NewSSRewardReactivationID.empty()); // the one whom the letter brings
    Press("Letter/Skip");
    Press("DailyRewardRoot/Button"); // Torvo points at it
    Settle();
    EXPECT_TRUE(IsDone("Reactivation"));
    GoBack();
    ASSERT_TRUE(Reaches("frontEnd_main_menu_root", 30));
    Picture("home-of-returning");
    Press("ReactivationChallenge_R55");
    ASSERT_TRUE(Reaches("frontEnd_rc_envelope_r55"));
    Settle();
    Seconds(1); // the light over the newest one goes out
    Picture("tasks");

    // Only the first one is open. A match counts for it, and a claim whose answer gets lost pays once.
    RCManager_R55& challenge = *PlayerInfoScript::Instance()->rcManager;
    ASSERT_EQ(challenge.entries.Count(), 7);
    EXPECT_FALSE(challenge.entries[1]->isUnlocked());
    EXPECT_FALSE(IsShown("Side/Glow"));
    server.Change([&](Value& player) { player["returning"]["progress"].Set("Back_1", 1); });
    server.Push(Json::Parse(R"([55012, 0, "Back_1", 1, 1])"));
    ASSERT_TRUE(Until([] { return IsShown("Side/Glow"); }));
    const int coins = Coins();
    server.Fail(kClaim, Fault::Cut);
    Press("Side/Claim");
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 70));
    server.Heal();
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    ASSERT_TRUE(Until([&] { return challenge.entries[0]->isClaimed; }));
    EXPECT_EQ(Coins(), coins + 1000);
    Seconds(2);
    Picture("claimed");
    EXPECT_TRUE(IsShown("Claimed/Check"));
    GoBack();
    EXPECT_TRUE(Reaches("frontEnd_offers_home_screen_r53")) << "made for those who come back";
    GoBack();
}

TEST_F(StartTest, ALettersSuperstarComesWhateverGetsLost)
{
    const int before = server.Player()["superstars"].Count();
    server.Change({{"last_visit", 1}});
    server.Fail(kProgress, Fault::Cut, 1);
    Begin();
    ASSERT_TRUE(Until([] { return SimplePopupController::HasInstance() && IsAsked(); }, 70));
    AnswerPopup(); // "Try Again"
    EXPECT_TRUE(Until([&] { return PlayerInfoScript::Resources().Wrestlers.Count() == before + 1; }, 10));
    Press("Letter/Skip");
}

TEST_F(AwayForSomeDays, FindsASmallPresentOnce)
{
    ASSERT_TRUE(Reaches("frontEnd_reactivation_r42"));
    Settle();
    Picture("present");
    Tap("Buttons/Done");
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    EXPECT_FALSE(server.Player()["present"].Bool());
}

TEST(ReturningTasks, OpenDayByDayAndRememberWhatWasSeen)
{
    TestRun run;
    LoadSampleTables();
    Preferences::DeleteAll();
    SceneObject::Make("Profile").AddComponent<PlayerInfoScript>();
    const int64_t now = TFUtils::EpochTime();
    RCManager_R55& challenge = RCManager_R55::OfPlayer();

    EXPECT_FALSE(challenge.Populate(Progress(now - 11 * kDay, "[]"))); // over
    EXPECT_FALSE(challenge.Populate(ValueMap{{"rc_segment_id", "Nobody"}}));
    const std::string tasks = R"([{"challenge_id": "Back_2", "unlock_time": )" + std::to_string((now + 2) * 1000) +
                              R"(, "progress": 1}, {"challenge_id": "Unknown"}, {"challenge_id": "Back_1", "progress": 1}])";
    ASSERT_TRUE(challenge.Populate(Progress(now - 5, tasks.c_str())));
    ASSERT_EQ(challenge.entries.Count(), 2); // what no table knows is left out
    EXPECT_EQ(challenge.entries[0]->Form->Id, "Back_1");
    EXPECT_TRUE(challenge.HaveClaimableReward());
    EXPECT_TRUE(challenge.IsNewTaskUnlocked());
    challenge.SaveDataToLocal();
    EXPECT_FALSE(challenge.IsNewTaskUnlocked());

    std::string news;
    challenge.onNewTaskUnlocked += [&news](const Ptr<RCEntry>& task) { news += "open " + task->Form->Id + ";"; };
    challenge.onNewTaskClaimable += [&news](const Ptr<RCEntry>& task) { news += "done " + task->Form->Id + ";"; };
    challenge.onChallengeEnded += [&news] { news += "end;"; };
    challenge.UpdateRcProgress("Back_1", 5, true); // done before: nothing changes
    EXPECT_EQ(challenge.entries[0]->progress, 1);
    run.Seconds(3);
    EXPECT_TRUE(challenge.IsNewTaskUnlocked());
    challenge.UpdateRcProgress("Back_2", 2, true);
    challenge.endTime = now;
    run.Seconds(1);
    EXPECT_EQ(news, "open Back_2;done Back_2;end;");
    EXPECT_FALSE(PlayerInfoScript::Instance()->rcManager);
}
