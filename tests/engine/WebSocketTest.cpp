#include "engine/net/WebSocket.h"

#include "engine/net/HubFrames.h"
#include "engine/net/SocketThread.h"
#include "engine/system/Clock.h"
#include "localserver/LocalServer.h"
#include "tests/support/TestRun.h"

#include <chrono>
#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {
// The server answers whatever a hub understands: a greeting, then a ping for each ping.
const std::string kGreeting = std::string(R"({"protocol":"messagepack","version":1})") + HubFrames::kEndOfGreeting;
const std::string kPing = HubFrames::Write({HubFrames::Ping});

struct WebSocketTest : EngineTest {
    LocalServer server;
    std::vector<std::string> events;

    Ptr<WebSocket> Open(std::string url, WebSocket::Options options = {})
    {
        Ptr<WebSocket> socket = New<WebSocket>(std::move(url), std::move(options));
        socket->onOpened += [this] { events.push_back("opened"); };
        socket->onText += [this](const std::string& text) { events.push_back("text " + text); };
        socket->onBytes += [this](const std::string& bytes) { events.push_back(bytes == kPing ? "ping" : "bytes"); };
        socket->onClosed +=
            [this](int code, const std::string& reason) { events.push_back("closed " + std::to_string(code) + " " + reason); };
        socket->onFailed += [this](const std::string& error) { events.push_back("failed: " + error); };
        socket->Open();
        return socket;
    }
    Ptr<WebSocket> OpenHere(WebSocket::Options options = {})
    {
        Ptr<WebSocket> socket = Open("ws" + server.Url("hub").substr(4), std::move(options));
        Frames(2);
        EXPECT_EQ(events, std::vector<std::string>{"opened"});
        EXPECT_TRUE(socket->IsOpen());
        events.clear();
        return socket;
    }
};
}

TEST_F(WebSocketTest, CarriesMessagesInOrderAndInTheNextFrame)
{
    Ptr<WebSocket> socket = New<WebSocket>("ws" + server.Url("hub").substr(4));
    socket->Send("too early: ignored");
    socket = OpenHere();
    socket->Send(kGreeting);
    for (int i = 0; i < 20; i++) socket->SendBytes(kPing);
    EXPECT_TRUE(events.empty()) << "an event came inside a call";
    Frames(1);
    ASSERT_EQ(events.size(), 21);
    EXPECT_EQ(events[0], std::string("text {}") + HubFrames::kEndOfGreeting);
    EXPECT_EQ(events[20], "ping");

    events.clear();
    socket->SendBytes(kPing);
    socket->Close(1000, "Connection Closed!!!");
    socket->SendBytes(kPing);
    EXPECT_FALSE(socket->IsOpen());
    Frames(2);
    EXPECT_THAT(events.back(), HasSubstr("closed 1000"));
}

TEST_F(WebSocketTest, ClosesWhilePiecesOfAMessageArrive)
{
    using namespace std::string_literals;
    std::string pieces = "\x02\x01x"s;
    for (int i = 0; i < 300; i++) pieces += "\x00\x01x"s;
    pieces += "\x80\x01x"s;
    for (int i = 0; i < 100; i++) {
        const Ptr<WebSocket> socket = OpenHere();
        for (int message = 0; message < 6; message++) server.SendRaw("hub", pieces);
        socket->Close();
        Frames(2);
        EXPECT_THAT(events.back(), HasSubstr("closed 1000"));
        events.clear();
    }
}

TEST_F(WebSocketTest, TellsHowItEnded)
{
    struct Case {
        const char* name;
        std::function<void()> trouble;
        std::string event;
    };
    const auto raw = [this](std::string bytes) { return [this, bytes] { server.SendRaw("hub", bytes); }; };
    using namespace std::string_literals;
    const std::string broken = "failed: 127.0.0.1: ";
    for (const Case& c : {
             Case{"closed with a reason", [this] { server.CloseSockets("hub", 1000, "server kick out"); }, "closed 1000 server kick out"},
             {"dropped", [this] { server.DropSockets("hub"); }, "failed: "s + WebSocket::kEndedUnexpectedly},
             {"a frame with unknown kind", raw("\x83\x01x"s), broken},
             {"a masked frame", raw("\x81\x81\x01\x02\x03\x04x"s), broken},
             {"a frame of reserved bits", raw("\xC1\x01x"s), broken},
             {"a ping that is too long", raw("\x89\x7E\x01\x00"s + std::string(256, 'x')), broken},
             {"a message over the limit", raw("\x82\x7F\x00\x00\x00\x01\x00\x00\x00\x00x"s), broken},
             {"a length that is negative", raw("\x82\x7F\xFF\xFF\xFF\xFF\xFF\xFF\xFF\xFFx"s), broken},
             {"text that is no text", raw("\x81\x02\xC3\x28"s), broken},
             {"a continuation of nothing", raw("\x80\x01x"s), broken},
             {"a half frame, then the end", [&] { raw("\x82\x10zzz"s)(), server.DropSockets("hub"); },
                 "failed: "s + WebSocket::kEndedUnexpectedly},
         }) {
        SCOPED_TRACE(c.name);
        events.clear();
        Ptr<WebSocket> socket = OpenHere();
        c.trouble();
        Frames(3);
        ASSERT_EQ(events.size(), 1);
        EXPECT_THAT(events[0], testing::StartsWith(c.event));
        socket->Send("ignored");
        socket->Close();
        Frames(3);
        EXPECT_EQ(events.size(), 1);
    }
}

