/*
 * Checks what contests pay and show: claims whose answers get lost, leftovers of ended contests,
 * tabs and prize pages, bonuses for superstars, bubbles and deep links. The tests of screens start
 * a Game at the front end, wait for the data or objects they need and then press buttons, follow
 * links or push screens. The two bonus tests do without a client and call the server's functions
 * on a sample player. Where money is paid, the server's balance decides, and a second try must
 * leave it unchanged.
 */
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/ui/RectTransform.h"
#include "events/contests/AnchorHelper.h"
#include "events/contests/EventRequests.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEEventInfoController_R44.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBERewardsController.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/ICSSTour_R44.h"
#include "events/contests/superstars/UICSSBoostedIcon_R44.h"
#include "events/contests/superstars/UICSSTooltip_R44.h"
#include "localserver/Contests.h"
#include "localserver/SampleContent.h"
#include "social/DeepLinkManager.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/Game.h"
#include "ui/stack/UIManager.h"

// The sample player has reached the first milestone of the week's contest.
class PrizesOfContests : public testing::TestWithParam<Fault::Kind>, public Game {
public:
    static constexpr const char* kClaim = "lk_rules_events/claim_milestone_reward/";

    PrizesOfContests() : Game("front end") {}
    static std::string TopScreen() { return UIManager::Instance()->TopScreen()->m_PrefabShortName; }
    // Taken from the server's record, since the client could show coins that were not booked.
    int64_t Coins() { return server.Player()["currencies"]["SoftCurrency"].To<int64_t>(); }
};

TEST_P(PrizesOfContests, ArePaidOnceWhateverBecomesOfTheAnswer)
{
    constexpr const char* kButton = "frontEnd_rbe_runing_tile/Claim/Button";
    Seconds(2);
    Press("Contests");
    ASSERT_TRUE(Until([&] { return bool(FindObject(kButton)); }));
    Seconds(1);
    const int64_t before = Coins();
    // The first two requests fail in the way the parameter names, so at the earliest the third one
    // brings an answer.
    server.Fail(kClaim, GetParam(), 2);
    Press(kButton);
    // Waits for the failure and lets the player try again, at most three times, ending early once
    // the reward is on top. The wait is long because a request without any reply can be ended by
    // nothing but a time limit.
    for (int attempt = 0; attempt < 3 && TopScreen() != "frontEnd_rbe_claimed_milestone_reward_r44"; ++attempt) {
        Seconds(70);
        if (FindObject("Buttons/Ok")) Press("Buttons/Ok"); // "Try Again"
        Seconds(2);
    }
    EXPECT_EQ(TopScreen(), "frontEnd_rbe_claimed_milestone_reward_r44") << "nothing tells what it brought";
    // Exactly one prize of 500, even if the server had already paid for a request whose answer was
    // lost.
    EXPECT_EQ(Coins(), before + 500);
    // Contests that are no longer active may still have something to claim and are left out.
    for (const Ptr<RBEUser>& progress : RBEManager::Instance()->lastRBEUserData)
        EXPECT_TRUE(!progress->IsEventActive || progress->ClaimableMilestones.empty()) << progress->EventID;
}

TEST_P(PrizesOfContests, BringTheFreeSuperstar)
{
    constexpr const char* kButton = "frontEnd_rbe_info_free_ss_row/Claim";
    // Looks for a contest that is still active and whose free superstar has not been fetched.
    const auto hasPresent = [](const Ptr<RBEUser>& progress) { return progress->IsEventActive && !progress->ClaimedSS; };
    ASSERT_TRUE(Until([&] { return RBEManager::Instance()->lastRBEUserData.Any(hasPresent); }));
    Seconds(2);
    const std::string id = RBEManager::Instance()->lastRBEUserData.Find(hasPresent)->EventID;
    // The link leads straight to the contest's page, where the row with the button is.
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.rbe/" + id);
    ASSERT_TRUE(Until([&] { return bool(FindObject(kButton)); }, 20));
    Seconds(2);
    server.Fail("lk_rules_events/claim_css/", GetParam(), 2);
    Press(kButton);
    // Looks the progress up by id each time, so it sees the object RBEManager holds now and not
    // one from before the claim.
    const auto hasCome = [&] { return RBEManager::Instance()->GetRBEUser(id)->ClaimedSS; };
    for (int attempt = 0; attempt < 3 && !hasCome(); ++attempt) {
        Seconds(70);
        if (FindObject("Buttons/Ok")) Press("Buttons/Ok"); // "Try Again"
        Seconds(2);
    }
    // The flag on the client decides here: it must learn of the superstar even if the first
    // answers were lost.
    EXPECT_TRUE(hasCome());
}

// Both tests above run once for each kind of fault. A kind added to this list is tried in both
// without further code.
INSTANTIATE_TEST_SUITE_P(AfterEachFault, PrizesOfContests, testing::Values(Fault::NoReply, Fault::Closed, Fault::Cut));

