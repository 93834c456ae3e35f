// What the maker's native classes answer where there are none: nothing is advertised, everything is allowed, and the device
// has invented ids, without which the start-up would wait for them.
#include "engine/core/Json.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/NativeLayer.h"

static Value Nothing(const ValueList&) { return nullptr; }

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

// Title, text, the two buttons, and what the answer carries back.
static ValueList dialog;

static void AnswerSystemDialog(std::string button)
{
    Device::onAlertButton -= AnswerSystemDialog;
    const bool yes = button == dialog[2].To<std::string>();
    NativeLayer::Send("SystemDialogNativeProxy", yes ? "OnSystemDialogPositiveAction" : "OnSystemDialogNegativeAction", dialog[4].Text());
}

static Value ShowSystemDialog(const ValueList& arguments)
{
    Device::onAlertButton -= AnswerSystemDialog;
    dialog = arguments;
    Device::onAlertButton += AnswerSystemDialog;
    Device::ShowAlert(dialog[0].To<std::string>(), dialog[1].To<std::string>(), {dialog[2].To<std::string>(), dialog[3].To<std::string>()});
    NativeLayer::Send("SystemDialogNativeProxy", "OnSystemDialogDisplay", dialog[4].Text());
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

static const bool registered = [] {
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
        {"com.norvane.engine.PermissionManager", "hasPermission", [](const ValueList&) { return Value(true); }},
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
        {kAds, "isInterstitialAvailableMax", [](const ValueList&) { return Value(false); }},
        {kAds, "isRewardedAvailableMax", [](const ValueList&) { return Value(false); }},
        {kAds, "isInterstitialAvailableNimbus", [](const ValueList&) { return Value(false); }},
        {kAds, "isRewardedAvailableNimbus", [](const ValueList&) { return Value(false); }},
        {kAds, "isOfferwallAvailable", [](const ValueList&) { return Value(false); }},
        {kAds, "existsAmazonMaxMediator", [](const ValueList&) { return Value(false); }},
        {kAds, "existsAmazonNimbusMediator", [](const ValueList&) { return Value(false); }},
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
