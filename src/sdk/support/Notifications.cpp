#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/App.h"
#include "engine/system/NativeLayer.h"
#include "engine/system/Preferences.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/QVLogger.h"
#include "sdk/NorvanePlatform.h"
#include "sdk/NotificationPackage.h"

DESCRIBE(NotificationNativeBridge)
{
    OPERATIONS(HandleNativePushToken, HandleNativePushTokenError, HandleNativeNotificationStatus, HandleNativeLocalNotificationReceived,
        HandleNativeRemoteNotificationReceived, HandleNativeLocalNotificationOpen, HandleNativeRemoteNotificationOpen)
}

static constexpr char kProxy[] = "com.norvane.notification.engine.NotificationEngineProxy", kPushToken[] = "Norvane.Analytics.PushToken";

Ptr<INotificationApi> NotificationPackage::NotificationApi() { return NorvaneServiceFactory::GetServiceIfExists<INotificationApi>(); }
void NotificationPackage::ClearLocalNotifications()
{
    if (const Ptr<INotificationApi> api = NotificationApi()) api->ClearLocalNotifications();
}

INotificationApi::INotificationApi() : m_pushToken(Preferences::GetText(kPushToken)) {}

// ---- What the game asks

void INotificationApi::ScheduleLocalNotification(
    const std::string& text, int64_t seconds, const Map<std::string, std::string>& extras, const std::string& title)
{
    if (extras.empty() && title.empty()) {
        NativeLayer::Call(kProxy, "scheduleLocalNotification", {title, text, seconds});
        return;
    }
    ValueList keys, values;
    for (const auto& [key, value] : extras) {
        keys.push_back(key);
        values.push_back(value);
    }
    NativeLayer::Call(
        kProxy, "scheduleLocalNotificationWithExtras", {title, text, seconds, Value(std::move(keys)), Value(std::move(values))});
}
void INotificationApi::ClearLocalNotifications() { NativeLayer::Call(kProxy, "clearLocalNotifications"); }

void INotificationApi::SetOnNotificationReceived(Heard heard) { m_received.Add(std::move(heard)); }
void INotificationApi::SetOnNotificationOpen(Heard heard) { m_opened.Add(std::move(heard)); }

void INotificationApi::Listeners::Add(Heard listener)
{
    heard += std::move(listener);
    for (const Arrival& arrival : std::exchange(waiting, {})) heard(arrival.isRemote, arrival.fields);
}
void INotificationApi::Listeners::Tell(Arrival arrival)
{
    if (heard.HasListeners()) heard(arrival.isRemote, arrival.fields);
    else waiting.Add(std::move(arrival));
}

// ---- What the phone tells

void INotificationApi::PushTokenChanged(const std::string& token)
{
    if (token.empty()) return;
    m_pushToken = token;
    Preferences::SetText(kPushToken, token);
    Preferences::Save();
    AnalyticsPackage::TrackCustomEvent("sys.push_token_received", ValueMap{{"push_token", token}});
    OnPushTokenReceived(token);
}

void INotificationApi::StatusChanged(bool isEnabled)
{
    AnalyticsPackage::TrackDeviceProperty("sys.push_enabled", isEnabled);
    OnPushNotificationStatusChanged(isEnabled);
}

static void TrackMessage(const char* event, const Value& fields)
{
    const auto text = [](const Value& value) { return value.IsText() ? value.Text() : Json::Write(value); };
    const Value *type = fields.Find("notification_type"), *id = fields.Find("message_id");
    if (!type || !id || *type != Value("remote")) return;
    ValueMap more{{"message_id", text(*id)}};
    for (const char* key : {"campaign_id", "subcampaign_id"})
        if (const Value* value = fields.Find(key)) more.Set(key, text(*value));
    if (const Value* metadata = fields.Find("metadata")) more.Set("metadata", Json::Write(*metadata));
    AnalyticsPackage::TrackCustomEvent(event, more);
}

static Value ReadFields(const std::string& json)
{
    Value fields;
    if (!Json::TryParse(json, fields))
        QVLogger::LogWarning("Ignoring notification payload because it can't be parsed as a dictionary from json. This isn't necessarily a "
                             "problem. Data received was: [" +
                             json + "].");
    return fields.IsMap() ? fields : Value();
}

void INotificationApi::Received(bool isRemote, const std::string& json)
{
    const Value fields = ReadFields(json);
    if (!fields) return;
    m_received.Tell({isRemote, fields});
    TrackMessage("sys.push_message_received", fields);
}
void INotificationApi::Opened(bool isRemote, const std::string& json)
{
    const Value fields = ReadFields(json);
    if (!fields) return;
    m_opened.waiting.clear(); // only one was tapped last
    m_opened.Tell({isRemote, fields});
    if (!isRemote) return;
    OnRemoteOpened(fields);
    TrackMessage("sys.push_message_clicked", fields);
}

void NotificationNativeBridge::OnCreated() { SceneManager::KeepThroughLoads(GetObject()); }
static Ptr<INotificationApi> Api() { return NorvaneServiceFactory::GetService<INotificationApi>(); }
void NotificationNativeBridge::HandleNativePushToken(std::string token) { Api()->PushTokenChanged(token); }
void NotificationNativeBridge::HandleNativePushTokenError(std::string error)
{
    AnalyticsPackage::TrackCustomEvent("sys.push_token_error", ValueMap{{"push_token_error", error}});
    Api()->OnPushTokenRetrieveError(error);
}
void NotificationNativeBridge::HandleNativeNotificationStatus(std::string status) { Api()->StatusChanged(status == "1"); }
void NotificationNativeBridge::HandleNativeLocalNotificationReceived(std::string json) { Api()->Received(false, json); }
void NotificationNativeBridge::HandleNativeRemoteNotificationReceived(std::string json) { Api()->Received(true, json); }
void NotificationNativeBridge::HandleNativeLocalNotificationOpen(std::string json) { Api()->Opened(false, json); }
void NotificationNativeBridge::HandleNativeRemoteNotificationOpen(std::string json) { Api()->Opened(true, json); }

// ---- The package

namespace {
class NotificationSetup : public GenericSdkPackageSetup {
public:
    NotificationSetup() : GenericSdkPackageSetup({70, "com.norvane.sdk.notification", "notification", "1.0.13"}) {}
    void Init() override
    {
        NorvaneServiceFactory::Register(New<INotificationApi>());
        SceneObject::Make("NotificationNativeBridge").AddComponent<NotificationNativeBridge>();
        NorvanePlatform::Instance()->OnDeepLinkRequested += [](Uri link) {
            if (link.text == "norvanesdk://tryNotificationsApproval") Api()->TryToApproveNotifications(false);
        };
        NativeLayer::Call("com.norvane.notification.NotificationFragment", "start");
    }
};
}

static const bool s_registered = App::onRegister.Add([] { NorvaneSdkPackageSetupRepository::RegisterPackage(New<NotificationSetup>()); });
