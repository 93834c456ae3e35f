#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "engine/core/Json.h"
#include "engine/input/EventSystem.h"
#include "engine/input/InputModule.h"
#include "engine/scene/Find.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"
#include "events/calendar/DailyRewardController.h"
#include "events/calendar/DailyRewardData.h"
#include "events/calendar/DailyRewardNoticeNode.h"
#include "events/calendar/GameNoticeManager.h"
#include "events/missions/DailyMissionTileController.h"
#include "events/missions/MissionInfo.h"
#include "events/missions/MissionManager.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"

namespace {

constexpr const char *kScreen = "frontEnd_daily_mission_main", *kClaim = "daily_mission/claim_daily_mission/";

struct OlderMissions : HomeSuite {
    void TearDown() override
    {
        server.Change([&](Value& player) { player.Map().Remove("older_missions"); });
        HomeSuite::TearDown();
    }
    static MissionManager& Missions() { return *MissionManager::Instance(); }
    static int Coins() { return int(PlayerInfoScript::Resources().SoftCurrency()); }
    void Hear(const char* message)
    {
        Announce(message);
        server.Settle();
        Frames(3);
    }
    void Finish(const char* id, int times)
    {
        server.Change([&](Value& player) { player["older_missions"]["progress"].Set(id, times); });
    }
};

} // namespace

TEST_F(OlderMissions, PayOnceEachAndForAll)
{
    Press("Jobs/Ball");
    ASSERT_TRUE(Reaches(kScreen));
    server.Settle();
    Frames(3);
    Settle();
    ASSERT_EQ(Missions().currentMissionInfo()->Missions.Count(), 3);
    Picture("older-missions");
    Hear(R"([10000, 0, {"DM_WIN": {"progress": 1, "total": 3}}])");
    EXPECT_TRUE(Until([] { return ToastController::Instance()->progressText->GetText() == "1/3"; })) << "not done yet";
    ToastController::Instance()->OnClickSkipAll();
    Settle();
    Finish("DM_WIN", 3);
    Hear(R"([10000, 0, {"DM_WIN": {"progress": 3, "total": 3}, "Nobody": {"progress": 1, "total": 1}}])");
    EXPECT_EQ(StackCountManager::Instance()->Get(StackCountType::Stack_Missions), 1);
    Missions().GetMissionsNow();
    Settle();

    Picture("older-missions-2");

    // Refused: the same button works again, and pays once.
    const int before = Coins();
    server.Fail(kClaim, Fault::WithStatus(500));
    Press("Side/Claim");
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 70));
    server.Heal();
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    Picture("older-missions-3");
    if (Coins() == before) Tap("Side/Claim");
    EXPECT_EQ(Coins(), before + 800);

    Finish("DM_LEVEL", 2);
    Finish("DM_BAG", 1);
    Missions().GetMissionsNow();
    Settle();
    for (int i = 0; i < 2; ++i) Tap("Side/Claim");
    const int64_t cash = PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency");
    const Ref<SceneObject> reward = FindBelow(*FindObject("Card/Reward"), "Icon");
    EXPECT_FALSE(reward->GetComponent<GreyOut>());
    Tap("Card/Claim");
    EXPECT_EQ(PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency"), cash + 15);
    EXPECT_TRUE(IsShown("Card/Claimed"));
    EXPECT_TRUE(reward->GetComponent<GreyOut>()) << "he has got it";
    Picture("older-missions-4");
    EXPECT_EQ(Missions().GetAvailableRewardCount(), 0);
}

