#include "analytics/BattlePace.h"
#include "app/assets/ZQXMusicController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/PlayerRankupController.h"
#include "app/profile/PlayerRankupControllerLoader.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/results/RewardManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "events/league/LeagueUpRewardController.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/app/HastyPlayer.h"
#include "tests/app/StartFixture.h"
#include "tests/support/Game.h"
#include "tests/support/Holdings.h"
#include "tests/support/Picture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/tweens/UITweenController.h"

// Whole matches in the whole game: the server plays for the player, too.
class MatchTest : public testing::Test, public Game {
public:
    MatchTest() : Game("front end") { Listen(); }

    // A lost request may have the game begin anew, and then there is another session.
    void Listen()
    {
        if (session == BattleConnectionManager_R50::Instance()) return;
        session = BattleConnectionManager_R50::Instance();
        session->AddListener<ServerActions>(
            {{ServerActions::Connected, BusHandler([](const BusMessage&) { SceneFlowManager::LoadBattleScene(); })},
                {ServerActions::Error, BusHandler([this](const BusMessage&) { m_isRefused = true; })}});
    }

    void Begin(std::string_view setup = "", int foe = 10) // percent of the opponent's health
    {
        Listen();
        GameStateData& state = PlayerInfoScript::State();
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetData("Q_CAP_001");
        state.SetActiveQuest(quest, quest->Chapter());
        state.PlayerWrestlers[0] = PlayerInfoScript::Resources().GetWrestlerFromGroupId("SS_101"); // he wins
        state.OpponentWrestlers[0] = New<WrestlerItem>(*quest->SetLoadout(), 1.0);
        server.NextBattle(R"({"seed": 7, "health": [100, )" + std::to_string(foe) + "]" + std::string(setup) + "}");
        m_isRefused = m_wasInBattle = false;
        session->SendEventMessage(ServerActions::Connect, BattleConnectionManager_R50::BattleType::Pve);
    }
    // What a player would do who wants to go on.
    void GoOn()
    {
        m_wasInBattle |= SceneFlowManager::InBattleScene();
        const Ref<SimplePopupController> popups = SimplePopupController::Instance();
        if (popups && popups->GetPopupPriority() != SimplePopupController::PopupPriority::None) popups->OnClickYes();
        const Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
        if (top && top->m_PrefabShortName == "frontEnd_vip_loot_box_boost") top->Back(); // one gem short of a box
        if (top && top->m_PrefabShortName.starts_with("frontEnd_roster")) top->Back();   // where the advice after a defeat leads
        if (const auto newLeague = top ? top->GetComponent<LeagueUpRewardController>() : nullptr) newLeague->OnClickRevealFeature();
        const Ref<PlayerRankupControllerLoader>& ranks = PlayerRankupControllerLoader::Instance();
        if (const Ref<PlayerRankupController> newRank = ranks ? ranks->theController : nullptr) { // it stands over the results
            if (!newRank->HideTween->AnyTweenPlaying()) newRank->OnClickClose();
            return;
        }
        if (PostMatchPanelLoader::HasController()) PostMatchPanelLoader::Instance()->theController->OnClickBackButton();
        const Ref<LKGame_R50>& game = LKGame_R50::Instance();
        if (game && !game->isMatchOver && !std::exchange(game->isAutoPlay, true) && session->MayPlayForUser() &&
            session->isFinishedProcessAllAction)
            session->SendEventMessage(UserActions::UseAutoPlay, std::string());
    }
    bool ReachesResults()
    {
        return Until([&] { return GoOn(), LKGame_R50::HasInstance() && LKGame_R50::Instance()->isMatchOver; }, 400);
    }
    // From the request for a match to the home behind it.
    bool ComesHome()
    {
        return Until([&] { return GoOn(), (m_wasInBattle || m_isRefused) && Start::IsAtHome(); }, 600);
    }

    void TellOfNewNetwork()
    {
        const Value change = ValueMap{{"oldState", Reachability::LocalNetwork}, {"newState", Reachability::Mobile}};
        session->SendEventMessage(CommonActions::NetworkReachabilityChanged, change);
    }

    bool m_wasInBattle = false, m_isRefused = false;
    Ref<BattleConnectionManager_R50> session;
};

