// What the maker's native classes answer where there are none: nothing is advertised, everything is allowed, and the device
// has invented ids, without which the start-up would wait for them.
#include "core/Language.h"
#include "engine/core/Json.h"
#include "engine/net/WebRequest.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/NativeLayer.h"
#include "engine/system/Services.h"
#include "sdk/identity/IdentityApi.h"

static Value Nothing(const ValueList&) { return nullptr; }
static Value Yes(const ValueList&) { return true; }
static Value No(const ValueList&) { return false; }

static Value WriteSessionProperties(const ValueList&)
{
    const DeviceFacts& device = Device::Facts();
    const std::string id = Device::GetId("Android");
    ValueMap properties{
        {"AndroidPushEnabled", false},
        {"DeviceCarrier", "unknown"},
        {"IdForVendor", Device::GetId("Vendor")},
        {"AdId", "none"},
        {"AdTrackingEnabled", false},
        {"Locale", Language::GetLocaleForPushNotify()},
        {"AppBuildNumber", device.appBuild},
        {"DeviceBrand", "larkspur"},
        {"TimeZoneOffset", Clock::ZoneOffset(Clock::DeviceMicroseconds() / 1'000'000)},
        {"AndroidId", id.substr(0, 16)},
        {"MacAddress", "unknown"},
        {"DeviceId", device.uniqueId},
        {"OpenGLVersion", "unknown"},
        {"DeviceModel", device.model},
        {"DeviceManufacturer", "larkspur"},
        {"IsRooted", false},
    };
    Files::Write(Files::TemporaryFolder() + "/NativeSessionProperties.json", Json::Write(properties), Files::Access::OwnerOnly);
    return nullptr;
}

static Value NetworkType(const ValueList&)
{
    static constexpr const char* kNames[] = {"none", "cell", "wifi"};
    return kNames[int(Device::Facts().reachability)];
}

static Value GrantPermission(const ValueList& arguments)
{
    NativeLayer::Send("NorvanePlatform", "OnPermissionGranted", arguments[0].Text());
    return nullptr;
}

// What the player is asked by alerts of the system, in their order. One that he just closes gets no answer.
namespace {
struct Question {
    List<std::string> buttons;
    Callback<std::string> answer;
};
}
static List<Question> s_questions;

static void AnswerQuestion(std::string button)
{
    const auto asked = std::ranges::find_if(s_questions, [&](const Question& one) { return one.buttons.Contains(button); });
    if (asked == s_questions.end()) return; // of an alert of the game's own
    const Callback<std::string> answer = asked->answer;
    s_questions.erase(asked);
    answer(button);
}
static void ForgetQuestion()
{
    if (!s_questions.empty()) s_questions.RemoveAt(0);
}

static void AskPlayer(const std::string& title, const std::string& text, List<std::string> buttons, Callback<std::string> answer)
{
    Device::onAlertButton -= AnswerQuestion;
    Device::onAlertButton += AnswerQuestion;
    Device::onAlertCancelled -= ForgetQuestion;
    Device::onAlertCancelled += ForgetQuestion;
    Device::ShowAlert(title, text, buttons);
    s_questions.Add({std::move(buttons), std::move(answer)});
}

// Title, text, the positive and the negative button, and a tag that the answer carries back.
static Value ShowSystemDialog(const ValueList& arguments)
{
    const std::string yes = arguments[2].To<std::string>(), tag = arguments[4].Text();
    AskPlayer(arguments[0].To<std::string>(), arguments[1].To<std::string>(), {yes, arguments[3].To<std::string>()},
        [yes, tag](std::string button) {
            const char* answer = button == yes ? "OnSystemDialogPositiveAction" : "OnSystemDialogNegativeAction";
            NativeLayer::Send("SystemDialogNativeProxy", answer, tag);
        });
    NativeLayer::Send("SystemDialogNativeProxy", "OnSystemDialogDisplay", tag);
    return nullptr;
}

