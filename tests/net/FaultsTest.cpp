#include "app/startup/ICDisconnectIndicator.h"
#include "app/startup/ICWaitIndicator.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Text.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "net/ZQXHttpHealthMonitor.h"
#include "tests/support/Game.h"
#include "ui/SimplePopupController.h"

#include <gmock/gmock.h>

using Type = ICMPMessageType;

// The game at its home, with nothing under way.
struct FaultsTest : testing::Test {
    Game game{"SpindleStartUpScene"};

    void SetUp() override
    {
        ASSERT_TRUE(game.Until([] { return SceneManager::GetActive().GetName() == "FrontEndScene"; }, 60));
        game.Run(2);
        Close();
    }
    // What the popup on screen says; empty without one.
    std::string Told()
    {
        game.Frames(2);
        SimplePopupController& popup = *SimplePopupController::Instance();
        return popup.GetPopupPriority() == SimplePopupController::PopupPriority::None ? "" : popup.currentPopupData()->Title;
    }
    void Close()
    {
        for (int i = 0; i < 5 && !Told().empty(); i++) {
            SimplePopupController::Instance()->OnClickClose();
            game.Run(1);
        }
        ICDisconnectIndicator::Instance()->isShowing = false;
        ZQXHttpHealthMonitor::Reset();
    }
};

TEST_F(FaultsTest, NoFaultOfTheServerLeavesThePlayerWaiting)
{
    enum class Heard { Reply, Loss, Nothing }; // Nothing: the hub asks the player about another attempt
    struct Case {
        const char* name;
        Fault fault;
        int times;
        Heard blocked, background;
        const char* popup; // while the player waits
        const char* backgroundPopup = "";
    };
    const auto page = [](int status, const char* body) {
        return Fault::Raw("HTTP/1.1 " + std::to_string(status) + " X\r\nConnection: close\r\n\r\n" + body);
    };
    const char *noConnection = "!!WARNING_CONNECTIONERROR", *serverError = "!!SERVER_ERROR";
    const Case cases[] = {
        {"no reply", Fault::NoReply, 2, Heard::Loss, Heard::Loss, noConnection},
        {"closed", Fault::Closed, 2, Heard::Loss, Heard::Loss, noConnection},
        {"cut", Fault::Cut, 2, Heard::Loss, Heard::Loss, noConnection},
        {"closed once", Fault::Closed, 1, Heard::Reply, Heard::Reply, ""},
        {"late", Fault::After(9000), 1, Heard::Reply, Heard::Reply, ""},
        {"500", Fault::WithStatus(500), 1, Heard::Loss, Heard::Reply, noConnection},
        {"503 for a while", Fault::WithStatus(503), 3, Heard::Reply, Heard::Reply, ""},
        {"503", Fault::WithStatus(503), 9, Heard::Nothing, Heard::Reply, serverError},
        {"401", Fault::WithStatus(401), 1, Heard::Nothing, Heard::Reply, serverError, serverError},
        {"400 with a refusal", page(400, R"({"error": [[273, -2000]], "success": false})"), 1, Heard::Reply, Heard::Reply, ""},
        {"a page of a proxy", page(200, "<html>Welcome to our hotel</html>"), 1, Heard::Reply, Heard::Reply, ""},
        {"a list", page(200, "[1]"), 1, Heard::Loss, Heard::Loss, serverError, serverError},
        {"odd messages", page(200, R"({"data": [7, {}, [], ["x"], [99999, "1"], [273]], "success": "yes"})"), 1, Heard::Reply, Heard::Reply,
            ""},
    };
    game.ExpectError("server response data was not in expected format");
    struct Count {
        int replies = 0, losses = 0;
    };
    for (const bool blocks : {true, false})
        for (const Case& c : cases) {
            SCOPED_TRACE(std::string(c.name) + (blocks ? ", while the player waits" : ", in the background"));
            game.server.Heal();
            game.server.Fail("ic_syndicate/get_faction_quests/", c.fault, c.times);
            const auto count = std::make_shared<Count>(); // what is dropped may tell late
            const Ptr<TFServerOp> request = Multiplayer::Post("ic_syndicate/get_faction_quests/", {}, [count](bool, const Value&) {
                count->replies++;
            })->IfLost([count](bool) { count->losses++; });
            if (blocks) Multiplayer::ExecuteWithBlocking(Type::GET_FACTION_STATE, request);
            else request->Execute();
            game.Run(65);

            const Heard heard = blocks ? c.blocked : c.background;
            EXPECT_EQ(count->replies, heard == Heard::Reply);
            EXPECT_EQ(count->losses, heard == Heard::Loss);
            const char* popup = blocks ? c.popup : c.backgroundPopup;
            EXPECT_EQ(Told(), *popup ? ZQXLocalization::Get(popup) : "");
            EXPECT_FALSE(ICWaitIndicator::Instance()->Shown());
            EXPECT_FALSE(InputLock::IsLocked());
            if (heard == Heard::Nothing) ICMultiplayer::Instance()->ForceEndBlockTillMessage(false);
            Close();
        }
}

TEST_F(FaultsTest, WhatTheServerPushesReachesThePlayer)
{
    ASSERT_TRUE(ICMultiplayer::Instance()->IsUserChannelReady());
    struct Case {
        const char *message, *popup;
    };
    const char *maintenance = "!!SERVER_MAINTENANCE", *none = "";
    for (const Case& c : {
             Case{R"([14000, 0, {"endtime": "60", "maintaince": "false", "need_updated": "false"}])", none},
             {R"([14000, 0, {"endtime": "60", "maintaince": "True", "need_updated": "false"}])", maintenance},
             {R"([14000, 0, {"endtime": "soon", "maintaince": "True", "need_updated": "false"}])", none},
             {R"([14001, 0, {"endtime": "60", "maintaince": "true", "need_updated": "true"}])", maintenance},
             {R"([[14001, 0, {"endtime": 60, "maintaince": false, "need_updated": true}]])", "!!APP_NEEDS_UPDATE_TITLE"},
             {R"([90, 0, "another device", 1])", none},
             {R"([90, 0, "another device", 99999999999])", "!!SERVER_ERROR"},
         }) {
        SCOPED_TRACE(c.message);
        game.server.Publish("user_" + game.server.player["id"].Text(), c.message);
        game.Run(1);
        EXPECT_EQ(Told(), *c.popup ? ZQXLocalization::Get(c.popup) : "");
        Close();
    }
}