// A claim for what was done yesterday shows the list of today.
TEST_F(OlderMissions, BeginAnewAtMidnight)
{
    Open(kScreen);
    Settle();
    Finish("DM_WIN", 3);
    Missions().GetMissionsNow();
    Settle();
    ASSERT_TRUE(IsShown("Side/Claim"));
    EXPECT_NE(FindObject("Side/Claim")->GetTag(), "Costs") << "a prize is taken as soon as the page comes";
    server.Change([&](Value& player) { player["older_missions"].Set("day", 1); });
    Press("Side/Claim");
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }));
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    EXPECT_EQ(Missions().currentMissionInfo()->Find("DM_WIN")->Progress, 0);
    EXPECT_FALSE(IsShown("Side/Claim"));
    EXPECT_TRUE(IsShown("Side/Go"));
    EXPECT_EQ(MailedPrizes(server, "!!LEFT_MAIL"), ValueList{"SoftCurrency:800"});
}

// A hasty second press gives no other one away.
TEST_F(OlderMissions, AreSwappedAndHurriedWhereTheyAreListed)
{
    Open(kScreen);
    Settle();
    ASSERT_TRUE(IsShown("Side/Swap"));
    const Vector2 swap = ToScreenPoint(*FindObject("Side/Swap"));
    const auto tile = FindObject("Side/Swap")->GetComponentAbove<DailyMissionTileController>();
    for (int press = 0; press < 2; ++press) tile->OnClickSwap();
    ASSERT_TRUE(Until([] { return IsShown("Wait/Rush"); }));
    const Ref<SceneObject> rush = FindObject("Wait/Rush");
    EXPECT_FALSE(EventSystem::Current().GetModule().HearsPress(rush, ToScreenPoint(*rush))) << "who taps \"Go\" would pay";
    Settle();
    EXPECT_EQ(server.Player()["older_missions"]["swapped"].Count(), 1);
    EXPECT_FALSE(FindHandler<PointerClickHandler>(EventSystem::Current().RayCast(swap).object)) << "who taps on would pay";
    const int64_t cash = PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency");
    Tap("Wait/Rush");
    EXPECT_FALSE(IsShown("Wait/Rush"));
    EXPECT_EQ(PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency"), cash - 5);
}

// An older server kept no bag, which is then still to come.
TEST_F(OlderMissions, BeginAnewAfterADayOfAnOlderServer)
{
    server.Change([&](Value& player) {
        player.Set("older_missions", Json::Parse(R"({"day": 1, "list": ["DM_WIN", "DM_LEVEL", "DM_BAG"],
        "progress": {"DM_WIN": 9, "DM_LEVEL": 9, "DM_BAG": 9}, "claimed": ["DM_WIN", "DM_LEVEL", "DM_BAG"], "swapped": [], "paid": true})"));
        player["mail"].List().clear();
    });
    Missions().GetMissionsNow();
    Settle();
    EXPECT_GT(server.Player()["older_missions"]["day"].To<int64_t>(), 1);
    EXPECT_EQ(MailedPrizes(server, "!!LEFT_MAIL"), ValueList{"GymBagToken:1"});
}

TEST_F(OlderMissions, CanBeSwapped)
{
    Open("frontEnd_mission_main");
    server.Settle();
    Frames(3);
    Settle();
    Finish("DM_WIN", 3);
    Finish("DM_LEVEL", 1);
    Missions().GetMissionsNow();
    Settle();
    Picture("missions");
    EXPECT_FALSE(Missions().currentMissionInfo()->Find("DM_FOUR"));
    Tap("Side/Other");
    EXPECT_TRUE(Missions().currentMissionInfo()->Find("DM_FOUR"));
    EXPECT_FALSE(Missions().currentMissionInfo()->Find("DM_LEVEL"));

    // The new one begins later, or at once for cash.
    Picture("missions-2");
    const int64_t cash = PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency");
    Tap("Side/Rush");
    EXPECT_EQ(Missions().currentMissionInfo()->Find("DM_FOUR")->DumpTimer, 0u);
    EXPECT_EQ(PlayerInfoScript::Resources().GetCurrencyAmount("HardCurrency"), cash - 5);

    // One that is open for some hours makes room once they are over.
    EXPECT_TRUE(Missions().currentMissionInfo()->Find("DM_BAG")->IsLimitedTime);
    server.Change([&](Value& player) { player["older_missions"]["ends"].Set("DM_BAG", 1); });
    Missions().GetMissionsNow();
    Settle();
    EXPECT_FALSE(Missions().currentMissionInfo()->Find("DM_BAG"));
    EXPECT_EQ(Missions().currentMissionInfo()->Missions.Count(), 3);
}

TEST_F(OlderMissions, PayABagOnce)
{
    Open(kScreen);
    Settle();
    for (const char* id : {"DM_WIN", "DM_LEVEL", "DM_BAG"}) {
        Finish(id, 5);
        server.Change([&](Value& player) { player["older_missions"]["claimed"].List().push_back(id); });
    }
    Missions().GetMissionsNow();
    Settle();
    Picture("missions-bag");
    for (const char* key : {"waits", "ends", "bag"})
        server.Change([&](Value& player) { player["older_missions"].Map().Remove(key); }); // as an older server kept it
    server.Fail("mission/claim_grab_bag/", Fault::NoReply, 1); // the same request comes again, and opens one bag
    Tap("Card/Bag");
    Picture("missions-bag-2");
    Press("Buttons/Claim");
    ASSERT_TRUE(Until([] { return Missions().currentMissionInfo()->RewardID.empty(); }, 70));
    Seconds(3);
    Picture("missions-bag-3");
    EXPECT_TRUE(server.Player()["older_missions"]["bag"].Bool());
}

// A reply without a list keeps the missions; one without counts makes the prize for all claimable.
TEST_F(OlderMissions, TakeWhatTheServerLeavesOut)
{
    Missions().ProcessUpdateMissionInfo(Json::Parse(
        R"({"sorted_missions": [{"DM_WIN": {"progress_data": {"progress": 5, "total": 3}, "locked": true}, "Unknown": {}, "DM_BAG": {}}]})"));
    const Ptr<MissionRewardInfo> first = Missions().currentMissionInfo();
    EXPECT_EQ(first->Missions.Count(), 1);
    EXPECT_TRUE(first->IsClaimable());
    EXPECT_EQ(Missions().GetAvailableRewardCount(), 1); // not the locked one
    Missions().ProcessUpdateMissionInfo(Json::Parse(R"({"mission_completed_count": 0, "daily_mission_unlock": 3})"));
    EXPECT_EQ(Missions().currentMissionInfo()->Missions.Count(), 1);
    EXPECT_FALSE(Missions().currentMissionInfo()->IsClaimable());
}

TEST_F(OlderMissions, LoginRewardsGoRoundAndAreSeenOnce)
{
    int day = 9;
    ASSERT_TRUE(DailyRewardDataManager::Instance().FindDay(day));
    EXPECT_EQ(day, 2); // of seven
    LKPlayerData& player = PlayerInfoScript::Player();
    Hear(R"([3080, 0, [4]])"); // a day without a reward
    const int notices = player.Notices.Count();
    Hear(R"([3080, 0, [4, "HealthPack:2"]])");
    ASSERT_EQ(player.Notices.Count(), notices + 1);
    player.Notices[size_t(notices)]->PopulateAndStart();
    Settle();
    Tap("Buttons/Done");
    EXPECT_EQ(player.Notices.Count(), notices);
    EXPECT_EQ(player.DailyRewardNotificationProgress, 4);
}

TEST_F(OlderMissions, LoginRewardsNeedNoStack)
{
    bool isDone = false;
    DailyRewardControllerLoader::Find()->ShowReward(3, [&] { isDone = true; });
    Settle();
    Picture("login-rewards");
    Press("Buttons/Done");
    EXPECT_TRUE(isDone);
    Frames(3);
    EXPECT_FALSE(DailyRewardControllerLoader::Instance()->HasController());
}

TEST_F(OlderMissions, ASurveyWithoutAnAddressWaits)
{
    GameNoticeManager::Instance()->InviteToSurvey(1);
    EXPECT_FALSE(PlayerInfoScript::Player().IsExperienced("Survey1"));
}
