/*
 * Runs the older network classes against the local server: the client with cookies, the file
 * server and file client, logins, asset tables, saved games and the legacy session. The common
 * pattern is to queue prepared answers with Reply, start a call, let some frames pass so that the
 * answer can arrive, and then compare the callback's result with what the server received. The
 * tests thereby fix the form of requests, headers and files that older servers and older saves
 * rely on.
 */
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/Session.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/MainThread.h"
#include "core/TFUtils.h"
#include "engine/core/Hash.h"
#include "engine/core/Json.h"
#include "engine/core/readers/Gzip.h"
#include "engine/system/Files.h"
#include "localserver/Transport.h"
#include "net/ICMultiplayer.h"
#include "net/legacy/CookieContainer.h"
#include "net/legacy/FramerateWatcher.h"
#include "net/legacy/Game.h"
#include "net/legacy/GameCrypto.h"
#include "net/legacy/SQAuth.h"
#include "net/legacy/SQWebFileClient.h"
#include "net/legacy/SQWebFileServer.h"
#include "net/legacy/SwizzleCrypto.h"
#include "net/legacy/TFServerOpGetJson.h"
#include "net/legacy/TFServerOpPostString.h"
#include "net/Player.h"
#include "net/SQServer.h"
#include "net/SQSettings.h"
#include "net/XorCrypto.h"
#include "tests/support/Game.h"
#include "tests/support/RawReply.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
const char* kGame = "ic_multiplayer/multiplayer_game/p1";

struct LegacyTest : testing::Test {
    Game game;
    Ptr<Player> player = New<Player>("p1", true);
    Ptr<SQWebFileServer> files = New<SQWebFileServer>();
    TFWebFileResponse heard;
    // Keeps the latest response in heard, so a test reads it after the frames in which it should
    // arrive. It captures the fixture, which therefore has to outlive the pending requests.
    SQWebFileServer::Done hear = [this](const TFWebFileResponse& response) { heard = response; };

    void SetUp() override
    {
        SQSettings::Init();
        files->SetPlayerInfo(*player);
    }
    void Reply(const char* path, int status, const std::string& body, const std::string& headers = "")
    {
        // Each call queues one answer for the path, used once. Two calls in a row, such as 401 and
        // then 412, answer two successive requests.
        game.server.Fail(path, RawReply(status, body, headers), 1);
    }
};
}

TEST_F(LegacyTest, TheOlderClientKeepsCookiesAndErrorPages)
{
    // The fixture's Game is created without a scene, so the hub is put in place by hand.
    SceneObject::Make("Hub").AddComponent<ICMultiplayer>();
    const auto server = New<TFServer>(New<CookieContainer>());
    std::string answer;
    const auto post = [&] {
        const auto note = [&](const std::string& text, int status) { answer = std::to_string(status) + " " + text; };
        New<TFServerOpPostString>(server, game.server.Url("old"), ValueMap{{"a", "1 & 2"}}, note)->Execute();
        game.Frames(5);
        return answer;
    };
    const std::string failed = TFServer::NETWORK_ERROR_JSON;
    Reply("old", 400, "reasons", "Set-Cookie: id=7; Path=/\r\n");
    // A 400 reaches the callback as 200 with its body, since this client treats it as an ordinary
    // answer that gives reasons.
    EXPECT_EQ(post(), "200 reasons");
    EXPECT_EQ(game.server.LastRequest("old"), Value(ValueMap{{"a", "1 & 2"}}));
    EXPECT_EQ(server->GetCookie(game.server.Url(), "id"), "7");
    // The cookie belongs to the host that set it and must not turn up for another one.
    EXPECT_FALSE(server->GetCookie("https://elsewhere.test/", "id"));

    Reply("old", 502, "a page");
    // From a 502 the callback gets the standard error JSON in place of the page. The page itself
    // goes into an error file, and the cookie from the first answer has been sent along.
    EXPECT_EQ(post(), "502 " + failed);
    EXPECT_EQ(game.server.LastHeader("old", "Cookie"), "id=7");
    EXPECT_EQ(Files::Read(Files::Find(Files::PersistentFolder(), "error*.html")[0]), "a page");
    // From here on requests fail within the client: the callback hears 503, and the server's count
    // stays at 2.
    server->ShortCircuitAllRequests();
    EXPECT_EQ(post(), "503 " + failed);
    EXPECT_EQ(game.server.CountRequests("old"), 2);
    EXPECT_TRUE(SQServer::IsNetworkError(Json::Parse(failed)));

    Value time;
    New<TFServerOpGetJson>(game.server.Url("time/"), [&](const Value& reply, int) { time = reply["data"]; })->Execute();
    game.Frames(5);
    EXPECT_TRUE(time.Contains("server_time"));
}

