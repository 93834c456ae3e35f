/*
 * Plays the league part of the game through its real screens against a local server and compares
 * what the player sees, what the client holds and what the server has booked. Tests set the
 * server's player record first, let the client learn of it by a forced update, a push message or a
 * reload, and then press buttons by their paths. Those on LeagueClaims share one home, so its
 * state is reset before each of them. Those on LeagueRoad follow matches and rises in league, and
 * DaysInLeague adds restarts on the same or a later day.
 */
#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/PlayerRequests.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/calendar/GameNoticeManager.h"
#include "events/league/DailyClaimPreview.h"
#include "events/league/DailyMissionTabContentController_r42.h"
#include "events/league/LaurelTabContentController_r42.h"
#include "events/league/LaurelTabScrollerRewardTileCellView.h"
#include "events/league/LeagueObjectiveData.h"
#include "events/league/LeagueTileUI_r42.h"
#include "events/league/PlayerLaurelRewardEventManager.h"
#include "events/league/PlayerLeagueData.h"
#include "events/missions/DailyMission.h"
#include "events/missions/DailyMissionData.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "localserver/Answers.h"
#include "localserver/people/Life.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKTournamentPlayerData.h"
#include "social/DeepLinkManager.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/SampleTables.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"

#include <set>

namespace {

constexpr const char* kHub = "frontEnd_league_hub_screen";

// The references are bound before the constructor's body runs, so the mission manager must already
// exist when the wait for the league's data begins.
struct LeagueRoad : HomeFixture {
    PlayerLeagueManager& league = PlayerInfoScript::League();
    PlayerDailyMissionManager& missions = *league.GetDailyMissionManager();

    LeagueRoad() { WaitForLeague(); }
    int64_t Owned(const char* item) { return PlayerInfoScript::Resources().GetCurrencyAmount(item); }
    void StartMatch()
    {
        for (const char* path : {"Tabs/Fight", "List/Road", "C1/Tour"}) Tap(path);
        // The battle is laid down before Fight is pressed, so that the match which follows takes
        // this seed and these healths.
        server.NextBattle(R"({"seed": 7, "health": [100, 1]})");
        // The tour may already have opened the event screen; only otherwise is there a Go button
        // to tap on the way.
        if (TopScreen() != "frontEnd_event") Tap("Panel/Buttons/Go");
        Press("Foot/Buttons/Fight");
        WaitForBattle();
    }
    void Rise() // as the server tells it
    {
        // The server's own record changes before the push is sent, so that a client which asks for
        // its league afterwards hears the same level as in the message.
        server.Change([](Value& player) {
            player["league"].Set("id", 4);
            player["league"].Set("since", TFUtils::EpochTime());
        });
        server.Push(ValueList{ICMPMessageType::PLAYER_LEAGUE_CHANGE, 0,
            ValueMap{{"league_id", 4}, {"league_up_history", ValueMap{{"4", TFUtils::EpochTime()}}}}});
        // ASSERT_TRUE returns from the function it stands in, which must therefore be void. A
        // failure here ends this helper, not the test that called it.
        ASSERT_TRUE(Until([&] { return league.CurrentLeagueLevel() == 4; }));
    }
    void WinMatch()
    {
        PlayMatch();
        ASSERT_TRUE(Until([] { return IsShown("Bar/Big"); }, 60));
        Seconds(2);
        Press("Bar/Big");
        ASSERT_TRUE(Reaches("frontEnd_event_info", 60));
    }
    // They lie over the tabs.
    static void EndToasts()
    {
        // The toasts may still be showing when the call returns, so the wait belongs to it: a tap
        // made too early could meet a toast instead of a tab.
        ToastController::Instance()->OnClickSkipAll();
        EXPECT_TRUE(Until([] { return !ToastController::Instance()->IsShowing(); }));
    }
};

// The same home for all. Each test begins on a fresh day of league 3, with these things done.
struct LeagueClaims : HomeSuite {
    PlayerLeagueManager& league = PlayerInfoScript::League();

