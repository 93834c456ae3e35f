/*
 * Opens real encrypted connections to a local server and checks that a request gets through only
 * if the certificate and the pinned keys allow it. An EncryptedDoor with the certificates of the
 * case stands before the plain LocalServer, whose request counters show what came through. PinKeys
 * feeds the pins in through a settings file, while SSL_CERT_FILE names the authorities that the
 * system side trusts. Both WebRequest and WebSocket are tried, since each has to keep to the same
 * rules.
 */
#include "engine/core/Json.h"
#include "engine/core/Uri.h"
#include "engine/net/WebRequest.h"
#include "engine/net/WebSocket.h"
#include "engine/system/Files.h"
#include "localserver/LocalServer.h"
#include "net/CertificatePinning.h"
#include "net/SQSettings.h"
#include "tests/support/Await.h"
#include "tests/support/EncryptedDoor.h"

#include <cstdlib>

namespace {
struct EncryptionTest : EngineTest {
    LocalServer server;

    void TearDown() override
    {
        // The environment variable, the pinning switch, the judge and the settings belong to the
        // whole process, so they would outlive the fixture and change later tests.
        unsetenv("SSL_CERT_FILE");
        SetSslPinning(false);
        SetProofJudge(nullptr);
        SQSettings::Forget();
    }
    // As the game does it: from its settings.
    void PinKeys(const std::string& serverKey, const std::string& authorityKey)
    {
        // An altered copy of the server's own settings goes into a temporary folder. Forget has to
        // come before Init, or the settings read earlier would stay in use, and InitSslPinning
        // comes last because the pins are taken from what Init has read.
        const std::string folder = Files::TemporaryFolder() + "/settings";
        const Value settings = Json::Parse(server.Settings("server_settings.json"));
        settings.Set("server_url", "https://localhost/");
        settings.Set("pinned_domain", "localhost");
        settings.Set("pinned_key", serverKey);
        settings.Set("pinned_authority_key", authorityKey);
        Files::Write(folder + "/server_settings.json", Json::Write(settings));
        Files::SetSettingsFolder(folder);
        SQSettings::Forget();
        SQSettings::Init();
        InitSslPinning();
    }
    bool Fetches(const std::string& url)
    {
        const Ptr<WebRequest> request = WebRequest::Get(url);
        request->Send();
        Await([&] { return request->IsDone(); });
        return request->Error().empty();
    }
    bool Opens(const std::string& url)
    {
        // The huge limit for opening keeps a slow handshake from being counted as a refusal.
        const auto socket = New<WebSocket>(url, WebSocket::Options{.openWithin = 1e9});
        std::string answer, error;
        // An open socket alone does not end the wait: the hub must answer this greeting, which
        // shows that data passes in both directions. A failure ends the wait as well, and then the
        // error text decides the result.
        socket->onOpened += [&] { socket->Send("{\"protocol\":\"messagepack\"}\x1E"); };
        socket->onText += [&](const std::string& text) { answer = text; };
        socket->onFailed += [&](const std::string& text) { error = text; };
        socket->Open();
        Await([&] { return !answer.empty() || !error.empty(); });
        return error.empty();
    }
};
}

TEST_F(EncryptionTest, OnlyServersThatProveThemselvesAreSpokenTo)
{
    enum class Pin { None, Right, OtherKey, OtherAuthority };
    struct Case {
        const char* name;
        EncryptedDoor::Certificates certificates;
        bool isTrusted;
        Pin pin;
        bool accepted;
    };
    const std::string known = "Starfield Services Root Certificate Authority - G2";
    int number = 0;
    // With a pin, the authority may be missing from the trusted file: the row with the known name
    // passes because the authority's key matches too. The next row has the same name but pins
    // another authority key, and is refused.
    for (const Case& c : {
             Case{"trusted", {}, true, Pin::None, true},
             {"from an unknown authority", {}, false, Pin::None, false},
             {"for another host", {.host = "elsewhere.test"}, true, Pin::None, false},
             {"expired", {.isExpired = true}, true, Pin::None, false},
             {"trusted and pinned", {}, true, Pin::Right, true},
             {"trusted, but not the pinned key", {}, true, Pin::OtherKey, false},
             {"pinned, with an authority that only the game knows", {known}, false, Pin::Right, true},
             {"pinned, with an authority that only has the name", {known}, false, Pin::OtherAuthority, false},
         }) {
        SCOPED_TRACE(c.name);
        const EncryptedDoor door(Uri::Parse(server.Url())->port, c.certificates);
        // The counter gives each case a file of its own, so no case can meet the authorities of an
        // earlier one under the same path.
        const std::string authorities = Files::TemporaryFolder() + "/authorities" + std::to_string(++number) + ".pem";
        // For an untrusted door the file holds the certificate of a different authority. It is
        // still a well-formed file, so the refusal comes from the missing trust and not from a
        // failure to read it.
        Files::Write(authorities, c.isTrusted ? door.authorityPem : EncryptedDoor(0, {"Another Authority"}).authorityPem);
        setenv("SSL_CERT_FILE", authorities.c_str(), 1);
        PinKeys(c.pin == Pin::OtherKey ? "AA" : door.serverKey, c.pin == Pin::OtherAuthority ? "AA" : door.authorityKey);
        SetSslPinning(c.pin != Pin::None);

        // The counters run on from case to case, so only the difference counts: 2 for one fetch
        // and one socket, or 0 when both were refused before a request reached the server.
        const int before = server.CountRequests("time") + server.CountRequests("hub");
        const std::string address = "://localhost:" + std::to_string(door.Port());
        EXPECT_EQ(Fetches("https" + address + "/time/"), c.accepted);
        EXPECT_EQ(Opens("wss" + address + "/hub"), c.accepted);
        EXPECT_EQ(server.CountRequests("time") + server.CountRequests("hub") - before, c.accepted ? 2 : 0);
    }
}
