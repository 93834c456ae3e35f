#include "sdk/core/NativeInfo.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/NativeLayer.h"

static Value s_properties; // null until somebody asks

static Value ReadProperties()
{
    LogInfo("Calling generateNativeSessionProperties");
    try {
        NativeLayer::Call("com.norvane.engine.AndroidNativeInfo", "generateNativeSessionProperties");
    } catch (const NativeError& error) {
        LogWarning(std::string("NativeInfo: Failed to GenerateNativeSessionProperties with exception: ") + error.what());
    }
    const std::string path = Files::TemporaryFolder() + "/NativeSessionProperties.json";
    std::string text;
    if (!Files::TryRead(path, text)) {
        LogWarning("NativeInfo: Failed to open and read native properties JSON file at " + path);
        return ValueMap();
    }
    const Value read = Json::Parse(text);
    if (read.IsMap()) return read;
    LogWarning("NativeInfo: Failed to parse native properties JSON file");
    return ValueMap();
}

static const Value* Property(std::string_view key)
{
    if (!s_properties) s_properties = ReadProperties();
    return s_properties.Find(key);
}

static std::string TextProperty(std::string_view key, const char* otherwise = "unknown")
{
    const Value* value = Property(key);
    return value && value->IsText() ? value->Text() : otherwise;
}

static bool Flag(std::string_view key)
{
    const Value* value = Property(key);
    return value && value->GetKind() == Value::Kind::Bool && value->Bool();
}

static std::string Without(std::string text, char left)
{
    std::erase(text, left);
    return text;
}

void NativeInfo::Forget() { s_properties = nullptr; }

std::string NativeInfo::GetAppVersion() { return Device::Facts().appVersion; }
std::string NativeInfo::GetAppBuildNumber() { return TextProperty("AppBuildNumber", "0"); }
std::string NativeInfo::GetPackageName() { return Device::Facts().package; }

// What follows "OS" in "Android OS 11 / API-30 (LARKSPUR)"; all of a text without one.
static std::string AfterOS()
{
    const std::string& system = Device::Facts().operatingSystem;
    const size_t place = system.find("OS");
    return place == std::string::npos ? system : system.substr(place + 2);
}

std::string NativeInfo::GetOSVersion() { return Without(ToLower(AfterOS()), ' '); }
std::string NativeInfo::GetOSVersionShort()
{
    const std::string version = AfterOS();
    const size_t begin = std::min(version.find_first_not_of(' '), version.size());
    return version.substr(begin, version.find(' ', begin) - begin);
}

std::string NativeInfo::GetDeviceModel()
{
    std::string model = ToLower(Device::Facts().model);
    std::ranges::replace_if(model, [](char c) { return c == ' ' || c == ','; }, '_');
    return model;
}

std::string NativeInfo::GetDeviceBrand() { return ToLower(TextProperty("DeviceBrand")); }
std::string NativeInfo::GetDeviceManufacturer() { return TextProperty("DeviceManufacturer"); }
std::string NativeInfo::GetDeviceCarrier() { return ToLower(TextProperty("DeviceCarrier")); }
std::string NativeInfo::GetLocale() { return TextProperty("Locale"); }
std::string NativeInfo::GetAndroidID() { return TextProperty("AndroidId"); }
std::string NativeInfo::GetMacAddress() { return TextProperty("MacAddress"); }
std::string NativeInfo::GetAdId() { return TextProperty("AdId", ""); }
bool NativeInfo::IsAdTrackingEnabled() { return Flag("AdTrackingEnabled"); }
bool NativeInfo::IsRooted() { return Flag("IsRooted"); }
bool NativeInfo::GetPushNotificationsEnabled() { return Flag("AndroidPushEnabled"); }

int NativeInfo::GetTimeZoneOffset()
{
    const Value* value = Property("TimeZoneOffset");
    return value && value->IsNumber() ? value->To<int>() : 0;
}

std::string NativeInfo::GetNetworkType()
{
    return NativeLayer::Call("com.norvane.engine.NorvaneEngineActivity", "getCurrentNetworkType").To<std::string>();
}
std::string NativeInfo::GetDeviceProductModelCode() { return NativeLayer::Field("android.os.Build", "PRODUCT").To<std::string>(); }
float NativeInfo::GetBatteryLevel() { return Device::Facts().battery; }