// What a contest still has for the player once it is over, he gets in one go.
TEST(EndedContests, PayAllThatIsLeftOnce)
{
    Game game("front end");
    // The event is checked first because a progress may come without one.
    const auto left = [](const RBEUser& progress) { return progress.Event() && progress.Event()->EventStatus() == RBE_STATUS::ENDED; };
    ASSERT_TRUE(
        game.Until([&] { return RBEManager::Instance()->lastRBEUserData.Any([&](const Ptr<RBEUser>& one) { return left(*one); }); }));
    const Ptr<RBEUser> progress = RBEManager::Instance()->lastRBEUserData.Find([&](const Ptr<RBEUser>& one) { return left(*one); });
    EXPECT_EQ(progress->ClaimableMilestones.size(), 3u);
    const auto cash = [&] { return game.server.Player()["currencies"]["HardCurrency"].To<int64_t>(); };
    const int64_t before = cash();
    // The first round pays the 30 that are left. The second asks again for the same contest and
    // must find the same balance, not 60 more than before.
    for (int i = 0; i < 2; ++i) {
        Multiplayer::ClaimAllReward(progress->EventID, nullptr)->Execute();
        game.Seconds(3);
        EXPECT_EQ(cash(), before + 30);
    }
}

TEST(EndedContests, SendForgottenPrizesByMailOnce)
{
    // A record of a contest with points, a rank and nothing claimed, which is not marked as paid.
    // It is given to the server before the game starts.
    const Value forgotten =
        ValueMap{{"score", 10}, {"claimed", ValueList{}}, {"tasks", ValueMap{}}, {"is_paid", false}, {"rank", 1}, {"name", "Last Year"}};
    Game game("front end", ValueMap{{"contests", ValueMap{{"Contest_LastYear", forgotten}}}});
    const auto mails = [&] {
        // Searches the whole text of each mail for the contest's id, so the check does not depend
        // on the field that carries it.
        return std::ranges::count_if(game.server.Player()["mail"].List(),
            [](const Value& mail) { return Json::Write(mail).find("Contest_LastYear") != std::string::npos; });
    };
    ASSERT_TRUE(game.Until([&] { return mails() == 1; }));
    // With the mail sent, the record must be gone, or the next request would find the prizes
    // forgotten again.
    EXPECT_FALSE(game.server.Player()["contests"].Contains("Contest_LastYear"));
    // Asks for the progress once more, since that is the moment at which a second mail could be
    // sent.
    Multiplayer::GetRulesBasedEventsProgress()->Execute();
    game.Seconds(3);
    EXPECT_EQ(mails(), 1);
}

// Their list is made anew when the progress of the tasks arrives, which may be before the strip has its buttons.
TEST(PagesOfContests, KeepTheirTabs)
{
    Game game("front end");
    const auto hasRounds = [](const Ptr<RBEUser>& progress) {
        return progress->IsEventActive && progress->Event() && progress->Event()->HasFeeder();
    };
    ASSERT_TRUE(game.Until([&] { return RBEManager::Instance()->lastRBEUserData.Any(hasRounds); }));
    game.Seconds(2);
    const std::string id = RBEManager::Instance()->lastRBEUserData.Find(hasRounds)->EventID;
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.rbe/" + id);
    EXPECT_TRUE(game.Until([] { return bool(FindObject("frontEnd_rbe_info_tab_button_row")); }, 20));
    // The strip is there by now. These seconds let the progress of the tasks arrive, so that a
    // list made anew without its buttons would show in the next check.
    game.Seconds(3);
    EXPECT_TRUE(FindObject("RBEEventInfoTabButton_1"));
}

TEST(PagesOfContests, TellTheGrandPrizeInTheirList)
{
    Game game("front end");
    // Without an id the link opens the list of contests instead of the page of one.
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.rbe");
    EXPECT_TRUE(game.Until([] { return bool(FindObject("frontEnd_rbe_runing_tile/Facts/Prize")); }, 20));
}

