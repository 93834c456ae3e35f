#include "app/startup/LinkedAccount.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/AppleSignInManager.h"
#include "app/startup/LKFacebookManager.h"
#include "app/startup/LKGameCenterManager.h"
#include "app/startup/NorvaneIDManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/UIChooseUserDataPopup.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Preferences.h"
#include "net/Player.h"
#include "net/SpindleNetworkManager.h"
#include "sdk/AnalyticsPackage.h"
#include "ui/SimplePopupController.h"
#include "ui/UIManager.h"

DESCRIBE(LinkedAccount) {}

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

bool LinkedAccount::IsLoggedIn() const { return !Preferences::GetText(m_traits.preference).empty() || !Session().GetLinkID(m_traits.type).empty(); }

void LinkedAccount::ForgetIdentity()
{
    Preferences::Delete(m_traits.preference);
    TFUtils::SavePlayerPrefs();
}

// ---- Signing in

void LinkedAccount::LogInWith(AccountLogin& service, const List<std::string>& permissions, Callback<const AccountLogin::Answer&> success)
{
    service.LogIn(permissions, Bind(this, [success](LinkedAccount& self, AccountLogin::Answer answer) {
        if (answer.success) {
            success(answer);
            return self.AskServer();
        }
        if (answer.error != "net::ERR_INTERNET_DISCONNECTED" || !SimplePopupController::HasInstance()) return;
        SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"), ZQXLocalization::Get("!!WARNING_CONNECTIONERROR_DESC"),
            Bind(&self, &LinkedAccount::Link), ZQXLocalization::Get("!!BUTTON_RETRY"));
    }));
}

void LinkedAccount::AskServer()
{
    const std::string account = std::exchange(userId, "");
    if (account.empty()) CheckIdentity(GetIdentity());
    else Session().AddTrustedDeviceId(m_traits.type, account, GetToken(), AnalyticsPackage::GetDeviceToken());
}

void LinkedAccount::CheckIdentity(const std::string& identity, const std::string& token)
{
    Session().CheckAuth(identity, m_traits.type, Bind(this, &LinkedAccount::LoginCheckAuthCallback), token);
}

static const Value* DataOf(const Value& reply)
{
    const Value* data = reply.IsMap() ? reply.Find("data") : nullptr;
    return data && data->IsMap() ? data : nullptr;
}

void LinkedAccount::LoginCheckAuthCallback(const Value& reply, int)
{
    const Value* record = DataOf(reply);
    if (!record) return;
    if (!record->Contains("is_new")) return OnConnectRefused();
    OnChecked(*record);
    if (TFUtils::LoadBool(*record, "is_new", false)) return OnNewIdentity();
    m_linkedUserId = TFUtils::LoadString(*record, "user_id");
    if (Session().ThePlayer && m_linkedUserId == Session().ThePlayer->playerId) return;
    m_record = *record;
    ShowPromptDialog();
}

void LinkedAccount::OnNewIdentity()
{
    if (!StartUp().IsLoginNewFlow) return Connect();
    // The player wanted to find an account, and there is none.
    Logout();
    UIManager::Instance()->QueuePush("spindleStartUp_checkAccount_r49", New<ScreenInfo>(ScreenInfo{{"isNewPlayer", Session().ThePlayer->isNew}}));
}

void LinkedAccount::ShowPromptDialog()
{
    if (StartUp().IsLoginNewFlow) OnConfirmRemapOrRestoreUserData(false); // that is what the player came for
    else UIChooseUserDataPopup::ShowConfirmPopup(m_record, m_traits.type);
}

// ---- This account gets the link

void LinkedAccount::ShowReward(const Value& data)
{
    if (m_traits.reward && TFUtils::LoadBool(data, m_traits.reward, false) && SimplePopupController::HasInstance())
        SimplePopupController::Instance()->ShowConnectReward(nullptr, int(m_traits.type));
}

void LinkedAccount::Connect()
{
    Session().ConnectAuth(GetIdentity(), GetToken(), m_traits.type, Bind(this, [](LinkedAccount& self, const Value& reply, int status) {
        if (status == 0) return; // the connection's own popup has told it
        const Value* data = DataOf(reply);
        if (!data) return self.OnConnectRefused();
        self.OnLinked();
        self.ShowReward(*data);
    }));
}

