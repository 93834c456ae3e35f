#include "app/startup/LKFacebookManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/AppleSignInManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "app/startup/ZQXFacebookManager.h"
#include "engine/system/Preferences.h"

DESCRIBE(LKFacebookManager) {}

static constexpr const char* kAuthMethod = "fb"; // how the server calls a login by this account

LKFacebookManager::LKFacebookManager()
    : LinkedAccountOf({LoginType::FACEBOOK, StartUpKeys::kFacebookId, "is_just_fbconnect_rewarded", &LKPlayerData::UsingFacebook})
{
}

std::string LKFacebookManager::GetIdentity() const { return ZQXFacebookManager::FbUserId(); }
std::string LKFacebookManager::GetToken() const { return ZQXFacebookManager::GetAccessToken(); }

std::string LKFacebookManager::GetURLSchemeSuffix(std::string_view bundleId)
{
    static constexpr std::pair<std::string_view, const char*> kBuilds[] = {
        {"com.larkspur.game", "live"}, {"com.larkspur.game.iap", "iap"}, {"com.larkspur.game.enterprise", "enterprise"}};
    for (const auto& [id, suffix] : kBuilds)
        if (id == bundleId) return suffix;
    return {};
}

void LKFacebookManager::Init()
{
    ZQXFacebookManager::Instance()->Init(Bind(this, [](LKFacebookManager& self) { self.StartRoutine(self.AfterInit()); }));
}

Routine LKFacebookManager::AfterInit()
{
    // Old versions of the game named the device after the account.
    if (PlayerInfoScript::Player().PlayerName.starts_with("fb_")) PlayerInfoScript::GenerateNewPlayerName();
    if (SpindleStartUpScene::Instance()->InitializedAppleLogin)
        while (!AppleSignInManager::Instance()->IsInitialized()) co_await NextFrame();
    PlayerInfoScript::Instance()->DoLogin();
    if (!IsLoggedIn()) co_return;

    const Ref<SpindleSessionManager> session = SpindleSessionManager::Instance();
    while (!session->IsLoggedin()) co_await NextFrame();
    if (session->authMethod != kAuthMethod && session->authMethod != AppleSignInManager::AUTH_METHOD) Logout();
}

void LKFacebookManager::Link()
{
    ZQXFacebookManager::Instance()->Login({"email", "public_profile"}, Bind(this, &LKFacebookManager::LoginCallback));
}

void LKFacebookManager::Logout() { ZQXFacebookManager::Instance()->Logout(); }

void LKFacebookManager::Unlink(Callback<> done)
{
    const std::string identity = GetLinkID().empty() ? GetIdentity() : GetLinkID();
    Logout();
    Disconnect(identity, LoginType::FACEBOOK, std::move(done));
}

void LKFacebookManager::OnConfirmRemapOrRestoreUserData(bool isRemap)
{
    // A pause while the player was choosing has emptied it.
    const AccountLogin::Answer* login = Services::Get().facebook.Current();
    if (login && Preferences::GetText(StartUpKeys::kFacebookId).empty()) Preferences::SetText(StartUpKeys::kFacebookId, login->userId);
    LinkedAccount::OnConfirmRemapOrRestoreUserData(isRemap);
}

void LKFacebookManager::OnRemapAnswered(bool isLinked)
{
    if (!isLinked) ForgetIdentity();
}

void LKFacebookManager::OnRestoreAnswered(bool isRestored)
{
    if (!isRestored) ForgetIdentity();
}