TEST(PagesOfContests, ListTheirPrizes)
{
    Game game("front end");
    // Contests without a milestone reward are passed over, because the page opened first would
    // have no row to show.
    const auto isRunning = [](const Ptr<RBEUser>& progress) { return progress->IsEventActive && progress->MilestoneReward; };
    ASSERT_TRUE(game.Until([&] { return RBEManager::Instance()->lastRBEUserData.Any(isRunning); }));
    game.Seconds(2);
    const Ptr<RBEEventData> event = RBEManager::Instance()->lastRBEUserData.Find(isRunning)->Event();
    using Mode = RBERewardsController::RBEPanelMode;
    // Pairs each mode of the page with an object that must be found when it opens in that mode.
    for (const auto& [mode, row] : {std::pair(Mode::Milestone, "ufe_rbe_milestone_reward_row"), std::pair(Mode::Leaderboard, "Ranks")}) {
        UIManager::Instance()->QueuePush("frontEnd_rbe_rewards", New<ScreenInfo>(ScreenInfo{{"Event", event}, {"PanelMode", mode}}));
        game.Seconds(2);
        EXPECT_TRUE(FindObject(row)) << row;
        HomeControls::Picture(std::string("contest-prizes-") + row);
        EXPECT_FALSE(FindObject("Foot/Offer"));
        // The page is closed before the next mode, so that a row found there cannot be left over
        // from this one.
        UIManager::Instance()->QueuePop();
        game.Seconds(2);
    }
    event->VipReq = 3; // more than the player has: the page says how to get there
    UIManager::Instance()->QueuePush("frontEnd_rbe_rewards", New<ScreenInfo>(ScreenInfo{{"Event", event}}));
    game.Seconds(2);
    EXPECT_TRUE(FindObject("Foot/Offer"));
    HomeControls::Picture("contest-prizes-vip");
}

// Their points count, and so does what they bring.
TEST(SuperstarsOfContests, PayTheirTeamAfterAMatch)
{
    const SampleContent content;
    const Value player = content.NewPlayer();
    const Request none;
    Call call(none, player, content);
    // Tries the bonus for every contest in the table and adds up the rewards. With one kind of
    // reward per contest, the sum is the number of contests that paid.
    const auto pay = [&](const char* fighter) {
        int64_t paid = 0;
        for (const Value& contest : content.Table("RBEEvents").List())
            paid += PayContestBonus(call, contest["EventID"].Text(), "SS_101;SS_117", "SoftCurrency:20", {fighter}).rewards.Count();
        return paid;
    };
    // Read before the first payment. The call works on the same data as player, so the new balance
    // can be read from it afterwards.
    const int64_t coins = AmountIn(player["currencies"], "SoftCurrency");
    // SS_102 is not in the list of superstars that earn, so its fighter brings nothing.
    EXPECT_EQ(pay("SS_102_1"), 0);
    const int64_t running = pay("SS_117_1");
    EXPECT_GT(running, 0);
    // Each contest that paid adds 20 coins: three of them would make 60.
    EXPECT_EQ(AmountIn(player["currencies"], "SoftCurrency"), coins + 20 * running);
}

TEST(SuperstarsOfContests, EarnTheBonusOfAQuestOnce)
{
    const SampleContent content;
    const Value player = content.NewPlayer();
    const Request none;
    Call call(none, player, content);
    int quests = 0;
    for (const Value& quest : content.Table("Quest").List()) {
        if (!quest.Contains("Css")) continue;
        ++quests;
        const auto pay = [&](const char* place) {
            return PayContestBonusOfQuest(call, quest, place, {"SS_102_1", "SS_124_1"}).rewards.Count();
        };
        // -1 stands for a bonus not yet earned; after the payments below a real time must stand
        // there.
        EXPECT_EQ(ContestBonusTime(call, quest, 0), -1);
        // SS_102_1 alone earns nothing, and such a try must not use up the bonus: the next line
        // still gets it once SS_124_1 is in the team.
        EXPECT_EQ(PayContestBonusOfQuest(call, quest, "0", {"SS_102_1"}).rewards.Count(), 0);
        EXPECT_EQ(pay("0"), 1);
        // The same place pays no second time, while place "1" keeps its own account and still
        // pays.
        EXPECT_EQ(pay("0"), 0);
        EXPECT_EQ(pay("1"), 1); // on the hard road
        EXPECT_GT(ContestBonusTime(call, quest, 0), 0);
    }
    // If no quest named superstars, the loop would have checked nothing and the test would pass
    // for no reason.
    EXPECT_GT(quests, 0);
}

