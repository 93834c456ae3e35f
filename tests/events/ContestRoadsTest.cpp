/*
 * Plays through contests against the local server: the change from one week to the next, the
 * prizes of an ended contest, the ranks, the free superstar and the pages that explain it all.
 * Tests move the clocks or replace answers, then compare the client's data with its screens and
 * the server's record. Those built on ContestRoads look up their contest by status with Find,
 * while the two plain tests start a Game of their own and move its server ahead in time.
 */
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Text.h"
#include "events/contests/ContestTurorialPopup_R44.h"
#include "events/contests/R44ShardAnim.h"
#include "events/contests/RBEBroadcastingController_R44.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEEventListController.h"
#include "events/contests/RBELeaderboardController_R44.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/ICSSTour_R44.h"
#include "factions/members/AllianceManager.h"
#include "localserver/people/Person.h"
#include "localserver/RunningWeeks.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

// A quest and a tournament name the contests of some weeks: whoever plays on over Monday earns in the next one, as often as before.
TEST(ContestsFollowEachOther, InWhatPaysForTheirSuperstars)
{
    Game game("front end");
    // Returns an empty text while no running contest with a feeder is known; the waits below rely
    // on that.
    const auto running = [] {
        const Ptr<RBEUser> big = RBEManager::Instance()->lastRBEUserData.Find([](const Ptr<RBEUser>& one) {
            return one->Event() && one->Event()->HasFeeder() && one->Event()->EventStatus() == RBE_STATUS::RUNING;
        });
        return big ? big->EventID : "";
    };
    ASSERT_TRUE(game.Until([&] { return !running().empty(); }));
    game.Seconds(2);
    const std::string before = running();
    using Mode = ICSSTour_R44::TourMode;
    List<Ptr<ICSSTour_R44>> tours;
    // The order matters: the quest's tour must come first, because tours[0] is cast to QuestData
    // below.
    for (Mode mode : {Mode::PvE, Mode::PvP})
        tours.Add(RBEManager::Instance()->cssManager->GetTours(before)->Find(
            [mode](const Ptr<ICSSTour_R44>& one) { return one->GetTourModeForCss() == mode && one->GetCSSTourData(false); }));
    for (const Ptr<ICSSTour_R44>& tour : tours) EXPECT_EQ(tour->GetCSSTourData(false)->rbeID, before);
    // A cast to a reference throws if the tour is not a quest, so the test stops here instead of
    // going on with a wrong object.
    auto& quest = dynamic_cast<QuestData&>(*tours[0]);
    // Marks the bonus as claimed in this contest, so that the -1 at the end, which stands for not
    // claimed, proves that the new contest starts afresh.
    quest.GetCSSTourData()->m_ClaimedTimestamp = TFUtils::EpochTime();
    EXPECT_NE(quest.GetCSSTourData()->GetClaimedTimestamp(quest), -1);

    const int hours = RunningWeeks::HoursUntil("RBEEvents.EndTime/Contest");
    game.server.GoAhead(hours);
    // The client keeps its own idea of the server's time. It has to move by the same hours, or it
    // would still take the old contest for the running one.
    TFUtils::UpdateServerTime(DateTime::UtcNow() + Duration::FromHours(hours));
    RBEManager::RefreshRBEProgress();
    // Between two contests running() may be empty, which also differs from before, so both
    // conditions are needed.
    ASSERT_TRUE(game.Until([&] { return !running().empty() && running() != before; }));
    // These are the objects fetched before the change. They must name the new contest without
    // being looked up again.
    for (const Ptr<ICSSTour_R44>& tour : tours) {
        EXPECT_EQ(tour->GetCSSTourData(false)->rbeID, running());
        EXPECT_TRUE(tour->GetCSSTourData(false)->IsActive());
    }
    EXPECT_EQ(quest.GetCSSTourData()->GetClaimedTimestamp(quest), -1);
}

// What a player does with his contests.
class ContestRoads : public HomeFixture {
public:
    static Ptr<RBEUser> Find(RBE_STATUS status) // the big one of this week, or of the last
    {
        // A contest counts here if it still has milestones to claim, which leaves out others with
        // the same status.
        const auto suits = [status](const Ptr<RBEUser>& one) {
            return one->Event() && one->Event()->EventStatus() == status && !one->ClaimableMilestones.empty();
        };
        Ptr<RBEUser> found;
        // The assignment inside the condition keeps the contest that ended the wait.
        EXPECT_TRUE(Until([&] { return bool(found = RBEManager::Instance()->lastRBEUserData.Find(suits)); }));
        return found;
    }
    // Read from the server's record, so an amount that is merely shown on the client does not
    // count.
    int64_t Cash() { return server.Player()["currencies"]["HardCurrency"].To<int64_t>(); }
};