// Here the system's own alert stands for the login page in the browser. Its answer comes back as the page's would: by a link of the game.
static Value OpenBrowserTab(const ValueList& arguments)
{
    std::string address = arguments[0].Text();
    const std::string then = ParseQuery(address).Get("post_logout_redirect_uri"); // signs out, and perhaps in again
    if (!then.empty()) address = then;
    if (address.find("response_type=code") == std::string::npos) return nullptr; // nothing to be seen
    static Map<std::string, std::string> query;                                  // of the latest page: a hasty player asks for it twice
    query = ParseQuery(address);
    const bool isGerman = Language::GetLocaleForPushNotify() == "de_DE";
    const std::string signIn = isGerman ? "Anmelden" : "Sign in", cancel = isGerman ? "Abbrechen" : "Cancel";
    AskPlayer("Norvane ID", isGerman ? "Mit deinem Konto anmelden?" : "Sign in with your account?", {signIn, cancel},
        [signIn](std::string button) {
            const std::string answer = button == signIn ? "?code=local&state=" + query.Get("state") : "?error=access_denied";
            const std::string wayBack = query.Get("redirect_uri") + answer;
            if (wayBack.starts_with("http://localhost:")) WebRequest::Get(wayBack)->Send();
            else Device::OpenLink(wayBack);
        });
    return nullptr;
}

// Notes are kept by the device's services, which say what a desktop shows of them.
static Value ScheduleNotification(const ValueList& arguments)
{
    LocalNotifications::Note note{.text = arguments[1].To<std::string>(), .seconds = arguments[2].To<int64_t>()};
    if (arguments.size() > 4)
        for (int i = 0; i < arguments[3].Count(); i++)
            note.extras.Set(arguments[3][i].To<std::string>(), arguments[4][i].To<std::string>());
    Services::Get().notifications.Schedule(std::move(note));
    return nullptr;
}
static Value ClearNotifications(const ValueList&)
{
    Services::Get().notifications.ClearAll();
    return nullptr;
}

// Each start of an advertising network ends at once. Nobody advertises on a desktop, unless a test says so.
static NativeLayer::Answer Starts(const char* network)
{
    return [network](const ValueList&) {
        const char* answer = Services::Get().adverts.hasAdverts ? "InitializationFinished" : "InitializationNotPerformed";
        NativeLayer::Send("AdsEventsListener", std::string("Handle") + network + answer);
        return Value();
    };
}

static NativeLayer::Answer LoadsAdvert(AdvertKind kind, std::string name)
{
    return [kind, name](const ValueList& arguments) {
        Services::Get().adverts.Load(kind, [name, unit = arguments[0].To<std::string>()](bool isLoaded) {
            const ValueMap ad{{"ad_unit_id", unit}, {"network_placement_id", "p"}, {"creative_id", "c"}, {"network_name", "APPLOVIN"},
                {"impression_revenue", "0.01"}, {"impression_precision", "exact"}};
            const ValueMap failure{{"reason", "NO_FILL"}};
            NativeLayer::Send("AdsEventsListener",
                "Handle" + (name == "OfferWall" && !isLoaded ? "Offerwall" : name) + (isLoaded ? "Ready" : "LoadFailed"),
                Json::Write(isLoaded ? ad : failure));
        });
        return Value();
    };
}

static NativeLayer::Answer ShowsAdvert(AdvertKind kind, std::string name)
{
    return [kind, name](const ValueList&) {
        NativeLayer::Send("AdsEventsListener", "Handle" + name + (kind == AdvertKind::Interstitial ? "DidAppear" : "Shown"), "{}");
        Services::Get().adverts.Show(kind, [kind, name](bool wasWatched) {
            if (wasWatched && kind == AdvertKind::Rewarded)
                NativeLayer::Send("AdsEventsListener", "HandleRewardedReward", "currencyType&:&coins&,&amount&:&1");
            NativeLayer::Send("AdsEventsListener", "Handle" + name + "Finished", "");
        });
        return Value();
    };
}

static NativeLayer::Answer HasAdvert(AdvertKind kind)
{
    return [kind](const ValueList&) { return Value(Services::Get().adverts.IsAvailable(kind)); };
}

