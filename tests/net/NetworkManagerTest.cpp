#include "net/SpindleNetworkManager.h"

#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Bus.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/net/HttpThread.h"
#include "engine/system/App.h"
#include "engine/system/Files.h"
#include "net/SQServer.h"
#include "net/SQSettings.h"
#include "tests/support/Game.h"
#include "tests/support/RawReply.h"

#include <gmock/gmock.h>

using Method = SpindleNetworkManager::Method;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {
struct NetworkManagerTest : testing::Test {
    Game game;
    SpindleNetworkManager& network = *SpindleNetworkManager::Instance();

    void SetUp() override { SQSettings::Init(); }
    Ptr<SpindleResponseData> Ask(const std::string& url, Method method = Method::Get)
    {
        const auto sent = network.SendRequest(url, method);
        sent.Catch([](const std::exception&) {});
        EXPECT_TRUE(game.Until([&] { return !sent.IsPending(); }));
        return sent.IsResolved() ? sent.Get() : nullptr;
    }
    // The sample settings with one more key, or another value for one.
    void ChangeSetting(const char* key, const Value& value)
    {
        const Value settings = Json::Parse(game.server.Settings("server_settings.json"));
        settings.Set(key, value);
        Files::Write(Files::TemporaryFolder() + "/settings/server_settings.json", Json::Write(settings));
        SQSettings::Forget();
        SQSettings::Init();
    }
};
}

TEST_F(NetworkManagerTest, TheLoginIsShownToTheGamesServersAlone)
{
    ChangeSetting("ff_server_url", ""); // every address begins like that
    SceneObject::Make("Profile").AddComponent<PlayerInfoScript>().lobbyAccessToken = "token";
    const Ptr<SpindleResponseData> login = Ask(game.server.Url("account/preAuth/"));
    ASSERT_TRUE(login);
    network.SaveCookies(*login);
    network.currentNonce = Json::Parse(login->Data)["data"]["nonce"].Text();

    const char* path = "ic_syndicate/send_mail";
    EXPECT_EQ(Ask(game.server.Url(path), Method::Post)->StatusCode, 200); // signed with the nonce that belongs to the cookie
    EXPECT_EQ(game.server.LastHeader(path, "Authorization"), "Bearer token");
    EXPECT_EQ(Ask(SQSettings::VERSION_URL())->StatusCode, 200);
    game.server.Fail("moved", RawReply(302, "", "Location: " + SQSettings::VERSION_URL() + "\r\n"), 1);
    EXPECT_EQ(Ask(game.server.Url("moved"))->StatusCode, 200);
    EXPECT_THAT(game.server.Complaints(), testing::IsEmpty());

    network.Reset();
    Ask(game.server.Url(path), Method::Post);
    EXPECT_EQ(game.server.LastHeader(path, "Cookie"), "");
}

TEST_F(NetworkManagerTest, RequestsLeaveWithTheNextFrame)
{
    const auto dropped = network.SendRequest(game.server.Url("account/preAuth/"), Method::Get);
    dropped.Catch([](const std::exception&) {});
    network.Reset();
    network.SendRequest(game.server.Url("time/"), Method::Get);
    network.SendRequest(SQSettings::VERSION_URL(), Method::Get);
    SceneObject::Make("Profile").AddComponent<PlayerInfoScript>().lobbyAccessToken = "later"; // as the reply to a login does
    game.Frames(1);
    EXPECT_EQ(network.GetRequestHistory(), game.server.Url("time/") + ", " + SQSettings::VERSION_URL() + ", ");
    game.Frames(2);
    EXPECT_EQ(game.server.LastHeader("time/", "Authorization"), "Bearer later");
    EXPECT_TRUE(dropped.IsRejected());
    EXPECT_EQ(game.server.CountRequests("account/preAuth/"), 0);

    App::SetPaused(true);
    network.SendRequest(game.server.Url("account/preAuth/"), Method::Get);
    EXPECT_THAT(network.GetRequestHistory(), HasSubstr("preAuth")) << "a pause has no frames";
    App::SetPaused(false);
    game.Frames(2);
}

