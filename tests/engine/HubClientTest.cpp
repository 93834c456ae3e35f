/*
 * Runs a HubClient against a local server and checks calls in both directions, the events it
 * raises and the ways a connection ends. The fixture writes events and incoming calls into lists,
 * while Connect and Invoke turn the outcome of a promise into a text that starts as "pending".
 * Time moves when a test waits through Until, Frames or Seconds, so results are compared after
 * such a wait.
 */
#include "engine/net/HubClient.h"

#include "engine/core/MessagePack.h"
#include "engine/net/HubFrames.h"
#include "localserver/LocalServer.h"
#include "tests/support/TestRun.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {
struct Listener : Shared {
    std::vector<std::string> heard;
    void OnNews(std::string text, int number) { heard.push_back(text + " " + std::to_string(number)); }
    void OnRoom(Value room)
    {
        // Keys are noted in the order they arrive, which shows that the map is not sorted on its
        // way.
        for (const auto& [key, value] : room.Map()) heard.push_back(key);
    }
};

struct HubClientTest : EngineTest {
    LocalServer server;
    Ptr<HubClient> hub = New<HubClient>(server.Url("lobby?userId=U1"));
    Ptr<Listener> listener = New<Listener>();
    std::vector<std::string> events;

    void SetUp() override
    {
        // Handlers are added once per test and must outlast a close, since tests connect the same
        // client several times.
        hub->onConnected += [this] { events.push_back("connected"); };
        hub->onClosed += [this] { events.push_back("closed"); };
        hub->onError += [this](const std::string& error) { events.push_back("error: " + error); };
        hub->On("News", Bind(listener.get(), &Listener::OnNews));
        hub->On("Room", Bind(listener.get(), &Listener::OnRoom));
    }
    std::string Connect(double within = 65)
    {
        std::string result = "pending";
        hub->Connect().Then([&] { result = "connected"; }).Catch([&](const std::exception& error) { result = error.what(); });
        EXPECT_TRUE(Until([&] { return result != "pending"; }, within));
        return result;
    }
    // What became of a call, "pending" at first.
    std::shared_ptr<std::string> Invoke(std::string_view method, ValueList arguments)
    {
        // Shared, because the answer may come long after this method has returned; both handlers
        // hold a copy of the pointer.
        auto result = std::make_shared<std::string>("pending");
        hub->Invoke(method, std::move(arguments))
            .Then([=](const Value& value) { *result = value.IsNull() ? "null" : "answered"; })
            .Catch([=](const std::exception& error) { *result = error.what(); });
        return result;
    }
};
}

TEST_F(HubClientTest, CallsGoBothWaysInOrder)
{
    // Without a connection the call fails at once, before any frame has passed.
    EXPECT_EQ(*Invoke("GetLobbyData", {}), "the hub is not connected");
    EXPECT_EQ(Connect(), "connected");
    EXPECT_EQ(events, std::vector<std::string>{"connected"});

    auto wrong = Invoke("SendChat", {}), data = Invoke("GetLobbyData", {});
    server.CallHub("lobby", "News", {"one", 1});
    // A call with too few arguments is reported as an error and one to an unknown method is
    // skipped; neither keeps the later calls from arriving. In the last one the text "2" is
    // accepted for the int.
    server.CallHub("lobby", "News", {"too few"});
    server.CallHub("lobby", "Unknown", {"x"});
    server.CallHub("lobby", "Room", {ValueMap{{"z", 1}, {"a", 2}}});
    server.CallHub("lobby", "News", {"two", "2"});
    Frames(1);
    EXPECT_EQ(listener->heard, (std::vector<std::string>{"one 1", "z", "a", "two 2"}));
    ExpectError("hub method News");
    EXPECT_EQ(*data, "answered");
    EXPECT_TRUE(*wrong != "pending" && *wrong != "answered") << *wrong;

    bool closed = false;
    hub->Close().Then([&] { closed = true; });
    Frames(2);
    EXPECT_TRUE(closed);
    EXPECT_EQ(events.back(), "closed");
    EXPECT_EQ(Connect(), "connected"); // the same client again, with its handlers
}

TEST_F(HubClientTest, PingsKeepItOpen)
{
    EXPECT_EQ(Connect(), "connected");
    // No call is made during this time, so the connection has to stay open by itself.
    Seconds(25);
    EXPECT_TRUE(hub->IsConnected());
}

