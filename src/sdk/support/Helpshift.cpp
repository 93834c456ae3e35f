#include "sdk/support/Helpshift.h"

#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/App.h"
#include "engine/system/NativeLayer.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NorvaneSdkPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/QVLogger.h"

static constexpr char kHelpshift[] = "Helpshift";

DESCRIBE(HelpshiftEventService) { OPERATIONS(HandleHelpshiftEvent, AuthenticationFailedForUser) }

template <class T>
static Value AllOf(const Map<std::string, T>& fields)
{
    ValueMap all;
    for (const auto& [key, value] : fields) all.Set(key, value);
    return all;
}

HelpshiftService::HelpshiftService() : m_config(SdkFiles::ReadShipped("Norvane/HelpshiftConfig"))
{
    if (!m_config.IsMap()) m_config = ValueMap();
}

void HelpshiftService::Init()
{
    const auto setting = [&](std::string_view key, const Value& otherwise) {
        const Value* value = m_config.Find(key);
        return value && *value != Value("") ? *value : otherwise;
    };
    constexpr int kAnyOrientation = -1;
    NativeLayer::Call(kHelpshift, "install",
        {setting("HelpshiftAndroidAppId", setting("HelpshiftAppId", "")), setting("HelpshiftDomain", ""),
            ValueMap{{"enableInAppNotification", setting("EnableInAppNotification", true)},
                {"enableLogging", setting("EnableLogging", false)},
                {"screenOrientation", setting("AndroidScreenOrientation", kAnyOrientation)}}});
}

void HelpshiftService::Login(const std::string& userId)
{
    if (m_isLoggedIn) LogOut();
    m_userDetails.Set("userId", userId);
    NativeLayer::Call(kHelpshift, "login", {AllOf(m_userDetails)});
    m_isLoggedIn = true;
}
void HelpshiftService::LogOut()
{
    if (std::exchange(m_isLoggedIn, false)) NativeLayer::Call(kHelpshift, "logout");
}
void HelpshiftService::RegisterPushToken(const std::string& token) { NativeLayer::Call(kHelpshift, "registerPushToken", {token}); }
void HelpshiftService::SetLanguage(const std::string& languageCode) { NativeLayer::Call(kHelpshift, "setSDKLanguage", {languageCode}); }

void HelpshiftService::AddUserInfo(const std::string& userName, const std::string& userEmail)
{
    for (const auto& [key, value] : {std::pair("userName", userName), std::pair("userEmail", userEmail)}) {
        m_userDetails.Remove(key);
        if (!value.empty()) m_userDetails.Set(key, value);
    }
}
void HelpshiftService::AddCustomField(const std::string& fieldName, const std::string& fieldType, const std::string& fieldValue)
{
    m_cifs.Set(fieldName, ValueMap{{"fieldType", fieldType}, {"fieldValue", fieldValue}});
}

void HelpshiftService::Show(const char* screen, const std::string& id) const
{
    ValueMap config;
    if (!m_customMetadata.empty()) config.Set("customMetadata", AllOf(m_customMetadata));
    if (!m_cifs.empty()) config.Set("customIssueFields", AllOf(m_cifs));
    if (!m_tags.empty()) config.Set("tags", ValueList(m_tags.begin(), m_tags.end()));
    if (const Value* isPrivate = m_config.Find("EnableFullPrivacy"); isPrivate && isPrivate->To<bool>()) config.Set("fullPrivacy", "true");
    ValueList arguments{Value(std::move(config))};
    if (!id.empty()) arguments.insert(arguments.begin(), id);
    NativeLayer::Call(kHelpshift, screen, arguments);
}

void HelpshiftService::GetPendingNotificationsCountAsync(Callback<int> refreshed)
{
    m_onMessageCountChange = std::move(refreshed);
    NativeLayer::Call(kHelpshift, "requestUnreadMessageCount", {true});
}

// ---- News of the library

static std::optional<int> Number(const Value& data, std::string_view key)
{
    const Value* value = data.Find(key);
    if (!value || value->IsNull()) return {};
    try {
        return value->To<int>();
    } catch (const std::exception&) {
        return {};
    }
}

void HelpshiftService::HandleHelpshiftEvent(const std::string& eventName, const Value& eventData)
{
    const Ptr<ICustomerSupportAnalytics> reports = CustomerSupportPackage::CustomerSupportAnalytics();
    if (eventName == "receivedUnreadMessageCount") {
        if (const std::optional<int> count = Number(eventData, "count")) m_onMessageCountChange(m_unreadMessageCount = *count);
    } else if (eventName == "helpshiftSessionStarted") reports->TrackSessionBegin();
    else if (eventName == "helpshiftSessionEnded") reports->TrackSessionEnd();
    else if (eventName == "conversationStart") reports->TrackNewConversation();
    else if (eventName == "messageAdd") reports->TrackUserReplyToConversation();
    else if (eventName == "csatSubmit") {
        reports->TrackUserAcceptedResolution();
        if (const std::optional<int> rating = Number(eventData, "rating"))
            reports->TrackUserCompletedSatisfactionSurvey(std::to_string(*rating));
    }
}
void HelpshiftService::AuthenticationFailedForUser(const std::string& reason)
{
    QVLogger::LogWarning("[Helpshift X] Error authenticating user: " + reason);
}

void HelpshiftEventService::OnCreated() { SceneManager::KeepThroughLoads(GetObject()); }
void HelpshiftEventService::HandleHelpshiftEvent(std::string json)
{
    const Value event = Json::Parse(json);
    NorvaneServiceFactory::GetService<HelpshiftService>()->HandleHelpshiftEvent(event["event"].To<std::string>(), event["data"]);
}
void HelpshiftEventService::AuthenticationFailedForUser(std::string reason)
{
    NorvaneServiceFactory::GetService<HelpshiftService>()->AuthenticationFailedForUser(reason);
}

namespace {

class HelpshiftAnalytics : public ICustomerSupportAnalytics {
public:
    void TrackSessionBegin() override { Track("faq_opened", true); }
    void TrackSessionEnd() override { Track("faq_closed", true); }
    void TrackNewConversation() override { Track("unique_conversation_started", true); }
    void TrackUserReplyToConversation() override { Track("user_responded", true); }
    void TrackUserAcceptedResolution() override { Track("accepted_resolution", true); }
    void TrackUserCompletedSatisfactionSurvey(const std::string& score) override { Track("survey_score", Value(score).To<int>()); }

private:
    static void Track(const char* what, const Value& value)
    {
        AnalyticsPackage::Events().TrackCustomEvent(EventType::Custom, "helpshift", ValueMap{{what, value}}, EventPriority::High);
    }
};

class HelpshiftXPackage : public GenericSdkPackageSetup {
public:
    HelpshiftXPackage() : GenericSdkPackageSetup({140, "com.tessaro.sdk.helpshiftx", "helpshiftx", "10.1.1-1.0.3"}) {}
    void Init() override
    {
        NorvaneServiceFactory::Register<ICustomerSupportAnalytics>(New<HelpshiftAnalytics>());
        NorvaneServiceFactory::Register<ICustomerSupportService>(NorvaneServiceFactory::GetService<HelpshiftService>());
        SceneObject::Make(kHelpshift).AddComponent<HelpshiftEventService>();
    }
};

} // namespace

static const bool s_registered = App::onRegister.Add([] { NorvaneSdkPackageSetupRepository::RegisterPackage(New<HelpshiftXPackage>()); });