// Sends the same small JSON in several wrappings and expects the same dictionary from each.
TEST_F(LegacyTest, FilesAreReadHoweverTheyArePacked)
{
    using Coding = TFWebFileServer::Coding;
    const std::string text = R"({"GP": 7})", packed = PackGzip(text);
    struct Case {
        std::string body;
        Coding coding = Coding::Packed;
    };
    // Packed covers four forms, which the reader has to tell apart by content: plain text, gzip,
    // gzip in Base64, and that as the data field of a form. The masked form has to be named by the
    // caller.
    for (const Case& c : {Case{text}, {packed}, {ToBase64(packed)}, {"username=a&data=" + ToBase64(packed)},
             {XorCrypto(SQSettings::FILE_DECRYPT_KEY()).Encrypt(packed), Coding::Masked}}) {
        heard = {};
        Reply("file", 200, c.body, "Date: Wed, 01 May 2024 12:00:00 GMT\r\n");
        files->GetFile(game.server.Url("file"), {}, c.coding, hear);
        game.Frames(3);
        EXPECT_EQ(heard.GetAsJSONDict(), Json::Parse(text));
    }
    // The server's time was taken from the Date header of the file replies.
    EXPECT_EQ(TFUtils::ServerTimeUtc().Year(), 2024);

    // The slash in the name is escaped, or it would split the path in two. A closed connection is
    // reported as status 503 together with NetworkDown, which sets it apart from a 503 that a
    // server sent.
    game.server.Fail("persist/friends_request/a%2Fb", Fault::Closed, 1);
    files->RequestFriend("a/b", hear);
    game.Frames(3);
    EXPECT_EQ(std::tuple(heard.StatusCode, heard.NetworkDown), std::tuple(503, true));
}

// Follows a save through a login challenge, a conflict, a success and an endless challenge, and
// checks which tag is kept and sent.
TEST_F(LegacyTest, ASaveAnswersOneChallengeAndKeepsItsTag)
{
    const auto saved = New<Legacy::Game>();
    saved->SetPlayer(player);
    files->Username = "me";
    // The capital in Nonce and the equals signs within its value test the parsing: names must
    // match in any case, and a value may not be cut at its own "=".
    const std::string challenge = "WWW-Authenticate: Digest realm=\"game\", Nonce=\"n==\", opaque=\"o\"\r\n";
    Reply(kGame, 401, "", challenge);
    // The answered challenge meets a 412: the server holds another version, so the save must ask
    // for a reload instead of overwriting it.
    Reply(kGame, 412, "", "ETag: v2\r\n");
    const std::string contents = R"({"PlayerName": "A&B", "GP": 7})";
    saved->SaveToServer(*files, contents);
    ASSERT_TRUE(game.Until([&] { return saved->IsDoneServerAccess(); }, 1));
    EXPECT_TRUE(saved->needsReloadErrorDialog);

    const Request sent = game.server.LastRequestAsSent(kGame);
    EXPECT_EQ(sent.method, "PUT");
    // The name is escaped so that its "&" does not start a new field, and the score 7 is taken
    // from GP in the contents.
    EXPECT_EQ(sent.body, "username=A%26B&score=7&data=" + ToBase64(PackGzip(contents)));
    // The client makes up its own nonce each time, so the expected hash has to use the one it
    // sent. The 8 skips the text cnonce=" and the 16 is the nonce's length.
    const std::string answer = sent.headers["Authorization"], ownNonce = answer.substr(answer.find("cnonce=\"") + 8, 16);
    const std::string request = Hex(Md5("PUT://" + std::string(kGame) + "/"));
    // Three parts are joined and hashed once more: the hash of the name with a colon, the server's
    // nonce with the counter, the client's nonce and "auth", and the hash of method and address.
    // The method is part of it, so an answer made for PUT does not fit DELETE.
    EXPECT_THAT(answer, HasSubstr(Hex(Md5(Hex(Md5("me:")) + ":n==:00000001:" + ownNonce + ":auth:" + request))));

    Reply(kGame, 200, "");
    saved->SaveToServer(*files, "{}");
    game.Frames(3);
    EXPECT_TRUE(saved->needsSaveSuccessfulDialog && !saved->needsReloadErrorDialog);
    // The tag v2 came with the refused save and was still kept, so this save names it as the
    // version it builds on.
    EXPECT_EQ(game.server.LastHeader(kGame, "If-Match"), "v2");
    // Without a name and GP in the contents, the body leaves out both fields and starts with the
    // data.
    EXPECT_THAT(game.server.LastRequestAsSent(kGame).body, testing::StartsWith("data="));

    game.server.Fail(kGame, RawReply(401, "", challenge), 9);
    files->DeleteGameData(hear);
    game.Frames(9);
    // Three requests came before: the challenged save, its repeat and the second save. The
    // deletion adds two, as it answers one challenge and then gives up, although the server would
    // go on asking.
    EXPECT_EQ(std::tuple(heard.StatusCode, game.server.CountRequests(kGame)), std::tuple(401, 5));
    EXPECT_EQ(game.server.LastRequestAsSent(kGame).method, "DELETE");

    player->SaveLocally();
    Legacy::Game::DestroyCache(*player);
    EXPECT_FALSE(files->ReadETag() || Files::Exists(Player::LastPlayedFile()));
}

