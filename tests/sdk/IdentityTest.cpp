/*
 * Plays through logins by browser, from the address the game opens to the token it stores. The
 * browser is replaced by one that just writes down the link leading back, so a test decides when
 * that link is opened, or whether it is at all. Other tests put the device's own question back or
 * let the game listen on a port. The state inside the link ties an answer to its login, and a
 * newer login takes the place of the one before.
 */
#include "engine/net/WebRequest.h"
#include "engine/system/Device.h"
#include "engine/system/NativeLayer.h"
#include "sdk/identity/IdentityApi.h"
#include "sdk/identity/LocalHttpListener.h"
#include "sdk/OidcAuthorizer.h"
#include "tests/support/Await.h"
#include "tests/support/Game.h"

struct Identity : testing::Test, Game {
    Identity()
    {
        NativeLayer::Replace("androidx.browser.customtabs.CustomTabsIntent", "launchUrl", [this](const ValueList& arguments) {
            if (isBroken) throw NativeError("no browser");
            // Builds the way back from the opened address itself: its redirect_uri, a fixed code
            // and the state of this very login.
            const Map<std::string, std::string> query = ParseQuery(arguments[0].Text());
            wayBack = query.Get("redirect_uri") + "?code=c&state=" + query.Get("state");
            return Value();
        });
    }
    // As the game does: nobody keeps the authorizer.
    void SignIn(const std::string& name)
    {
        AuthorizerFactory::Create()->Login(
            [this, name](const AuthResult& result) { heard += name + (result.Success ? " in " : " refused "); },
            /*forceNewSession=*/false);
    }
    bool isBroken = false;
    std::string wayBack, heard;
};

TEST_F(Identity, OnlyTheLatestLoginCounts)
{
    SignIn("first");
    // Kept aside because the next login overwrites the way back.
    const std::string first = wayBack;
    SignIn("second");
    Device::OpenLink(first);
    Seconds(1);
    EXPECT_EQ(heard, "second refused ") << "the link of the first holds another state";

    heard.clear();
    SignIn("third");
    Device::OpenLink(wayBack);
    Frames(1); // its code is on the way to the service
    // Begins while the code of the third is being exchanged, so the result of that exchange must
    // no longer be told to anyone.
    SignIn("fourth");
    Device::OpenLink(wayBack);
    Seconds(1);
    EXPECT_EQ(heard, "fourth in ");
    EXPECT_EQ(IdTokenStorage::Get(), "local");
}

TEST_F(Identity, ALoginWithoutABrowserEndsAtOnce)
{
    isBroken = true;
    SignIn("first");
    // No frame has run, so the refusal must come within the login call.
    EXPECT_EQ(heard, "first refused ");
    IdTokenStorage::Set("kept");
    Device::OpenLink("larkspur://loggedin/?code=c&state=s");
    Seconds(1);
    EXPECT_EQ(IdTokenStorage::Get(), "kept") << "nobody waits for a link any more";
}

// Who just closes the question has given no answer, and the next alert's is none either.
TEST_F(Identity, AClosedLoginPageSaysNothing)
{
    // Takes the replaced browser away, so that the device asks with an alert.
    NativeLayer::Reset();
    SignIn("first");
    Device::onAlertCancelled();
    // Comes after the question is closed and must not count as an answer to it.
    Device::onAlertButton("Cancel");
    Seconds(2);
    EXPECT_EQ(heard, "");

    SignIn("second"); // pressed twice
    SignIn("third");
    Seconds(4);
    EXPECT_EQ(heard, "third in ");
}

TEST_F(Identity, FindsItsServiceThoughTheDeviceWasOfflineAtFirst)
{
    Device::Facts().reachability = Reachability::None;
    // Forces the service to be looked up again, now without a network. That failure must not
    // stick, or the link opened later would lead nowhere.
    NorvaneIdConfig::Forget();
    EXPECT_FALSE(IdTokenStorage::Get());
    SignIn("first");
    Device::Facts().reachability = Reachability::LocalNetwork;
    Device::OpenLink(wayBack);
    Seconds(1);
    EXPECT_EQ(heard, "first in ");
}

TEST_F(Identity, WithoutLinksOfItsOwnTheGameListensItself)
{
    // Changed before the login, which chooses its way back by whether the game has a link scheme.
    const_cast<NorvaneIdConfig&>(NorvaneIdConfig::Get()).mobileAuthUrlScheme = "";
    NativeLayer::Reset(); // the device's own question
    SignIn("first");
    EXPECT_TRUE(Until([&] { return !heard.empty(); }));
    EXPECT_EQ(heard, "first in ");
}

TEST_F(Identity, ANewSessionAsksAgainAndALostExchangeIsExplained)
{
    NativeLayer::Reset();
    IdTokenStorage::Set("of the last login");
    // An empty error means success, so the start value has to be a different text to show that an
    // answer has come.
    std::string error = "no answer";
    const Callback<const AuthResult&> done = [&](const AuthResult& result) { error = result.Error; };
    AuthorizerFactory::Create()->Login(done, /*forceNewSession=*/true);
    EXPECT_TRUE(Until([&] { return error != "no answer"; }));
    EXPECT_EQ(error, "");

    // The browser part still works; just the exchange of the code for tokens fails, and that has
    // an error text of its own.
    server.Fail("services/identity/", Fault::WithStatus(500));
    AuthorizerFactory::Create()->Login(done, /*forceNewSession=*/false);
    EXPECT_TRUE(Until([&] { return !error.empty(); }));
    EXPECT_EQ(error, AuthResult::kNoTokens);
}

TEST_F(Identity, TheBrowserComesBackToAPortOfThisMachine)
{
    LocalHttpListener listener;
    // The second round shows that a listener can start again after it has ended by itself.
    for (int round = 0; round < 2; round++) {
        std::string code = "none yet";
        listener.Start([&](Map<std::string, std::string> fields) { code = fields.Get("code"); });
        ASSERT_TRUE(listener.IsListening());
        const std::string here = "http://127.0.0.1:" + std::to_string(listener.Port());
        // Browsers ask for an icon unbidden. That gets a 404 and must neither end the listening
        // nor count as the answer.
        for (const auto& [address, status] : {std::pair("/favicon.ico", 404), {"/loggedin?code=a.b&state=s", 200}}) {
            const Ptr<WebRequest> request = WebRequest::Get(here + address);
            request->Send();
            // The reply and the callback may come in either order, so the good request waits for
            // both.
            Await([&] { return request->IsDone() && (status == 404 || code != "none yet"); });
            EXPECT_EQ(request->Status(), status) << address;
            EXPECT_EQ(code, status == 200 ? "a.b" : "none yet");
        }
        // Nobody calls Stop here: having received the code, the listener has to close by itself.
        Await([&] { return !listener.IsListening(); });
    }
    listener.Start(nullptr);
    listener.Stop(); // while it waits
    EXPECT_FALSE(listener.IsListening());
}