    void SetUp() override
    {
        HomeSuite::SetUp();
        // Gives every test something to claim: two missions with progress, two unclaimed goals of
        // league 3 and 10 laurels.
        Begin(R"({"M1": 1, "M2": 3})", R"({"O3": {"point": 10, "claimed": false}, "O3b": {"point": 1, "claimed": false}})", 10);
    }
    // Works in two steps. The client first takes in a bare league 3 without progress or goals, and
    // only then the state the test asks for, so that nothing it still holds from the test before
    // is mixed with the new values.
    void Begin(const char* missions, const char* objectives, int laurels)
    {
        server.Change({{"league", Json::Parse(R"({"id": 3, "points": 260, "since": 1, "changed": 1, "objectives": {}})")}});
        league.ForceUpdateData();
        Settle();
        server.Change([&](Value& player) {
            player["league"].Set("progress", Json::Parse(missions));
            player["league"].Set("objectives", Json::Parse(objectives));
            player["currencies"].Set("LaurelPoint", laurels);
        });
        // Laurels are kept among the currencies and not in the league record, so they need a
        // request of their own beside the league's update.
        Multiplayer::GetAllCurrency()->Execute();
        league.ForceUpdateData();
        Settle();
        // Missions that have just become complete can raise toasts, which would cover the buttons
        // of the test.
        ToastController::Instance()->OnClickSkipAll();
    }
    static int64_t Owned(const char* item) { return PlayerInfoScript::Resources().GetCurrencyAmount(item); }
};

// What is claimed in the hub: where, how, and what it brings.
const struct HubClaim {
    // The path is the request that will be made to fail; tab and button lead to the claim. Where
    // no item is named, mission points are counted instead, as for the 20 of the first row.
    const char *path, *tab, *button, *item;
    int amount;
    const char* popup = ""; // what it names
} kHubClaims[] = {
    {"lk_league/claim_daily_missions_r42/", "MissionsTab", "ClaimableReward", "", 20},
    {"lk_league/claim_daily_milestones_rewards/", "MissionsTab", "Road/1", "SoftCurrency", 1000, "x5"},
    {"lk_league/claim_objective_rewards/", "LeagueTab", "Goal/Side/Claim", "GachaToken", 2, "x2"},
    {"lk_league/claim_laurel_milestones_rewards/", "TrackTab", "NormalClaimableRewards", "SoftCurrency", 500},
};

} // namespace

// Whatever becomes of a claim's answer: the same button works again, and pays once.
TEST_F(LeagueClaims, ArePaidOnceWhateverGetsLost)
{
    // Four claims with two faults each make eight rounds. In each the first answer fails, and the
    // claim must still pay its amount exactly once.
    for (const HubClaim& claim : kHubClaims)
        for (const bool isLost : {true, false}) {
            SCOPED_TRACE(std::string(claim.path) + (isLost ? " lost" : " refused"));
            // Called again for each round, because the round before has used up the claim and this
            // one needs it open.
            SetUp();
            // The first milestone needs mission points, which the usual start does not give. They
            // are set to 20 directly, as many as the claim of a mission pays, so that this round
            // depends on no other claim.
            if (std::string_view(claim.button) == "Road/1") {
                server.Change([&](Value& player) { player["league"].Set("mission_points", 20); });
                league.ForceUpdateData();
                Settle();
            }
            const auto owned = [&] { return *claim.item ? Owned(claim.item) : int64_t(league.GetDailyMissionManager()->MissionPoint); };
            Tap("Left/Missions/Ball");
            // The hub opens on its missions, so only the other tabs have to be chosen.
            if (std::string_view(claim.tab) != "MissionsTab") Tap(claim.tab);
            Seconds(1);
            const int64_t before = owned();
            // The fault must be in place before the button is pressed, and is healed before the
            // popup is answered, or the repeated request would fail as well.
            if (isLost) server.Fail(claim.path, Fault::Cut);
            else server.Fail(claim.path, Fault::WithStatus(500));
            Press(claim.button);
            ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 70));
            server.Heal();
            SimplePopupController::Instance()->OnClickYes(); // lost: the game asks again
            Settle();
            // The second tap comes only if nothing has been paid so far. If the repeated request
            // has already paid, the button is left alone.
            if (owned() == before) Tap(claim.button);
            Seconds(2);
            server.Settle();
            // An exact sum finds both errors: for the milestone of 1000, a gain of 0 means a lost
            // claim and 2000 a double one.
            EXPECT_EQ(owned(), before + claim.amount);
            if (*claim.item) EXPECT_EQ(server.Player()["currencies"][claim.item].To<int64_t>(), owned());
            // Reads the first reward tile in the popup, which need not show the counted item: the
            // milestone adds 1000 SoftCurrency while this tile says x5.
            if (*claim.popup)
                EXPECT_EQ(FindObject("Panel/Content/Rewards")->GetComponentBelow<RewardTileScript>()->Amount->GetText(), claim.popup);
            if (*claim.popup) Tap("Panel/Buttons/Done");
        }
}

