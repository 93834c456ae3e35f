#include "sdk/identity/IdentityApi.h"

#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/core/Uri.h"
#include "engine/net/WebRequest.h"
#include "engine/system/Preferences.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/NorvanePlatform.h"

namespace {

class StandardAnalytics : public IAnalytics {
public:
    void TrackLoginStart() override { Track("login", "pending"); }
    void TrackLoginEnd(bool success) override { Track("login", success ? "success" : "error"); }
    void TrackLogoutStart() override { Track("logout", "pending"); }
    void TrackLogoutEnd(bool success) override { Track("logout", success ? "success" : "error"); }
    std::string DeviceToken() const override { return AnalyticsPackage::GetDeviceToken(); }
    std::string GameUserId() const override { return NorvanePlatform::UserId(); }

private:
    static void Track(const char* action, const char* status)
    {
        AnalyticsPackage::Events().TrackCustomEvent(EventType::Custom, "sys.norvane_identity",
            ValueMap{{"provider", "OKTA"}, {"action", action}, {"source", "client"}, {"status", status}}, EventPriority::Medium);
    }
};

} // namespace

Ptr<IAnalytics> NorvaneIdConfig::Analytics()
{
    const Ptr<IAnalytics> known = NorvaneServiceFactory::GetServiceIfExists<IAnalytics>();
    return known ? known : NorvaneServiceFactory::Register<IAnalytics>(New<StandardAnalytics>());
}

void LogIdentity(Severity severity, const std::string& message)
{
    if (const auto logger = NorvaneServiceFactory::GetServiceIfExists<INorvaneIdentityLogger>()) logger->Log(severity, message);
    else Log(severity, "NorvaneId: " + message, "");
}

static std::optional<NorvaneIdConfig> s_config;

const NorvaneIdConfig& NorvaneIdConfig::Get()
{
    if (s_config) return *s_config;
    const Value file = SdkFiles::ReadShipped("Norvane/NorvaneIdConfig");
    const auto text = [&](std::string_view key, const std::string& otherwise) {
        const Value* value = file.IsMap() ? file.Find(key) : nullptr;
        return value && value->IsText() ? value->Text() : otherwise;
    };
    const std::string service = SdkFiles::ServicePage("identity");
    s_config.emplace(NorvaneIdConfig{text("clientId", ""), text("authorizationEndpoint", service + "/login"),
        text("logoutUrl", service + "/logout?id_token_hint=ID_TOKEN"), text("apiEndpoint", service), text("mobileAuthUrlScheme", "")});
    if (s_config->apiEndpoint.ends_with('/')) s_config->apiEndpoint.pop_back();
    if (const Value* seconds = file.IsMap() ? file.Find("authBrowserSessionDurationSeconds") : nullptr)
        s_config->sessionSeconds = seconds->To<int>();
    return *s_config;
}
void NorvaneIdConfig::Forget() { s_config.reset(); }

Map<std::string, std::string> ParseQuery(const std::string& text)
{
    const size_t mark = text.find('?');
    std::string query = mark == std::string::npos ? text : text.substr(mark + 1);
    query = query.substr(0, query.find('#'));
    Map<std::string, std::string> fields;
    for (std::string pair : Split(query, '&')) {
        if (pair.empty()) continue;
        std::ranges::replace(pair, '+', ' ');
        const size_t equals = pair.find('=');
        const std::string key = UnescapeUri(pair.substr(0, equals));
        const std::string value = equals == std::string::npos ? "" : UnescapeUri(pair.substr(equals + 1));
        std::string* known = fields.Find(key);
        if (known) *known += "," + value;
        else fields.Set(key, value);
    }
    return fields;
}

// ---- The token of the last login

static constexpr char kToken[] = "NorvaneId.IdToken", kTokenTime[] = "NorvaneId.IdTokenTime";

std::optional<std::string> IdTokenStorage::Get()
{
    DateTime stored;
    const std::optional<std::string> token = Credentials::Get(kToken);
    if (!token || !DateTime::TryParse(Preferences::GetText(kTokenTime), stored)) return {};
    const double age = (DateTime::Now() - stored).TotalSeconds();
    return age > NorvaneIdConfig::Get().sessionSeconds ? std::nullopt : token;
}

void IdTokenStorage::Set(const std::string& token)
{
    if (token.empty()) {
        Credentials::Delete(kToken);
        return Preferences::Delete(kTokenTime);
    }
    Credentials::Set(kToken, token);
    Preferences::SetText(kTokenTime, DateTime::Now().ToText("o"));
    Preferences::Save();
}

// ---- Requests

static Task<Value> Ask(const char* verb, std::string name, std::string route, WebRequest::Fields query, std::string jwt)
{
    constexpr int kTimeout = 30;         // s
    constexpr uint64_t kLimit = 1 << 20; // bytes
    for (const auto& [key, value] : {std::pair<std::string, std::string>{"halcyonDeviceId", NorvaneIdConfig::Analytics()->DeviceToken()},
             {"halcyonUserId", NorvaneIdConfig::Analytics()->GameUserId()}, {"halcyonApiKey", CommonConfig::GetApiKey()}})
        if (!value.empty()) query.emplace_back(key, value);
    const std::string address = NorvaneIdConfig::Get().apiEndpoint + "/" + route;
    const auto request = New<WebRequest>(verb, address + "?" + EncodeForm(query));
    request->SetHeader("Accept", "application/json");
    if (!jwt.empty()) request->SetHeader("Authorization", "Bearer " + jwt);
    request->SetTimeout(kTimeout);
    request->SetLimit(kLimit);
    co_await request->Send();

    if (request->IsHttpError()) {
        LogIdentity(Severity::Warning, name + " to " + address + " failed with HTTP status code " + std::to_string(request->Status()));
        co_return nullptr;
    }
    if (request->IsNetworkError()) {
        LogIdentity(Severity::Warning, name + " failed due to a network problem");
        co_return nullptr;
    }
    if (request->Data().empty()) co_return ValueMap();
    const Value reply = Json::Parse(request->Data());
    if (reply.IsMap()) co_return reply;
    LogIdentity(Severity::Warning, name + " failed because we couldn't deserialize the response");
    co_return nullptr;
}

Task<Value> NorvaneIdApi::ExchangeCodeForJwt(std::string code, std::string redirectUri, std::string verifier)
{
    if (CustomCodeExchanger) co_return CustomCodeExchanger(code, redirectUri, verifier);
    co_return co_await Ask("GET", "Request to get JWT", "identity/v1/auth/OKTA/authorize",
        {{"code", code}, {"redirectUri", redirectUri}, {"state", verifier}}, "");
}

Task<Value> NorvaneIdApi::AskForMfa(Mfa what, std::string jwt)
{
    static constexpr const char *kVerbs[] = {"GET", "PUT", "DELETE"}, *kNames[] = {"get MFA status", "add MFA", "remove MFA"};
    return Ask(kVerbs[int(what)], std::string("Request to ") + kNames[int(what)], "identity/v1/users/OKTA/mfa", {}, std::move(jwt));
}