TEST_F(WebSocketTest, FailuresToConnectHaveOtherTexts)
{
    struct Case {
        std::string url;
        Fault fault;
        const char* error;
        double after = 0;
    };
    const std::string here = "ws" + server.Url("hub").substr(4);
    for (const Case& c : {Case{"ws://127.0.0.1:1/", Fault::After(0), "refused"}, {"ws://example.com/", Fault::After(0), "not allowed"},
             {"hub", Fault::After(0), "not an address"}, {here, Fault::WithStatus(503), "503"}, {here, Fault::NoReply, "no answer", 20},
             {here, Fault::Closed, "not opened"}, {here, Fault::Raw("rubbish\r\n\r\n"), "not opened"}}) {
        SCOPED_TRACE(c.error);
        events.clear();
        server.Heal();
        server.Fail("hub", c.fault, 1);
        const double start = Clock::Real();
        Ptr<WebSocket> socket = Open(c.url);
        EXPECT_TRUE(Until([&] { return !events.empty(); }, 25));
        EXPECT_NEAR(Clock::Real() - start, c.after, 0.1);
        Frames(2);
        ASSERT_EQ(events.size(), 1);
        EXPECT_THAT(events[0], testing::StartsWith("failed: "));
        EXPECT_THAT(events[0], HasSubstr(c.error));
        EXPECT_THAT(events[0], testing::Not(HasSubstr(WebSocket::kEndedUnexpectedly)));
    }
}

TEST_F(WebSocketTest, SilenceIsAFailureUnlessPingsAreAnswered)
{
    Ptr<WebSocket> pinging = OpenHere({.pingEvery = 1, .silentAtMost = 5});
    Seconds(20);
    EXPECT_TRUE(events.empty());
    pinging = nullptr;
    Ptr<WebSocket> silent = OpenHere({.silentAtMost = 5});
    Seconds(4.9);
    EXPECT_TRUE(events.empty());
    Seconds(0.2);
    ASSERT_EQ(events.size(), 1);
    EXPECT_THAT(events[0], HasSubstr("silent"));
}

TEST_F(WebSocketTest, ADroppedOneIsSilent)
{
    Ptr<WebSocket> socket = OpenHere();
    socket->Send(kGreeting);
    socket->SendBytes(HubFrames::Write({HubFrames::Invocation, ValueMap{}, nullptr, "Nothing", ValueList{}, ValueList{}}));
    socket = nullptr;
    Frames(3);
    EXPECT_TRUE(events.empty());

    Open("ws" + server.Url("hub").substr(4)); // dropped while it opens
    Frames(3);
    EXPECT_TRUE(events.empty());
}

TEST_F(WebSocketTest, TheGameEndsOnceAllHaveSaidGoodbye)
{
    Ptr<WebSocket> heldToTheEnd = OpenHere();
    const auto start = std::chrono::steady_clock::now();
    SocketLink::StopAll(20);
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10));
}

TEST_F(WebSocketTest, TheGameEndsAlsoAfterABrokenFrameHasMetAGoodbye)
{
    for (int i = 0; i < 50; i++) {
        const Ptr<WebSocket> socket = OpenHere();
        server.SendRaw("hub", "\x83\x01x");
        socket->Close();
        Frames(2);
        events.clear();
    }
    SocketLink::StopAll(0);
}

TEST_F(WebSocketTest, AHeaderThatCannotBeSentIsAFailure)
{
    for (const std::string& token : {std::string(100'000, 'x'), std::string("x\r\nCookie: stolen")}) {
        events.clear();
        Ptr<WebSocket> socket = Open("ws" + server.Url("hub").substr(4), {.headers = {{"Authorization", token}}});
        Frames(3);
        EXPECT_THAT(events, testing::ElementsAre(HasSubstr("cannot be sent")));
    }
}
