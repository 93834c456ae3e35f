#include "sdk/support/Attribution.h"

#include "engine/core/Uri.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/App.h"
#include "engine/system/NativeLayer.h"
#include "engine/system/Preferences.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/core/QVLogger.h"
#include "sdk/core/ServiceBehaviour.h"
#include "sdk/NotificationPackage.h"

static constexpr char kAdjust[] = "Adjust";

DESCRIBE(AdjustCallbacks) { OPERATIONS(OnConversionValueUpdated) }
void AdjustCallbacks::OnCreated() { SceneManager::KeepThroughLoads(GetObject()); }
void AdjustCallbacks::OnConversionValueUpdated(std::string value) { AttributionPackage::ConversionValueChanged(Value(value).To<int>()); }

// ---- Whoever wants to know

namespace {
struct Providers {
    List<AttributionInternalApiRepository::Factory> factories;
    List<Ptr<IAttributionInternalApi>> apis;
};
}
static Providers& All() { return *NorvaneServiceFactory::GetService<Providers>(); }

void AttributionInternalApiRepository::RegisterInternalApi(Factory factory) { All().factories.Add(std::move(factory)); }
const List<Ptr<IAttributionInternalApi>>& AttributionInternalApiRepository::Values() { return All().apis; }

namespace {

class AttributionServiceBehaviour : public IServiceBehaviour {
public:
    int Priority() const override { return 10000; }
    void Start() override
    {
        for (const auto& factory : All().factories) All().apis.Add(factory());
        for (const auto& api : All().apis) api->StartInternalApi();

        const auto deviceToken = NorvaneServiceFactory::GetService<DeviceTokenProvider>();
        deviceToken->OnDeviceTokenChanged += [known = deviceToken->DeviceToken](std::string token) mutable {
            if (token.empty() || std::exchange(known, token) == token) return;
            for (const auto& api : All().apis) api->SetHalcyonDeviceToken(token);
        };
        NorvaneServiceFactory::GetService<UserIdProvider>()->OnUserIdChanged += [](std::string userId) {
            for (const auto& api : All().apis) api->SetUserId(userId);
        };
        if (const Ptr<INotificationApi> notes = NotificationPackage::NotificationApi())
            notes->OnPushTokenReceived += [](std::string pushToken) {
                for (const auto& api : All().apis) api->SetPushToken(pushToken);
            };
    }
};

class AdjustApi : public IAttributionInternalApi {
public:
    void StartInternalApi() override
    {
        const Value config = SdkFiles::ReadShipped("Norvane/AdjustConfig");
        const auto token = [&](std::string_view key) {
            const Value* value = config.IsMap() ? config.Find(key) : nullptr;
            return value && value->IsText() ? value->Text() : std::string();
        };
        const std::string app = token("AdjustAndroidAppToken");
        m_setProperties = token("AdjustAndroidSetPropsToken");
        m_setUserId = token("AdjustAndroidSetUserIdToken");
        const Ptr<CommonConfig> common = CommonConfig::GetConfig(false);
        m_isSandbox = !common || !common->IsProductionMode();
        m_isValid = !app.empty() && !m_setProperties.empty() && !m_setUserId.empty();
        if (!m_isValid) return QVLogger::LogWarning("Attribution _config is not valid");
        SceneObject::Make(kAdjust).AddComponent<AdjustCallbacks>();
        NativeLayer::Call(kAdjust, "start", {app, m_isSandbox ? "sandbox" : "production"});
    }
    void SetHalcyonDeviceToken(const std::string& deviceToken) override
    {
        m_deviceToken = deviceToken;
        Track(m_setProperties);
    }
    void SetPushToken(const std::string& pushToken) override { NativeLayer::Call(kAdjust, "setDeviceToken", {pushToken}); }
    void SetUserId(const std::string& userId) override
    {
        if (!userId.empty() && std::exchange(m_userId, userId) != userId) Track(m_setUserId);
    }
    void RequestTrackingAuthorizationWithCompletionHandler(Callback<NativeInfo::IDFAPermissionStatus> done) override
    {
        using Status = NativeInfo::IDFAPermissionStatus;
        const int answer = NativeLayer::Call(kAdjust, "requestTrackingAuthorization").To<int>();
        if (answer >= 0) done(answer <= int(Status::Authorized) ? Status(answer) : Status::Invalid); // else nobody knows
    }

private:
    void Track(const std::string& event) const
    {
        if (!m_isValid) return;
        ValueMap fields{
            {"sandbox", m_isSandbox ? "True" : "False"},
            {"os", NativeInfo::GetOSName()},
            {"device_brand", EscapeUri(NativeInfo::GetDeviceBrand())},
            {"device_model", EscapeUri(NativeInfo::GetDeviceModel())},
            {"package_name", EscapeUri(NativeInfo::GetPackageName())},
            {"mac_address", EscapeUri(NativeInfo::GetMacAddress())},
            {"app_version", EscapeUri(NativeInfo::GetAppVersion())},
        };
        if (!m_userId.empty()) fields.Set("user_id", EscapeUri(m_userId));
        if (!m_deviceToken.empty()) fields.Set("device_token", EscapeUri(m_deviceToken));
        fields.Set("device_carrier", EscapeUri(NativeInfo::GetDeviceCarrier()));
        NativeLayer::Call(kAdjust, "trackEvent", {event, Value(std::move(fields))});
    }

