/*
 * Checks retry policies, event batches and remote settings against a local server, judging by what
 * has arrived there. A typical test builds a Game, lets the start settle, counts the requests made
 * so far, then tracks events and compares. The server can be told to fail, to cut its replies or
 * to give a chosen answer, and some tests heal it again to see what still gets through. The times
 * given to Run and Frames are part of the checks: they decide whether a batch could leave or a
 * retry could happen.
 */
#include "engine/core/MessagePack.h"
#include "engine/system/App.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "localserver/Request.h"
#include "sdk/analytics/AnalyticsRemoteConfig.h"
#include "sdk/analytics/BatchBuilderService.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/config/DynamicRemoteConfigService.h"
#include "sdk/core/NativeInfo.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/Retry.h"
#include "sdk/NorvanePlatform.h"
#include "tests/support/Game.h"

static constexpr char kEvents[] = "services/event/event", kRegister[] = "services/register/register";

TEST(Retries, WaitAsTheirPolicySays)
{
    using Strategy = RetryPolicy::Strategy;
    const auto seconds = [](double count) { return Duration::FromSeconds(count); };
    // One tick is 100 ns. The first policy grows by powers of e: retry 1 waits 0.5 s * e =
    // 1.3591409 s, while 0.5 s * e^3, about 10 s, is cut to the maximum of 5 s; fastFirst makes
    // retry 0 wait nothing. The fixed sequence is doubled by its scale factor, and retry 3, past
    // its end, waits 4 s. The polynomial waits grow with the square, so retry 2 waits four times
    // as long as retry 1; 8999999488 is 9000000000 rounded to single precision. The last case
    // shows that no maximum applies unless one is set.
    const struct {
        RetryPolicy policy;
        List<int64_t> ticks; // before the retries 0, 1, ...
    } cases[] = {
        {{.baseDelay = seconds(0.5), .maxDelay = seconds(5), .fastFirst = true}, {0, 13591409, 36945280, 50000000, 50000000}},
        {{.scaleFactor = 2, .sequence = {seconds(1), seconds(2), seconds(4)}, .strategy = Strategy::Fixed},
            {20000000, 40000000, 80000000, 40000000}},
        {{.baseDelay = seconds(90), .exponent = 2, .strategy = Strategy::Polinomial}, {0, 8999999488, 35999997952}},
        {{.baseDelay = seconds(2), .strategy = Strategy::Linear}, {20000000, 40000000, 60000000}},
        {{.baseDelay = seconds(1e9)}, {10000000000000000, 27182818284590452}},
    };
    for (const auto& c : cases)
        for (int retry = 0; retry < c.ticks.Count(); retry++) EXPECT_EQ(c.policy.DelayTime(retry).Ticks(), c.ticks[retry]) << retry;
    // Retries count from 0, so a maximum of 3 allows the numbers 0, 1 and 2 and refuses 3.
    EXPECT_FALSE(RetryPolicy{.maxRetries = 3}.ShouldRetry(3));
    EXPECT_TRUE(RetryPolicy{}.ShouldRetry(1000));
}

TEST(Retries, OnlyHandledErrorsAreTriedAgain)
{
    // The delay of zero keeps the blocking Run from holding up the test.
    const RetryPolicy policy = RetryPolicy{.maxRetries = 3, .baseDelay = Duration::FromTicks(0)}.Handle<std::runtime_error>();
    // Two failures need a third run to succeed. Nine failures use up the first run and its three
    // retries, so the error comes out after run 4. An error of a kind that was not named comes out
    // after run 1.
    const struct {
        int failures;
        bool isHandled;
        int runs;
        bool succeeds;
    } cases[] = {{2, true, 3, true}, {9, true, 4, false}, {1, false, 1, false}};
    for (const auto& c : cases) {
        int runs = 0;
        const auto act = [&] {
            // Counts the run before it may throw, so failed runs are counted too. With two
            // failures the old counts 0 and 1 throw and 2 returns.
            if (runs++ >= c.failures) return;
            if (c.isHandled) throw std::range_error("a kind of runtime_error");
            throw std::logic_error("no kind of it");
        };
        if (c.succeeds) EXPECT_NO_THROW(policy.Run(act));
        else EXPECT_THROW(policy.Run(act), std::exception);
        EXPECT_EQ(runs, c.runs);

        Game game;
        // The same counter serves the blocking and the asynchronous half, so it has to start again
        // from zero.
        runs = 0;
        bool hasSucceeded = false, hasFailed = false;
        const auto actLater = [&]() -> Task<> {
            // Waiting a frame first makes the error come out of a resumed task and not out of the
            // call that started it.
            co_await NextFrame();
            act();
        };
        policy.RunAsync(actLater).Then([&] { hasSucceeded = true; }).Catch([&](const std::exception&) { hasFailed = true; });
        game.Frames(20);
        EXPECT_EQ(runs, c.runs);
        EXPECT_EQ(hasSucceeded, c.succeeds);
        EXPECT_EQ(hasFailed, !c.succeeds);
    }
}

