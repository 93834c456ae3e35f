#include "app/signin/AppleSignInManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/signin/BindToMainThread.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "core/TFUtils.h"
#include "engine/system/Preferences.h"
#include "engine/system/Services.h"
#include "ui/popups/ReadingPause.h"

DESCRIBE(AppleSignInManager) {}

AppleSignInManager::AppleSignInManager()
    : LinkedAccount({LoginType::APPLE, "!!START_APPLE", StartUpKeys::kAppleId, "is_just_third_party_connect_rewarded",
          &LKPlayerData::UsingAppleSignIn})
{
}

void AppleSignInManager::Init()
{
    m_isInitialized = true;
    SpindleStartUpScene::Instance()->OnAppleSignInInited();
}

bool AppleSignInManager::IsLoggedIn() const
{
    return m_isLoggedInSDK || m_credentialState == UserCredentialState::Authorized || !GetLinkID().empty();
}

// ---- With Apple

void AppleSignInManager::Link()
{
    ReadingPause::Begin(); // a double tap would ask twice
    Login(Bind(this, &AppleSignInManager::OnLoginCallback));
}

void AppleSignInManager::Login(LoginCallback done)
{
    if (!m_isInitialized) Init();
    m_loginCallback = std::move(done);
    Services::Get().apple.LogIn({}, BindToMainThread(this, &AppleSignInManager::OnPluginAnswer));
}

void AppleSignInManager::OnPluginAnswer(const AccountAnswer& answer)
{
    if (answer.success) OnLoginCompleted(answer);
    else OnGetError(answer.error);
}

void AppleSignInManager::OnLoginCompleted(const AccountAnswer& result)
{
    m_userId = result.userId;
    m_token = result.identityToken;
    m_isLoggedInSDK = result.error.empty() && !m_userId.empty();
    if (m_isLoggedInSDK) {
        Preferences::SetText(StartUpKeys::kAppleId, m_userId);
        TFUtils::SavePlayerPrefs();
    }
    std::exchange(m_loginCallback, nullptr)(m_isLoggedInSDK, result.error);
}

void AppleSignInManager::OnGetError(const std::string& error)
{
    m_credentialState = UserCredentialState::NotFound;
    m_isLoggedInSDK = false;
    std::exchange(m_loginCallback, nullptr)(false, error);
}

void AppleSignInManager::Logout() { BindToMainThread(this, &AppleSignInManager::DoLogout)(); }

void AppleSignInManager::DoLogout()
{
    ForgetIdentity();
    m_credentialState = UserCredentialState::NotFound;
    m_isLoggedInSDK = false;
}

// ---- With the game server

void AppleSignInManager::OnLoginCallback(bool success, const std::string& error)
{
    if (success) CheckAuthenticationService(true);
    else ExplainFailure(error);
}

void AppleSignInManager::CheckLinkedAccount()
{
    if (!m_hasCheckedLink) CheckAuthenticationService(false);
}

void AppleSignInManager::CheckAuthenticationService(bool checkForLogin)
{
    if (checkForLogin) Session().CheckAuth(AppleUserId(), LoginType::APPLE, Bind(this, &AppleSignInManager::CheckAuthCallback));
    else Session().CheckAuth(AppleUserId(), LoginType::APPLE, WithData(Bind(this, &AppleSignInManager::OnLinkChecked)));
}

void AppleSignInManager::OnLinkChecked(const Value& record)
{
    m_hasCheckedLink = true;
    if (record && TFUtils::LoadBool(record, "is_new", false) && m_isLoggedInSDK) Logout();
}

void AppleSignInManager::CheckAuthCallback(const Value& reply, int status)
{
    const Value record = SpindleLoadingUtils::DataOf(reply);
    if (record && !record.Contains("is_new"))
        ShowSignInFailure(Bind(this, &AppleSignInManager::Link), Bind(this, &AppleSignInManager::Logout));
    else LoginCheckAuthCallback(reply, status);
}

void AppleSignInManager::AuthApple()
{
    Session().ConnectAuth(AppleUserId(), m_token, LoginType::APPLE, WithDataOrNone(Bind(this, &AppleSignInManager::AuthAppleCallback)));
}

void AppleSignInManager::AuthAppleCallback(const Value& data)
{
    if (!data) return ShowSignInFailure(Bind(this, &AppleSignInManager::AuthApple), Bind(this, &AppleSignInManager::Logout));
    PlayerInfoScript::Player().UsingAppleSignIn = true;
    PlayerInfoScript::Instance()->SaveLK();
    m_isLoggedInSDK = true;
    ShowReward(data);
}

void AppleSignInManager::OnConfirmRemapAccount()
{
    Session().RemapAuth(AppleUserId(), m_token, LoginType::APPLE, WithDataOrNone(Bind(this, &AppleSignInManager::RemapAuthAppleCallback)));
}

void AppleSignInManager::RemapAuthAppleCallback(const Value& data)
{
    if (data) ShowReward(data);
    else ShowSignInFailure(Bind(this, &AppleSignInManager::OnConfirmRemapAccount));
}

void AppleSignInManager::Unlink(Callback<> done)
{
    const std::string identity = AppleUserId().empty() ? GetLinkID() : AppleUserId();
    if (identity.empty()) return;
    Logout();
    Disconnect(identity, std::move(done));
}

void AppleSignInManager::Disconnect(const std::string& identity, Callback<> done)
{
    if (!Session().IsLoggedin()) return done();
    const auto tryAgain = [identity, done](AppleSignInManager& self) { self.Disconnect(identity, done); };
    Session().DisconnectAuth(identity, LoginType::APPLE, IfUnlinked(done, Bind(this, tryAgain)));
}
