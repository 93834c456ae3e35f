// What the maker's native classes answer where there are none: nothing is advertised, everything is allowed, and the device
// has invented ids, without which the start-up would wait for them.
#include "engine/core/Json.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/NativeLayer.h"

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
        {"AdId", Device::GetId("Advertising")},
        {"AdTrackingEnabled", false},
        {"Locale", "en_US"},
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

// Of the dialog on screen.
static std::string s_positiveButton, s_dialogTag;

static void AnswerSystemDialog(std::string button)
{
    Device::onAlertButton -= AnswerSystemDialog;
    const char* answer = button == s_positiveButton ? "OnSystemDialogPositiveAction" : "OnSystemDialogNegativeAction";
    NativeLayer::Send("SystemDialogNativeProxy", answer, s_dialogTag);
}

// Title, text, the positive and the negative button, and a tag that the answer carries back.
static Value ShowSystemDialog(const ValueList& arguments)
{
    s_positiveButton = arguments[2].To<std::string>();
    s_dialogTag = arguments[4].Text();
    Device::onAlertButton -= AnswerSystemDialog;
    Device::onAlertButton += AnswerSystemDialog;
    Device::ShowAlert(arguments[0].To<std::string>(), arguments[1].To<std::string>(), {s_positiveButton, arguments[3].To<std::string>()});
    NativeLayer::Send("SystemDialogNativeProxy", "OnSystemDialogDisplay", s_dialogTag);
    return nullptr;
}

// Each start of an advertising network ends at once.
static NativeLayer::Answer NotPerformed(const char* network)
{
    return [network](const ValueList&) {
        NativeLayer::Send("AdsEventsListener", std::string("Handle") + network + "InitializationNotPerformed");
        return Value();
    };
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
        {"com.norvane.notification.engine.NotificationEngineProxy", "*", Nothing},
        {"com.norvane.messaging.MessagingEventManager", "showSystemDialog", ShowSystemDialog},
        {"android.os.Build", "PRODUCT", [](const ValueList&) { return Value(Device::Facts().model); }},

        {kAds, "initSoomla", NotPerformed("Soomla")},
        {kAds, "initTapjoy", NotPerformed("Tapjoy")},
        {kAds, "initMax", NotPerformed("Max")},
        {kAds, "initNimbus", NotPerformed("Nimbus")},
        {kAds, "isInterstitialAvailableMax", No},
        {kAds, "isRewardedAvailableMax", No},
        {kAds, "isInterstitialAvailableNimbus", No},
        {kAds, "isRewardedAvailableNimbus", No},
        {kAds, "isOfferwallAvailable", No},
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