TEST_F(LegacyTest, TheFileClientAnswersFromItsRoutine)
{
    // Counts how often the client starts a routine and keeps the last handle, so the test can see
    // whether it has ended.
    struct Executor : SQWebFileClient::RoutineExecutor {
        RoutineHandle StartRoutine(Routine routine) override
        {
            ++starts;
            return running = host.StartRoutine(std::move(routine));
        }
        MainThread& host = SceneObject::Make("Host").AddComponent<MainThread>();
        RoutineHandle running;
        int starts = 0;
    };
    const auto executor = New<Executor>();
    const auto client = New<SQWebFileClient>(executor);
    Reply("broken", 200, "");
    Reply("gone", 204, "");
    // This callback throws. The error must be reported without taking the routine down, because
    // the answer to DeleteFile is handed out by the same one.
    client->GetFile(
        game.server.Url("broken"), {}, TFWebFileServer::Coding::Raw, [](const TFWebFileResponse&) { throw ValueError("no file"); });
    client->DeleteFile(game.server.Url("gone"), {}, hear);
    game.ExpectError("no file");
    game.Frames(1);
    EXPECT_EQ(heard.StatusCode, 0) << "it has arrived, but waits";
    game.Frames(2);
    EXPECT_EQ(heard.StatusCode, 204);
    // With nothing left to answer the routine ends, and a later request starts a new one. That
    // makes two starts for three requests.
    EXPECT_FALSE(executor->running);

    Reply("saved", 201, "");
    client->SaveFile(game.server.Url("saved"), "{}", {}, hear);
    game.Frames(3);
    EXPECT_EQ(std::tuple(heard.StatusCode, executor->starts), std::tuple(201, 2));
}

// Links one account, then a second, and removes the first again. The frames in between let each
// answer arrive, since each step changes the links that the next one finds.
TEST_F(LegacyTest, TheOldestLoginLinksAccounts)
{
    const auto auth = New<SQAuth>(New<SQServer>(), files);
    auth->AuthFacebook("first", "token", nullptr);
    game.Frames(3);
    auth->RemapAuthFacebook("second", "token", nullptr);
    game.Frames(3);
    auth->DisconnectAuthFacebook("first", nullptr);
    game.Frames(3);
    EXPECT_EQ(game.server.LastRequest("account/connectAuth")["facebook_user_token"].Text(), "token");
    EXPECT_EQ(Json::Write(game.server.Player()["links"]), R"({"second":1})");
    // Despite its name, getJsonPath returns the text found at the address, and no frame has to run
    // before it is there.
    EXPECT_THAT(SQSettings::getJsonPath(game.server.Url("time/")), HasSubstr("server_time"));
}

