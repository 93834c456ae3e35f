#include "app/startup/AppleSignInManager.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/TFUtils.h"
#include "engine/system/Preferences.h"

DESCRIBE(AppleSignInManager) {}

static constexpr const char* kUserId = "apple_sign_in_user_id";

AppleSignInManager::AppleSignInManager() : LinkedAccountOf({LoginType::APPLE, kUserId, "is_just_third_party_connect_rewarded", &LKPlayerData::UsingAppleSignIn}) {}

void AppleSignInManager::Link()
{
    LogInWith(Services::Get().apple, {}, Bind(this, [](AppleSignInManager& self, const AccountLogin::Answer& answer) {
        self.m_userId = answer.userId;
        self.m_token = answer.token;
        self.m_isLoggedIn = true;
        Preferences::SetText(kUserId, answer.userId);
        TFUtils::SavePlayerPrefs();
    }));
}

void AppleSignInManager::Logout()
{
    Services::Get().apple.LogOut();
    ForgetIdentity();
    m_isLoggedIn = false;
}

bool AppleSignInManager::IsLoggedIn() const { return m_isLoggedIn || !SpindleSessionManager::Instance()->GetLinkID(LoginType::APPLE).empty(); }

void AppleSignInManager::OnLinked()
{
    m_isLoggedIn = true;
    PlayerInfoScript::Player().UsingAppleSignIn = true;
    PlayerInfoScript::Instance()->SaveLK();
}