TEST_F(MatchTest, GoesOnWhileItsDisplayIsAway)
{
    const auto pressF2 = [&] {
        Input::KeyDown(Key::F2);
        Frames(2);
        Input::KeyUp(Key::F2);
    };
    Begin("", 30);
    ASSERT_TRUE(Until([&] { return LKGame_R50::Instance() && session->IsBattleRunning(); }, 60));
    Seconds(5);
    const Ref<SceneObject> display = FindObject("UI_Battle_HUD/Column");
    pressF2();
    EXPECT_FALSE(display->IsActive());
    KeepPicture("match-without-display");
    for (int i = 0; i < 3; i++, Seconds(1)) GoOn();
    pressF2();
    EXPECT_TRUE(display->IsActive());
    KeepPicture("match-with-display");
    EXPECT_TRUE(ReachesResults());
}

TEST_F(MatchTest, IsPlayedToItsEnd)
{
    RewardManager::mQuestRewards.XP = 20; // of the match before
    Begin();
    ASSERT_TRUE(Until([&] { return LKGame_R50::Instance() && session->IsBattleRunning(); }, 60));
    EXPECT_EQ(RewardManager::mQuestRewards.XP, 0) << "the results of some matches would show it again";
    EXPECT_TRUE(Until([] { return ZQXMusicController::Instance()->GetCurrentPlayListIndex() == ZQXMusicController::BattleList; }, 30));
    EXPECT_TRUE(ReachesResults());
    EXPECT_TRUE(session->HasVictoryStep());
}

// The moment when people leave: what would help is one tap away.
TEST_F(MatchTest, ADefeatLeadsToTheSuperstarWhoCanBeTrained)
{
    Begin("", /*foe=*/60);
    ASSERT_TRUE(Until([&] { return session->IsBattleRunning() && session->isFinishedPlayerIntroAnim; }, 60));
    Press("Column/Pause");
    Press("Menu/Panel/Buttons/GiveUp");
    Press("Panel/Buttons/No");
    ASSERT_TRUE(Until([] { return bool(FindObject("Advice/Arrow")); }, 60));
    Press("Advice");
    EXPECT_TRUE(Until([] { return UIManager::HasInstance() && TopScreenName() == "frontEnd_roster_ss"; }, 60)) << TopScreenName();
}

// No result can come any more, so the player is told and led home.
TEST_F(MatchTest, DoesNotWaitForAResultThatTheServerRefuses)
{
    Clock::StepBy(0.1);
    for (const char* const refusal : {"[18001, -1]", "[53001, -1]", "[46101, -50002]"}) {
        SCOPED_TRACE(refusal);
        server.Answer("lk_battle/get_match_results/", refusal);
        Begin();
        ASSERT_TRUE(ComesHome());
    }
}

TEST_F(MatchTest, CanBePausedWhileItPlaysByItself)
{
    ASSERT_TRUE(Until([] { return PlayerInfoScript::League().CurrentLeagueLevel() > 1; })); // beginners play by hand
    Begin("", /*foe=*/60);                                                                  // it must not end with the first turn
    ASSERT_TRUE(Until([&] { return session->IsBattleRunning() && session->isFinishedPlayerIntroAnim; }, 60));
    Press("AutoPlayUI_R58_IconButton");
    ASSERT_TRUE(Until([&] { return BattleEventManager::Instance()->isProcessingActions; }));
    Press("Column/Pause");
    const int intents = session->replayData.Count();
    Seconds(20);
    EXPECT_EQ(session->replayData.Count(), intents); // the turn has ended, and no other has begun
    Press("Resume");
    EXPECT_TRUE(Until([&] { return session->replayData.Count() > intents; }));
    Seconds(1); // the menu has faded
    Press("AutoPlayUI_R58_IconButton");
    EXPECT_FALSE(LKGame_R50::Instance()->isAutoPlay);
    const Value use = Json::Parse(BattlePace::Current().Close()["autoplay"].To<std::string>());
    EXPECT_EQ(use["times_used"].To<int>(), 1);
    EXPECT_GE(use["duration"].To<int>(), 20);
}

