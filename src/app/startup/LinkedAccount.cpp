#include "app/startup/LinkedAccount.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/AppleSignInManager.h"
#include "app/startup/LKFacebookManager.h"
#include "app/startup/LKGameCenterManager.h"
#include "app/startup/LoginAccountNotFound_R49.h"
#include "app/startup/NorvaneIDManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "app/startup/StartUpPopups.h"
#include "app/startup/UIChooseUserDataPopup.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Preferences.h"
#include "items/BeltRuneManager_R39.h"
#include "net/Player.h"
#include "net/SpindleNetworkManager.h"
#include "sdk/AnalyticsPackage.h"
#include "ui/SimplePopupController.h"
#include "ui/UIManager.h"

DESCRIBE(LinkedAccount) {}

static constexpr int kNoReply = 0; // as a status

static SpindleSessionManager& Session() { return *SpindleSessionManager::Instance(); }
static SpindleStartUpScene& StartUp() { return *SpindleStartUpScene::Instance(); }

Ref<LinkedAccount> LinkedAccount::Find(LoginType type)
{
    switch (type) {
    case LoginType::FACEBOOK: return LKFacebookManager::Instance();
    case LoginType::APPLE: return AppleSignInManager::Instance();
    case LoginType::GC:
    case LoginType::GPGS: return LKGameCenterManager::Instance();
    case LoginType::NORVANEID: return NorvaneIDManager::Instance();
    default: return nullptr;
    }
}

std::string LinkedAccount::GetLinkID() const { return SpindleSessionManager::HasInstance() ? Session().GetLinkID(m_traits.type) : ""; }
bool LinkedAccount::IsLoggedIn() const { return !Preferences::GetText(m_traits.preference).empty() || !GetLinkID().empty(); }

void LinkedAccount::ForgetIdentity()
{
    Preferences::Delete(m_traits.preference);
    TFUtils::SavePlayerPrefs();
}

// ---- Whose identity is it?

void LinkedAccount::LoginCallback(bool success, const std::string& error)
{
    if (success) AskServer();
    else if (error == "net::ERR_INTERNET_DISCONNECTED") StartUpPopups::AskForConnection(Bind(this, &LinkedAccount::Link));
}

void LinkedAccount::AskServer()
{
    const std::string account = std::exchange(userId, "");
    if (account.empty()) Session().CheckAuth(GetIdentity(), m_traits.type, Bind(this, &LinkedAccount::LoginCheckAuthCallback));
    else Session().AddTrustedDeviceId(m_traits.type, account, GetToken(), AnalyticsPackage::GetDeviceToken());
}

void LinkedAccount::LoginCheckAuthCallback(const Value& reply, int)
{
    const Value record = SpindleLoadingUtils::DataOf(reply);
    if (!record || !ReadCheck(record)) return;
    if (TFUtils::LoadBool(record, "is_new", false)) return OnNewIdentity();

    const std::string owner = TFUtils::LoadString(record, "user_id", "");
    if (owner.empty() || !Session().IsLoggedin() || owner == Session().ThePlayer->playerId) return;
    m_linkedUserId = owner;
    m_record = record;
    ShowPromptDialog();
}

void LinkedAccount::OnNewIdentity()
{
    if (!StartUp().IsLoginNewFlow) return Connect();
    // The player wanted to find an account, and there is none.
    ForgetSignIn();
    const Ptr<ScreenInfo> info = New<ScreenInfo>(ScreenInfo{{"isNewPlayer", Session().ThePlayer->isNew}});
    UIManager::Instance()->QueuePush(LoginAccountNotFound_R49::kShortName, info);
}

void LinkedAccount::ShowPromptDialog()
{
    if (StartUp().IsLoginNewFlow) OnConfirmRemapOrRestoreUserData(false); // that is what the player came for
    else UIChooseUserDataPopup::ShowConfirmPopup(m_record, m_traits.type);
}

void LinkedAccount::OnConfirmRemapOrRestoreUserData(bool isRemap)
{
    if (isRemap) OnConfirmOverrideLinkedAccount();
    else OnConfirmLoadLinkedAccount();
}

// ---- This account gets the link

void LinkedAccount::Connect()
{
    const auto onReply = [](LinkedAccount& self, const Value& reply, int status) {
        if (status == kNoReply) return;
        const Value data = SpindleLoadingUtils::DataOf(reply);
        self.OnConnectAnswered(bool(data));
        self.ShowReward(data);
    };
    Session().ConnectAuth(GetIdentity(), GetToken(), m_traits.type, Bind(this, onReply));
}

