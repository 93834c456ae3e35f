/*
 * Runs a PubSubClient against a LocalServer and checks what it hears, in which order, and what it
 * reports back. Callbacks made by Note and Hear fill the lists results and heard; a test acts,
 * lets frames or seconds pass and compares the lists. Much of it is about the client's place in
 * the stream: messages published while it reconnects must arrive later, once each.
 */
#include "engine/net/PubSubClient.h"

#include "engine/core/Json.h"
#include "localserver/LocalServer.h"
#include "tests/support/RawReply.h"
#include "tests/support/TestRun.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
struct PubSubClientTest : EngineTest {
    LocalServer server;
    Ptr<PubSubClient> client;
    std::vector<std::string> heard, results;

    void SetUp() override { client = MakeClient("secret"); }
    Ptr<PubSubClient> MakeClient(const std::string& token) const
    {
        std::string address = server.Url();
        address.pop_back();
        return New<PubSubClient>(
            PubSubClient::Options{.address = address, .publishKey = "pub", .subscribeKey = "sub", .user = "me", .token = token});
    }
    void TearDown() override { client->Stop(); }
    PubSubClient::Told Note(std::string word)
    {
        return [this, word](const std::string&) { results.push_back(word); };
    }
    PubSubClient::Told Hear(std::string mark = "")
    {
        // The text is a JSON array with the payload at 0 and the channel at 2, so "one" published
        // to a is noted as a: one.
        return [this, mark](const std::string& text) {
            Value message = Json::Parse(text);
            heard.push_back(mark + message[2].Text() + ": " + message[0].To<std::string>());
        };
    }
};
}

TEST_F(PubSubClientTest, EveryMessageArrivesOnce)
{
    client->Subscribe("a", Hear(), Note("connected"), Note("failed"));
    Frames(3);
    EXPECT_THAT(results, ElementsAre("connected"));
    server.Publish("a", R"("one")");
    server.Publish("b", R"("for others")");
    Frames(2);
    EXPECT_THAT(heard, ElementsAre("a: one"));

    // Another channel: nothing is lost meanwhile, and what was said in it before is not for us.
    client->Subscribe("b", Hear(), Note("connected"), Note("failed"));
    // This goes out while the client is still switching to both channels, and the list below
    // demands it once, ahead of three.
    server.Publish("a", R"("two")");
    Frames(4);
    server.Publish("b", R"("three")");
    client->Publish("a", R"("four/ü?")", true, Note("published"));
    Frames(4);
    EXPECT_THAT(heard, ElementsAre("a: one", "a: two", "b: three", "a: four/ü?"));

    // A pause: the poll is given up, the channels are subscribed again in one request, with another callback.
    heard.clear();
    client->AbortPoll();
    // Published while no poll is open: the client must remember its place, so the next Subscribe
    // fetches this one too, through the new callback.
    server.Publish("a", R"("five")");
    Frames(10);
    EXPECT_TRUE(heard.empty());
    client->Subscribe("a,b", Hear("new "), Note("connected"), Note("failed"));
    Frames(4);
    EXPECT_THAT(heard, ElementsAre("new a: five"));

    client->Unsubscribe("a");
    Frames(4);
    server.Publish("a", R"("six")");
    server.Publish("b", R"("seven")");
    Frames(4);
    EXPECT_THAT(heard, ElementsAre("new a: five", "new b: seven"));
    EXPECT_THAT(results, ElementsAre("connected", "connected", "published", "connected"));
}

TEST_F(PubSubClientTest, APhoneThatWasLaidAsideTakesNoNewsAway)
{
    const Ptr<PubSubClient> other = MakeClient("older");
    for (const auto& [phone, mark] : {std::pair(client, "new "), {other, "old "}})
        phone->Subscribe("a", Hear(mark), Note("connected"), Note("failed"));
    Frames(4);
    server.Publish("a", R"("one")");
    Frames(2);
    EXPECT_THAT(heard, testing::UnorderedElementsAre("new a: one", "old a: one"));
    // TearDown stops only client, so this second one must be stopped here; its callbacks point to
    // the fixture.
    other->Stop();
}

TEST_F(PubSubClientTest, HistoryComesInPages)
{
    for (int i = 0; i < 5; i++) server.Publish("a", std::to_string(i));
    std::string text;
    client->History("a", {.count = 2, .withTimes = true}, [&](const std::string& page) { text = page; }, Note("failed"));
    Frames(3);
    Value page = Json::Parse(text);
    ASSERT_EQ(page.size(), 4);
    // Of 0 to 4 the newest two make the first page, the older one leading: 3, 4. With withTimes an
    // entry is an object holding message; without it, the bare value.
    EXPECT_EQ(page[0][0]["message"], Value(3));
    EXPECT_EQ(page[3], Value("a"));
    // Starting from page[1] of the first page gives the two messages before it, 1 and 2.
    client->History("a", {.count = 2, .start = page[1].Int64()}, [&](const std::string& older) { text = older; }, Note("failed"));
    Frames(3);
    EXPECT_EQ(Json::Parse(text)[0], Value(ValueList{1, 2}));

    server.Fail("v2/history", Fault::WithStatus(500), 1);
    client->History("a", {}, Note("done"), Note("failed"));
    Frames(3);
    EXPECT_THAT(results, ElementsAre("failed"));
}

TEST_F(PubSubClientTest, SurvivesATroubledNetwork)
{
    server.Fail("v2/subscribe", Fault::Closed, 3);
    client->Subscribe("a", Hear(), Note("connected"), Note("failed"));
    // Three closed connections are retried silently, and the waits add up to some 30 seconds:
    // nothing is reported at 29, connected by 31.
    Seconds(29);
    EXPECT_TRUE(results.empty());
    Seconds(2);
    EXPECT_THAT(results, ElementsAre("connected"));
    Seconds(250); // two polls without a word
    server.Publish("a", R"("still there")");
    Frames(3);
    EXPECT_THAT(heard, ElementsAre("a: still there"));

    // A reply that cannot be read counts as a failure of the network.
    server.Fail("v2/subscribe", RawReply(200, R"({"t": {"t": "noon"}})"), 1);
    // The spoilt reply must not move the client's place, or this message would be skipped; nor
    // does recovering report connected a second time.
    server.Publish("a", R"("before")");
    Seconds(1);
    server.Publish("a", R"("after")");
    Seconds(10);
    EXPECT_THAT(heard, ElementsAre("a: still there", "a: before", "a: after"));

    // Whoever waits for a connection hears when it's given up.
    server.Fail("v2/subscribe", Fault::NoReply, 1);
    client->Subscribe("b", Hear(), Note("connected"), Note("failed"));
    Frames(3);
    client->AbortPoll();
    EXPECT_THAT(results, ElementsAre("connected", "failed"));
    // Unlike a closed connection, a 403 is reported as failed within three frames instead of being
    // retried in silence.
    server.Fail("v2/subscribe", Fault::WithStatus(403), 1);
    client->Subscribe("b", Hear(), Note("connected"), Note("failed"));
    Frames(3);
    EXPECT_THAT(results, ElementsAre("connected", "failed", "failed"));
}
