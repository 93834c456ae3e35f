/*
 * Sends requests to the local game server and checks what the message hub and the caller hear of
 * the replies. Answer scripts the next reply, Ask builds a request that goes out on Execute, and
 * the hub's handlers and the request's callbacks append short texts to one static list, which the
 * tests compare. Further tests use the same pieces to see when the screen is blocked, how often a
 * failed request is repeated and who is told of a loss. The last two check settings files and the
 * texts of error codes.
 */
#include "app/profile/PlayerRequests.h"
#include "app/startup/ICDisconnectIndicator.h"
#include "app/startup/ICWaitIndicator.h"
#include "engine/core/Json.h"
#include "engine/system/Files.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "net/Multiplayer.h"
#include "net/RequestBuilder.h"
#include "net/SpindleNetworkManager.h"
#include "net/SQSettings.h"
#include "net/TFServerOpDummy.h"
#include "tests/support/Game.h"
#include "tests/support/RawReply.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using Type = ICMPMessageType;

namespace {
// The hub with handlers that note what they were told, and the local server.
struct ServerMessagesTest : testing::Test {
    Game game;
    ICMultiplayer* hub = nullptr;
    static inline std::vector<std::string> events; // a dropped request reports late

    void SetUp() override
    {
        events.clear();
        SQSettings::Init();
        hub = &SceneObject::Make("Hub").AddComponent<ICMultiplayer>();
        // The code is read back from the hub, which must therefore have stored the response before
        // it calls a handler. The cursor stands on the code itself if the message is a refusal:
        // [5040, -3, null] gives "DEBUG_REVENGE_OPPONENTS -3 -3".
        const auto note = [this](Type type, MessageCursor data) {
            events.push_back(
                NameOf(type) + " " + std::to_string(hub->GetMessageResponse(type)->errorCode) + " " + Json::Write(data.Current()));
        };
        hub->On(Type::DEBUG_UNLOCK, note);
        hub->On(Type::DEBUG_REVENGE_OPPONENTS, note);
        hub->On(Type::DEBUG_REQUEST_OPPONENTS, note, MessageSource::Chat);
        // The first handler of a type stays. No test expects "a second handler", so the list would
        // betray a replacement.
        game.ExpectError("Message 5020 has two handlers");
        hub->On(Type::DEBUG_UNLOCK, [](Type, MessageCursor) { events.push_back("a second handler"); });
    }
    // Builds the request without sending it, so that a test can first set a block that names it.
    // The callbacks capture nothing and may still run when the fixture is gone.
    Ptr<TFServerOp> Ask(Multiplayer::RequestOptions options = {})
    {
        const auto told = [](bool success, const Value& data) {
            events.push_back(std::string(success ? "done " : "refused ") + Json::Write(data));
        };
        return Multiplayer::Post(
            "ic_syndicate/send_mail/", {{"text", "ä"}, {"flag", true}, {"number", -7}, {"nothing", nullptr}}, told, options)
            ->IfLost([](bool wasSent) { events.push_back(wasSent ? "lost after sending" : "lost"); });
    }
    void Answer(const char* json, int status = 200) { game.server.Fail("ic_syndicate/send_mail/", RawReply(status, json), 1); }
};
}

