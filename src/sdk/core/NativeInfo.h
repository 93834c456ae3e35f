#pragma once
#include "engine/core/Enum.h"

// What the phone's own classes know of device and application. Read once, when somebody first asks.
class NativeInfo {
public:
    ENUM_IN_CLASS(IDFAPermissionStatus, NotDetermined, Restricted, Denied, Authorized, Invalid)

    static std::string GetAppVersion();
    static std::string GetAppBuildNumber();
    static std::string GetPackageName();
    static std::string GetPlatform() { return "android"; }
    static std::string GetOSName() { return "android"; }
    static std::string GetOSVersion();      // "11/api-30(larkspur)"
    static std::string GetOSVersionShort(); // "11"
    static std::string GetDeviceModel();    // "larkspur_phone"
    static std::string GetDeviceBrand();
    static std::string GetDeviceManufacturer();
    static std::string GetDeviceCarrier();
    static std::string GetLocale();
    static std::string GetAndroidID();
    static std::string GetMacAddress();
    static std::string GetAdId();
    static bool IsAdTrackingEnabled();
    static bool IsRooted();
    static bool GetPushNotificationsEnabled();
    static int GetTimeZoneOffset();
    static std::string GetNetworkType(); // throws NativeError when the phone's class fails
    static std::string GetDeviceProductModelCode();
    static float GetBatteryLevel();
    static std::string GetHalcyonStore() { return "Google"; }

    static void Forget();
};