static const bool s_registered = [] {
    static constexpr const char* kAds = "com.norvane.ads.utils.NetworkMediatorBridge";
    struct Row {
        const char *theClass, *method;
        NativeLayer::Answer answer;
    };
    const Row rows[] = {
        {"com.norvane.engine.NorvaneEngineActivity", "setEngineReady", Nothing},
        {"com.norvane.engine.NorvaneEngineActivity", "getCurrentNetworkType", NetworkType},
        {"com.norvane.engine.EngineSupport", "setNorvanePlatformReady", Nothing},
        {"com.norvane.engine.EngineSupport", "getAppSetResult",
            [](const ValueList&) { return Value(ValueMap{{"getAppSetId", Device::GetId("AppSet")}, {"getAppSetError", ""}}); }},
        {"com.norvane.engine.AndroidNativeInfo", "generateNativeSessionProperties", WriteSessionProperties},
        {"com.norvane.engine.PermissionManager", "hasPermission", Yes},
        {"com.norvane.engine.PermissionManager", "requestPermission", GrantPermission},
        {"com.norvane.engine.PermissionManager", "showAppInfo", Nothing},
        {"com.norvane.notification.NotificationFragment", "start", Nothing},
        {"com.norvane.notification.engine.NotificationEngineProxy", "scheduleLocalNotification", ScheduleNotification},
        {"com.norvane.notification.engine.NotificationEngineProxy", "scheduleLocalNotificationWithExtras", ScheduleNotification},
        {"com.norvane.notification.engine.NotificationEngineProxy", "clearLocalNotifications", ClearNotifications},
        {"androidx.browser.customtabs.CustomTabsIntent", "launchUrl", OpenBrowserTab},
        {"Adjust", "requestTrackingAuthorization", [](const ValueList&) { return Value(-1); }},
        {"Adjust", "*", Nothing},
        {"Bugsnag", "*", Nothing},
        {"Firebase", "*", Nothing},
        {"com.norvane.messaging.MessagingEventManager", "showSystemDialog", ShowSystemDialog},
        {"android.os.Build", "PRODUCT", [](const ValueList&) { return Value(Device::Facts().model); }},

        {kAds, "initSoomla", Starts("Soomla")},
        {kAds, "initTapjoy", Starts("Tapjoy")},
        {kAds, "initMax", Starts("Max")},
        {kAds, "initNimbus", Starts("Nimbus")},
        {kAds, "loadRewardedMax", LoadsAdvert(AdvertKind::Rewarded, "Rewarded")},
        {kAds, "loadInterstitialMax", LoadsAdvert(AdvertKind::Interstitial, "Interstitial")},
        {kAds, "loadOfferWall", LoadsAdvert(AdvertKind::OfferWall, "OfferWall")},
        {kAds, "showRewardedMax", ShowsAdvert(AdvertKind::Rewarded, "Rewarded")},
        {kAds, "showInterstitialMax", ShowsAdvert(AdvertKind::Interstitial, "Interstitial")},
        {kAds, "showOfferWall", ShowsAdvert(AdvertKind::OfferWall, "OfferWall")},
        {kAds, "isInterstitialAvailableMax", HasAdvert(AdvertKind::Interstitial)},
        {kAds, "isRewardedAvailableMax", HasAdvert(AdvertKind::Rewarded)},
        {kAds, "isInterstitialAvailableNimbus", No},
        {kAds, "isRewardedAvailableNimbus", No},
        {kAds, "isOfferwallAvailable", HasAdvert(AdvertKind::OfferWall)},
        {kAds, "existsAmazonMaxMediator", No},
        {kAds, "existsAmazonNimbusMediator", No},
        {kAds, "getGdprConsentStatusMax", [](const ValueList&) { return Value("UNKNOWN"); }},
        {kAds, "getCountry", [](const ValueList&) { return Value(Device::Facts().region); }},
        {kAds, "*", Nothing},
    };
    for (const Row& row : rows) NativeLayer::On(row.theClass, row.method, row.answer);

    App::onLink.Add([](const std::string& address) { NativeLayer::Send("NorvanePlatform", "HandleNativeOpenUrl", address); });
    App::onLowMemory.Add([] {
        static constexpr const char* kCritical = "15"; // the level of a phone that is about to close programs
        NativeLayer::Send("ZQXMemoryManager", "applicationDidReceiveMemoryWarning", kCritical);
        NativeLayer::Send("NorvanePlatform", "HandleNativeAndroidTrimMemory", kCritical);
    });
    return true;
}();
