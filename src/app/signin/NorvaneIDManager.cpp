#include "app/signin/NorvaneIDManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/signin/BindToMainThread.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/system/Preferences.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/OidcAuthorizer.h"
#include "ui/popups/ReadingPause.h"

DESCRIBE(NorvaneIDManager) {}

using StartUpKeys::kNorvaneId;

NorvaneIDManager::NorvaneIDManager()
    : LinkedAccount(
          {LoginType::NORVANEID, "!!START_NORVANE_ID", kNorvaneId, "is_just_nvconnect_rewarded", &LKPlayerData::UsingNorvaneSignIn})
{
}

bool NorvaneIDManager::IsEnable() { return MiscParams::Instance().ActiveNorvaneID; }

// ---- Signing in

void NorvaneIDManager::Login()
{
    ReadingPause::Begin(); // a double tap would ask twice
    AuthorizerFactory::Create()->Login(BindToMainThread(this, &NorvaneIDManager::OnLoginResult), /*forceNewSession=*/false);
}

void NorvaneIDManager::OnLoginResult(const AuthResult& result)
{
    if (result.Error == AuthResult::kNoTokens)
        return ShowSignInFailure(Bind(this, &NorvaneIDManager::Login)); // the player has done his part
    if (!result.Success) return ExplainFailure(result.Error);
    m_accessToken = result.AccessToken;
    m_identityToken = result.IdToken;
    Credentials::Set(NORVANE_SIGN_IN_USER_ID, m_accessToken);
    Credentials::Set(NORVANE_SIGN_OUT_USER_ID, m_identityToken);

    // The server finds the account by the tokens alone.
    const bool wasRefused = !std::exchange(userId, "").empty();
    if (wasRefused) Session().AddTrustedDeviceId(LoginType::NORVANEID, m_accessToken, m_identityToken, AnalyticsPackage::GetDeviceToken());
    else Session().CheckAuth("", LoginType::NORVANEID, BehindRing(Bind(this, &NorvaneIDManager::LoginCheckAuthCallback)), m_accessToken);
}

void NorvaneIDManager::CheckAuthenticationService(bool checkForLogin)
{
    SpindleSessionManager::LinkCallback onReply;
    if (checkForLogin) onReply = Bind(this, &NorvaneIDManager::LoginCheckAuthCallback);
    Session().CheckAuth(m_accessToken, LoginType::NORVANEID, onReply);
}

bool NorvaneIDManager::ReadCheck(const Value& record)
{
    m_connectId = TFUtils::LoadString(record, "connect_id", "");
    return !m_connectId.empty();
}

// ---- The link

void NorvaneIDManager::StoreIdentity() { Preferences::SetText(kNorvaneId, m_connectId); }

void NorvaneIDManager::AuthNorvaneID()
{
    Session().ConnectAuth(
        m_connectId, m_accessToken, LoginType::NORVANEID, WithDataOrNone(Bind(this, &NorvaneIDManager::AuthNorvaneIDCallback)));
}

void NorvaneIDManager::AuthNorvaneIDCallback(const Value& data)
{
    // By what is stored the game logs in next time, and shows that it is linked.
    if (!data) return ShowSignInFailure(Bind(this, &NorvaneIDManager::AuthNorvaneID), Bind(this, &NorvaneIDManager::ForgetSignIn));
    StoreIdentity();
    ShowReward(data);
}

void NorvaneIDManager::OnConfirmOverrideLinkedAccount()
{
    Session().RemapAuthNorvaneID(m_connectId, m_accessToken, WithDataOrNone(Bind(this, &NorvaneIDManager::RemapAuthNorvaneIDCallback)));
}

void NorvaneIDManager::RemapAuthNorvaneIDCallback(const Value& data)
{
    if (!data) {
        ForgetIdentity();
        return ShowSignInFailure(Bind(this, &NorvaneIDManager::OnConfirmOverrideLinkedAccount));
    }
    StoreIdentity();
    ShowReward(data);
}

void NorvaneIDManager::OnRestoreAnswered(bool isRestored)
{
    if (isRestored) StoreIdentity();
    else ForgetIdentity();
}

// ---- Signing out

static void SignOutOfService(Callback<> done)
{
    AuthorizerFactory::Create()->Logout(Credentials::Get(NorvaneIDManager::NORVANE_SIGN_OUT_USER_ID).value_or(""), std::move(done));
}

void NorvaneIDManager::ForgetSignIn()
{
    Credentials::Delete(NORVANE_SIGN_IN_USER_ID);
    Credentials::Delete(NORVANE_SIGN_OUT_USER_ID);
    ForgetIdentity();
}

void NorvaneIDManager::Logout() { BindToMainThread(this, &NorvaneIDManager::SignOutLocally)(); }

void NorvaneIDManager::SignOutLocally()
{
    SignOutOfService(nullptr);
    ForgetSignIn(); // without waiting for the service: a reload may follow, whose login would use the keys
}

void NorvaneIDManager::Unlink() { BindToMainThread(this, &NorvaneIDManager::DoLogout)(); }

void NorvaneIDManager::DoLogout()
{
    if (Preferences::Has(kNorvaneId)) SignOutOfService(BindToMainThread(this, &NorvaneIDManager::DisconnectStoredIdentity));
    else if (!GetLinkID().empty()) Disconnect(GetLinkID());
}

void NorvaneIDManager::DisconnectStoredIdentity() { Disconnect(Preferences::GetText(kNorvaneId)); }

void NorvaneIDManager::Disconnect(const std::string& identity)
{
    const auto tryAgain = [identity](NorvaneIDManager& self) { self.Disconnect(identity); };
    Session().DisconnectAuthNorvaneID(
        identity, IfUnlinked(Bind(this, &NorvaneIDManager::DisconnectAuthNorvaneIDCallback), Bind(this, tryAgain)));
}

void NorvaneIDManager::DisconnectAuthNorvaneIDCallback()
{
    Session().RemoveLink(LoginType::NORVANEID);
    ForgetSignIn();
    SpindleStartUpScene::Instance()->ReloadGame();
}
