/*
 * Breaks the server's answers in many ways and checks that the player is told what happened and
 * can go on. A test sets a fault on the local server or pushes a message, lets the game run for a
 * while and then reads the popup through Told. The tests that send requests also check that no
 * input lock stays behind. The cases of a table share one running game, so Close clears popups and
 * connection state between them.
 */
#include "app/home/FrontEndRequestManager.h"
#include "app/startup/ICDisconnectIndicator.h"
#include "app/startup/ICWaitIndicator.h"
#include "battle/session/BattleRequests.h"
#include "campaign/CampaignRequests.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Device.h"
#include "engine/ui/Text.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "net/SQSettings.h"
#include "net/ZQXHttpHealthMonitor.h"
#include "tests/support/Game.h"
#include "tests/support/RawReply.h"
#include "ui/popups/SimplePopupController.h"

#include <gmock/gmock.h>

using Type = ICMPMessageType;

// The game at its home, with nothing under way.
struct FaultsTest : testing::Test {
    Game game{"SpindleStartUpScene"};

    void SetUp() override
    {
        ASSERT_TRUE(game.ReachesFrontEnd());
        DestroyNow(*FrontEndRequestManager::Instance()); // some of its polls block, too
        // Gives requests that the destroyed manager had already sent time to finish, so that their
        // answers do not fall into a test.
        game.Run(2);
        Close();
    }
    // What the popup on screen says; empty without one.
    std::string Told()
    {
        // Two frames give a popup that was only just asked for the chance to appear. The data is
        // read only when the priority says that a popup is there.
        game.Frames(2);
        SimplePopupController& popup = *SimplePopupController::Instance();
        return popup.GetPopupPriority() == SimplePopupController::PopupPriority::None ? "" : popup.currentPopupData()->Title;
    }
    void Close()
    {
        // Closing one popup may bring up the next, so this repeats, but at most five times, so
        // that a popup that keeps returning cannot hang the test.
        for (int i = 0; i < 5 && !Told().empty(); i++) {
            SimplePopupController::Instance()->OnClickClose();
            game.Run(1);
        }
        // The indicator and the health monitor remember earlier failures, which would otherwise
        // colour the next case.
        ICDisconnectIndicator::Instance()->isShowing = false;
        ZQXHttpHealthMonitor::Reset();
    }
};

