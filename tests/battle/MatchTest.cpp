#include "app/assets/ZQXMusicController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "engine/system/Device.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/support/Game.h"
#include "ui/popups/SimplePopupController.h"

// A whole match in the whole game: the server plays for the player, too.
class MatchTest : public testing::Test, public Game {
public:
    MatchTest() : Game("front end")
    {
        GameStateData& state = PlayerInfoScript::State();
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetDatabase()[0];
        state.SetActiveQuest(quest, quest->Chapter());
        state.PlayerWrestlers[0] = PlayerInfoScript::Resources().Wrestlers[0];
        state.OpponentWrestlers[0] = New<WrestlerItem>(*quest->SetLoadout(), 1.0);
        session = BattleConnectionManager_R50::Instance();
        session->AddListener<ServerActions>(
            {{ServerActions::Connected, BusHandler([](const BusMessage&) { SceneFlowManager::LoadBattleScene(); })}});
    }

    void Begin()
    {
        server.NextBattle(R"({"seed": 7, "health": [100, 10]})");
        session->SendEventMessage(ServerActions::Connect, BattleConnectionManager_R50::BattleType::Pve);
    }
    // Answers what stands in the way, as a player would. False when the match has neither been won nor led home.
    bool ReachesAnEnd()
    {
        return Until(
            [&] {
                if (const Ref<LKGame_R50>& game = LKGame_R50::Instance()) {
                    if (game->isMatchOver) return true;
                    if (!std::exchange(game->isAutoPlay, true) && session->MayPlayForUser() && session->isFinishedProcessAllAction)
                        session->SendEventMessage(UserActions::UseAutoPlay, std::string());
                }
                const Ref<SimplePopupController> popups = SimplePopupController::Instance();
                if (popups && popups->GetPopupPriority() != SimplePopupController::PopupPriority::None) popups->OnClickYes();
                m_wasInBattle |= SceneFlowManager::InBattleScene();
                return m_wasInBattle && SceneFlowManager::InFrontEnd();
            },
            400);
    }
    int Messages() const { return session->replayData.Count() + session->listAverageLatencyResponse.Count(); }

    bool m_wasInBattle = false;
    Ref<BattleConnectionManager_R50> session;
};

TEST_F(MatchTest, IsPlayedToItsEnd)
{
    Begin();
    ASSERT_TRUE(Until([&] { return LKGame_R50::Instance() && session->IsBattleRunning(); }, 60));
    EXPECT_TRUE(Until([] { return ZQXMusicController::Instance()->GetCurrentPlayListIndex() == ZQXMusicController::BattleList; }, 30));
    EXPECT_TRUE(ReachesAnEnd());
    EXPECT_TRUE(session->HasVictoryStep());
}

TEST_F(MatchTest, CanBePausedWhileItPlaysByItself)
{
    Begin();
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
}

// In turn, the connection dies at each message of the match, and each request stays without an answer or gets a late one.
class LostMessages : public testing::Test {
protected:
    struct Match : MatchTest {
        void TestBody() override {}
    };
};

TEST_F(LostMessages, SLOW_AMatchIsWonWhicheverMessageIsLost)
{
    bool isReached = true;
    for (int lost = 0; isReached; ++lost) {
        Match match;
        match.Begin();
        isReached = match.Until([&] { return match.session->IsBattleRunning() && match.Messages() >= lost; }, 60);
        if (!isReached) break;
        const Value change = ValueMap{{"oldState", Reachability::LocalNetwork}, {"newState", Reachability::Mobile}};
        match.session->SendEventMessage(CommonActions::NetworkReachabilityChanged, change);
        EXPECT_TRUE(match.ReachesAnEnd()) << "after message " << lost;
        EXPECT_TRUE(match.session->HasVictoryStep()) << "after message " << lost;
        if (lost > 12) break;
    }
}

TEST_F(LostMessages, SLOW_EachRequestOfAMatchMayFail)
{
    for (const std::string path : {"lk_battle/start_match/", "lk_battle/get_match_results/"}) {
        for (const Fault& fault : {Fault(Fault::NoReply), Fault::After(8000)}) {
            Match match;
            match.server.Fail(path, fault);
            match.Begin();
            const bool isStart = path.find("start_match") != std::string::npos && fault.kind == Fault::NoReply;
            if (isStart) EXPECT_TRUE(match.Until([&] { return !match.session->isConnectingToServer; }, 90));
            else EXPECT_TRUE(match.ReachesAnEnd()) << path;
        }
    }
}