TEST_F(ServerMessagesTest, RepliesReachHandlersAndCallerOnce)
{
    struct Case {
        const char* reply;
        int status;
        // In the order they are told. A message of type 1000 is the caller's own: [1000, 0, {"b":
        // 2}] yields done {"b":2} before the handler of 5040 runs, and the -1 after it no longer
        // makes a refusal. Without a 1000 the caller comes last, and a code of -3 is enough for
        // "refused".
        std::vector<std::string> events;
    };
    // The status alone doesn't decide: "success" as data is done even with 500, and text that
    // isn't JSON is refused even with 200. An array in place of the object, as in [1], counts as
    // no answer at all.
    for (const Case& c : {
             Case{R"({"data": [[5020, 0, {"a": 1}, 2]], "success": true})", 200, {R"(DEBUG_UNLOCK 0 {"a":1})", "done null"}},
             {R"({"data": [["5020"], [5040, -3, null]], "success": true})", 200,
                 {"DEBUG_UNLOCK 0 null", "DEBUG_REVENGE_OPPONENTS -3 -3", "refused null"}},
             {R"({"data": [[1000, 0, {"b": 2}], [5040, -1]], "success": true})", 200, {R"(done {"b":2})", "DEBUG_REVENGE_OPPONENTS -1 -1"}},
             {R"({"error": [[5040, -2000]], "success": false})", 400, {"DEBUG_REVENGE_OPPONENTS -2000 -2000", "refused null"}},
             {R"({"data": "success", "success": false})", 500, {"done null"}},
             {R"({"data": [7], "success": true})", 200, {"refused null"}},
             {R"({"data": [["x"], [5040.0, "0"]], "success": true})", 200, {R"(DEBUG_REVENGE_OPPONENTS 0 "0")", "refused null"}},
             {R"({"data": null, "success": true})", 200, {"done null"}},
             {R"({"success": true})", 503, {"done null"}},
             {"", 200, {"refused null"}},
             {"no JSON", 200, {"refused null"}},
             {"[1]", 200, {"lost after sending"}},
         }) {
        SCOPED_TRACE(c.reply);
        events.clear();
        Answer(c.reply, c.status);
        Ask()->Execute();
        EXPECT_TRUE(game.Until([&] { return !events.empty(); }));
        // Until stops at the first event. Without these frames a late duplicate would escape the
        // comparison.
        game.Frames(3);
        EXPECT_EQ(events, c.events);
    }
    EXPECT_TRUE(game.server.Complaints().empty());
}

TEST_F(ServerMessagesTest, HandlersOfWhatIsGrantedHearNoRefusals)
{
    // The row with 0 stands for refusals that have no row of their own. So -3 gives "gone" and -4
    // gives "refused", while code 0 in a message is a success and passes its data on.
    static constexpr RefusalText kRefusals[] = {
        {-3, nullptr, nullptr, nullptr, [] { events.push_back("gone"); }},
        {0, nullptr, nullptr, nullptr, [] { events.push_back("refused"); }},
    };
    hub->On(Type::DEBUG_VERSUS_GET_ODV, Granted([](MessageCursor data) { events.push_back(Json::Write(data.Current())); }, kRefusals));
    for (const int code : {0, -3, -4}) hub->UpdateMessagesHandler(ValueList{int(Type::DEBUG_VERSUS_GET_ODV), code, "one"});
    EXPECT_THAT(events, ElementsAre("\"one\"", "gone", "refused"));
}

TEST_F(ServerMessagesTest, PushesAreTrustedByTheirChannel)
{
    EXPECT_TRUE(hub->UpdateMessagesHandler(std::string(R"([5020, 0, "one"])")));
    EXPECT_TRUE(hub->UpdateMessagesHandler(std::string(R"([[5020, 0, "two"], [5010, 0, "three"]])")));
    // From chat, 5020 is dropped because its handler wasn't registered for that source, yet the
    // call still returns true. The handler of 5010 was, and it hears the default source as well,
    // as "three" shows.
    EXPECT_TRUE(hub->UpdateMessagesHandler(std::string(R"([[5020, 0, "from a player"], [5010, 0, "four"]])"), MessageSource::Chat));
    for (const char* none : {"[]", "{}", "no JSON", "3"}) EXPECT_FALSE(hub->UpdateMessagesHandler(std::string(none)));
    EXPECT_THAT(events, ElementsAre("DEBUG_UNLOCK 0 \"one\"", "DEBUG_UNLOCK 0 \"two\"", "DEBUG_REQUEST_OPPONENTS 0 \"three\"",
                            "DEBUG_REQUEST_OPPONENTS 0 \"four\""));
}