TEST(Analytics, BatchesAreShortAndLeaveInOrder)
{
    Game game;
    game.Run(2.5);
    // Requests from the start of the game are in this number, so the checks below look at the
    // difference.
    const int before = game.server.CountRequests(kEvents);
    for (int i = 0; i < 31; i++) AnalyticsPackage::TrackCustomEvent("round", ValueMap{{"Place", "ring"}, {"number", i}});
    game.Frames(3); // a full batch does not wait
    ASSERT_EQ(game.server.CountRequests(kEvents), before + 1);
    // The view below does not own its text, so the body has to live in a string of its own while
    // it is read.
    const std::string bytes = game.server.LastRequestAsSent(kEvents).body;
    std::string_view read = bytes;
    const Value batch = MessagePack::Read(read);
    EXPECT_EQ(batch[0], AnalyticsPackage::GetDeviceToken());
    // Of the 31 events 30 fill a batch; the last one stays behind for a later request.
    ASSERT_EQ(batch[4].Count(), 30);
    // The key was tracked as "Place" and arrives in small letters.
    EXPECT_EQ(batch[4][0][5], Value(ValueMap{{"place", "ring"}, {"number", 0}}));
    // Event 7 was tracked with the same place as event 0, yet its fields hold just the number: the
    // repeated value is left out.
    EXPECT_TRUE(batch[4][7][3].IsNull());
    EXPECT_EQ(batch[4][7][5], Value(ValueMap{{"number", 7}}));
    game.Run(2);
    EXPECT_EQ(game.server.Reports("round").size(), 31u);
}

TEST(Analytics, AnEveningWithoutTheServerArrivesAfterTheNextStart)
{
    Game game;
    game.Run(3);
    const std::string token = AnalyticsPackage::GetDeviceToken();
    const size_t installs = game.server.Reports("sys.install").size(); // one may still come from the test before this one
    game.server.Fail(kEvents, Fault::NoReply, 100);
    AnalyticsPackage::TrackCustomEvent("evening", ValueMap{{"match", 1}});
    game.Run(2);
    // Tracked right before the game quits, with no frame in between, so quitting itself must save
    // it.
    AnalyticsPackage::TrackCustomEvent("evening", ValueMap{{"match", 2}});
    game.QuitGame();
    game.server.Heal();
    EXPECT_FALSE(Files::Find(Files::PersistentFolder(), "*.batch").empty());

    App::Prepare();
    game.Run(5);
    EXPECT_EQ(game.server.Reports("evening").size(), 2u);
    // A second start on the same device must not count as another install.
    EXPECT_EQ(game.server.Reports("sys.install").size(), installs);
    EXPECT_EQ(AnalyticsPackage::GetDeviceToken(), token);
    game.Run(5);
    EXPECT_TRUE(Files::Find(Files::PersistentFolder(), "*.batch").empty());
}

TEST(Analytics, WhatIsSentTwiceCountsOnce)
{
    Game game;
    game.Run(3);
    const int before = game.server.CountRequests(kEvents);
    game.server.Fail(kEvents, Fault::Cut, 2); // the server has the batch, but the game does not hear of it
    AnalyticsPackage::TrackCustomEvent("evening");
    game.Run(20);
    // Two requests lose their replies and a third gets one. More are allowed, since other events
    // may cause requests of their own.
    EXPECT_GE(game.server.CountRequests(kEvents), before + 3);
    EXPECT_EQ(game.server.Reports("evening").size(), 1u);
    EXPECT_TRUE(Files::Find(Files::PersistentFolder(), "*.batch").empty());
}

TEST(Analytics, EachBatchArrivesOnceWhenTheServerIsBack)
{
    Game game;
    game.Run(3);
    const auto builder = NorvaneServiceFactory::GetService<BatchBuilderService>();
    // Sends what the start has gathered, so that it does not mix with the requests counted below.
    builder->Flush();
    game.Run(1);
    const int before = game.server.CountRequests(kEvents);
    game.server.Fail(kEvents, Fault::WithStatus(503), 100);
    AnalyticsPackage::TrackCustomEvent("evening");
    builder->Flush();
    for (int second = 0; second < 9; second++) {
        builder->SendPersistedBatches(); // the player comes back from elsewhere, again and again
        game.Run(1);
    }
    // Nine calls to SendPersistedBatches and the retries together make four requests: a batch
    // being sent is not started a second time.
    EXPECT_EQ(game.server.CountRequests(kEvents), before + 4) << "it is on its way already";
    const Reachability network = std::exchange(Device::Facts().reachability, Reachability::None); // then the network goes, too
    game.Run(12);                                                                                 // nobody tries any more
    Device::Facts().reachability = network;
    game.server.Heal();
    game.Run(11); // the SDK looks at the network now and then
    AnalyticsPackage::TrackCustomEvent("night");
    builder->Flush();
    game.Run(2);
    EXPECT_EQ(game.server.Reports("evening").size(), 1u) << "without a new start";
    EXPECT_TRUE(Files::Find(Files::PersistentFolder(), "*.batch").empty());
}

