#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FactionBossRequests.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/boss/FBScoutMissionController_R53.h"
#include "factions/boss/FBScoutMissionDailyTabScript_R53.h"
#include "factions/boss/FBScoutMissionProgressbarScript_R53.h"
#include "factions/boss/ScoutMissionInfo.h"
#include "factions/boss/ScoutMissionManager.h"
#include "factions/members/AllianceUserData.h"
#include "localserver/RunningWeeks.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/factions/FactionMember.h"
#include "ui/popups/SimplePopupController.h"

// The player is in a faction, and an event against its boss has come as far as the name of the column says.
class BossScoutsTest : public FactionMember {
public:
    void Begin(const char* phase, int hoursLater = 0)
    {
        ASSERT_TRUE(Begins(RunningWeeks::HoursUntil(std::string("BossEvents.") + phase) + hoursLater));
        ASSERT_TRUE(Until([] { return BossEventManager::Instance()->currentBossEvent && !Scouts().allMissions.empty(); }));
        Settle();
    }
    static ScoutMissionManager& Scouts() { return *ScoutMissionManager::Instance(); }
    static ScoutMissionInfo& Today() { return *Scouts().GetTodayMission(); }
    static Ptr<WrestlerItem> Own(int place) { return PlayerInfoScript::Resources().Wrestlers[size_t(place)]; }
};

TEST_F(BossScoutsTest, WhoScoutsCountsOnceAndOnlyIfTheServerAgrees)
{
    constexpr const char* kSend = "lk_faction_boss/scout_mission_set_wrestler/";
    Begin("Scouting");
    EXPECT_EQ(Today().state, ScoutMissionState::NOT_PARTICIPATED);
    const int others = Today().currentTalent;

    Scouts().SetWrestler(Own(1));
    EXPECT_TRUE(Today().IsUsedForScoutMission(*Own(1)));
    Seconds(2);
    const int withFirst = Today().currentTalent;
    EXPECT_GT(withFirst, others) << "the talent has come by itself";
    Scouts().SetWrestler(Own(0)); // in his place
    Seconds(2);
    EXPECT_LT(Today().currentTalent, withFirst + Own(0)->Talent() / 2);
    Scouts().currentOpenMissionIndex = Scouts().currentMissionIndex;
    Today().currentTalent = Own(0)->Talent(); // as told before the others went
    Scouts().GetParticipant();
    Seconds(2);
    ASSERT_TRUE(Today().Members);
    int counted = 0, together = 0;
    for (const ScoutMemberInfo& member : *Today().Members) {
        together += member.talent;
        if (member.factionUserData->Id == PlayerInfoScript::Player().ID) counted = member.talent;
    }
    EXPECT_EQ(Today().currentTalent, together);
    EXPECT_EQ(counted, Own(0)->Talent()) << "server and game count alike";

    server.Answer(kSend, "[53008, -53100]");
    Scouts().SetWrestler(Own(3));
    Seconds(2);
    EXPECT_TRUE(Today().IsUsedForScoutMission(*Own(0))) << "a refused one stays at home";
    SimplePopupController::Instance()->OnClickYes();
}

TEST_F(BossScoutsTest, ThePageLeadsToTheRosterAndBack)
{
    Begin("Scouting", 8);
    Open("frontEnd_allianceMain");
    Tap("Tabs/Boss");
    GoBack(); // from what tells a newcomer about the boss
    EXPECT_GT(Today().currentTalent, 0) << "others have been there";
    Picture("scouting");
    Tap("Scouting/Foot/Choose");
    Picture("choose");
    Tap("Foot/Scouting/Best");
    Tap("Foot/Scouting/Confirm");
    EXPECT_EQ(Today().state, ScoutMissionState::PARTICIPATED);
    Seconds(2);
    Picture("scouted");

    Tap("Normal/Slot");
    Picture("slot");
    Tap("Normal/Buttons/Manage");
    EXPECT_EQ(TopScreen(), "frontEnd_roster_ss");
    Picture("manage");
    GoBack();
    FindEvery<FBScoutMissionDailyTabScript_R53>().back()->OnClick();
    EXPECT_EQ(TextAt("Milestones/Milestone(Clone)/Bonus"), "???") << "of tomorrow";
    Picture("tomorrow");
    FindEvery<FBScoutMissionDailyTabScript_R53>().front()->OnClick();
    Tap("Scouting/Foot/Members");
    Picture("participants");
}

TEST_F(BossScoutsTest, NobodyGoesOnceTheLastDayIsOver)
{
    Begin("ScoutingEnd");
    EXPECT_EQ(Today().state, ScoutMissionState::EXPIRED_NOT_PARTICIPATED);
    Open("frontEnd_allianceMain");
    constexpr const char* kLater = "Panel/Buttons/Secondary"; // of the makers' news, which some days have
    if (Until([] { return IsShown(kLater); }, 3)) Tap(kLater);
    Tap("Tabs/Boss");
    if (TopScreen() != "frontEnd_allianceMain") GoBack();
    EXPECT_FALSE(IsShown("Scouting/Foot/Choose"));
    Tap("Scouting/Foot/LineUp");
    EXPECT_EQ(TopScreen(), "fb_lineup") << "that is left to do";
}