TEST_F(FaultsTest, NoFaultOfTheServerLeavesThePlayerWaiting)
{
    // Reply means that the request's callback ran, whatever success it was given; Loss means that
    // IfLost ran instead.
    enum class Heard { Reply, Loss, Nothing }; // Nothing: the hub asks the player about another attempt
    struct Case {
        const char* name;
        Fault fault;
        // How many requests in a row meet the fault before the server answers properly again. It
        // shows how often the game repeats by itself: a connection closed once still ends in a
        // reply, closed twice it is lost.
        int times;
        Heard blocked, background;
        const char* popup; // while the player waits
        const char* backgroundPopup = "";
    };
    const char *noConnection = "!!WARNING_CONNECTIONERROR", *serverError = "!!SERVER_ERROR";
    // The same fault may end differently in the two modes. Nine times 503 leaves a waiting player
    // with a popup and no callback yet, while in the background the callback runs and no popup
    // appears. Three times 503 is bridged by repeats in both modes.
    const Case cases[] = {
        {"no reply", Fault::NoReply, 2, Heard::Loss, Heard::Loss, noConnection},
        {"closed", Fault::Closed, 2, Heard::Loss, Heard::Loss, noConnection},
        {"cut", Fault::Cut, 2, Heard::Loss, Heard::Loss, noConnection},
        {"closed once", Fault::Closed, 1, Heard::Reply, Heard::Reply, ""},
        {"late", Fault::After(9000), 1, Heard::Reply, Heard::Reply, ""},
        {"500", Fault::WithStatus(500), 1, Heard::Loss, Heard::Reply, noConnection},
        {"503 for a while", Fault::WithStatus(503), 3, Heard::Reply, Heard::Reply, ""},
        {"503", Fault::WithStatus(503), 9, Heard::Nothing, Heard::Reply, serverError},
        {"404", Fault::WithStatus(404), 1, Heard::Nothing, Heard::Reply, serverError},
        {"408", Fault::WithStatus(408), 1, Heard::Nothing, Heard::Reply, noConnection},
        {"no HTTP", Fault::Raw("rubbish\r\n\r\n"), 2, Heard::Loss, Heard::Loss, noConnection},
        {"401", Fault::WithStatus(401), 1, Heard::Nothing, Heard::Reply, serverError, serverError},
        {"401 of a proxy", RawReply(401, R"({"error": "Please sign in"})"), 1, Heard::Nothing, Heard::Reply, serverError, serverError},
        {"400 with a refusal", RawReply(400, R"({"error": [[273, -2000]], "success": false})"), 1, Heard::Reply, Heard::Reply, ""},
        {"a page of a proxy", RawReply(200, "<html>Welcome to our hotel</html>"), 1, Heard::Loss, Heard::Reply, noConnection},
        {"a list", RawReply(200, "[1]"), 1, Heard::Loss, Heard::Loss, serverError, serverError},
        {"a map for the messages", RawReply(200, R"({"data": {"a": 1}, "success": true})"), 1, Heard::Reply, Heard::Reply, ""},
        {"messages without numbers", RawReply(200, R"({"data": [["x"], [273, "y"], [[], {}], 7], "success": true})"), 1, Heard::Reply,
            Heard::Reply, ""},
        {"odd messages", RawReply(200, R"({"data": [7, {}, [], ["x"], [99999, "1"], [273]], "success": "yes"})"), 1, Heard::Reply,
            Heard::Reply, ""},
    };
    // Malformed replies in the table make the game report this error, so it is announced before
    // the first of them is sent.
    game.ExpectError("server response data was not in expected format");
    struct Count {
        int replies = 0, losses = 0;
    };
    for (const bool blocks : {true, false})
        for (const Case& c : cases) {
            SCOPED_TRACE(std::string(c.name) + (blocks ? ", while the player waits" : ", in the background"));
            // Removes what the previous case left unused, such as the rest of nine 503s, which
            // would otherwise hit this request first.
            game.server.Heal();
            game.server.Fail("ic_syndicate/send_mail/", c.fault, c.times);
            const auto count = std::make_shared<Count>(); // what is dropped may tell late
            const Ptr<TFServerOp> request = Multiplayer::Post("ic_syndicate/send_mail/", {}, [count](bool, const Value&) {
                count->replies++;
            })->IfLost([count](bool) { count->losses++; });
            // The same request is sent in both modes; only the blocking one makes the hub hold the
            // player until an answer or a loss.
            if (blocks) Multiplayer::ExecuteWithBlocking(Type::GET_FACTION_STATE, request);
            else request->Execute();
            // Without a reply, two attempts have to run into their time limit one after the other,
            // which takes far longer than the other faults. The delayed reply needs more than the
            // usual 5 as well, or the check would come before it.
            game.Run(c.fault.kind == Fault::NoReply ? 65 : c.fault.kind == Fault::Delay ? 12 : 5);

            const Heard heard = blocks ? c.blocked : c.background;
            // The comparison turns into 0 or 1, so a callback that runs twice fails here just like
            // one that is missing.
            EXPECT_EQ(count->replies, heard == Heard::Reply);
            EXPECT_EQ(count->losses, heard == Heard::Loss);
            const char* popup = blocks ? c.popup : c.backgroundPopup;
            EXPECT_EQ(Told(), *popup ? ZQXLocalization::Get(popup) : "");
            // This holds even where the hub still waits for the player's decision: with the
            // indicator or the lock in place, the popup could not be pressed.
            EXPECT_FALSE(ICWaitIndicator::Instance()->Shown());
            EXPECT_FALSE(InputLock::IsLocked());
            // Here the hub still holds its block for another attempt. It is ended by force, or the
            // next case would start blocked.
            if (heard == Heard::Nothing) ICMultiplayer::Instance()->ForceEndBlockTillMessage(false);
            Close();
        }
}

// Checks that pressing Yes on the error popup sends the failed request again, also when the hub's
// block has ended in the meantime.
TEST_F(FaultsTest, ThePlayerMayTryAgain)
{
    const char* path = "ic_syndicate/send_mail/";
    for (const bool isReplaced : {false, true}) {
        SCOPED_TRACE(isReplaced ? "the hub has turned to another request meanwhile" : "the block still stands");
        int replies = 0;
        // One failure only, so the attempt that the player starts from the popup gets a proper
        // reply.
        game.server.Fail(path, Fault::WithStatus(502), 1);
        Multiplayer::ExecuteWithBlocking(Type::GET_FACTION_STATE, Multiplayer::Post(path, {}, [&](bool, const Value&) { replies++; }));
        game.Run(1);
        ASSERT_EQ(Told(), ZQXLocalization::Get("!!SERVER_ERROR"));
        // Ends the block while the popup is still open. The popup must then repeat its own request
        // without relying on what the hub holds at that moment, and the callback must still run
        // exactly once.
        if (isReplaced) ICMultiplayer::Instance()->EndBlock(true, 0, true);
        SimplePopupController::Instance()->OnClickYes();
        game.Run(3);
        EXPECT_EQ(replies, 1);
        EXPECT_FALSE(ICMultiplayer::IsBlocked() || ICWaitIndicator::Instance()->Shown() || InputLock::IsLocked());
    }
}