TEST_F(LeagueClaims, FollowTheirRules)
{
    // Five milestones share a bar of 100, so each step of 10 points fills 20. With 49 points, four
    // full steps give 80 and nine tenths of the last give 18, together 98. Points beyond the last
    // milestone stay at 100.
    for (auto [points, value] : {std::pair(0, 0), {5, 10}, {10, 20}, {15, 30}, {49, 98}, {50, 100}, {70, 100}})
        EXPECT_FLOAT_EQ(DailyMissionTabContentController_r42::BarValueOf(points, {10, 20, 30, 40, 50}), float(value)) << points;
    // Without milestones there is nothing to divide by, and the bar counts as full.
    EXPECT_EQ(DailyMissionTabContentController_r42::BarValueOf(5, {}), 100);

    Map<std::string, Ptr<DailyMission>> day;
    using enum MissionState;
    for (auto [id, state] : {std::pair("A", Progress), {"B", Completed}, {"C", Progress}, {"D", Completed}, {"E", Claimed}})
        day.Set(id, New<DailyMission>(id, 10, 0, state, 0));
    std::string order;
    // Each mission is found again in the map by identity, which turns the sorted list into a
    // string of keys that is easy to compare.
    for (const Ptr<DailyMission>& mission : DailyMissionTabContentController_r42::InOrder(day))
        for (const auto& [id, other] : day) order += mission == other ? id : "";
    // Completed missions come first, then those in progress, then the claimed one. Completed ones
    // stand in reverse order of their keys (D, B), those in progress in forward order (A, C).
    EXPECT_EQ(order, "DBACE");

    const Value texts =
        ValueList{"SoftCurrency:500", "Poster_TP_5_Red:2", "SoftCurrency:20", "Poster_TP_1_Red:1", "GymBagToken:2", "nonsense", 7};
    // Equal items are added up, 500 and 20 to 520. Posters are converted to those of one point:
    // two of 5 and one of 1 make 11. A text without an amount and a bare number are dropped, which
    // leaves three rewards.
    const DailyClaim::Rewards rewards = DailyClaim::Merged(DailyClaim::Read(texts));
    ASSERT_EQ(rewards.size(), 3u);
    EXPECT_EQ(rewards["GymBagToken"]->Amount, 2) << "bags of season tickets are shown, too";
    EXPECT_EQ(rewards["SoftCurrency"]->Amount, 520);
    EXPECT_EQ(rewards["Poster_TP_1_Red"]->Amount, 11);
}

TEST_F(LeagueClaims, StandBesideWhatLeaguesOpen)
{
    Tap("Left/Missions/Ball");
    Tap("LeagueTab");
    Tap("LeagueTile/Info");
    EXPECT_EQ(TopScreen(), "frontEnd_league_info_popup");
    Picture("league-info");
    GoBack();
    EXPECT_EQ(TopScreen(), kHub);
    // The tile is chosen by the level in its data and not by its place in the list. The player is
    // in league 3, so level 4 lies ahead, and its page must not offer the goals that can be
    // claimed in his own.
    for (const Ref<LeagueTileUI_r42>& tile : FindEvery<LeagueTileUI_r42>())
        if (tile->leagueTileData->leagueData->Level == 4) tile->OnSelectLeagueTile();
    Seconds(2);
    Picture("league-ahead");
    EXPECT_TRUE(IsShown("League/Ahead"));
    EXPECT_FALSE(IsShown("Goal/Side/Claim"));
}

