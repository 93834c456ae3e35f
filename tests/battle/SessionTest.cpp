#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleMessage.pb.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "core/InputLock.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "tests/support/Game.h"
#include "ui/popups/SimplePopupController.h"

// Battles over the real connection; the server plays both sides.
class BattleSessionTest : public testing::Test, public Game {
protected:
    using Session = BattleConnectionManager_R50;

    BattleSessionTest() : Game("front end")
    {
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetData("Q_CAP_001");
        PlayerInfoScript::State().SetActiveQuest(quest, quest->Chapter());
        PlayerInfoScript::State().PlayerWrestlers[0] = PlayerInfoScript::Resources().Wrestlers[0];
        session = Session::Instance();
        session->AddListener<ServerActions>({{ServerActions::Connected, BusHandler([this](const BusMessage&) { ++connected; })},
            {ServerActions::Error, BusHandler([this](const BusMessage& message) { error = message.data.Get<std::string>("?"); })},
            {ServerActions::ReceiveMessage, BusHandler([this](const BusMessage& message) {
                 indexes += std::to_string(message.data.Get<Ptr<BattleActionData>>()->index()) + " ";
             })}});
    }

    void Connect(Session::BattleType type = Session::BattleType::Pve) { session->SendEventMessage(ServerActions::Connect, type); }
    void Begin()
    {
        Connect();
        ASSERT_TRUE(Until([&] { return connected == 1; }));
        session->skipIntroAnim = true;
        SceneFlowManager::LoadBattleScene(true);
        ASSERT_TRUE(Until([&] { return session->IsBattleRunning() && session->isFinishedPlayerIntroAnim && IsAnswered(); }, 60));
    }
    void PlayTurn() { session->SendEventMessage(UserActions::UseAutoPlay, std::string()); }
    bool IsAnswered()
    {
        return session->queueActions.empty() && !session->isSendingMessage &&
               !BattleEventManager::Instance()->IsProcessingOrHasAnyActionsInQueue();
    }

    Ref<Session> session;
    int connected = 0;
    std::string error, indexes;
};

TEST_F(BattleSessionTest, AMatchIsPlayedTurnByTurnToItsEnd)
{
    server.NextBattle(R"({"seed": 7, "health": [100, 20]})");
    Begin();
    EXPECT_EQ(session->battleState, Session::BattleState::Ready);
    EXPECT_FALSE(InputLock::IsLocked());
    for (int turn = 0; turn < 100 && !LKGame_R50::Instance()->isMatchOver; ++turn) {
        PlayTurn();
        EXPECT_TRUE(InputLock::IsLocked());
        ASSERT_TRUE(Until([&] { return IsAnswered(); }, 90)) << indexes;
    }
    EXPECT_TRUE(LKGame_R50::Instance()->isMatchOver) << indexes;
    EXPECT_EQ(error, "");
}

