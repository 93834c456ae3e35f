#include "sdk/OidcAuthorizer.h"

#include "engine/core/Hash.h"
#include "engine/core/Random.h"
#include "engine/core/Uri.h"
#include "engine/system/Device.h"
#include "engine/system/NativeLayer.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/QVLogger.h"
#include "sdk/identity/IdentityApi.h"
#include "sdk/NorvanePlatform.h"

namespace {
struct LatestLogin {
    Ptr<OidcAuthorizer> waiting; // for its link
    std::string state;           // what an earlier one still brings is dropped
};
}
static LatestLogin& Latest() { return *NorvaneServiceFactory::GetService<LatestLogin>(); }

void OidcAuthorizer::StopWaiting()
{
    if (const Ptr<OidcAuthorizer> other = std::exchange(Latest(), {}).waiting) Device::onLink -= Bind(other.get(), &OidcAuthorizer::OnLink);
}

// In a tab over the game. Answers what went wrong.
static std::string Present(const std::string& address)
{
    try {
        NativeLayer::Call("androidx.browser.customtabs.CustomTabsIntent", "launchUrl", {address});
        return "";
    } catch (const NativeError& error) {
        LogIdentity(Severity::Warning, std::string("Failed to present browser custom tab to user: ") + error.what());
        return error.what();
    }
}

static std::string LogoutUrl(const std::string& idToken, const std::string& then)
{
    std::string address = NorvaneIdConfig::Get().logoutUrl;
    constexpr std::string_view kPlace = "ID_TOKEN";
    for (size_t place; (place = address.find(kPlace)) != std::string::npos;) address.replace(place, kPlace.size(), EscapeUri(idToken));
    return address + "&post_logout_redirect_uri=" + EscapeUri(then);
}

void OidcAuthorizer::Login(Callback<const AuthResult&> done, bool forceNewSession)
{
    constexpr int kStateBytes = 32;
    NorvaneIdConfig::Analytics()->TrackLoginStart();
    const NorvaneIdConfig& config = NorvaneIdConfig::Get();
    m_done = std::move(done);
    m_state = ToBase64Url(Random::SecureBytes(kStateBytes));
    StopWaiting();
    m_redirectUri = config.mobileAuthUrlScheme.empty() ? ListenHere() : config.mobileAuthUrlScheme + "://loggedin/";
    Latest() = {std::static_pointer_cast<OidcAuthorizer>(shared_from_this()), m_state};
    Device::onLink += Bind(this, &OidcAuthorizer::OnLink);

    const std::optional<std::string> idToken = IdTokenStorage::Get();
    std::string address = config.authorizationEndpoint + "?response_type=code" + (forceNewSession && !idToken ? "&prompt=login" : "") +
                          "&scope=address+openid+email+profile+phone+offline_access&redirect_uri=" + m_redirectUri +
                          "&client_id=" + config.clientId + "&state=" + m_state + "&response_mode=query";
    if (forceNewSession && idToken) address = LogoutUrl(*idToken, address);
    if (const std::string error = Present(address); !error.empty()) {
        StopWaiting();
        FinishLogin({.Error = error});
    }
}

std::string OidcAuthorizer::ListenHere()
{
    m_listener.Start([waiting = std::weak_ptr(shared_from_this())](Map<std::string, std::string> query) {
        if (const auto self = std::static_pointer_cast<OidcAuthorizer>(waiting.lock())) self->OnRedirect(std::move(query));
    });
    return "http://localhost:" + std::to_string(m_listener.Port()) + "/loggedin";
}

void OidcAuthorizer::OnLink(std::string address)
{
    const std::string& scheme = NorvaneIdConfig::Get().mobileAuthUrlScheme;
    if (scheme.empty() || address.find(scheme + "://logged") != 0) return; // of the game's own links
    LogIdentity(Severity::Info, "Servicing deeplink url [" + WithoutQuery(address) + "]");
    if (address.find("loggedout") == std::string::npos) return OnRedirect(ParseQuery(address));
    StopWaiting();
}

void OidcAuthorizer::OnRedirect(Map<std::string, std::string> query)
{
    Device::onLink -= Bind(this, &OidcAuthorizer::OnLink);
    if (Latest().waiting.get() != this) return; // the SDK that this one belonged to has ended
    const Ptr<OidcAuthorizer> self = std::exchange(Latest().waiting, nullptr);
    HandleLoginRequest(self, std::move(query)).OwnedBy(NorvanePlatform::Instance().get());
}

Task<> OidcAuthorizer::HandleLoginRequest(Ptr<OidcAuthorizer> self, Map<std::string, std::string> query)
{
    if (const std::string* error = query.Find("error")) {
        LogIdentity(Severity::Warning, "OAuth authorization error: " + *error);
        co_return self->FinishLogin({.Error = "OAuth authorization error: " + *error});
    }
    const std::string code = query.Get("code");
    const std::string state = self->m_state;
    if (code.empty() || query.Get("state") != state) {
        constexpr char kMalformed[] = "Malformed authorization response: query string was missing code or state";
        LogIdentity(Severity::Warning, kMalformed);
        co_return self->FinishLogin({.Error = kMalformed});
    }
    const Value reply = co_await NorvaneIdApi::ExchangeCodeForJwt(code, self->m_redirectUri, state);
    if (Latest().state != state) co_return;
    const auto token = [&](std::string_view key) {
        const Value* value = reply.IsMap() ? reply.Find(key) : nullptr;
        return value && value->IsText() ? value->Text() : std::string();
    };
    const std::string access = token("access_token");
    if (access.empty()) co_return self->FinishLogin({.Error = AuthResult::kNoTokens});
    self->FinishLogin({.Success = true, .IdToken = token("id_token"), .AccessToken = access});
}

void OidcAuthorizer::FinishLogin(AuthResult result)
{
    IdTokenStorage::Set(result.IdToken);
    NorvaneIdConfig::Analytics()->TrackLoginEnd(result.Success);
    std::exchange(m_done, nullptr)(result);
}

void OidcAuthorizer::Logout(const std::string& idToken, Callback<> done)
{
    NorvaneIdConfig::Analytics()->TrackLogoutStart();
    StopWaiting();
    const std::string token = idToken.empty() ? IdTokenStorage::Get().value_or("") : idToken;
    Present(LogoutUrl(token, NorvaneIdConfig::Get().mobileAuthUrlScheme + "://loggedout/"));
    IdTokenStorage::Set("");
    done();
}