TEST_F(ServerMessagesTest, ABlockEndsWithItsMessage)
{
    // The block is set between building and sending, so that the reply can't arrive before there
    // is a block to end.
    const auto block = [this](ICMultiplayer::OnShouldUnblockUI condition = nullptr) {
        Ptr<TFServerOp> request = Ask();
        hub->BlockTillMessage(Type::DEBUG_REVENGE_OPPONENTS, std::move(condition), request, true);
        request->Execute();
        EXPECT_TRUE(ICMultiplayer::IsBlocked());
    };
    // With its message.
    Answer(R"({"data": [[5040, 0]], "success": true})");
    block();
    // Half a second is less than the second a block lasts after a reply without its message, so it
    // must be the message that ended it.
    EXPECT_TRUE(game.Until([] { return !ICMultiplayer::IsBlocked(); }, 0.5));

    // Without it: a second after the reply.
    Answer(R"({"data": [], "success": true})");
    block();
    game.Seconds(0.9);
    EXPECT_TRUE(ICMultiplayer::IsBlocked());
    game.Seconds(0.3);
    EXPECT_FALSE(ICMultiplayer::IsBlocked());

    // When the caller agrees.
    int asked = 0;
    Answer(R"({"data": [[5040, 0]], "success": true})");
    // The message alone isn't enough: the condition is asked again until it agrees. Nine calls
    // return false and the tenth ends the block.
    block([&](Type) { return ++asked == 10; });
    EXPECT_TRUE(game.Until([] { return !ICMultiplayer::IsBlocked(); }));
    EXPECT_EQ(asked, 10);

    // When asking the caller fails.
    game.ExpectError("the screen is gone");
    Answer(R"({"data": [[5040, 0]], "success": true})");
    // An exception counts as consent and is reported as an error; otherwise a condition that can't
    // be answered would keep the player locked out.
    block([](Type) -> bool { throw std::runtime_error("the screen is gone"); });
    EXPECT_TRUE(game.Until([] { return !ICMultiplayer::IsBlocked(); }, 0.5));

    // For a request that sends nothing.
    Multiplayer::ExecuteWithBlocking(Type::DEBUGCONSOLE, Multiplayer::DebugConsole("help"));
    EXPECT_TRUE(game.Until([] { return !ICMultiplayer::IsBlocked(); }, 1.5));

    // A handler that waits for the next message of the same type keeps its own block.
    hub->SetMessageHandler(Type::DEBUG_REVENGE_OPPONENTS, [&](Type, MessageCursor) {
        // This block starts while the message that ends the old one is still being handled. If the
        // hub cleared whatever block it found after the handler returned, it would remove the new
        // one.
        hub->BlockTillMessage(Type::DEBUG_REVENGE_OPPONENTS, nullptr, nullptr, false);
        return true;
    });
    hub->BlockTillMessage(Type::DEBUG_REVENGE_OPPONENTS, nullptr, nullptr, false);
    hub->UpdateMessagesHandler(std::string("[5040, 0]"));
    EXPECT_TRUE(ICMultiplayer::IsBlocked());
    hub->EndBlock(true, 0, true);
    EXPECT_FALSE(ICMultiplayer::IsBlocked());
}