void LinkedAccount::OnConfirmOverrideLinkedAccount()
{
    const std::string adId = m_traits.type == LoginType::GPGS ? SpindleLoadingUtils::GetAdId().value_or("") : "";
    Session().RemapAuth(GetIdentity(), GetToken(), m_traits.type, Bind(this, [](LinkedAccount& self, const Value& reply, int status) {
        if (status == 0) return;
        const Value* data = DataOf(reply);
        if (!data) return self.OnRemapRefused();
        self.OnLinked();
        self.ShowReward(*data);
    }), adId);
}
void LinkedAccount::OnRemapRefused() { ForgetIdentity(); }

void LinkedAccount::ShowSignInFailure()
{
    if (!SimplePopupController::HasInstance()) return;
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!R411_SIGN_IN_NOT_SUCCESS_TITLE"), ZQXLocalization::Get("!!R411_SIGN_IN_NOT_SUCCESS_BODY"), nullptr,
        ZQXLocalization::Get("!!PM_SUMMARY_TRY_AGAIN"), SimplePopupController::PopupPriority::Normal, false, true, Bind(this, [](LinkedAccount& self) {
            if (self.IsLoggedIn()) self.Logout();
        }));
}

// ---- This device gets the other account

void LinkedAccount::OnConfirmLoadLinkedAccount()
{
    const std::string games = Preferences::GetText("GC_USER_ID_KEY"), device = AnalyticsPackage::GetDeviceToken();
    const bool clones = !games.empty() && m_traits.type != LoginType::GPGS;
    ValueMap form = clones ? ValueMap{{"origin_connect_id", GetIdentity()}, {"clone_connect_id", games}, {"trusted_device_id", device}}
                           : ValueMap{{"login_type", int(m_traits.type)}, {"user_id", m_linkedUserId}, {"provider_token", GetToken()}, {"trusted_device_id", device}};
    const std::optional<std::string> adId = SpindleLoadingUtils::GetAdId();
    if (m_traits.type == LoginType::GPGS && adId) form.Set("ads_id", *adId);

    Ref<LinkedAccount> self = this;
    SpindleNetworkManager::Instance()
        ->SendRequest(clones ? SpindleLoadingUtils::GetCloneAuthURL() : SpindleLoadingUtils::GetSetTrustDeviceURL(), SpindleNetworkManager::Method::Post, form)
        .Then([self](const Ptr<SpindleResponseData>& reply) {
            if (self) reply->StatusCode == 200 ? self->OnRestored() : self->OnRestoreFailed();
        })
        .Catch([self](const std::exception&) {
            if (self) self->OnRestoreFailed();
        });
}

// Only now, when the server has agreed, this device forgets who it was: it could not find its own account again.
void LinkedAccount::OnRestored()
{
    if (LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->ClearDevicePropertiesForUser();
    PlayerInfoScript::SaveAnalyticsRepopulate(true);
    PlayerInfoScript::GenerateNewPlayerName();
    for (LoginType type : {LoginType::APPLE, LoginType::FACEBOOK, LoginType::NORVANEID}) {
        const Ref<LinkedAccount> other = Find(type);
        if (type == m_traits.type || !other->IsLoggedIn()) continue;
        other->Logout();
        if (other->m_traits.isUsed) PlayerInfoScript::Player().*other->m_traits.isUsed = false;
    }
    OnLinked();
    if (m_traits.type != LoginType::GPGS) StartUp().IsLoginNewFlow = false;
    StartUp().ReturnedLoginAccount = true;
    StartUp().ReloadGame();
}

// ---- The link goes

void LinkedAccount::Unlink(Callback<> done)
{
    const std::string known = Session().GetLinkID(m_traits.type), identity = known.empty() ? GetIdentity() : known;
    Logout();
    if (identity.empty() || !Session().IsLoggedin()) return done();
    Session().DisconnectAuth(identity, m_traits.type, [done](const Value&, int status) {
        if (status != 0) done();
    });
}
