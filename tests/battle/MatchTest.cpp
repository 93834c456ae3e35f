#include "app/assets/ZQXMusicController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "engine/system/Clock.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/support/Game.h"

// A whole match in the whole game: the server plays for the player, too.
class MatchTest : public testing::Test, public Game {
protected:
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
        if (getenv("TRACE")) Trace();
    }
    void Trace()
    {
        static const double start = Clock::Game();
        const auto say = [](const std::string& what) { printf("%8.2f %s\n", Clock::Game() - start, what.c_str()); };
        for (const Steps step : All<Steps>())
            session->AddListener<Steps>({{step, BusHandler([say, step](const BusMessage& message) {
                                              if (const auto* shown = message.data.Try<Ptr<PlayedStep>>())
                                                  say((step == Steps::StepDone ? "      done " : "step ") + NameOf(Steps((*shown)->step)) +
                                                      " " + (*shown)->data.substr(0, 60));
                                          })}});
        session->AddListener<UserActions>({{UserActions::FinishedProcessActions, BusHandler([say](const BusMessage&) { say("FINISHED"); })},
            {UserActions::UseAutoPlay, BusHandler([say](const BusMessage&) { say("AUTO"); })}});
        session->AddListener<ServerActions>({{ServerActions::ReceiveMessage, BusHandler([say](const BusMessage&) { say("FRAME"); })}});
    }

    Ref<BattleConnectionManager_R50> session;
};

TEST_F(MatchTest, IsPlayedToItsEnd)
{
    server.NextBattle(R"({"seed": 7, "health": [100, 10]})");
    session->SendEventMessage(ServerActions::Connect, BattleConnectionManager_R50::BattleType::Pve);
    ASSERT_TRUE(Until([&] { return LKGame_R50::Instance() && session->IsBattleRunning(); }, 60));
    EXPECT_TRUE(Until([] { return ZQXMusicController::Instance()->GetCurrentPlayListIndex() == ZQXMusicController::BattleList; }, 30));
    LKGame_R50::Instance()->isAutoPlay = true;
    ASSERT_TRUE(Until([&] { return session->HasVictoryStep(); }, 900));
    EXPECT_TRUE(Until([] { return LKGame_R50::Instance()->isMatchOver; }, 60));
}