// Checks when a table comes from the server, when from the local copy, and which tag goes along.
TEST_F(LegacyTest, TablesAreKeptWithTheirTags)
{
    std::vector<std::string> answers;
    const auto note = [&](const std::optional<std::string>& bytes, int status) {
        answers.push_back(std::to_string(status) + " " + bytes.value_or("-"));
    };
    const auto ask = [&](int status, SQWebFileServer::Purpose purpose = {}) {
        Reply("where", status, status == 200 ? "address" : "", "ETag: v1\r\nis_force_refresh: False\r\n");
        files->GetAssetURL("where", "tables.zip", note, "", purpose);
        game.Frames(3);
    };
    // The answers in order: with no copy yet, 304 has nothing to give. A 200 brings the address,
    // and loading from there stores the tables. The next 304 is then served from the copy. With
    // Verify, a 200 is handed on as 304 along with the address, and a 404 gives nothing.
    ask(304);
    ask(200);
    Reply("there", 200, "tables");
    files->GetAssetData(game.server.Url("there"), "tables.zip", note);
    game.Frames(3);
    ask(304);
    ask(200, SQWebFileServer::Purpose::Verify);
    ask(404);
    EXPECT_THAT(answers, ElementsAre("304 -", "200 address", "200 tables", "304 tables", "304 address", "404 -"));
    // The request for the address carries the hash of the stored contents, whereas the raw request
    // below sends the server's own tag v1.
    EXPECT_EQ(game.server.LastHeader("where", "if-none-match"), Hex(Md5("tables")));
    files->GetRawAssetData("raw", "tables.zip", hear);
    game.Frames(3);
    EXPECT_EQ(game.server.LastHeader("raw", "If-None-Match"), "v1");
}

// Checks that masked saves can be read back and that plain ones still load.
TEST_F(LegacyTest, SavedGamesAreMasked)
{
    const SwizzleCrypto swizzle(SQSettings::SWIZZLE_BYTEMAP());
    // Tries each byte value, because two values mapped to the same one would damage a save beyond
    // repair.
    for (int byte = 0; byte < 256; byte++) EXPECT_EQ(swizzle.DecryptByte(swizzle.Encrypt(uint8_t(byte))), byte);
    EXPECT_THROW(XorCrypto("").Encrypt("a"), ArgumentError);

    const std::string file = player->CacheFile("player.json"), contents = Json::Write(player->ToDict());
    // Text that is not masked passes through unchanged, so files written in plain JSON stay
    // readable.
    EXPECT_EQ(GameCrypto::Decrypt(contents), contents);
    GameCrypto::EncryptAndSave(file, contents, false);
    const std::string masked = Files::Read(file);
    GameCrypto::EncryptAndSave(file, contents, false);
    // Masking the same contents again gives the same bytes, so no random part goes into the file.
    EXPECT_EQ(Files::Read(file), masked);
    EXPECT_NE(masked, ToBase64(contents));
    Files::Write(file, GameCrypto::Decrypt(masked));
    EXPECT_EQ(Player::LoadFromFile(file)->playerId, "p1");
}

// Picks the server for an old version: the entry with the highest version that is not above the
// client's, as long as it has not expired.
TEST_F(LegacyTest, OlderClientsFindTheirServerUntilItExpires)
{
    ServerVersionInfo info;
    // Versions compare by number, so 1.10 stands above 1.2. The entry 1.x and the one without an
    // address drop out, which is why 1.11.3 gets "newer". Version 1.9 gets "old" in April and
    // nothing on 1 May, the day of expiry. 2.0 is current, and 1.1 lies below each entry.
    info.ReadJson(Json::Parse(R"({"android_version": "2.0", "legacy_versions": [{"version": "1.2", "url": "old", "expiry": "2024-05-01"},
        {"version": "1.10", "url": "newer"}, {"version": "1.x", "url": "no version"}, {"version": "1.11"}]})"));
    struct Case {
        const char* version;
        int month;
        const char* url;
    };
    for (const Case& c : {Case{"2.0", 1, ""}, {"1.11.3", 9, "newer"}, {"1.9", 4, "old"}, {"1.9", 5, ""}, {"1.1", 1, ""}})
        EXPECT_EQ(info.getLegacyServerUrl(*VersionNumber::Parse(c.version), DateTime(2024, c.month, 1)), c.url) << c.version;

    FramerateWatcher watcher;
    for (int frame = 0; frame < 20; frame++) watcher.Update(1 / 30.0f, 1);
    EXPECT_NEAR(watcher.Framerate(), 30, 0.01);
}