TEST_F(ServerMessagesTest, ABlockedRequestIsRepeatedOrGivenUp)
{
    // Returns how many requests reached the server, as a difference because its count runs on.
    // Heal first removes faults that an earlier step left unused.
    const auto run = [this](Fault fault, int times, Multiplayer::RequestOptions options = {}) {
        events.clear();
        game.server.Heal();
        game.server.Fail("ic_syndicate/send_mail/", fault, times);
        const int before = game.server.CountRequests("ic_syndicate/send_mail/");
        Ptr<TFServerOp> request = Ask(options);
        hub->BlockTillMessage(Type::DEBUG_REVENGE_OPPONENTS, nullptr, request, true);
        request->Execute();
        game.Seconds(10);
        return game.server.CountRequests("ic_syndicate/send_mail/") - before;
    };
    // Three failures and one good answer make four requests, and the caller hears the final result
    // alone.
    EXPECT_EQ(run(Fault::WithStatus(503), 3), 4);
    EXPECT_THAT(events, ElementsAre("done null"));
    EXPECT_FALSE(ICMultiplayer::IsBlocked());

    // No answer at all, twice: another request's block would stay.
    EXPECT_EQ(run(Fault::Closed, 2), 2);
    EXPECT_THAT(events, ElementsAre("lost after sending"));
    EXPECT_FALSE(ICMultiplayer::IsBlocked());
    hub->BlockTillMessage(Type::DEBUG_UNLOCK, nullptr, New<TFServerOpDummy>(), false);
    hub->allowMessageProcessing = false;
    // A closed connection gets a second try, as the run above shows, so both have to fail before
    // the request counts as lost.
    game.server.Fail("ic_syndicate/send_mail/", Fault::Closed, 2);
    Ask()->Execute();
    game.Seconds(1);
    EXPECT_TRUE(ICMultiplayer::IsBlocked());
    hub->allowMessageProcessing = true;

    // One whose block was replaced hears of its failure, since the hub no longer watches it.
    events.clear();
    // Just one reply fails. A repeat would be answered normally and report "done", so the expected
    // loss also shows that nothing was sent again.
    Answer("{}", 503);
    const Ptr<TFServerOp> replaced = Ask();
    Multiplayer::ExecuteWithBlocking(Type::DEBUG_REVENGE_OPPONENTS, replaced);
    hub->BlockTillMessage(Type::DEBUG_UNLOCK, nullptr, nullptr, false);
    game.Seconds(1);
    EXPECT_THAT(events, ElementsAre("lost after sending"));

    // A block that names no request ends with any that is lost, but not with a mere note.
    for (const bool isMereNote : {true, false}) {
        // Both rounds share the block set for DEBUG_UNLOCK. The note has to come first, since the
        // ordinary request ends the block and would leave nothing for the note to spare.
        game.server.Fail("ic_syndicate/send_mail/", Fault::Closed, 2);
        Ask({.isMereNote = isMereNote})->Execute();
        game.Seconds(1);
        EXPECT_EQ(ICMultiplayer::IsBlocked(), isMereNote);
    }

    // What matters too much to be lost asks the player instead.
    static bool asked;
    asked = false;
    run(Fault::Closed, 2, {.onTimeout = [](const Ptr<TFServerOp>&, bool wasSent) { asked = wasSent; }});
    EXPECT_TRUE(asked);
    EXPECT_TRUE(ICMultiplayer::IsBlocked());
}

TEST_F(ServerMessagesTest, APurchaseThatMayBePaidIsNotForgotten)
{
    const char* const path = "ic_syndicate/send_mail/";
    const auto begin = [&](Fault fault, int times) {
        game.Frames(1); // an earlier test's last request ends
        events.clear();
        game.server.Fail(path, fault, times);
        const Ptr<TFServerOp> purchase = Ask({.isPurchase = true});
        Multiplayer::ExecuteWithBlocking(Type::DEBUG_REVENGE_OPPONENTS, purchase);
        game.Seconds(1);
        return purchase;
    };
    // Its answer is lost, then the connection, and then it is answered after all.
    const Ptr<TFServerOp> purchase = begin(Fault::Cut, 1);
    // The retry meets a server that is down. The player may have paid, so neither this failure nor
    // the cut answer is reported while the outcome is open.
    game.server.ShutDown();
    ICMultiplayer::Retry(purchase);
    game.Seconds(1);
    EXPECT_THAT(events, ElementsAre());
    game.server.Restart();
    ICMultiplayer::Retry(purchase);
    game.Seconds(2);
    EXPECT_THAT(events, ElementsAre(testing::StartsWith("done")));

    // A server that fails each time lets the player go in the end.
    const Ptr<TFServerOp> hopeless = begin(Fault::WithStatus(500), 99);
    // The first attempt was made in begin, so the loop counts 2 and 3. The block holds before each
    // retry and falls after the third attempt, when the loss is told once.
    for (int attempt = 2; attempt <= 3; attempt++) {
        EXPECT_TRUE(ICMultiplayer::IsBlocked());
        ICMultiplayer::Retry(hopeless);
        game.Seconds(1);
    }
    EXPECT_FALSE(ICMultiplayer::IsBlocked());
    EXPECT_THAT(events, ElementsAre("lost after sending"));
}

