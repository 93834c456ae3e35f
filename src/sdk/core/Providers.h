#pragma once
#include "engine/core/Event.h"
#include "engine/core/Value.h"
#include "engine/system/Device.h"
#include "sdk/core/NativeInfo.h"

#include <string>

// Who the device and its player are. Each keeps one thing, mostly also over a restart, and tells when it changes; by then it
// answers the new one already. They live in NorvaneServiceFactory.

// The collector's name for this installation; the game's servers hear it, too.
struct DeviceTokenProvider : Shared {
    DeviceTokenProvider();
    void DeviceTokenChanged(const std::string& token); // an empty one changes nothing
    std::string DeviceToken;
    Event<std::string> OnDeviceTokenChanged;
};

struct UserIdProvider : Shared {
    UserIdProvider();
    void UserIdChanged(const std::string& userId); // empty: nobody
    std::string UserId;
    Event<std::string> OnUserIdChanged;
};

struct UserData {
    std::string Username, Email, FirstName, LastName;
};
struct UserDataProvider : Shared {
    UserDataProvider();
    void UserDataChanged(UserData data);
    const UserData& GetUserData() const { return m_data; }
    bool ExistsUserEmail() const { return !m_data.Email.empty(); }
    Event<UserData> OnUserDataChanged;

private:
    UserData m_data;
};

struct AdvertisingIdProvider : Shared {
    void RequestAdvertisingId();
    void AdvertisingIdChanged(const std::string& id, bool trackingEnabled, NativeInfo::IDFAPermissionStatus status);
    std::string AdvertisingId;
    bool AdTrackingEnabled = false;
    Event<std::string> OnAdvertisingIdChanged, OnAdvertisingIdFailure;

private:
    NativeInfo::IDFAPermissionStatus m_status = NativeInfo::IDFAPermissionStatus::NotDetermined;
};

struct VendorIdProvider : Shared {
    void RequestAppSetId(); // asks until the phone knows it
    void AppSetIdChanged(const std::string& id);
    std::string AppSetId;
    Event<std::string> OnAppSetIdChanged;
};

struct AttributedInstallProvider : Shared {
    void AttributeInstall() { OnAttributedInstall(); }
    Event<> OnAttributedInstall;
};

struct GameLocaleProvider : Shared {
    void GameLocaleChanged(const std::string& locale); // "en_US"; others are refused
    std::string GameLocale;
    Event<std::string> OnGameLocaleChanged;
};

struct NetworkReachabilityProvider : Shared {
    void NetworkReachabilityChanged(Reachability reachability);
    bool IsNetworkReachable() const { return NetworkReachability != Reachability::None; }
    static std::string GetNetworkState(Reachability reachability); // "none", "cell", "wifi"
    Reachability NetworkReachability = Device::Facts().reachability;
    Event<Reachability> OnNetworkReachabilityChanged;
};

// "Device:OSName" and the like, for rules.
class DeviceAttributesProvider {
public:
    DeviceAttributesProvider();
    Value Get(const std::string& key) const; // null for what does not begin with "Device:"
    const Value& GetAllAttributes() const { return m_properties; }

private:
    Value m_properties = ValueMap();
};

// What packages add to the device's properties.
struct DevicePropertiesStorage {
    void Add(const std::string& key, const std::string& value);
    const ValueMap& GetAll() const { return m_properties; }

private:
    ValueMap m_properties;
};