TEST_F(ContestRoads, LeadOutOfAnEndedOneWhateverBecomesOfItsPrizes)
{
    constexpr const char *kClaim = "frontEnd_rbe_broadcasting_r44(Clone)/Panel/Buttons/Claim",
                         *kAnswer = "lk_rules_events/claim_all_rewards/";
    const int64_t before = Cash();
    // The id is kept as a copy, and the progress is looked up by it after each step, so the checks
    // see what RBEManager holds at that time.
    const std::string id = Find(RBE_STATUS::ENDED)->EventID;
    EXPECT_TRUE(RBEBroadcastingController_R44::IsAnythingLeft(*Find(RBE_STATUS::ENDED)));
    RBEBroadcastingController_R44::ShowAllEndedRBEBroadcasting({Find(RBE_STATUS::ENDED)});
    Settle();
    // While prizes are left the screen offers no way to close it, which is why a failing claim
    // must open one.
    EXPECT_FALSE(IsShown("Panel/Close"));
    // Two requests in a row get no reply, so a single repetition does not help either.
    server.Fail(kAnswer, Fault::NoReply, 2);
    Press(kClaim);
    ASSERT_TRUE(Until([] { return IsShown("Buttons/Ok"); }, 100));
    Seconds(2);
    Picture("contest-claim-failed");
    while (IsShown("Buttons/Ok")) Tap("Buttons/Ok");
    Seconds(2);
    EXPECT_FALSE(UIManager::Instance()->TryGetScreen<RBEBroadcastingController_R44>()) << "nobody is locked in";
    // Without a reply it is open whether the server has paid. If something is left, the screen is
    // opened and claimed once more; either way the sum must end exactly 30 higher.
    if (RBEBroadcastingController_R44::IsAnythingLeft(*RBEManager::Instance()->GetRBEUser(id))) {
        RBEBroadcastingController_R44::ShowAllEndedRBEBroadcasting({RBEManager::Instance()->GetRBEUser(id)});
        Settle();
        Tap(kClaim);
        Seconds(3);
    }
    EXPECT_EQ(Cash(), before + 30);
    EXPECT_FALSE(RBEBroadcastingController_R44::IsAnythingLeft(*RBEManager::Instance()->GetRBEUser(id)));
    EXPECT_FALSE(UIManager::Instance()->TryGetScreen<RBEBroadcastingController_R44>());

    // Opened again with nothing left to claim, the same screen leads on to the store.
    RBEBroadcastingController_R44::ShowAllEndedRBEBroadcasting({RBEManager::Instance()->GetRBEUser(id)});
    Settle();
    Picture("contest-ended");
    Press("Ended(Clone)/Prizes");
    EXPECT_TRUE(Reaches("frontEnd_store"));
    Settle();
    Picture("contest-ended-store");
}

TEST_F(ContestRoads, AreNoNewsOnceTheyHaveEnded)
{
    const Ptr<RBEUser> contest = Find(RBE_STATUS::RUNING);
    // Puts the client's clock five seconds before the end, so that the contest runs out while its
    // screen is open and within the ten seconds waited below.
    TFUtils::UpdateServerTime(contest->Event()->EndTime - Duration::FromSeconds(5));
    RBEBroadcastingController_R44::ShowRBEBroadcasting(contest, contest->Event());
    Settle();
    EXPECT_TRUE(UIManager::Instance()->TryGetScreen<RBEBroadcastingController_R44>());
    EXPECT_TRUE(Until([] { return !UIManager::Instance()->TryGetScreen<RBEBroadcastingController_R44>(); }, 10));
}