// Takes a legacy session through a failed and a successful login, then starts several requests and
// collects their results by key.
TEST(LegacySession, LogsInAndKeepsRepliesByKey)
{
    Game game("front end");
    const SpindleSessionManager& live = *SpindleSessionManager::Instance();
    EXPECT_EQ(live.TheGame->gameFile, live.ThePlayer->CacheFile("game.json"));
    SpindleNetworkManager::Instance()->Reset();
    const auto session = New<Legacy::Session>("device", "");
    int failures = 0;
    session->OnSessionUserLoginFail += [&] { failures++; };
    // The refusal comes with status 200, so the session has to look at the success field. It
    // applies once, so the second round of the loop logs in, and the failure event is raised a
    // single time.
    game.server.Fail("account/gcAuth", RawReply(200, R"({"success": false})"), 1);
    for (const bool isLoggedIn : {false, true}) {
        session->Authorize();
        game.Frames(10);
        EXPECT_EQ(session->IsLoggedIn(), isLoggedIn);
    }
    EXPECT_EQ(failures, 1);
    EXPECT_EQ(Files::Read(Player::LastPlayedFile()), "p_" + game.server.Player()["id"].Text());

    const int posts = game.server.CountRequests("ic_multiplayer/gates");
    // Three updates in a row lead to two posts, the last of which carries "c". An update overtaken
    // by a newer one is not posted separately.
    for (const char* gates : {"a", "b", "c"}) session->OnFeatureGatesUpdated(gates);
    session->GetServerSettingsAsync();
    session->LoadGameFromNetwork();
    session->RequestGetXP();
    game.server.Fail("persist/messages_get/m2", RawReply(200, "hello"), 1);
    // The results of both messages go under one key, and "hello", the answer for m2, is what
    // remains there.
    session->game->MyMessagesList = {"m1", "m2"};
    session->ProcessMessageData();
    EXPECT_TRUE(game.Until([&] { return game.server.CountRequests("ic_syndicate/migrate_syndicate_to_r12") > 0; }));
    EXPECT_EQ(game.server.CountRequests("ic_multiplayer/gates"), posts + 2);
    EXPECT_EQ(game.server.LastRequest("ic_multiplayer/gates")["feature_gate"].Text(), "c");
    EXPECT_TRUE(session->serverSettingsLoaded);
    EXPECT_EQ(session->CheckAsyncFileRequest(Legacy::Session::LOAD_GAME).value().StatusCode, 200);
    EXPECT_EQ(session->CheckAsyncFileRequest(Legacy::Session::GET_MESSAGE).value().Data, "hello");
    // Asking for a result also takes it away, so the second question finds nothing.
    EXPECT_FALSE(session->CheckAsyncFileRequest(Legacy::Session::GET_MESSAGE));

    session->LoadPlayerFromNetwork(Legacy::Session::USER_LOGIN);
    // The outside answer is matched in two steps: requestId 7 finds the callback, and the
    // responder files the data under the key "outside", where it is fetched like a reply of the
    // server.
    session->registerExternalCallback("7", session->AsyncResponder("outside"));
    session->onExternalMessage(R"({"requestId": "7", "data": {"a": 1}})");
    game.Run(2);
    EXPECT_EQ(
        Player::LoadFromDataDict(session->CheckAsyncRequest(Legacy::Session::USER_LOGIN).value())->playerId, session->player->playerId);
    EXPECT_TRUE(session->CheckAsyncRequest("outside"));
    EXPECT_EQ(session->ProcessVersionData(R"({"version": "1.5", "android_url": "store"})"), VersionNumber::Parse("1.5"));
}