TEST_F(LeagueClaims, CanBePartedByHeaders)
{
    Tap("Left/Missions/Ball");
    Tap("TrackTab");
    const Ref<LaurelTabContentController_r42> track = FindEvery<LaurelTabContentController_r42>()[0];
    // Puts a header above the rewards in the list the scroller is reading. Only after the reload
    // do its cells match the rows, with the old first reward now at index 1.
    track->rows.Insert(0, New<LaurelTabScrollerHeaderData>());
    track->scroller->Reload();
    EXPECT_EQ(track->GetCellViewSize(*track->scroller, 0), 45.5f);
    EXPECT_GT(track->GetCellViewSize(*track->scroller, 1), 100);
    EXPECT_EQ(FindEvery<LaurelTabScrollerRewardHeaderCellView>().size(), 1u);
    GoBack();
}

TEST_F(LeagueClaims, BearHaste)
{
    Press("Left/Missions/Ball");
    // Changes tabs around a claim without waiting for its answer. The points must still be 20
    // afterwards, so the answer has to be booked whichever tab is open when it comes.
    for (const char* button : {"LeagueTab", "TrackTab", "MissionsTab", "ClaimableReward", "LeagueTab", "MissionsTab"}) Press(button);
    GoBack();
    Settle();
    // Where the hasty presses end is left open: the step back may have closed the hub or not.
    if (TopScreen() != kHub) Tap("Left/Missions/Ball");
    EXPECT_EQ(league.GetDailyMissionManager()->MissionPoint, 20);
    Press("Road/1");
    GoBack();
    Settle();
    // The milestone's popup may or may not have opened before the step back, so the number of
    // screens left to close varies. The limit keeps a stuck screen from looping without end.
    for (int i = 0; i < 3 && TopScreen() != "frontEnd_main_menu_root"; ++i) GoBack();
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    Tap("Left/Missions/Ball");
    EXPECT_EQ(TopScreen(), kHub);
    EXPECT_TRUE(server.Complaints().empty());
}

TEST_F(LeagueClaims, AreReachedByALinkEach)
{
    // Many missions and goals may share a link; the set tries each different one once.
    std::set<std::string> links;
    for (const auto& mission : DailyMissionDataManager::Instance().GetDatabase()) links.insert(mission->Deeplink);
    for (const auto& objective : LeagueObjectiveDataManager::Instance().GetDatabase()) links.insert(objective->Deeplink);
    for (const std::string& link : links) {
        if (TopScreen() != kHub) Tap("Left/Missions/Ball");
        ASSERT_EQ(TopScreen(), kHub);
        DeepLinkManager::Instance()->HandleOnDeepLinkRequested(link);
        // A link has to lead to a third place: neither staying in the hub nor falling back to the
        // home screen counts.
        EXPECT_TRUE(Until([] { return TopScreen() != kHub && !MainMenuStackRoot::isTop(); }, 20)) << link;
        Settle();
        BottomMenuController::Instance()->BackToHomeMenu();
        Settle();
    }
}

// The main road: a match is won, and all that counts it moves; then everything is claimed, and the player rises.
TEST_F(LeagueRoad, LeadsFromAWonMatchToTheNextLeague)
{
    StartMatch();
    WinMatch();
    EXPECT_EQ(missions.dictDailyMission["M1"]->state, MissionState::Completed);
    EXPECT_EQ(missions.dictDailyMission["M2"]->progress, 1);
    BottomMenuController::Instance()->BackToHomeMenu();
    Settle();
    // The rim shows the mean of five missions: M1 is done and counts 1, M2 has one of three wins
    // and counts a third, the others nothing. That makes about 0.27.
    EXPECT_FLOAT_EQ(FindObject("Missions/Ball/Rim")->GetComponent<Image>()->GetFillAmount(), (1 + 1 / 3.0f) / 5);
    EndToasts();
    Picture("league-home");
    Tap("Left/Missions/Ball");
    ASSERT_EQ(TopScreen(), kHub);
    EndToasts();
    Picture("league-missions");
    const int64_t laurels = Owned("LaurelPoint");
    Tap("ClaimableReward");
    Seconds(2);
    // One claimed mission brings 20 points, which is enough for the first milestone tapped next.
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
    ASSERT_TRUE(Reaches("frontEnd_league_up_moment"));
    EXPECT_EQ(league.CurrentLeagueLevel(), 4);
    Seconds(3);
    Picture("league-up-rewards");
    GoBack();
    EXPECT_EQ(TopScreen(), "frontEnd_league_up_moment") << "nobody leaves it by the back key";
    // The moment has two pages, first the rewards and then what the new league opens, so Next is
    // pressed twice before the offer comes.
    Press("Next");
    Seconds(1);
    Picture("league-up-opens");
    Press("Next");
    ASSERT_TRUE(Reaches("frontEnd_league_up_onetime_offer"));
    Settle();
    Picture("league-offer");
    Press("Buttons/No");
    ASSERT_TRUE(Reaches("frontEnd_main_menu_root"));
    EXPECT_TRUE(server.Complaints().empty());
}

