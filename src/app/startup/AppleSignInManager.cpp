#include "app/startup/AppleSignInManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "core/TFUtils.h"
#include "engine/system/Preferences.h"

DESCRIBE(AppleSignInManager) {}

AppleSignInManager::AppleSignInManager()
    : LinkedAccountOf({LoginType::APPLE, StartUpKeys::kAppleId, "is_just_third_party_connect_rewarded", &LKPlayerData::UsingAppleSignIn})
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

void AppleSignInManager::Link() { Login(Bind(this, &AppleSignInManager::LoginCallback)); }

void AppleSignInManager::Login(Callback<bool, const std::string&> done)
{
    if (!m_isInitialized) Init();
    m_loginCallback = std::move(done);
    const auto onAnswer = [](AppleSignInManager& self, const AccountLogin::Answer& answer) {
        if (answer.success) self.OnLoginCompleted(answer);
        else self.OnGetError(answer.error);
    };
    Services::Get().apple.LogIn({}, Bind(this, onAnswer));
}

void AppleSignInManager::OnLoginCompleted(const AccountLogin::Answer& result)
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

void AppleSignInManager::Logout()
{
    ForgetIdentity();
    m_credentialState = UserCredentialState::NotFound;
    m_isLoggedInSDK = false;
}

// ---- With the game server

void AppleSignInManager::CheckLinkedAccount()
{
    if (!m_hasCheckedLink) CheckAuthenticationService(false);
}

void AppleSignInManager::CheckAuthenticationService(bool checkForLogin)
{
    if (checkForLogin) AskServer();
    else SpindleSessionManager::Instance()->CheckAuth(AppleUserId(), LoginType::APPLE, Bind(this, &AppleSignInManager::OnLinkChecked));
}

void AppleSignInManager::OnLinkChecked(const Value& reply, int status)
{
    m_hasCheckedLink = status != 0;
    const Value record = SpindleLoadingUtils::DataOf(reply);
    if (record && TFUtils::LoadBool(record, "is_new", false) && m_isLoggedInSDK) Logout();
}

bool AppleSignInManager::ReadCheck(const Value& record)
{
    if (LinkedAccount::ReadCheck(record)) return true;
    ShowSignInFailure(Bind(this, &AppleSignInManager::Logout));
    return false;
}

void AppleSignInManager::OnConnectAnswered(bool isLinked)
{
    if (!isLinked) return ShowSignInFailure(Bind(this, &AppleSignInManager::Logout));
    PlayerInfoScript::Player().UsingAppleSignIn = true;
    PlayerInfoScript::Instance()->SaveLK();
    m_isLoggedInSDK = true;
}

void AppleSignInManager::Unlink(Callback<> done)
{
    const std::string identity = AppleUserId().empty() ? GetLinkID() : AppleUserId();
    if (identity.empty()) return;
    Logout();
    Disconnect(identity, LoginType::APPLE, std::move(done));
}
