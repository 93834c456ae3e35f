#include "app/startup/LKFacebookManager.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/startup/SpindleSessionManager.h"
#include "engine/system/Preferences.h"

DESCRIBE(LKFacebookManager) {}

static constexpr const char* kUserId = "FB_USER_ID_KEY";
static constexpr const char* kEmail = "FB_USER_EMAIL_KEY";

LKFacebookManager::LKFacebookManager() : LinkedAccountOf({LoginType::FACEBOOK, kUserId, "is_just_fbconnect_rewarded", &LKPlayerData::UsingFacebook}) {}

void LKFacebookManager::Link()
{
    LogInWith(Services::Get().facebook, {"email", "public_profile"}, [](const AccountLogin::Answer& answer) {
        Preferences::SetText(kUserId, answer.userId);
        if (!answer.email.empty()) Preferences::SetText(kEmail, answer.email);
        if (LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->TrackFacebookConnect("fb_" + answer.userId, answer.email);
    });
}

void LKFacebookManager::Logout()
{
    Services::Get().facebook.LogOut();
    Preferences::SetText(kUserId, "");
}

std::string LKFacebookManager::FbEmail() { return Preferences::GetText(kEmail); }

std::string LKFacebookManager::GetIdentity() const
{
    const std::string id = Preferences::GetText(kUserId);
    return id.empty() ? SpindleSessionManager::Instance()->GetLinkID(LoginType::FACEBOOK) : "fb_" + id;
}
std::string LKFacebookManager::GetToken() const
{
    const AccountLogin::Answer* login = Services::Get().facebook.Current();
    return login ? login->token : "";
}

void LKFacebookManager::OnConfirmRemapOrRestoreUserData(bool keepsDevice)
{
    const AccountLogin::Answer* login = Services::Get().facebook.Current();
    if (!Preferences::Has(kUserId) && login) Preferences::SetText(kUserId, login->userId);
    LinkedAccount::OnConfirmRemapOrRestoreUserData(keepsDevice);
}