TEST_F(LeagueRoad, IsCelebratedAtHomeAfterABattle)
{
    StartMatch();
    // The rise arrives while the battle is running. The match must still end in the usual way, and
    // the celebration comes only on the way home.
    Rise();
    WinMatch();
    BottomMenuController::Instance()->BackToHomeMenu();
    EXPECT_TRUE(Reaches("frontEnd_league_up_moment"));
}

TEST_F(LeagueRoad, IsCelebratedOnceTheHomeIsFree)
{
    // Any tab but home holds the celebration back, which is checked by still being on the roster
    // two seconds after the rise.
    Tap("Tabs/Roster");
    Rise();
    Seconds(2);
    EXPECT_EQ(TopScreen(), "frontEnd_roster_default");
    BottomMenuController::Instance()->BackToHomeMenu();
    ASSERT_TRUE(Reaches("frontEnd_league_up_moment"));
    for (int i = 0; i < 2; ++i) {
        Seconds(2);
        Press("Next");
    }
    ASSERT_TRUE(Reaches("frontEnd_league_up_onetime_offer"));
    Settle();
    Press("Buttons/No");
    // Leaves time for a second celebration to appear, should the first not have been marked as
    // seen.
    Seconds(5);
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root") << "once";
}

// ---- The next day, and the next month

namespace {
struct DaysInLeague : LeagueRoad {
    void StartIn(int hours)
    {
        // Only the server's clock is moved. With 0 hours this is a plain restart on the same day.
        server.GoAhead(hours);
        SpindleStartUpScene::Instance()->ReloadGame();
        // The old home must be gone first, or the next wait could be met by the screen that is
        // about to be torn down.
        EXPECT_TRUE(Until([] { return !MainMenuStackRoot::isTop(); }));
        EXPECT_TRUE(ReachesFrontEnd());
        Settle();
        WaitForLeague();
        constexpr const char* kLater = "Panel/Buttons/Secondary"; // of other news that a new day may have
        if (Until([] { return IsShown(kLater); }, 3)) Tap(kLater);
    }
    // The answer to the request at that path gets lost; the game asks whether to go on.
    void Lose(const char* path, const char* button)
    {
        server.Fail(path, Fault::Cut);
        Press(button);
        ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 70)) << path;
        server.Heal();
        SimplePopupController::Instance()->OnClickYes();
        Settle();
        Seconds(2);
    }
    static bool IsReady() { return IsShown("DailyRewardRoot/Button/Ready"); }
};
} // namespace

TEST_F(DaysInLeague, BeginWithARankOfWhichNobodyHasHeard)
{
    // The rank last told is the measure for later ones, so it has to be stored before the
    // experience grows.
    ASSERT_TRUE(Until([] { return PlayerInfoScript::Player().GetAccumulatedExperience("Last_Told_Rank") > 0; }, 10));
    Seconds(1);
    EXPECT_FALSE(GameNoticeManager::HasUnseenRank());
    // Only the server learns of this experience and no message is pushed, so the client first
    // meets it when it loads again.
    server.Change({{"rank_xp", 5000}}); // by a match whose results have never come
    StartIn(0);
    EXPECT_TRUE(Until(&GameNoticeManager::HasUnseenRank, 10));
}

TEST_F(DaysInLeague, BeginWithTheNextLeagueIfNobodyHasCelebratedIt)
{
    Tap("Tabs/Roster");
    Rise();
    Seconds(2);
    StartIn(0); // his battery was empty
    EXPECT_TRUE(Reaches("frontEnd_league_up_moment"));
}