void LinkedAccount::OnConfirmOverrideLinkedAccount()
{
    const auto onReply = [](LinkedAccount& self, const Value& reply, int status) {
        if (status == kNoReply) return;
        const Value data = SpindleLoadingUtils::DataOf(reply);
        self.OnRemapAnswered(bool(data));
        self.ShowReward(data);
    };
    const std::string adId = m_traits.sendsAdId ? SpindleLoadingUtils::GetAdId().value_or("") : "";
    Session().RemapAuth(GetIdentity(), GetToken(), m_traits.type, Bind(this, onReply), adId);
}

void LinkedAccount::ShowReward(const Value& data)
{
    const bool isRewarded = data && m_traits.reward && TFUtils::LoadBool(data, m_traits.reward, false);
    if (isRewarded && SimplePopupController::HasInstance())
        SimplePopupController::Instance()->ShowConnectReward(nullptr, int(m_traits.type));
}

void LinkedAccount::ShowSignInFailure(Callback<> onClose)
{
    if (!SimplePopupController::HasInstance()) return;
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!R411_SIGN_IN_NOT_SUCCESS_TITLE"),
        ZQXLocalization::Get("!!R411_SIGN_IN_NOT_SUCCESS_BODY"), nullptr, ZQXLocalization::Get("!!PM_SUMMARY_TRY_AGAIN"),
        SimplePopupController::PopupPriority::Normal, /*ignoreBackButton=*/false, /*showClose=*/true, std::move(onClose));
}

// ---- This device gets the other account

void LinkedAccount::OnConfirmLoadLinkedAccount() { StartRoutine(Restore()); }

Routine LinkedAccount::Restore()
{
    // A device that is known to the game services logs in by that identity, so the other account has to learn it.
    const std::string games = Preferences::GetText(StartUpKeys::kGameCenterId);
    const bool clones = !games.empty() && m_traits.type != LoginType::GPGS;
    ValueMap form = clones ? ValueMap{{"origin_connect_id", GetIdentity()}, {"clone_connect_id", games}}
                           : ValueMap{{"login_type", m_traits.type}, {"user_id", m_linkedUserId}, {"provider_token", GetToken()}};
    form.Set("trusted_device_id", AnalyticsPackage::GetDeviceToken());
    if (const auto adId = SpindleLoadingUtils::GetAdId(); adId && m_traits.sendsAdId) form.Set("ads_id", *adId);
    const std::string url = clones ? SpindleLoadingUtils::GetCloneAuthURL() : SpindleLoadingUtils::GetSetTrustDeviceURL();

    int status = kNoReply;
    try {
        status = (co_await SpindleNetworkManager::Instance()->SendRequest(url, SpindleNetworkManager::Method::Post, form))->StatusCode;
    } catch (const NoReply&) { // as good as a refusal
    }
    OnRestoreAnswered(status == 200);
    if (status != 200) co_return;

    LeaveThisAccount();
    if (m_traits.type != LoginType::GPGS) StartUp().IsLoginNewFlow = false;
    StartUp().ReturnedLoginAccount = true;
    StartUp().ReloadGame();
}

// Only when the server has agreed: afterwards this device could not find its own account again.
void LinkedAccount::LeaveThisAccount()
{
    if (LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->ClearDevicePropertiesForUser();
    PlayerInfoScript::SaveAnalyticsRepopulate(true);
    PlayerInfoScript::GenerateNewPlayerName();
    PlayerInfoScript::Resources().GetBeltRuneManager()->ClearAllBeltRuneLocalCache();
    for (LoginType type : {LoginType::APPLE, LoginType::FACEBOOK, LoginType::NORVANEID}) {
        LinkedAccount& other = *Find(type);
        if (&other == this || !other.IsLoggedIn()) continue;
        other.Logout();
        PlayerInfoScript::Player().*other.m_traits.isUsed = false;
    }
    TFUtils::SavePlayerPrefs();
}

// ---- The link goes

void LinkedAccount::Disconnect(const std::string& identity, LoginType type, Callback<> done)
{
    if (!Session().IsLoggedin()) return done();
    Session().DisconnectAuth(identity, type, [done](const Value&, int status) {
        if (status != kNoReply) done();
    });
}