// What a tap on an icon of contests tells: once for all superstars of a tour, and on fight cards for each.
TEST(BubblesOfContests, TellWhoEarnsMore)
{
    Game game("front end");
    const auto hasRounds = [](const Ptr<RBEUser>& progress) { return progress->IsEventActive && progress->Event()->HasFeeder(); };
    ASSERT_TRUE(game.Until([&] { return RBEManager::Instance()->lastRBEUserData.Any(hasRounds); }));
    game.Seconds(2);
    const std::string contest = RBEManager::Instance()->lastRBEUserData.Find(hasRounds)->EventID;
    using Mode = ICSSTour_R44::TourMode;
    // The two modes build different contents in the same bubble, so each is paired with the part
    // that must appear in it.
    for (const auto& [mode, part] :
        {std::pair(Mode::PvP, "Superstars/ufe_css_boosted_icon_r44(Clone)"), std::pair(Mode::FC, "Bonuses/BonusLine(Clone)")}) {
        // GetCSSTourData(false) gives nothing for tours without data of their own, and these could
        // not fill a bubble.
        const Ptr<ICSSTour_R44> tour = RBEManager::Instance()->cssManager->GetTours(contest)->Find(
            [mode = mode](const Ptr<ICSSTour_R44>& one) { return one->GetTourModeForCss() == mode && one->GetCSSTourData(false); });
        ASSERT_TRUE(tour);
        UICSSTooltip_R44::CreateInstance()->SetData(*tour).Build(UICSSIconLocation::Pre_Match, FindObject("Contests"));
        game.Seconds(1);
        EXPECT_TRUE(FindObject(part)) << part;
        EXPECT_TRUE(FindObject("ufe_css_boosted_tooltip_r44(Clone)/Anchor/Root/Timer"));
        HomeControls::Picture("contest-bubble-" + std::to_string(int(mode)));
        UIManager::Instance()->QueuePush("frontEnd_rbe_event_list"); // it belongs to the screen below
        game.Seconds(1);
        EXPECT_FALSE(FindObject("ufe_css_boosted_tooltip_r44(Clone)"));
        UIManager::Instance()->QueuePop();
        game.Seconds(1);
    }

    const Ptr<RBEUser> progress = RBEManager::Instance()->GetRBEUser(contest);
    progress->RBEUserStatus = 1; // as it was told before the contest ended
    // A hundredth of a day is 864 seconds, so the contest ended a good fourteen minutes ago, while
    // its status still says that it runs.
    progress->Event()->EndTime = TFUtils::ServerTimeUtc().AddDays(-0.01);
    const Ptr<ICSSTour_R44> tour = RBEManager::Instance()->cssManager->GetTours(contest)->Find(
        [](const Ptr<ICSSTour_R44>& one) { return one->GetCSSTourData(false); });
    UICSSTooltip_R44::CreateInstance()->SetData(*tour).Build(UICSSIconLocation::Pre_Match, FindObject("Contests"));
    game.Seconds(1);
    EXPECT_TRUE(FindObject("ufe_css_boosted_tooltip_r44(Clone)/Anchor/Root"));
    // Asks whether the timer is shown and not whether it exists, since the object may be there but
    // switched off.
    EXPECT_FALSE(HomeControls::IsShown("ufe_css_boosted_tooltip_r44(Clone)/Anchor/Root/Timer"));
}

TEST(BubblesOfContests, StandBesideTheirIconInsideThePicture)
{
    Game game("front end");
    game.Seconds(2);
    // The icons lie at different places of the screen, so the bubble has to choose its side anew
    // for each.
    for (const char* icon : {"Contests", "Missions", "League", "Mail", "Modes/Career"}) {
        const Ref<UICSSTooltip_R44> bubble = UICSSTooltip_R44::CreateInstance();
        bubble->SetMultiRBE().Build(UICSSIconLocation::BattleHub, FindObject(icon));
        game.Seconds(1);
        // Both rectangles are measured in the space of the bubble's own object, which makes them
        // comparable.
        const Rect seen = UISpaceHelper::SeenFrom(bubble->GetObject(), bubble->mRoot->GetObject());
        const Rect picture = bubble->GetObject().GetRectTransform().GetRect();
        EXPECT_TRUE(bubble->mRoot->GetObject().IsActive()) << icon;
        // The common part equals the whole bubble just when nothing of it reaches outside the
        // picture.
        EXPECT_EQ(Intersection(seen, picture), seen) << icon;
        // The bubble may touch the icon's edge but must leave its middle free.
        EXPECT_FALSE(seen.Contains(UISpaceHelper::SeenFrom(bubble->GetObject(), *FindObject(icon)).Center())) << icon;
        // Closes the bubble and lets two frames pass, so that the next icon starts without the old
        // one.
        bubble->Close();
        game.Frames(2);
    }
}

TEST(LinksToContests, LeadIntoARoundOfABiggerOne)
{
    Game game("front end");
    // A contest with parents is a round of a bigger one.
    const auto isRound = [](const Ptr<RBEUser>& progress) { return progress->Event() && !progress->Event()->ParentIDs.empty(); };
    ASSERT_TRUE(game.Until([&] { return RBEManager::Instance()->lastRBEUserData.Any(isRound); }));
    const std::string id = RBEManager::Instance()->lastRBEUserData.Find(isRound)->EventID;
    game.Seconds(2);
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.rbe/" + id);
    // Waits for the screen and for an idle UIManager, so that currentEvent is read after the way
    // there has ended.
    EXPECT_TRUE(
        game.Until([] { return UIManager::Instance()->TryGetScreen<FeederRBEController_R44>() && UIManager::Instance()->IsIdle(); }, 20));
    // The link must lead to the round itself and not to the contest it belongs to.
    EXPECT_EQ(RBEManager::Instance()->currentEvent->ID, id);
}