TEST_F(DaysInLeague, BringTheirRewardsOnceThoughAnswersGetLost)
{
    ASSERT_TRUE(IsReady());
    const int64_t before = Owned("SoftCurrency");
    // Claiming takes two requests: the first counts the day and opens the page, the second fetches
    // the rewards. Both lose their answer once, and the currency may grow only after the second.
    Lose("lk_userdata/claim_daily_rewards/", "DailyRewardRoot/Button");
    EXPECT_EQ(TextAt("Panel/Streak"), "Day 1 of 7");
    EXPECT_EQ(Owned("SoftCurrency"), before);
    Lose("lk_userdata/r52/get_daily_rewards/", "Buttons/Claim");
    const int64_t after = Owned("SoftCurrency");
    EXPECT_GT(after, before);
    // Equal sums on both sides show that the repeated request was not booked twice on either.
    EXPECT_EQ(after, server.Player()["currencies"]["SoftCurrency"].To<int64_t>());
    EXPECT_FALSE(IsReady());

    Tap("DailyRewardRoot/Button"); // tells what today brought
    EXPECT_FALSE(IsShown("Buttons/Claim"));
    Tap("Panel/Close");
    EXPECT_EQ(Owned("SoftCurrency"), after);

    StartIn(24);
    ASSERT_TRUE(IsReady());
    Tap("DailyRewardRoot/Button");
    Seconds(2);
    EXPECT_EQ(TextAt("Panel/Streak"), "Day 2 of 7");
    Tap("Buttons/Claim");
    EXPECT_TRUE(Until([&] { return Owned("SoftCurrency") > after; }, 5)) << "once it has flown";
}

// A week without a gap: the bonus is drawn with some noise, which a tap ends.
TEST_F(DaysInLeague, MultiplyRewardsAfterAFullStreak)
{
    constexpr int kDay = 24 * 3600;
    server.Change([&](Value& player) {
        player.Set("league", Json::Parse(R"({"id": 8, "points": 4000, "since": 1, "changed": 1, "objectives": {}})"));
        player.Set("streak_days", 6);
        player.Set("last_daily_claim", TFUtils::EpochTime() - kDay);
    });
    GameStateData& state = PlayerInfoScript::State();
    // Streak and last claim are also held by the client, apart from the league, so they are set
    // here to the same values as on the server. Six days and a claim yesterday make today the
    // seventh.
    state.streak_days = 6;
    state.last_claim_daily_ts = TFUtils::EpochTime() - kDay;
    league.ForceUpdateData();
    Settle();
    EndToasts();
    Press("DailyRewardRoot/Button");
    Seconds(1.7f);
    Picture("daily-streak");
    EXPECT_TRUE(ToastController::Instance()->IsShowing()) << "the missions are done for whoever claims";
    Seconds(1.5f);
    Picture("daily-luck");
    // Nothing can be claimed while the number is still being drawn; Hurry ends the drawing.
    EXPECT_FALSE(FindObject("Buttons/Claim")->GetComponent<Button>()->IsInteractable());
    Press("Hurry");
    Seconds(0.2f);
    Picture("daily-full");
    const std::string times = TextAt("Boost/Number/Label");
    // The label is the sum of the day's luck, 2 or 5, and the league's own multiplier. These two
    // results mean that league 8 adds 2.
    EXPECT_TRUE(times == "x4" || times == "x7") << times;
    const int64_t before = Owned("SoftCurrency");
    Tap("Buttons/Claim");
    EXPECT_TRUE(Until([&] { return Owned("SoftCurrency") > before; }, 5)) << "once it has flown";

    StartIn(0); // the same day is told once more
    Tap("DailyRewardRoot/Button");
    EXPECT_EQ(TextAt("Boost/Number/Label"), times);
}