    std::string m_setProperties, m_setUserId; // names of the two events
    std::string m_deviceToken, m_userId;
    bool m_isSandbox = true, m_isValid = false;
};

class AttributionSetup : public GenericSdkPackageSetup {
public:
    AttributionSetup() : GenericSdkPackageSetup({80, "com.norvane.sdk.attribution", "attribution", "1.1.0"}) {}
    void Init() override { ServiceBehaviourRegister::Add(New<AttributionServiceBehaviour>()); }
};
class AdjustSetup : public GenericSdkPackageSetup {
public:
    AdjustSetup() : GenericSdkPackageSetup({110, "com.norvane.sdk.attribution.adjust", "attributionadjust", "4.29.6-1.1.0"}) {}
    void Init() override {}
};

// The id under which another service counts this installation. It is told once, and again when it has changed.
class FirebaseAnalyticsPackage : public GenericSdkPackageSetup {
public:
    FirebaseAnalyticsPackage() : GenericSdkPackageSetup({120, "com.norvane.sdk.firebase.analytics", "firebaseanalytics", "9.0.0-2.1.0"}) {}
    void Init() override {}
    void AfterInit() override
    {
        constexpr char kKey[] = "Norvane.Firebase.AppInstanceId";
        const Value id = NativeLayer::Call("Firebase", "getAppInstanceId");
        if (!id.IsText() || id.Text().empty() || id.Text() == Preferences::GetText(kKey)) return;
        Preferences::SetText(kKey, id.Text());
        Preferences::Save();
        AnalyticsPackage::TrackCustomEvent("firebase_app_instance_id", ValueMap{{"user_pseudo_id", id}});
    }
};

} // namespace

static const bool s_registered = App::onRegister.Add([] {
    NorvaneSdkPackageSetupRepository::RegisterPackage(New<AttributionSetup>());
    NorvaneSdkPackageSetupRepository::RegisterPackage(New<AdjustSetup>());
    AttributionInternalApiRepository::RegisterInternalApi([] { return New<AdjustApi>(); });
    NorvaneSdkPackageSetupRepository::RegisterPackage(New<FirebaseAnalyticsPackage>());
});

void AttributionPackage::RequestTrackingAuthorization(Callback<NativeInfo::IDFAPermissionStatus> done)
{
    for (const auto& api : AttributionInternalApiRepository::Values())
        api->RequestTrackingAuthorizationWithCompletionHandler([done](NativeInfo::IDFAPermissionStatus status) {
            done(status);
            NorvaneServiceFactory::GetService<AdvertisingIdProvider>()->RequestAdvertisingId();
        });
}

void AttributionPackage::ConversionValueChanged(int value)
{
    constexpr char kKey[] = "Norvane.Attribution.SkanConversionValue";
    if (Preferences::GetInt(kKey) == value) return;
    AnalyticsPackage::TrackCustomEvent("sys.skan_conversion_value", ValueMap{{"value", value}});
    Preferences::SetInt(kKey, value);
    Preferences::Save();
}