TEST_F(ServerMessagesTest, ANewNameIsAlwaysAnswered)
{
    using Flag = Multiplayer::ResponseFlag;
    struct Case {
        int status;
        const char* reply;
        Flag flag;
    };
    // Success needs both a status of 200 and a true flag. The reply with 503 is an error here,
    // though Ask's caller gets "done" for it in the first test.
    for (const Case& c : {Case{200, R"({"success": true})", Flag::Success}, {200, R"({"success": false})", Flag::Error},
             {200, "no JSON", Flag::Error}, {503, R"({"success": true})", Flag::Error}}) {
        Flag heard = Flag::None;
        game.server.Fail("ic_multiplayer/change_player_name/", RawReply(c.status, c.reply), 1);
        Multiplayer::ChangeMultiplayerName("Name", [&](Flag flag) { heard = flag; })->Execute();
        game.Frames(10);
        EXPECT_EQ(heard, c.flag) << c.reply;
    }
}

TEST_F(ServerMessagesTest, AReloadDropsWhatTheOldSessionAskedFor)
{
    Answer(R"({"data": [[5040, 0]], "success": true})");
    Ask()->Execute();
    game.Frames(1);
    ICMultiplayer::Reset();
    game.Seconds(1);
    // Neither "done" nor the handler of 5040 may appear after the reset. An empty list passes too,
    // since a loss may be reported but needn't be.
    for (const std::string& event : events) EXPECT_THAT(event, testing::StartsWith("lost"));
}

TEST_F(ServerMessagesTest, SettingsAreCompleteOrRefused)
{
    struct Case {
        const char *servers, *global;
        int saveInterval; // -1: refused
    };
    const std::string folder = Files::TemporaryFolder() + "/other settings";
    Files::SetSettingsFolder(folder);
    const char* servers =
        R"({"server_url": "https://GAME.test/", "lobby_url": "", "ff_server_url": "", "ff_lobby_url": "",
        "cdn_url": "https://GAME.test/content/", "version_file_url": "https://files.test/"})";
    // 2.5 is rounded to 3, "7" is read as a number and null gives 0, but a missing interval is
    // refused.
    for (const Case& c : {Case{servers, R"({"save_interval": 2.5})", 3}, {servers, R"({"save_interval": "7"})", 7},
             {servers, R"({"save_interval": null})", 0}, {servers, "{}", -1}, {"{}", R"({"save_interval": 1})", -1},
             {"no JSON", R"({"save_interval": 1})", -1}}) {
        SCOPED_TRACE(c.global);
        Files::Write(folder + "/server_settings.json", c.servers);
        Files::Write(folder + "/global_settings.json", c.global);
        SQSettings::Forget();
        if (c.saveInterval < 0) {
            EXPECT_ANY_THROW(SQSettings::Init());
            // A refused Init leaves nothing half loaded: good server settings beside an empty
            // global file still give no address.
            EXPECT_EQ(SQSettings::SERVER_URL(), "");
            continue;
        }
        SQSettings::Init();
        EXPECT_EQ(SQSettings::SAVE_INTERVAL(), c.saveInterval);
        EXPECT_EQ(SQSettings::PATCHING_FILE_LIMIT(), 10);
        EXPECT_EQ(SQSettings::SERVER_DOMAIN_NAME(), "game.test");
        EXPECT_EQ(SQSettings::SERVER_URL(), "https://GAME.test/");
        // The override moves addresses on the old host and keeps their paths, so content/ goes
        // along. The version address is on files.test and stays.
        SQSettings::DebugOverrideServerUrl("https://other.test/");
        EXPECT_EQ(SQSettings::CDN_URL(), "https://other.test/content/");
        EXPECT_EQ(SQSettings::VERSION_URL(), "https://files.test/");
    }
}

TEST_F(ServerMessagesTest, ErrorCodesHaveTexts)
{
    EXPECT_EQ(TranslateErrorCode(-2000), "INVALIDTOURNAMENT");
    ICMultiplayer::hasErrorTexts = true;
    // With texts switched on, a code gives its sentence, else its short name (-3001), else its
    // bare number (-7022).
    EXPECT_EQ(TranslateErrorCode(-2000), "Tournament expired or doesn't exist.");
    EXPECT_EQ(TranslateErrorCode(-3001), "WRESTLERNOTFOUND");
    EXPECT_EQ(TranslateErrorCode(-7022), "-7022");
    ICMultiplayer::hasErrorTexts = false;
}
