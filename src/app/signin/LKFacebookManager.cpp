#include "app/signin/LKFacebookManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/signin/AppleSignInManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "core/TFUtils.h"
#include "core/ZQXCSUtils.h"
#include "engine/system/Preferences.h"
#include "engine/system/Services.h"
#include "ui/popups/ReadingPause.h"

DESCRIBE(LKFacebookManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

static const List<std::string> PERMISSIONS = {"email", "public_profile"};
static constexpr const char* kAuthMethod = "fb"; // how the server calls a login by this account
static constexpr const char* kRewardFlag = "is_just_fbconnect_rewarded";

LKFacebookManager::LKFacebookManager()
    : LinkedAccount({LoginType::FACEBOOK, "!!START_FACEBOOK", StartUpKeys::kFacebookId, kRewardFlag, &LKPlayerData::UsingFacebook})
{
}

Ref<LKFacebookManager> LKFacebookManager::Instance() { return As<LKFacebookManager>(GetInstance(true, &ClassOf<LKFacebookManager>())); }

std::string LKFacebookManager::GetURLSchemeSuffix() const { return GetURLSchemeSuffixOf(ZQXCSUtils::GetBundleID()); }

std::string LKFacebookManager::GetURLSchemeSuffixOf(std::string_view bundleId)
{
    static constexpr std::pair<std::string_view, const char*> kBuilds[] = {
        {"com.larkspur.game", "live"}, {"com.larkspur.game.iap", "iap"}, {"com.larkspur.game.enterprise", "enterprise"}};
    for (const auto& [id, suffix] : kBuilds)
        if (id == bundleId) return suffix;
    return {};
}

// ---- With Facebook

void LKFacebookManager::Init()
{
    ZQXFacebookManager::Init(Bind(this, [](LKFacebookManager& self) { self.StartRoutine(self.AfterInit()); }));
}

Routine LKFacebookManager::AfterInit()
{
    // Old versions of the game named the device after the account.
    if (PlayerInfoScript::Player().PlayerName.starts_with("fb_")) PlayerInfoScript::GenerateNewPlayerName();
    if (SpindleStartUpScene::Instance()->InitializedAppleLogin)
        while (!AppleSignInManager::Instance()->IsInitialized()) co_await NextFrame();
    PlayerInfoScript::Instance()->DoLogin();
    if (!IsLoggedIn()) co_return;

    while (!Session().IsLoggedin()) co_await NextFrame();
    if (Session().authMethod != kAuthMethod && Session().authMethod != AppleSignInManager::AUTH_METHOD) Logout();
}

void LKFacebookManager::Link()
{
    ReadingPause::Begin(); // a double tap would ask twice
    Login(PERMISSIONS, Bind(this, &LKFacebookManager::LoginCallback));
}

void LKFacebookManager::LoginCallback(bool success, const std::string& error)
{
    if (success) AskServer();
    else ExplainFailure(error);
}

// ---- With the game server

void LKFacebookManager::AuthFacebook()
{
    Session().AuthFacebook(FbUserId(), GetAccessToken(), WithDataOrNone(Bind(this, &LKFacebookManager::AuthFacebookCallback)));
}

void LKFacebookManager::AuthFacebookCallback(const Value& data)
{
    if (!data) return ShowSignInFailure(Bind(this, &LKFacebookManager::AuthFacebook), Bind(this, &LKFacebookManager::Logout));
    if (!data.Contains(kRewardFlag)) return;
    if (TFUtils::LoadBool(data, kRewardFlag, false)) ShowReward(data);
    else RefreshHome();
}

void LKFacebookManager::OnConfirmRemapOrRestoreUserData(bool isRemap)
{
    // A pause while the player was choosing has emptied it, or a refusal.
    const AccountAnswer* login = Services::Get().facebook.Current();
    if (login && Preferences::GetText(StartUpKeys::kFacebookId).empty()) Preferences::SetText(StartUpKeys::kFacebookId, login->userId);
    LinkedAccount::OnConfirmRemapOrRestoreUserData(isRemap);
}

void LKFacebookManager::OnConfirmOverrideLinkedAccount()
{
    Session().RemapAuthFacebook(FbUserId(), GetAccessToken(), WithDataOrNone(Bind(this, &LKFacebookManager::RemapAuthFacebookCallback)));
}

void LKFacebookManager::RemapAuthFacebookCallback(const Value& data)
{
    if (data) return ShowReward(data);
    ForgetIdentity();
    ShowSignInFailure(Bind(this, [](LKFacebookManager& self) { self.OnConfirmRemapOrRestoreUserData(/*isRemap=*/true); }));
}

void LKFacebookManager::OnRestoreAnswered(bool isRestored)
{
    if (!isRestored) ForgetIdentity();
}

void LKFacebookManager::Unlink(Callback<> done)
{
    const std::string identity = GetLinkID().empty() ? FbUserId() : GetLinkID();
    Logout();
    Disconnect(identity, std::move(done));
}

void LKFacebookManager::Disconnect(const std::string& identity, Callback<> done)
{
    if (!Session().IsLoggedin()) return done();
    const auto tryAgain = [identity, done](LKFacebookManager& self) { self.Disconnect(identity, done); };
    Session().DisconnectAuthFacebook(identity, IfUnlinked(done, Bind(this, tryAgain)));
}