TEST_F(MatchTest, SLOW_FiftyOfThemLeaveNothingBehind)
{
    Clock::StepBy(0.1);
    const auto celebrates = [] { return bool(FindObject("frontEnd_league_up_moment(Clone)")); }; // until the next match
    const auto play = [&](int matches) {
        for (int i = 0; i < matches || celebrates(); ++i) {
            Begin();
            ASSERT_TRUE(ComesHome());
            if (i + 1 >= matches) Seconds(5);
        }
    };
    play(15); // the server, which is in this process, keeps the last answers and reports, and has most of them by then
    const Holdings before;
    play(35);
    const Holdings after;
    before.Print("after 15 matches");
    after.Print("after 50 matches");
    EXPECT_LE(after.objects, before.objects); // a mark of something new may have gone meanwhile
    EXPECT_EQ(after.files, before.files);
    // Now and then there is something new to win, which brings a table and a picture; and the workers' parsers grow.
    EXPECT_LE(after.kilobytes, before.kilobytes + 4096);
}

// ---- Whatever gets lost

// Each message of the same match in turn, in either direction: a new connection brings it again.
TEST_F(MatchTest, SLOW_IsWonWhicheverMessageIsLostOrLate)
{
    Clock::StepBy(0.1);
    for (const char* const fault : {"lost", "late"}) {
        int messages = 1;
        for (int number = 0; number <= messages; ++number) {
            SCOPED_TRACE(fault + std::to_string(number));
            Begin(", \"" + std::string(fault) + "\": " + std::to_string(number), /*foe=*/20);
            ASSERT_TRUE(ReachesResults());
            EXPECT_TRUE(session->HasVictoryStep());
            messages = 1 + 2 * session->replayData.Count();
            ASSERT_TRUE(ComesHome());
        }
        EXPECT_GT(messages, 3);
    }
}

// The same with the requests, from the one for the match to those of the home behind it.
TEST_F(MatchTest, SLOW_LeadsHomeWhicheverRequestFails)
{
    Clock::StepBy(0.2);
    std::map<std::string, int> before;
    for (const std::string& path : server.RequestedPaths()) before[path] = server.CountRequests(path);
    Begin();
    ASSERT_TRUE(ComesHome());
    Seconds(5);
    std::vector<std::string> paths;
    for (const std::string& path : server.RequestedPaths())
        if (server.CountRequests(path) > before[path] && !path.starts_with("content/")) paths.push_back(path);
    EXPECT_GT(paths.size(), 2u);

    const std::pair<const char*, Fault> kFaults[] = {
        {"no reply", Fault::NoReply}, {"late", Fault::After(8000)}, {"closed", Fault::Closed}, {"500", Fault::WithStatus(500)}};
    for (const std::string& path : paths)
        for (const auto& [name, fault] : kFaults) {
            SCOPED_TRACE(path + ", " + name);
            server.Fail(path, fault);
            Begin();
            ASSERT_TRUE(ComesHome());
            server.Heal();
            ASSERT_TRUE(Until([] { return !PlayerInfoScript::Resources().Wrestlers.empty(); }, 60)); // after a new start they may be late
        }
}

// ---- Haste

TEST_F(MatchTest, SLOW_StandsAHastyPlayer)
{
    for (int round = 0; round < 24; ++round) {
        SCOPED_TRACE(round);
        Random::Seed(uint64_t(round));
        Clock::StepBy(round % 2 ? 1 / 12.0 : 1 / 60.0);
        Begin();
        ASSERT_TRUE(Until([&] { return GoOn(), m_isRefused || SceneFlowManager::InBattleScene(); }, 60));
        HastyPlayer player(round % 2 ? 5 : 1);
        for (const double end = Clock::Real() + 60; Clock::Real() < end && SceneFlowManager::InBattleScene();) {
            player.Act();
            if (Random::Below(30) == 0) server.DropSockets("battle/");
            if (Random::Below(30) == 0) TellOfNewNetwork();
        }
        player.Rest();
        Clock::StepBy(0.1);
        ASSERT_TRUE(ComesHome()) << [] {
            std::string all;
            for (const Ref<UIScreen>& screen : UIManager::Instance()->GetAllScreens()) all += screen->m_PrefabShortName + " < ";
            return all;
        }();
    }
}
