// What comes from outside and means no good: the game says so in its log, and goes on.

#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/scene/Scene.h"
#include "engine/system/Device.h"
#include "engine/system/NativeLayer.h"
#include "sdk/assets/AssetsApi.h"
#include "sdk/canvas/Schema.h"
#include "sdk/canvas/SchemaRenderApi.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/identity/IdentityApi.h"
#include "sdk/messages/InAppMessageApi.h"
#include "sdk/NorvanePlatform.h"
#include "sdk/OidcAuthorizer.h"
#include "tests/support/Game.h"

struct Refusals : testing::Test, Game {
    int CountLogged(std::string_view part) const
    {
        return int(std::ranges::count_if(Log(), [&](const std::string& line) { return line.find(part) != line.npos; }));
    }
};

static std::string Element(const std::string& type, const std::string& content)
{
    return Json::Write(ValueMap{{"type", type}, {"content", content}});
}
static std::string Canvas(const std::string& elements, const std::string& version = "1.0.0")
{
    return R"({"canvas": [{"version": ")" + version + R"(", "content": [)" + elements + "]}]}";
}

TEST_F(Refusals, HostileLayoutsLoseWhatCannotBeRead)
{
    const std::string sound = Element("text", R"({"message": "Hi"})");
    std::string deep = sound; // each level doubles the escapes, so the elements themselves are few
    for (int i = 0; i < 4; i++) deep = Element("button", R"({"elements": [)" + deep + "]}");
    const struct {
        std::string schema;
        int elements;
        const char* word;
    } cases[] = {
        {Canvas(deep), 1, nullptr},
        {Canvas(sound + "," + Element("hologram", "{}")), 1, nullptr}, // of a later version
        {R"({"canvas": [)", 0, "Invalid JSON schema:m1"},
        {"[1, 2]", 0, "Invalid JSON schema:m1"},
        {std::string(100'000, '['), 0, "Invalid JSON schema:m1"},
        {Canvas(sound + "," + Element("text", std::string(2 << 20, ' '))), 0, "Invalid JSON schema:m1"},
        {Canvas(sound, "1.0.0; DROP"), 0, "is no version"},
        {Canvas(sound, "-1.0"), 0, "is no version"},
        {Canvas(Element("text", R"({"message": )") + "," + sound), 1, "Invalid schema JSON"},
        {Canvas(Element("image", "[]") + "," + sound), 1, "the content of a image"},
        {Canvas(R"({"type": "text", "content": {"message": "Hi"}},)" + sound), 1, "Invalid schema JSON"},
    };
    for (const auto& c : cases) {
        const std::string name = c.schema.substr(0, 200);
        const int before = CountLogged("[CANVAS] "), known = c.word ? CountLogged(c.word) : 0;
        EXPECT_EQ(Schema::Read("m1", c.schema).elements.Count(), c.elements) << name;
        if (c.word) EXPECT_GT(CountLogged(c.word), known) << name;
        else EXPECT_EQ(CountLogged("[CANVAS] "), before) << name;
    }
}

TEST_F(Refusals, MeasuresBeyondReasonAreCut)
{
    const Schema schema =
        Schema::Read("m1", Canvas(Element("text", R"({"message": "Hi", "font": {"size": ["-1e30", "1e30"]}})") + "," +
                                  Element("horizontal_layout", R"({"spacing": "1e30", "padding": ["nan", "inf", "x", "1e999"]})")));
    ASSERT_EQ(schema.elements.Count(), 2);
    EXPECT_EQ(schema.elements[0].size, Vector2(0, 500));
    EXPECT_EQ(schema.elements[1].padding, List<float>(4, 0));
    SchemaRenderApi::Render("m1", Canvas(Element("text", R"({"message": "Hi", "font": {"size": ["1e30", "1e30"]}})")));
    Frames(3);
    EXPECT_TRUE(FindObject("TessaroCanvas"));
}

TEST_F(Refusals, PicturesComeFromTheWebAlone)
{
    const auto assets = NorvaneServiceFactory::GetService<AssetsApi>();
    for (const char* address : {"file:///etc/passwd", "ftp://example.org/a.png", "https://example.org/", "https://example.org/..",
             "https://example.org/..%2F..%2Fa\\b", "passwd", "", "https://example.org/a.png\n"}) {
        const int before = CountLogged("[Assets] Refused to download from");
        std::string name = "none yet";
        assets->DownloadAsset(address).Then([&](const std::string& text) { name = text; });
        Frames(2);
        EXPECT_EQ(name, "") << address;
        EXPECT_EQ(CountLogged("[Assets] Refused to download from"), before + 1) << address;
    }
    for (const char* name : {"../../settings", "/etc/passwd", "..", ""}) EXPECT_FALSE(assets->ExistsAsset(name)) << name;

    SchemaRenderApi::Render("m1",
        R"({"canvas": [{"version": "1.0.0", "resources": [{"resource_key": "passwd", "uri": "file:///etc/passwd"}], "content": []}]})");
    Frames(3);
    EXPECT_FALSE(FindObject("TessaroCanvas")) << "a message without its picture is not drawn";
}

TEST_F(Refusals, APictureWithoutEndIsNotAskedForAgain)
{
    Frames(1);
    const auto assets = NorvaneServiceFactory::GetService<AssetsApi>();
    const struct {
        const char* file;
        size_t bytes;
        bool isKept;
    } cases[] = {{"huge.png", 9 << 20, false}, {"empty.png", 0, false}, {"small.png", 9, true}};
    for (const auto& c : cases) {
        const std::string path = "support/" + std::string(c.file);
        server.Answer("services/" + path, "!" + std::string(c.bytes, 'x'));
        std::string name = "none yet";
        assets->DownloadAsset(SdkFiles::ServiceUrl(path)).Then([&](const std::string& text) { name = text; });
        Seconds(10);
        EXPECT_EQ(name, c.isKept ? c.file : "");
        EXPECT_EQ(assets->ExistsAsset(c.file), c.isKept) << c.file;
        EXPECT_EQ(server.CountRequests("services/" + path), 1) << c.file;
    }
}

TEST_F(Refusals, AMessageWaitsForItsPicturesButDoesNotFollowThePlayerIntoTheNextScene)
{
    Frames(1);
    const struct {
        const char* picture;
        int losses; // on the way
        float seconds;
        bool leaves;
    } cases[] = {{"a.png", 2, 5, false}, {"b.png", 2, 5, true}, {"late.png", 4, 20, false}};
    for (const auto& [picture, losses, seconds, leaves] : cases) {
        const std::string name = picture, path = "support/" + name;
        server.Answer("services/" + path, "!picture");
        server.Fail("services/" + path, Fault::Cut, losses);
        SchemaRenderApi::Render("m1", R"({"canvas": [{"version": "1.0.0", "content": [], "resources": [{"resource_key": ")" + name +
                                          R"(", "uri": ")" + SdkFiles::ServiceUrl(path) + "\"}]}]}");
        if (leaves) SceneManager::Load("LoadingScreen");
        Seconds(seconds);
        EXPECT_TRUE(NorvaneServiceFactory::GetService<AssetsApi>()->ExistsAsset(name));
        EXPECT_EQ(bool(FindObject("TessaroCanvas")), !leaves) << name;
        SchemaRenderApi::CloseCanvas();
    }
}

TEST_F(Refusals, ABrokenMessageCostsOnlyItself)
{
    Frames(1);
    NorvanePlatform::SetProfileUserId("reader");
    const Ptr<IInAppMessageApi> messages = InAppMessagingPackage::InAppMessageApi();
    messages->EnableServerConnection();
    const std::string path = "services/messaging/v1/apps/" + CommonConfig::GetApiKey() + "/users/reader/client/messages";
    const std::string start = R"("name": "n", "placements": ["HOME"], "type": "SYSTEM_DIALOG", "templateId": "t")";
    const auto listOf = [&](const std::string& more) {
        return R"({"messages": [{"id": "bad", )" + more + R"(}, {"id": "good", )" + start + "}]}";
    };
    const struct {
        std::string reply;
        const char* word;
    } cases[] = {
        {listOf(start + R"(, "startDate": 1e300)"), "Failed to parse In App Message :"},
        {listOf(start + R"(, "priority": "first")"), "Failed to parse In App Message :"},
        {listOf(start + R"(, "freqOptions": [{"impressions": -1, "unit": "DAY"}])"), "Failed to parse In App Message :"},
        {listOf(R"("name": "n", "placements": [], "type": "SYSTEM_DIALOG", "templateId": "t")"), "Failed to parse In App Message :"},
        {listOf(R"("name": "n", "placements": ["HOME"], "type": "system_dialog", "templateId": "t")"), "InAppMessageType not found"},
        {"<html>", "Messages: "}, // what was known before stays
        {std::string(5 << 20, ' '), "Messages: "},
        {listOf(start + R"(, "rules": "Device:OSName = ")"), nullptr},
    };
    for (const auto& c : cases) {
        const int known = c.word ? CountLogged(c.word) : 0;
        server.Answer(path, "!" + c.reply);
        messages->FetchInAppMessages();
        Seconds(1);
        if (c.word) EXPECT_GT(CountLogged(c.word), known) << c.reply.substr(0, 200);
        EXPECT_EQ(messages->InAppMessageExists("bad"), !c.word) << c.reply.substr(0, 200);
        EXPECT_TRUE(messages->InAppMessageExists("good")) << c.reply.substr(0, 200);
    }
    ExpectError("Error while eval predicate");
    const auto status = messages->GetInAppMessagesPlacementStatus("HOME");
    EXPECT_EQ(status.Get("bad"), List<InAppMessageStatus>{{"rule-engine-imparity"}}) << "a rule that cannot be read keeps it away";
    EXPECT_EQ(status.Get("good"), List<InAppMessageStatus>{{"available"}});
}

TEST_F(Refusals, ALoginTakesOnlyItsOwnRedirect)
{
    constexpr char kExchange[] = "services/identity/identity/v1/auth/OKTA/authorize";
    const std::string ours = NorvaneIdConfig::Get().mobileAuthUrlScheme + "://loggedin/";
    const struct {
        std::string query; // STATE stands for the right one
        const char* word;  // none: it is accepted
    } cases[] = {
        {"?code=secret&state=guessed", "was missing code or state"},
        {"?code=secret", "was missing code or state"},
        {"?code=&state=STATE", "was missing code or state"},
        {"", "was missing code or state"},
        {"?error=access_denied&code=secret&state=STATE", "OAuth authorization error: access_denied"},
        {"?code=secret&state=STATE", nullptr},
    };
    for (const auto& c : cases) {
        NativeLayer::Replace("androidx.browser.customtabs.CustomTabsIntent", "launchUrl", [&](const ValueList& arguments) {
            std::string query = c.query;
            if (const size_t place = query.find("STATE"); place != query.npos)
                query.replace(place, 5, ParseQuery(arguments[0].Text()).Get("state"));
            Device::OpenLink(ours + query);
            return Value();
        });
        const int asked = server.CountRequests(kExchange), before = c.word ? CountLogged(c.word) : 0;
        int answers = 0;
        AuthResult result;
        AuthorizerFactory::Create()->Login([&](const AuthResult& heard) { answers++, result = heard; }, false);
        Seconds(1);
        EXPECT_EQ(answers, 1) << c.query;
        EXPECT_EQ(result.Success, !c.word) << c.query;
        EXPECT_EQ(server.CountRequests(kExchange), asked + !c.word) << c.query;
        if (c.word) EXPECT_GT(CountLogged(c.word), before) << c.query;
    }
    EXPECT_FALSE(Logged("secret")) << "the code is as good as a password";
}

TEST_F(Refusals, WhatIsNoLinkLeadsNowhere)
{
    int heard = 0;
    NorvanePlatform::Instance()->OnDeepLinkRequested += [&heard](Uri) { heard++; };
    NorvanePlatform::Instance()->SetReadyForDeepLinks();
    for (const char* address : {"", "no link?code=secret", "://store", "lark spur://store"})
        NorvanePlatform::Instance()->HandleNativeOpenUrl(address);
    EXPECT_EQ(heard, 0);
    EXPECT_EQ(CountLogged("Failed to parse deep link uri"), 4);
    EXPECT_FALSE(Logged("secret"));
}