TEST_F(BattleSessionTest, AFailedStartTellsWhy)
{
    server.Fail("lk_battle/start_match/", Fault::NoReply);
    Connect();
    EXPECT_TRUE(Until([&] { return !error.empty(); }, 90));
    EXPECT_EQ(error, "networkError");
    EXPECT_FALSE(session->isConnectingToServer);
    const struct {
        const char* reply;
        const char* error;
    } cases[] = {
        {"no JSON", "networkError"},
        {R"({"success": false, "error": [[8000, -5]]})", "-5"},
        {R"({"success": false, "error": "odd"})", "networkError"},
        {R"({"success": true, "data": [[8000, 0, []]]})", "networkError"},
        {R"({"success": true, "data": [[8000, 0, [{"server_address": "a", "battle_domain": "http://127.0.0.1/"}]]]})", "networkError"},
    };
    for (const auto& c : cases) {
        error.clear();
        const std::string body = c.reply;
        server.Fail("lk_battle/start_match/",
            Fault::Raw("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\nConnection: close\r\n\r\n" + body), 1);
        Connect();
        EXPECT_TRUE(Until([&] { return !error.empty(); }, 90)) << body;
        EXPECT_EQ(error, c.error) << body;
    }
    EXPECT_EQ(connected, 0);
    Connect();
    EXPECT_TRUE(Until([&] { return connected == 1; }));
}

TEST_F(BattleSessionTest, SLOW_WhoDoesNotMoveIsAskedAndThenSentHome)
{
    server.NextBattle(R"({"idle": 40})");
    MiscParams::Instance().TimeToShowBattleIdlePoupup = 20;
    Begin();
    Seconds(45);
    EXPECT_TRUE(Until([] { return SceneFlowManager::InFrontEnd(); }, 60));
}

// The server gives up on a player whose ring is still being built.
TEST_F(BattleSessionTest, WhoseConnectionEndsBeforeTheFirstTurnComesHome)
{
    server.NextBattle(R"({"idle": 1})");
    Connect();
    ASSERT_TRUE(Until([&] { return connected == 1; }));
    SceneFlowManager::LoadBattleScene(true);
    ASSERT_TRUE(Until([] { return SimplePopupController::HasInstance() && SimplePopupController::Instance()->IsActive(); }, 60));
    Press("Buttons/Ok");
    EXPECT_TRUE(Until([] { return SceneFlowManager::InFrontEnd(); }, 60));
    EXPECT_TRUE(Until([] { return !GameConstants::isPreviousBattleTimeout; }, 60)) << "the home tells him why";
}

// A move that was on its way as the battle broke off finds the player in the front end, where no answer unlocks anything.
TEST_F(BattleSessionTest, AMoveAfterTheBattleLocksNobodyIn)
{
    PlayTurn();
    Seconds(1);
    EXPECT_FALSE(InputLock::IsLocked());
}

TEST_F(BattleSessionTest, WhoGivesUpWhileTheServerGoesAwayComesHome)
{
    Begin();
    server.ShutDown();
    LKGame_R50::Instance()->DontResurrect(OutcomeTrigger::quit, true);
    const Ref<SimplePopupController> popups = SimplePopupController::Instance();
    ASSERT_TRUE(Until([&] { return popups->GetPopupPriority() != SimplePopupController::PopupPriority::None; }, 600));
    server.Restart();
    EXPECT_TRUE(Until([&] { return popups->OnClickYes(), SceneFlowManager::InFrontEnd(); }, 60));
}

// Something forbade it just when the last move had been shown.
TEST_F(BattleSessionTest, AutoPlayGoesOnByItself)
{
    server.NextBattle(R"({"seed": 7})");
    Begin();
    LKGame_R50::Instance()->isAutoPlay = true;
    EXPECT_TRUE(
        Until([&] { return session->replayData.Any([](const auto& sent) { return sent.type == int(UserActions::UseAutoPlay); }); }, 15));
}

TEST_F(BattleSessionTest, APresenterThatFailsMakesTheGameAskForTheWholeState)
{
    server.NextBattle(R"({"seed": 7})");
    Begin();
    session->SendEventMessage(UserActions::DebugNextActionNREInClient);
    PlayTurn();
    ASSERT_TRUE(Until([&] { return IsAnswered() && session->replayData.back().type != int(UserActions::UseAutoPlay); }, 90));
    ExpectError("A developer wants to see a presenter fail");
    EXPECT_EQ(session->replayData.back().type, int(UserActions::ReconnectNormalBattle));
    PlayTurn();
    EXPECT_TRUE(Until([&] { return IsAnswered(); }, 90));
}

TEST_F(BattleSessionTest, WhatAllTakeToTheBossIsKnown)
{
    const auto room = New<FBRoomData_R53>();
    room->slotsData.Set("leader", New<FBRoomSlotData_R53>(FBRoomSlotData_R53{.isLeader = true}));
    room->slotsData.Set("mate", New<FBRoomSlotData_R53>(FBRoomSlotData_R53{.consumables = {"Chair"}}));
    FBLobbyManager_R53::Instance()->EnterStartedRoom(room);
    PlayerInfoScript::Player().SelectedConsumableIDs = {"", "Ladder"};
    EXPECT_EQ(session->GetConsumablesForFactionBoss(), R"({"leader":["Ladder"],"mate":["Chair"]})");
}