TEST_F(NetworkManagerTest, KeepsTheLastTagAndTenAddresses)
{
    game.server.Fail("tagged", RawReply(404, "", "ETag: v7\r\nX-A: 1, 2\r\n"), 1);
    const Ptr<SpindleResponseData> reply = Ask(game.server.Url("tagged"));
    EXPECT_EQ(reply->StatusCode, 404);
    EXPECT_EQ(reply->Data, "{}");
    EXPECT_EQ(reply->GetFirstHeaderValue("x-a"), "1");
    EXPECT_THAT(reply->HeaderToString(), testing::EndsWith("etag:v7--x-a:1, 2--"));

    network.Reset(); // the tag is in a file, too
    for (int i = 0; i < 9; i++) Ask(game.server.Url("time/?token=secret"));
    Ask(game.server.Url("account/update_chat"), Method::Post);
    EXPECT_EQ(game.server.LastHeader("time", "IfNoneMatch"), "v7");
    EXPECT_EQ(game.server.LastHeader("account/update_chat", "IfNoneMatch"), "");
    EXPECT_EQ(game.server.LastHeader("time", "Client-Debug"), "0");
    const std::string history = network.GetRequestHistory();
    EXPECT_THAT(history, testing::EndsWith("/account/update_chat/, "));
    EXPECT_THAT(history, testing::Not(testing::AnyOf(HasSubstr("tagged"), HasSubstr("secret"))));
}

TEST_F(NetworkManagerTest, RepeatsALostRequestOnceAndAnAbortedOneNever)
{
    const char* path = "account/update_chat";
    game.server.Fail(path, Fault::Closed, 3);
    EXPECT_FALSE(Ask(game.server.Url(path), Method::Post));
    EXPECT_EQ(game.server.CountRequests(path), 2);
    const Value lost = game.server.LastRequest(path);
    EXPECT_TRUE(Ask(game.server.Url(path), Method::Post));
    EXPECT_NE(game.server.LastRequest(path)["unique_nonce"], lost["unique_nonce"]);

    game.server.Fail(path, Fault::NoReply, 1);
    network.SendRequest(game.server.Url(path), Method::Post).Catch([](const std::exception&) {});
    game.Run(1);
    network.Reset();
    game.Run(1);
    EXPECT_EQ(game.server.CountRequests(path), 5);
}

TEST_F(NetworkManagerTest, FollowsItsSettings)
{
    ChangeSetting("client_key", "");
    EXPECT_THROW(network.SignDictionary(ValueMap()), ArgumentError);
    EXPECT_FALSE(MayBePlain("studio.test"));
    ChangeSetting("plain_http_hosts", ValueList{"Studio.test"});
    EXPECT_TRUE(MayBePlain("studio.test"));
}

TEST_F(NetworkManagerTest, TellsOfLastingChangesOfTheNetwork)
{
    static std::vector<std::string> changes;
    changes.clear();
    Bus::Add("500", [](const BusMessage& message) { changes.push_back(Json::Write(message.data.Get<Value>())); });
    Device::Facts().reachability = Reachability::None;
    game.Run(0.2);
    Device::Facts().reachability = Reachability::Mobile;
    game.Run(2);
    EXPECT_THAT(changes, ElementsAre(R"({"oldState":2,"newState":1})"));
    EXPECT_EQ(network.currentNetworkReachability, Reachability::Mobile);
}

TEST_F(NetworkManagerTest, AccountsAreLinkedWithTheTokenOfTheirKind)
{
    using Login = SQServer::LoginType;
    const auto accounts = New<SQServer>();
    std::vector<int> statuses;
    const auto note = [&](const Value&, int status) { statuses.push_back(status); };
    const auto keys = [&](const char* path) {
        game.Frames(5);
        List<std::string> names;
        for (const auto& [key, value] : game.server.LastRequest(path).Map()) names.Add(key);
        return ReplaceAll(JoinTexts(names, " "), " unique_nonce ts signature", "");
    };
    accounts->ConnectAuth("id", "token", Login::GPGS, note);
    EXPECT_EQ(keys("account/connectAuth"), "connect_id login_type trusted_device_id");
    accounts->RemapAuth("id", "token", Login::APPLE, note, "ad");
    EXPECT_EQ(keys("account/remapAuth"), "connect_id login_type trusted_device_id ads_id apple_user_token");
    accounts->DisconnectAuth("id", Login::APPLE, note);
    EXPECT_EQ(keys("account/disconnectAuth"), "connect_id type");
    accounts->CheckAuth("a&b", Login::NORVANEID, note);
    EXPECT_EQ(keys("account/checkAuth"), "connect_id type trusted_device_id norvane_user_token");
    EXPECT_EQ(game.server.LastRequest("account/checkAuth")["connect_id"].Text(), "a&b");
    accounts->FbLogin("player", "user", note);
    EXPECT_EQ(keys("account/fb_connect"), "fb_access_token fb_expiration_date gc_id");
    game.server.Fail("account/update_chat", Fault::Closed);
    accounts->UpdateChat("7", note);
    EXPECT_EQ(keys("account/update_chat"), "global_chat_id");
    EXPECT_THAT(statuses, ElementsAre(200, 200, 200, 200, 200, 0));
}
