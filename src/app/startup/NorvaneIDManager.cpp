#include "app/startup/NorvaneIDManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/system/Preferences.h"
#include "sdk/AnalyticsPackage.h"

DESCRIBE(NorvaneIDManager) {}

static constexpr const char* kConnectId = "norvane_sign_in_key";
static constexpr const char* kAccessToken = "norvane_sign_in_user_id"; // both are kept with the credentials
static constexpr const char* kIdentityToken = "norvane_sign_out_user_id";

NorvaneIDManager::NorvaneIDManager() : LinkedAccountOf({LoginType::NORVANEID, kConnectId, "is_just_nvconnect_rewarded", &LKPlayerData::UsingNorvaneSignIn}) {}

bool NorvaneIDManager::IsEnable() { return MiscParams::Instance().ActiveNorvaneID; }

void NorvaneIDManager::Link()
{
    LogInWith(Services::Get().norvane, {}, [](const AccountLogin::Answer& answer) {
        Credentials::Set(kAccessToken, answer.token);
        Credentials::Set(kIdentityToken, answer.userId);
    });
}

std::string NorvaneIDManager::GetToken() const { return Credentials::Get(kAccessToken).value_or(""); }

void NorvaneIDManager::AskServer()
{
    if (std::exchange(userId, "").empty()) return CheckIdentity("", GetToken());
    SpindleSessionManager::Instance()->AddTrustedDeviceId(LoginType::NORVANEID, GetToken(), Credentials::Get(kIdentityToken).value_or(""), AnalyticsPackage::GetDeviceToken());
}

void NorvaneIDManager::OnChecked(const Value& record) { m_connectId = TFUtils::LoadString(record, "connect_id", ""); }
void NorvaneIDManager::OnLinked() { Preferences::SetText(kConnectId, m_connectId); }

void NorvaneIDManager::Logout()
{
    Services::Get().norvane.LogOut();
    Credentials::Delete(kAccessToken);
    Credentials::Delete(kIdentityToken);
    ForgetIdentity();
}

void NorvaneIDManager::Unlink(Callback<> done)
{
    if (m_connectId.empty()) m_connectId = Preferences::GetText(kConnectId);
    if (m_connectId.empty() && !IsLoggedIn()) return;
    LinkedAccount::Unlink([done] {
        SpindleSessionManager::Instance()->RemoveLink(LoginType::NORVANEID);
        if (done) done();
        SpindleStartUpScene::Instance()->ReloadGame();
    });
}
