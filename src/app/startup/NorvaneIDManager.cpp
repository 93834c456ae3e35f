#include "app/startup/NorvaneIDManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/system/Preferences.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/OidcAuthorizer.h"

DESCRIBE(NorvaneIDManager) {}

// Among the credentials: the access token and the identity token.
static constexpr const char* NORVANE_SIGN_IN_USER_ID = "norvane_sign_in_user_id";
static constexpr const char* NORVANE_SIGN_OUT_USER_ID = "norvane_sign_out_user_id";

static SpindleSessionManager& Session() { return *SpindleSessionManager::Instance(); }

static void DeleteKeys()
{
    Credentials::Delete(NORVANE_SIGN_IN_USER_ID);
    Credentials::Delete(NORVANE_SIGN_OUT_USER_ID);
    Preferences::Delete(StartUpKeys::kNorvaneId);
    TFUtils::SavePlayerPrefs();
}

static void SignOut(Callback<> done)
{
    AuthorizerFactory::Create()->Logout(Credentials::Get(NORVANE_SIGN_OUT_USER_ID).value_or(""), std::move(done));
}

NorvaneIDManager::NorvaneIDManager()
    : LinkedAccountOf({LoginType::NORVANEID, StartUpKeys::kNorvaneId, "is_just_nvconnect_rewarded", &LKPlayerData::UsingNorvaneSignIn})
{
}

bool NorvaneIDManager::IsEnable() { return MiscParams::Instance().ActiveNorvaneID; }

// ---- Signing in

void NorvaneIDManager::Login()
{
    AuthorizerFactory::Create()->Login(Bind(this, &NorvaneIDManager::OnLoginResult), /*forceNewSession=*/false);
}

void NorvaneIDManager::OnLoginResult(const AuthResult& result)
{
    if (result.Success) {
        m_accessToken = result.AccessToken;
        m_identityToken = result.IdToken;
        Credentials::Set(NORVANE_SIGN_IN_USER_ID, m_accessToken);
        Credentials::Set(NORVANE_SIGN_OUT_USER_ID, m_identityToken);
    }
    LoginCallback(result.Success, result.Error);
}

void NorvaneIDManager::AskServer()
{
    const bool wasRefused = !std::exchange(userId, "").empty();
    if (wasRefused) Session().AddTrustedDeviceId(LoginType::NORVANEID, m_accessToken, m_identityToken, AnalyticsPackage::GetDeviceToken());
    else Session().CheckAuth("", LoginType::NORVANEID, Bind(this, &LinkedAccount::LoginCheckAuthCallback), m_accessToken);
}

void NorvaneIDManager::CheckAuthenticationService(bool checkForLogin)
{
    SpindleSessionManager::LinkCallback onReply;
    if (checkForLogin) onReply = Bind(this, &LinkedAccount::LoginCheckAuthCallback);
    Session().CheckAuth(m_accessToken, LoginType::NORVANEID, onReply);
}

bool NorvaneIDManager::ReadCheck(const Value& record)
{
    if (!LinkedAccount::ReadCheck(record)) return false;
    m_connectId = TFUtils::LoadString(record, "connect_id", "");
    return !m_connectId.empty();
}

void NorvaneIDManager::OnConnectAnswered(bool isLinked)
{
    KeepIdentity(true); // an unlink needs it, too
    if (!isLinked) ShowSignInFailure(Bind(this, &NorvaneIDManager::Unlink));
}

void NorvaneIDManager::KeepIdentity(bool keeps)
{
    if (keeps) Preferences::SetText(StartUpKeys::kNorvaneId, m_connectId);
    else ForgetIdentity();
}

// ---- Signing out

void NorvaneIDManager::ForgetSignIn() { DeleteKeys(); }

void NorvaneIDManager::Logout()
{
    SignOut(nullptr);
    DeleteKeys(); // at once: a reload may follow, whose login would use them
}

void NorvaneIDManager::Unlink()
{
    if (Preferences::Has(StartUpKeys::kNorvaneId))
        SignOut(Bind(this, [](NorvaneIDManager& self) { self.DisconnectAndReload(Preferences::GetText(StartUpKeys::kNorvaneId)); }));
    else if (!GetLinkID().empty()) DisconnectAndReload(GetLinkID());
}

void NorvaneIDManager::DisconnectAndReload(const std::string& identity)
{
    Disconnect(identity, LoginType::NORVANEID, [] {
        Session().RemoveLink(LoginType::NORVANEID);
        DeleteKeys();
        SpindleStartUpScene::Instance()->ReloadGame();
    });
}