// Where it is not listed, its points are known only from the ranks of its members.
TEST(RanksOfFactions, ShowThePointsOfTheOwnOneFarBelow)
{
    Game game;
    game.server.GoAhead(RunningWeeks::HoursUntil("RBEEvents.StartTime/Clubs") + 6);
    // The membership is written before the start scene is loaded again, so the client finds it
    // when it starts up.
    game.server.Change({{"faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}}}});
    SceneManager::Load("SpindleStartUpScene");
    ASSERT_TRUE(game.ReachesFrontEnd());
    const auto find = [] {
        return RBEManager::Instance()->lastRBEUserData.Find([](const Ptr<RBEUser>& one) {
            return one->Event() && one->Event()->EventType == RBEEventType::Faction && one->Event()->EventStatus() == RBE_STATUS::RUNING;
        });
    };
    ASSERT_TRUE(game.Until([&] { return find() && AllianceManager::IsInFaction(); }));
    game.Seconds(2);
    // An empty list makes sure that the own faction is not among the listed ones, so its points
    // must come from elsewhere.
    game.server.Answer("lk_rules_events/get_leaderboard/", R"([3402, 0, {"eventID": ")" + find()->EventID + R"(", "lb": []}])");
    RBELeaderboardController_R44::Open(find()->Event());
    // Gives null until the screen exists, so the wait below can call it from the start.
    const auto own = [] {
        const Ref<RBELeaderboardController_R44> ranks = UIManager::Instance()->TryGetScreen<RBELeaderboardController_R44>();
        return ranks ? ranks->ranking->playerRankSection->GetComponentBelow<RBELeaderboardTileScript>() : nullptr;
    };
    ASSERT_TRUE(game.Until([&] { return own() && own()->GetObject().IsActive(); }));
    game.Seconds(1);
    HomeControls::Picture("contest-ranks-of-factions");
    // The player has no points himself, so a number other than 0 in the row cannot be his own
    // score.
    EXPECT_EQ(find()->Score, 0);
    EXPECT_NE(own()->scoreText->GetText(), "0");
}

TEST_F(ContestRoads, LeadToItsSuperstarAndItsPrizes)
{
    const Ptr<RBEEventData> event = Find(RBE_STATUS::RUNING)->Event();
    RBEEventListController::OnOpenEvent(event);
    Settle();
    Tap("Doors/Prizes");
    EXPECT_EQ(TopScreen(), "frontEnd_rbe_rewards");
    Tap("Tabs/Ranks");
    EXPECT_TRUE(IsShown("Body/Ranks/List"));
    GoBack();
    const int superstars = server.Player()["superstars"].Count();
    Tap("frontEnd_rbe_info_free_ss_row/Claim");
    // The server books the superstar first; the client's flag follows with its own progress and
    // gets a wait of its own.
    ASSERT_TRUE(Until([&] { return server.Player()["superstars"].Count() == superstars + 1; }, 5));
    EXPECT_TRUE(Until([&] { return RBEManager::Instance()->GetRBEUser(event->ID)->ClaimedSS; }, 10));
}

// Who has its free superstar already gets shards: ten of them, which were twelve.
TEST_F(ContestRoads, LeadToShardsOfAKnownSuperstar)
{
    RBEManager::Instance()->rbeClaimFreeSS = Find(RBE_STATUS::RUNING)->Event();
    // The balance of 17 already includes the 12 new shards, so the bar has to start at 17 - 12 = 5
    // and count up to 17.
    R44ShardAnim::ShowClaimFreeSS(3, ValueMap{{"amount", 10}, {"converted_to_amount", 12}, {"balance", 17}});
    ASSERT_TRUE(Until([] { return IsShown("Content/Shards"); }));
    EXPECT_EQ(TextAt("Shards/Amount"), "+12");
    EXPECT_TRUE(TextAt("Shards/Way/Label").starts_with("5/")) << TextAt("Shards/Way/Label");
    // Takes the picture while the bar may still be counting; the end value is awaited afterwards.
    Seconds(0.9);
    Picture("contest-shards");
    EXPECT_TRUE(Until([] { return TextAt("Shards/Way/Label").starts_with("17/"); }, 3));
}

TEST_F(ContestRoads, AreExplainedPageByPage)
{
    UIManager::Instance()->QueuePush(ContestTurorialPopup_R44::templateName, New<ScreenInfo>(ScreenInfo{{"tab", 0}}));
    Settle();
    ContestTurorialPopup_R44& lesson = *UIManager::Instance()->TryGetScreen<ContestTurorialPopup_R44>();
    // Pages count from 0, their objects from 1. Page 3 does not exist, so i == page holds for none
    // of the three and all must be hidden.
    for (int page = 0; page < 4; ++page) { // of three
        lesson.ShowStep(page);
        Seconds(0.5);
        Picture("contest-lesson-" + std::to_string(page));
        for (int i = 0; i < 3; ++i) EXPECT_EQ(IsShown("Panel/Content/" + std::to_string(i + 1)), i == page);
    }
}
