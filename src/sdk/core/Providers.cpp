#include "sdk/core/Providers.h"

#include "engine/core/Guard.h"
#include "engine/core/Records.h"
#include "engine/core/Task.h"
#include "engine/core/Uri.h"
#include "engine/system/NativeLayer.h"
#include "engine/system/Preferences.h"
#include "sdk/core/QVLogger.h"
#include "sdk/NorvanePlatform.h"

static void Keep(const char* key, const std::string& text)
{
    if (text.empty()) Preferences::Delete(key);
    else Preferences::SetText(key, text);
    Preferences::Save();
}

// ---- The device's token

static constexpr char kDeviceToken[] = "Norvane.Analytics.DeviceToken";

DeviceTokenProvider::DeviceTokenProvider() : DeviceToken(Preferences::GetText(kDeviceToken)) {}

void DeviceTokenProvider::DeviceTokenChanged(const std::string& token)
{
    if (token.empty()) return;
    DeviceToken = token;
    Keep(kDeviceToken, token);
    OnDeviceTokenChanged(token);
}

// ---- The player

static constexpr char kUserId[] = "NorvaneProfile.UserId";

UserIdProvider::UserIdProvider() : UserId(Preferences::GetText(kUserId)) {}

void UserIdProvider::UserIdChanged(const std::string& userId)
{
    UserId = userId;
    Keep(kUserId, userId);
    OnUserIdChanged(userId);
}

static const struct {
    const char* key;
    std::string UserData::* member;
} kUserData[] = {
    {"NorvaneProfile.Email", &UserData::Email},
    {"NorvaneProfile.FirstName", &UserData::FirstName},
    {"NorvaneProfile.LastName", &UserData::LastName},
    {"NorvaneProfile.Username", &UserData::Username},
};

UserDataProvider::UserDataProvider()
{
    for (const auto& [key, member] : kUserData) m_data.*member = Credentials::Get(key).value_or("");
}

void UserDataProvider::UserDataChanged(UserData data)
{
    m_data = data;
    for (const auto& [key, member] : kUserData) Credentials::Set(key, data.*member);
    OnUserDataChanged(data);
}

// ---- Ids for advertisers and vendors

void AdvertisingIdProvider::RequestAdvertisingId()
{
    AdvertisingIdChanged(EscapeUri(NativeInfo::GetAdId()), NativeInfo::IsAdTrackingEnabled(), NativeInfo::IDFAPermissionStatus::Invalid);
}

void AdvertisingIdProvider::AdvertisingIdChanged(const std::string& id, bool trackingEnabled, NativeInfo::IDFAPermissionStatus status)
{
    AdTrackingEnabled = trackingEnabled;
    if (id == AdvertisingId && status == m_status) return;
    AdvertisingId = id;
    m_status = status;
    Keep("AdId", id);
    OnAdvertisingIdChanged(id);
}

static Task<> AskForAppSetId(Ptr<VendorIdProvider> provider)
{
    constexpr double kPause = 1.5; // s
    for (std::string id, error; provider->AppSetId.empty();) {
        const Value answer = NativeLayer::Call("com.norvane.engine.EngineSupport", "getAppSetResult");
        if (answer.IsMap()) {
            id = answer["getAppSetId"].To<std::string>();
            error = answer["getAppSetError"].To<std::string>();
            if (!error.empty()) co_return QVLogger::LogError("Google App Set Id retrieval failed: " + error);
            if (!id.empty()) co_return provider->AppSetIdChanged(id);
            co_await RealSeconds(kPause);
        }
        co_await RealSeconds(kPause);
    }
}

void VendorIdProvider::RequestAppSetId()
{
    if (AppSetId.empty())
        AskForAppSetId(std::static_pointer_cast<VendorIdProvider>(shared_from_this())).OwnedBy(NorvanePlatform::Instance().get());
}

void VendorIdProvider::AppSetIdChanged(const std::string& id)
{
    AppSetId = id;
    OnAppSetIdChanged(id);
}

// ---- Language and network

void GameLocaleProvider::GameLocaleChanged(const std::string& locale)
{
    const auto isWord = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
    if (locale.size() != 5 || locale[2] != '_' || !std::ranges::all_of(locale, isWord))
        return QVLogger::LogError("The game locale " + locale + " is not a valid ISO/IEC 15897");
    GameLocale = locale;
    OnGameLocaleChanged(locale);
}

void NetworkReachabilityProvider::NetworkReachabilityChanged(Reachability reachability)
{
    NetworkReachability = reachability;
    OnNetworkReachabilityChanged(reachability);
}

std::string NetworkReachabilityProvider::GetNetworkState(Reachability reachability)
{
    switch (reachability) {
    case Reachability::None: return "none";
    case Reachability::Mobile: return "cell";
    case Reachability::LocalNetwork: return "wifi";
    }
    return "undefined";
}

// ---- Attributes

DeviceAttributesProvider::DeviceAttributesProvider()
{
    for (const auto& [key, value] : WriteRecord(Device::Facts()).Map()) m_properties.Set("Device:" + key, value);
    const ValueMap known{
        {"IsRooted", NativeInfo::IsRooted()},
        {"DeviceModel", EscapeUri(NativeInfo::GetDeviceModel())},
        {"DeviceBrand", EscapeUri(NativeInfo::GetDeviceBrand())},
        {"AppVersion", NativeInfo::GetAppVersion()},
        {"OSName", NativeInfo::GetOSName()},
        {"Locale", EscapeUri(NativeInfo::GetLocale())},
        {"PushEnabled", NativeInfo::GetPushNotificationsEnabled()},
        {"OSVersionShort", EscapeUri(NativeInfo::GetOSVersionShort())},
        {"TimeZoneOffset", NativeInfo::GetTimeZoneOffset()},
    };
    for (const auto& [key, value] : known) m_properties.Set("Device:" + key, value);
}

Value DeviceAttributesProvider::Get(const std::string& key) const
{
    const Value* value = key.starts_with("Device:") ? m_properties.Find(key) : nullptr;
    return value ? *value : Value();
}

void DevicePropertiesStorage::Add(const std::string& key, const std::string& value)
{
    if (m_properties.Contains(key)) QVLogger::LogWarning("DevicePropertiesStorage replacing a key value that was already added.");
    m_properties.Set(key, value);
}