TEST_F(BossScoutsTest, AMilestoneIsPaidOnceEvenIfTheAnswerGetsLost)
{
    Begin("Battle", 30);
    server.Change([&](Value& player) {
        player["boss_season"].Set("battles", 5);
        player["boss_season"].Set("score", 800);
    });
    const auto mails = [&] { return server.Player()["mail"].List().size(); };
    const size_t before = mails();
    const auto ask = [] { Multiplayer::GetFactionBossQoL(BossEventManager::Instance()->currentBossEvent->ID)->Execute(); };
    server.Fail("lk_faction_boss/get_qol_progress/", Fault::Cut, 1);
    ask();
    Seconds(5);
    ask();
    Settle();
    EXPECT_EQ(mails(), before + 1);

    Open("frontEnd_allianceMain");
    Tap("Tabs/Boss");
    GoBack();
    Picture("lobby");
    Tap("Milestones/Own");
    Picture("ranks");
    Tap("Tabs/Members");
    Picture("ranks-members");
    Tap("Club/Prizes");
    Picture("prizes");
    Tap("RankPrizes/Boosts"); // a note
}

TEST_F(BossScoutsTest, HearsOfTheStarsThatMatesWinMeanwhile)
{
    const int begin = RunningWeeks::HoursUntil("BossEvents.Battle");
    Begin("Battle");
    FBQOLManager_R55& milestones = FBQOLManager_R55::Instance();
    milestones.AskOnce();
    Seconds(2);
    const int stars = milestones.CurrentFactionPoint;
    server.GoAhead(begin + 30);
    EXPECT_TRUE(Until([&] { return milestones.CurrentFactionPoint > stars; }, 60));
}

// It keeps those superstars from other matches, so the next boss must ask anew. After the roster was read again it still holds.
TEST_F(BossScoutsTest, ALineupIsForOneBoss)
{
    Begin("Scouting");
    FBLineupManager_R53& lineup = *FBLineupManager_R53::Instance();
    for (const SuperstarStyleType style : FBLineupManager_R53::kPlaces)
        for (const Ptr<WrestlerItem>& one : PlayerInfoScript::Resources().Wrestlers)
            if (one->GetSSSubClass() == style) lineup.SetLineup(one, style);
    lineup.SaveLineup();
    Seconds(2);
    const size_t places = lineup.lineupDict.size();
    EXPECT_GT(places, 1u);
    Multiplayer::GetWrestlers()->Execute();
    Seconds(2);
    const auto isThere = [](const Ptr<WrestlerItem>& one) { return one->InFactionBossLineup; };
    EXPECT_EQ(std::ranges::count_if(PlayerInfoScript::Resources().Wrestlers, isThere), int(places));
    server.Change([](Value& player) { player.Set("boss_lineup_at", player["boss_lineup_at"].To<int64_t>() - 5 * 86400); });
    Multiplayer::GetFactionBossData(nullptr)->Execute();
    Seconds(2);
    EXPECT_EQ(std::ranges::count_if(PlayerInfoScript::Resources().Wrestlers, isThere), 0);
}

TEST_F(BossScoutsTest, ARankIsPaidOnceWhenTheBossHasGone)
{
    Begin("BattleEnd", 1);
    server.Change([&](Value& player) { player["boss_season"].Set("score", 800); });
    const size_t mails = server.Player()["mail"].List().size();
    for (int i = 0; i < 2; ++i) {
        Multiplayer::GetActiveFactionBossEvent()->Execute();
        Seconds(2);
    }
    EXPECT_EQ(server.Player()["mail"].List().size(), mails + 1);
    Open("frontEnd_allianceMain");
    Tap("Tabs/Boss");
    GoBack();
    Picture("review");
    Tap("Review/Ranks");
    EXPECT_EQ(TopScreen(), "frontEnd_leaderboard_r55");
}

TEST_F(BossScoutsTest, ABossBreakerIsPaidOnceWhateverGetsLost)
{
    constexpr const char* kUpgrade = "lk_superstars/superstar/upgrade_boss_breaker/";
    Begin("Scouting");
    const Ptr<WrestlerItem> superstar = Own(0);
    const std::string coins = superstar->GetSubClassCurrencyID();
    const auto purse = [&] { return PlayerInfoScript::Resources().GetCurrencyAmount(coins); };
    const int64_t before = purse();
    const BossBreakerItem& breaker = *superstar->BossBreakerSet[0];
    const int cost = *breaker.GetNextCost(), level = breaker.Level;
    Open("frontEnd_roster_ss", {{"wrestler", superstar}});
    Picture("hub");
    Tap("Tabs/Breaker");
    Picture("breakers");
    const std::string button = "List/Content/BreakerTile(Clone)/LevelUp";

    server.Fail(kUpgrade, Fault::Cut, 1);
    Press(button);
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }));
    SimplePopupController::Instance()->OnClickYes(); // again, under the same id
    Settle();
    EXPECT_EQ(std::tuple(breaker.Level, purse()), std::tuple(level + 1, before - cost));

    server.Answer(kUpgrade, "[53004, -2903]");
    Press(button);
    Seconds(2);
    EXPECT_EQ(std::tuple(breaker.Level, purse()), std::tuple(level + 1, before - cost));
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    EXPECT_EQ(TextAt("List/Content/BreakerTile(Clone)/Level"), "Level " + std::to_string(level + 1)) << "as it is, not as it would be";
    Picture("breakers-after");
}