// Loses the result of a match in several ways. Which popup appears depends on whether the request
// could have reached the server and whether there is a network at all.
TEST_F(FaultsTest, ALostResultOfAMatchLeavesSomethingToPress)
{
    struct Case {
        const char* name;
        bool arrives, blocks;
        Reachability network;
        const char* popup;
        Fault fault = Fault::Closed;
    };
    const std::string server = SQSettings::SERVER_URL();
    for (const Case& c : {Case{"the server has it", true, true, Reachability::LocalNetwork, "!!R48_MATCHENDERROR_TIMEOUT_SUCCESS_TITLE"},
             {"in the background", true, false, Reachability::LocalNetwork, "!!R48_MATCHENDERROR_TIMEOUT_SUCCESS_TITLE"},
             {"the server fails", true, true, Reachability::LocalNetwork, "!!R48_MATCHENDERROR_TIMEOUT_SUCCESS_TITLE",
                 Fault::WithStatus(500)},
             {"without a network", false, true, Reachability::None, "!!R48_MATCHENDERROR_TIMEOUTRECONNECT_TITLE"},
             {"the server is not there", false, true, Reachability::LocalNetwork, "!!WARNING_CONNECTIONERROR"}}) {
        SCOPED_TRACE(c.name);
        Device::Facts().reachability = c.network;
        // Lets the game take notice of the changed network before the request is made.
        game.Run(1);
        game.server.Fail("lk_battle/get_match_results/", c.fault);
        // The other address is set only while the request is being built. This one request then
        // goes where nobody answers, and whatever the game asks for afterwards finds the real
        // server again.
        SQSettings::SetServerUrl(c.arrives ? server : "http://127.0.0.1:1/");
        const Ptr<TFServerOp> request = Multiplayer::GetMatchResults("battle");
        SQSettings::SetServerUrl(server);
        if (c.blocks) Multiplayer::ExecuteWithBlocking(Type::GET_MATCH_RESULTS, request);
        else request->Execute();
        game.Run(2);
        EXPECT_EQ(Told(), ZQXLocalization::Get(c.popup));
        EXPECT_FALSE(ICWaitIndicator::Instance()->Shown() || InputLock::IsLocked());
        // The block stays only with the connection error, since that popup offers a repeat; the
        // other two popups close the matter. The std::string makes this a comparison of texts,
        // because two equal literals need not share one address.
        EXPECT_EQ(ICMultiplayer::IsBlockedBy(*request), c.popup == std::string("!!WARNING_CONNECTIONERROR")); // for another attempt
        Close();
        EXPECT_EQ(Told(), "") << "once is enough";
    }
}

TEST_F(FaultsTest, DamagedFlexBuffersEndTheWait)
{
    // The status is 200, so the failure can only come from reading the body. Unlike a 404, which
    // leaves a waiting request undecided, this must report the loss and end the block at once.
    game.server.Fail("lk_modular_pve/get_new_pve_data/", RawReply(200, "\xff\xff\xff\x24\x01"), 1);
    bool isLost = false;
    Multiplayer::ExecuteWithBlocking(Type::GET_NEW_PVE_DATA_R46, Multiplayer::GetNewPVEData()->IfLost([&](bool) { isLost = true; }));
    game.Run(1);
    EXPECT_TRUE(isLost);
    EXPECT_EQ(Told(), ZQXLocalization::Get("!!SERVER_ERROR"));
    EXPECT_FALSE(ICMultiplayer::IsBlocked() || InputLock::IsLocked());
}

// Pushes messages to the player's own channel and checks which of them open a popup.
TEST_F(FaultsTest, WhatTheServerPushesReachesThePlayer)
{
    // A message published before the game listens to this channel might be missed, and the cases
    // that expect no popup would then pass for the wrong reason.
    ASSERT_TRUE(ICMultiplayer::Instance()->IsUserChannelReady());
    struct Case {
        const char *message, *popup;
    };
    const char *maintenance = "!!SERVER_MAINTENANCE", *none = "";
    // Flags count as text in either case and as real booleans, and a message may come wrapped in
    // another list. An end time that is not a number, "soon", shows nothing. If both flags are
    // set, maintenance wins over the update. For message 90 the last number decides: 1 is passed
    // over, 99999999999 opens the popup.
    for (const Case& c : {
             Case{R"([14000, 0, {"endtime": "60", "maintaince": "false", "need_updated": "false"}])", none},
             {R"([14000, 0, {"endtime": "60", "maintaince": "True", "need_updated": "false"}])", maintenance},
             {R"([14000, 0, {"endtime": "soon", "maintaince": "True", "need_updated": "false"}])", none},
             {R"([14001, 0, {"endtime": "60", "maintaince": "true", "need_updated": "true"}])", maintenance},
             {R"([[14001, 0, {"endtime": 60, "maintaince": false, "need_updated": true}]])", "!!APP_NEEDS_UPDATE_TITLE"},
             {R"([90, 0, "another device", 1])", none},
             {R"([90, 0, "another device", 99999999999])", "!!MULTI_DEVICE_TITLE"},
         }) {
        SCOPED_TRACE(c.message);
        // The channel name contains the id that the server gave the player, so it is asked from
        // the server instead of being fixed here.
        game.server.Publish("user_" + game.server.Player()["id"].Text(), c.message);
        game.Run(1);
        EXPECT_EQ(Told(), *c.popup ? ZQXLocalization::Get(c.popup) : "");
        Close();
    }
}
