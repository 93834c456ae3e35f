/*
 * Follows chat messages from the local server through PubNubManager to a listener that records
 * them in the order of arrival. The steps build on each other: what is published at first is the
 * history that is loaded later, and the game has to run between a request and the check of its
 * effect.
 */
#include "social/PubNubManager.h"
#include "tests/support/Game.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(Channels, DeliverWhatWasSaidOnceAndInOrder)
{
    Game game("SpindleStartUpScene");
    ASSERT_TRUE(PubNubManager::Instance());
    PubNubManager& channels = *PubNubManager::Instance();
    std::vector<std::string> heard;
    const auto listen = [&](const std::string& message, const DateTime&) {
        // The suffix marks what arrives while the manager works through a page of history, which
        // tells it apart from a live message with the same text.
        heard.push_back(message + (channels.isProcessingChatMessages ? " ..." : ""));
        return true;
    };
    channels.Subscribe("chat", listen); // early: it waits for the keys
    channels.Subscribe("left", listen);
    channels.Unsubscribe("left");
    ASSERT_TRUE(game.Until([&] { return channels.Initialized; }, 60));

    // Who leaves a channel before the service has answered holds up nobody.
    std::string connected;
    // The name is captured by value, because the callback runs after told has returned and its
    // parameter is gone.
    const auto told = [&](const char* name) { return [&connected, name](const std::string&) { connected += name; }; };
    channels.Subscribe("hasty", listen, told("hasty "));
    channels.Unsubscribe("hasty");
    channels.Subscribe("faction", listen, told("faction"), 9e18); // nothing so far in the future
    game.Run(1);
    EXPECT_EQ(connected, "faction");
    EXPECT_FALSE(channels.IsSubscribed("left"));
    for (const char* text : {R"("one")", R"({"a":1})", R"("three")"}) channels.Publish("chat", text);
    // The faction channel starts at 9e18, so this message counts as older than the subscription
    // and must not show up in heard.
    game.server.Publish("faction", R"("old")");
    game.Run(2);
    EXPECT_THAT(heard, ElementsAre("one", R"({"a":1})", "three"));

    // What is said during a pause comes once, and a page of history in the order in which the list grows.
    heard.clear();
    // The message is published between the two calls, so it has to be fetched on return. Exactly
    // one "four" shows that it is neither lost nor delivered a second time.
    channels.OnAppPause(true);
    game.server.Publish("chat", R"("four")");
    channels.OnAppPause(false);
    game.Run(1);
    EXPECT_THAT(heard, ElementsAre("four"));
    heard.clear();
    std::vector<std::string> pages;
    const auto done = [&](bool success, int direction, int count) {
        pages.push_back(std::to_string(success) + " " + std::to_string(direction) + " " + std::to_string(count));
    };
    channels.SetLoadInitialMessagesDoneCallback("chat", done);
    // Both requests bring the same two messages, "three" and "four". The first page reports
    // direction 1 and is delivered oldest first, the second reports -1 and comes newest first,
    // hence three, four, four, three in heard.
    channels.History("chat", 2);
    EXPECT_TRUE(channels.LoadMoreChatMessages("chat", -1, -1, 2, done));
    EXPECT_FALSE(channels.LoadMoreChatMessages("chat", 0, 0, 2, done));
    game.Run(1);
    EXPECT_THAT(pages, ElementsAre("1 1 2", "1 -1 2"));
    ASSERT_EQ(heard.size(), 4u);
    EXPECT_THAT(heard[0], testing::AllOf(testing::HasSubstr("three"), testing::EndsWith("...")));
    EXPECT_THAT(heard[1], testing::HasSubstr("four"));
    EXPECT_THAT(heard[2], testing::HasSubstr("four"));
    EXPECT_THAT(heard[3], testing::HasSubstr("three"));

    channels.Unsubscribe("chat");
    // The listener is gone by now, so the count stays at the four messages of the two pages.
    game.server.Publish("chat", R"("five")");
    game.Run(1);
    EXPECT_EQ(heard.size(), 4u);
}