TEST(Analytics, WhatHappensBeforeTheDeviceHasANameIsSentUnderIt)
{
    Game game;
    // The first three attempts to register fail, so the event has to wait for the fourth.
    game.server.Fail(kRegister, Fault::WithStatus(503), 3);
    AnalyticsPackage::TrackCustomEvent("early");
    game.Run(2);
    EXPECT_TRUE(game.server.Reports("early").empty());
    game.Run(8);
    EXPECT_EQ(game.server.Reports("early").size(), 1u);
}

TEST(Analytics, EachPlayersEventsAreHisOwn)
{
    Game game;
    game.Run(2.5);
    // Three frames are far less than the usual wait for a batch, so the change of player must
    // itself send off the old player's events.
    const auto changeTo = [&](const char* player) { // answers whose the events before it were
        AnalyticsPackage::TrackCustomEvent("played");
        NorvanePlatform::SetProfileUserId(player);
        game.Frames(3);
        const std::string bytes = game.server.LastRequestAsSent(kEvents).body;
        std::string_view read = bytes;
        return MessagePack::Read(read)[6]["tenant"];
    };
    EXPECT_EQ(changeTo("first"), "first") << "what he did before his first login";
    EXPECT_EQ(changeTo("second"), "first");
}

TEST(RemoteConfig, ChangesARunningGameAndIsKept)
{
    TestRun run;
    // The interval of 61 and the flush time of 0 are not taken over: 15 and 120 are expected
    // below. A sampling of 0 per cent switches the heartbeat off although it is enabled.
    const Value document = ValueMap{{"heartbeat", ValueMap{{"interval", 61}, {"enabled", true}, {"samplingPercentage", 0}}},
        {"analytics_config", ValueMap{{"flush_time", 0}, {"max_batches_stored", 7}}}};
    AnalyticsRemoteConfig config;
    config.ProcessRemoteConfig(document);
    config.StoreValues();
    // Overwritten after storing, so that the 7 expected below can come from the cache alone.
    AnalyticsRemoteConfig::MaxStoredBatches.value = 1;
    config.LoadCachedValues();
    EXPECT_EQ(AnalyticsRemoteConfig::HeartbeatPulseInterval.value, 15);
    EXPECT_EQ(AnalyticsRemoteConfig::HeartbeatPulseEnabled.value, 0);
    EXPECT_EQ(AnalyticsRemoteConfig::FlushTime.value, 120);
    EXPECT_EQ(AnalyticsRemoteConfig::MaxStoredBatches.value, 7);
}

TEST(RemoteConfig, ReachesTheGameWhileItRuns)
{
    // An interval of 2 s gives about six signs in 12 s, with one more or less allowed. Values of
    // the wrong kind, broken JSON and a list must leave the game running with at most one.
    const struct {
        const char* answer;
        size_t least, most; // signs of life in 12 s
    } cases[] = {
        {R"(!{"heartbeat": {"interval": 2, "enabled": true, "samplingPercentage": 100}})", 5, 7},
        {R"(!{"heartbeat": {"interval": "often", "enabled": [], "samplingPercentage": {}}, "analytics_config": 5})", 0, 1},
        {R"(!{"heartbeat": )", 0, 1},
        {"![1]", 0, 1},
    };
    for (const auto& c : cases) {
        Game game;
        game.server.Answer("services/config/v1/" + NativeInfo::GetPackageName() + "/android/norvane_sdk_config.json", c.answer);
        bool hasLoaded = false;
        NorvaneServiceFactory::GetService<RemoteConfigProvider>()->OnRemoteConfigLoaded += [&hasLoaded] { hasLoaded = true; };
        game.Run(12);
        // The event is expected after an unusable answer too, so whoever waits for the settings is
        // not left hanging.
        EXPECT_TRUE(hasLoaded) << c.answer;
        const size_t count = game.server.Reports("sys.heartbeat").size();
        EXPECT_TRUE(count >= c.least && count <= c.most) << count << " with " << c.answer;
        EXPECT_EQ(game.Logged("Invalid config file"), c.least == 0) << c.answer;
    }
}

TEST(RemoteConfig, SettingsForOnePlayerAreFetchedOnceAnHour)
{
    Game game;
    game.Run(1);
    constexpr char kResolver[] = "services/resolver/v1/apps/local/configuration";
    const auto service = NorvaneServiceFactory::GetService<DynamicRemoteConfigService>();
    game.server.Answer(kResolver, R"(![{"key": "ads_enabled", "value": "true", "configType": "Ads", "tags": ["type_rewarded"]}])");
    const int before = game.server.CountRequests(kResolver);
    std::string error = "none yet";
    // The second round asks again a second later and must be served without another request.
    for (int i = 0; i < 2; i++) {
        service->FetchConfigurations({"Ads"}, 60).Then([&](const std::string& text) { error = text; });
        game.Run(1);
        EXPECT_EQ(error, "");
    }
    EXPECT_EQ(game.server.CountRequests(kResolver), before + 1);
    EXPECT_EQ(DynamicRemoteConfigService().GetConfigType("Ads")[0].value, "true"); // a new one reads what was kept
    EXPECT_TRUE(service->GetConfigType("Unknown").empty());
}