// The free bag alone counts the day, too: its page tells today's luck, not that of the last day on which it was used.
TEST_F(DaysInLeague, TellTheLuckOfADayWithTheBagAlone)
{
    const int64_t yesterday = TFUtils::EpochTime() - 24 * 3600;
    server.Change([&](Value& player) {
        player.Set("streak_days", 6);
        player.Set("last_daily_claim", yesterday);
        // A luck of 90 can never be drawn, so if it is still there afterwards, the bag has not
        // drawn for today.
        player.Set("daily_luck", 90);
    });
    GameStateData& state = PlayerInfoScript::State();
    state.streak_days = 6;
    state.last_claim_daily_ts = yesterday;
    state.chance_multiplier = 90;
    Multiplayer::OpenFreeBag()->Execute();
    Settle();
    // The page is pushed directly and told that there is nothing to claim, since the bag has
    // already counted the day.
    UIManager::Instance()->QueuePush("frontEnd_daily_claim_rewards_r52", New<ScreenInfo>(ScreenInfo{{"hasClaimableRewards", false}}));
    Settle();
    Seconds(1);
    const int64_t luck = server.Player()["daily_luck"].To<int64_t>();
    EXPECT_TRUE(luck == 2 || luck == 5) << luck;
    const int ofLeague = PlayerInfoScript::League().currentPlayerLeague->Form->DailyStreakMultiplier;
    EXPECT_EQ(TextAt("Boost/Number/Label"), "x" + std::to_string(luck + ofLeague));
}

TEST_F(DaysInLeague, FillUpTheCoinsOfSomeShowdowns)
{
    GameStateData& state = PlayerInfoScript::State();
    const auto countCoins = [] {
        const DailyClaim::Rewards rewards = DailyClaim::Merged(DailyClaim::Preview());
        return rewards.Contains("VSC") ? rewards["VSC"]->Amount : 0;
    };
    const auto dance = New<LKTournamentPlayerData>();
    dance->SetVersusTournamentData("Showdown_Dance");
    const int limit = dance->CoinLimitOfDailyClaim();
    // Keeps the next check meaningful: with 100 coins already earned, something must be left to
    // fill up. A limit of 300 would give a preview of 200.
    ASSERT_GT(limit, 100);
    dance->earnedVersusCoins = 100;
    ICMultiplayer::tournamentPlayerDataList = {dance};
    EXPECT_EQ(countCoins(), limit - 100);
    server.Change(
        [](Value& player) { Life::LeaveAlone(player, NowSeconds() + kSecondsPerDay); }); // a defence won meanwhile would bring coins, too
    server.Change({{"versus", Json::Parse(R"({"Showdown_Dance": {"elo": 1000, "coins": 0, "defence": [], "offence": []}})")}});
    Tap("DailyRewardRoot/Button");
    Seconds(2);
    // The preview is empty as soon as the page has opened, before Claim is tapped, because opening
    // it has already counted the day.
    EXPECT_EQ(countCoins(), 0) << "claimed";
    Tap("Buttons/Claim");
    EXPECT_GT(Owned("VSC"), 0);
    EXPECT_EQ(state.CacheEarnedVersusCurrency, limit);
}

TEST_F(DaysInLeague, BeginMissionsAndTrackAnew)
{
    server.Change([&](Value& player) { player["league"]["progress"].Set("M1", 1); });
    StartIn(24);
    // The manager is asked for anew, since the fixture's reference was bound before the reload.
    EXPECT_EQ(PlayerInfoScript::League().GetDailyMissionManager()->dictDailyMission["M1"]->progress, 0);
    EXPECT_TRUE(IsShown("Missions/Ball/Badge")) << "new missions";
    // The prize left behind comes by mail. It is the same 1000 SoftCurrency that the first
    // milestone pays in the hub.
    EXPECT_EQ(MailedPrizes(server, "!!LEFT_MAIL"), ValueList{"SoftCurrency:1000"}) << "what he has not claimed";
    server.Change([&](Value& player) { player["currencies"].Set("LaurelPoint", 35); });
    // No month has more than 31 days, so 32 days on from tomorrow is another month whatever the
    // date of the test.
    StartIn(32 * 24); // another month than that of tomorrow
    // The mail of the first day is still counted, so more than one prize means that the track's
    // unclaimed rewards were sent too, before its laurels went back to 0.
    EXPECT_GT(MailedPrizes(server, "!!LEFT_MAIL").size(), 1u);
    EXPECT_EQ(Owned("LaurelPoint"), 0);
    EXPECT_FALSE(PlayerInfoScript::League().LaurelRewardManager()->isAnyRewardClaimable());
}
