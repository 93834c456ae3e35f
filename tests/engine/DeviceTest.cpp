#include "engine/system/Device.h"
#include "engine/core/Uri.h"
#include "engine/scene/Component.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/NativeLayer.h"
#include "engine/system/Services.h"
#include "tests/support/TestRun.h"

TEST(Uri, KeepsTheCaseOfThePathAlone)
{
    struct {
        const char *text, *scheme, *host;
        int port;
        const char *path, *query, *fragment;
    } const rows[] = {
        {"larkspur://DAT.Action.Store/Pack%2001/p2?x=A#top", "larkspur", "dat.action.store", -1, "/Pack 01/p2", "x=A", "top"},
        {"HTTP://user@Example.org:8080", "http", "example.org", 8080, "/", "", ""},
        {"http://[::1]:90/a%2fb", "http", "[::1]", 90, "/a/b", "", ""},
        {"mailto:a@b", "mailto", "", -1, "a@b", "", ""},
        {"x://h/100%/%zz/%-1", "x", "h", -1, "/100%/%zz/%-1", "", ""},
    };
    for (const auto& row : rows) {
        std::optional<Uri> uri = Uri::Parse(row.text);
        ASSERT_TRUE(uri) << row.text;
        EXPECT_EQ(uri->scheme, row.scheme);
        EXPECT_EQ(uri->host, row.host);
        EXPECT_EQ(uri->port, row.port);
        EXPECT_EQ(uri->path, row.path);
        EXPECT_EQ(uri->query, row.query);
        EXPECT_EQ(uri->fragment, row.fragment);
    }
    for (const char* text : {"", "store", "/a", ":x", "1x://h", "http://h:x/", "http://h:70000/", "http://a b/", "http://h/\n"})
        EXPECT_FALSE(Uri::Parse(text)) << text;
    EXPECT_EQ(EscapeUri("a/b c&é~"), "a%2Fb%20c%26%C3%A9~");
    EXPECT_EQ(UnescapeUri(EscapeUri("a/b c&é~%")), "a/b c&é~%");
}

struct DeviceTest : EngineTest {};

TEST_F(DeviceTest, OnlyWebAddressesAreOpened)
{
    EXPECT_TRUE(Device::OpenUrl("https://example.org/a?token=secret"));
    EXPECT_FALSE(Logged("secret"));
    for (const char* address : {"file:///etc/passwd", "javascript:alert(1)", "--help", "http:", "https://a;rm -rf"})
        EXPECT_FALSE(Device::OpenUrl(address));
}

TEST_F(DeviceTest, AnAlertIsAnsweredLaterToEverybody)
{
    static std::string heard;
    heard.clear();
    auto first = [](std::string button) { heard += "1" + button; };
    auto second = [](std::string button) { heard += "2" + button; };
    Device::onAlertButton += first;
    Device::onAlertButton += second;
    Device::ShowAlert("No network", "Try again?", {"Retry", "Quit"});
    Frames(1);
    EXPECT_EQ(heard, "");
    Seconds(1);
    EXPECT_EQ(heard, "1Retry2Retry");
    Device::onAlertButton -= first;
    Device::onAlertButton -= second;
}

TEST_F(DeviceTest, IdsAreInventedOnce)
{
    std::string id = Device::GetId("Advertising");
    EXPECT_EQ(id.size(), 36u);
    EXPECT_EQ(Device::GetId("Advertising"), id);
    EXPECT_NE(Device::GetId("AppSet"), id);
}

TEST_F(DeviceTest, NativeCallsFailWhenNobodyAnswers)
{
    EXPECT_THROW(NativeLayer::Call("no.such.Class", "method"), NativeError);
    EXPECT_FALSE(NativeLayer::Call("com.norvane.ads.utils.NetworkMediatorBridge", "isRewardedAvailableMax", {"unit"}).Bool());
    NativeLayer::Replace("com.norvane.ads.utils.NetworkMediatorBridge", "isRewardedAvailableMax",
        [](const ValueList& arguments) { return Value(arguments[0].Text() == "unit"); });
    EXPECT_TRUE(NativeLayer::Call("com.norvane.ads.utils.NetworkMediatorBridge", "isRewardedAvailableMax", {"unit"}).Bool());
}

class NativeListener : public Component {
    COMPONENT(NativeListener, Component)
public:
    void HandleNativeOpenUrl(std::string address) { heard += address; }
    std::string heard;
};
DESCRIBE(NativeListener) { OPERATIONS(HandleNativeOpenUrl) }

TEST_F(DeviceTest, ALinkFromOutsideWaitsForItsObject)
{
    static std::string heard;
    heard.clear();
    auto listener = [](std::string address) { heard += address; };
    Device::onLink += listener;
    Device::OpenLink("larkspur://dat.Action.store");
    Frames(3);
    EXPECT_EQ(heard, "larkspur://dat.Action.store");
    Device::onLink -= listener;

    NativeListener& root = SceneObject::Make("NorvanePlatform").AddComponent<NativeListener>();
    EXPECT_EQ(root.heard, "");
    Frames(1);
    EXPECT_EQ(root.heard, "larkspur://dat.Action.store");
    Frames(1);
    EXPECT_EQ(root.heard, "larkspur://dat.Action.store");
}

TEST_F(DeviceTest, AnAdvertFailsToLoadAfterFiveSeconds)
{
    Adverts& adverts = Services::Get().adverts;
    std::vector<bool> answers;
    const Callback<bool> note = [&](bool answer) { answers.push_back(answer); };
    adverts.hasAdverts = false;
    Clock::SetScale(0); // a paused battle must not hold the wait ring
    adverts.Load(AdvertKind::Rewarded, note);
    Seconds(4.9);
    EXPECT_TRUE(answers.empty());
    Seconds(0.2);
    EXPECT_EQ(answers, std::vector{false});
    EXPECT_FALSE(adverts.IsAvailable(AdvertKind::Rewarded));
    Clock::SetScale(1);

    adverts.hasAdverts = true;
    adverts.Load(AdvertKind::Rewarded, note);
    for (int i = 0; i < 2; i++) adverts.Show(AdvertKind::Rewarded, note);
    EXPECT_EQ(answers.size(), 1) << "never inside the call";
    Frames(1);
    EXPECT_EQ(answers, (std::vector{false, true, true, false}));
}

TEST_F(DeviceTest, APurchaseWaitsOnTheDiskUntilItIsCredited)
{
    PurchaseStore& store = Services::Get().purchases;
    std::string transaction;
    store.Buy("pack_01", "", [&](PurchaseResult result, PurchaseStore::Purchase purchase) {
        EXPECT_EQ(result, PurchaseResult::Succeeded);
        transaction = purchase.transactionId;
    });
    EXPECT_EQ(transaction, "");
    EXPECT_EQ(store.Uncredited().Count(), 1); // the game may end before the answer
    Frames(1);
    ASSERT_NE(transaction, "");
    store.Buy("pack_02", "", nullptr);
    store.MarkCredited(transaction);
    ASSERT_EQ(store.Uncredited().Count(), 1);
    EXPECT_EQ(store.Uncredited()[0].productId, "pack_02");

    store.result = PurchaseResult::Canceled;
    store.Buy("pack_03", "", nullptr);
    EXPECT_EQ(store.Uncredited().Count(), 1);
}