TEST_F(HubClientTest, EveryCallEndsWithTheConnection)
{
    using namespace std::string_literals;
    // 0x82 marks a final binary frame. The length fits into a single byte because each message
    // here is shorter than 126 bytes.
    const auto frame = [](const std::string& message) { return char(0x82) + std::string(1, char(message.size())) + message; };
    struct Case {
        const char* name;
        std::string raw; // a whole WebSocket frame; none: the connection is dropped
        std::string event;
    };
    // Each hub message starts with its length, seven bits per byte, where a set top bit means that
    // more follow. FF FF FF 7F is therefore 268435455, and six times FF never comes to an end. In
    // the later cases the length is right but the MessagePack is not: DD FF FF FF FF announces
    // 4294967295 items in a message of 5 bytes, and in the last case the 03 promises a result that
    // does not follow.
    for (const Case& c : {
             Case{"dropped", "", "error: "}, // of the read or of the write, whichever the system tells first
             {"closed by the hub", frame(HubFrames::Write({HubFrames::Close, nullptr, false})), "closed"},
             {"closed with an error", frame(HubFrames::Write({HubFrames::Close, "too many players"})), "error: too many players"},
             {"a length that never ends", frame("\xFF\xFF\xFF\xFF\xFF\xFF"s), "error: the hub sent"},
             {"a length over the limit", frame("\xFF\xFF\xFF\x7F"s), "error: the hub sent"},
             {"a length that is too short", frame("\x01\x93\x06\x06\x06"s), "error: the hub sent"},
             {"a list that is longer than the message", frame("\x05\xDD\xFF\xFF\xFF\xFF"s), "error: the hub sent"},
             {"a map where a list belongs", frame("\x01\x80"s), "error: the hub sent"},
             {"a call without arguments", frame("\x03\x92\x01\x80"s), "error: the hub sent"},
             {"an answer without result",
                 frame("\x06\x94\x03\x80\xA1"
                       "1\x03"s),
                 "error: the hub sent"},
         }) {
        SCOPED_TRACE(c.name);
        ASSERT_EQ(Connect(), "connected");
        // Drops the "connected" of this round, so that what remains is the end of the connection.
        events.clear();
        if (c.raw.empty()) server.DropSockets("lobby");
        else server.SendRaw("lobby", c.raw);
        // Made after the trouble was sent but before a frame has passed, so the call is open when
        // the client notices. It must end in some way and not stay pending.
        auto open = Invoke("GetLobbyData", {});
        Frames(3);
        EXPECT_NE(*open, "pending");
        // One end gives one event, either closed or an error, never both. The next line reads the
        // first entry and needs it to exist.
        ASSERT_EQ(events.size(), 1);
        EXPECT_THAT(events[0], testing::StartsWith(c.event));
        EXPECT_EQ(hub->GetState(), HubClient::State::Closed);
    }
}

TEST_F(HubClientTest, FailuresToConnectAreToldOnce)
{
    // No length is given, so the body ends where the connection closes.
    const auto answer = [](const std::string& json) { return Fault::Raw("HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n" + json); };
    // This answer lets the first request succeed, so that the second fault meets the socket. The
    // other one sends the client on to a different address.
    const Fault named = answer(R"({"connectionToken": "t"})"),
                elsewhere = answer(R"({"url": ")" + server.Url("other") + R"(", "accessToken": "t"})");
    struct Case {
        const char* name;
        std::vector<Fault> answers; // to one request after the other
        const char* error;
    };
    for (const Case& c : {Case{"no reply", {Fault::NoReply}, "timed out"}, {"status", {Fault::WithStatus(401)}, "401"},
             {"rubbish", {answer("[1]")}, "names no connection"}, {"refused", {answer(R"({"error": "full"})")}, "full"},
             {"socket", {named, Fault::WithStatus(503)}, "503"}, {"silent socket", {named, Fault::NoReply}, "no answer"},
             {"sent around", {elsewhere, Fault::After(0)}, "connected"}}) {
        SCOPED_TRACE(c.name);
        // Each fault holds for one request, so they are used up in the order of the list.
        for (const Fault& fault : c.answers) server.Fail("lobby", fault, 1);
        events.clear();
        EXPECT_THAT(Connect(), HasSubstr(c.error));
        // A failed attempt is told through the promise alone and raises no event; the case that
        // connects has its "connected" in the list.
        EXPECT_EQ(events.empty(), hub->GetState() == HubClient::State::Closed);
        server.Heal();
    }
    // The last case left the client connected, and the attempt below has to start from a closed
    // one.
    hub->Close();
    Frames(3);

    // Closing ends an attempt, too.
    std::string result;
    hub->Connect().Catch([&](const std::exception& error) { result = error.what(); });
    // No frame passes between the two calls, so the attempt is still open and its promise has to
    // fail.
    hub->Close();
    Frames(3);
    EXPECT_THAT(result, HasSubstr("closed while connecting"));
}

TEST_F(HubClientTest, ClosingEndsEvenIfTheClientIsLetGo)
{
    ASSERT_EQ(Connect(), "connected");
    const Promise<> closed = hub->Close();
    // Gives up the test's reference while the close is under way. The promise is held separately
    // and must still be resolved.
    hub = nullptr;
    Frames(3);
    EXPECT_TRUE(closed.IsResolved());
}
