#include "app/signin/LinkedAccount.h"

#include "app/home/MainMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "app/profile/PlayerRequests.h"
#include "app/signin/AppleSignInManager.h"
#include "app/signin/LKFacebookManager.h"
#include "app/signin/LKGameCenterManager.h"
#include "app/signin/LoginAccountNotFound_R49.h"
#include "app/signin/NorvaneIDManager.h"
#include "app/signin/PlayGamesIdentity.h"
#include "app/signin/UIChooseUserDataPopup.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "app/startup/StartUpPopups.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/system/Preferences.h"
#include "engine/system/Services.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "net/Player.h"
#include "net/SpindleNetworkManager.h"
#include "sdk/AnalyticsPackage.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"

static SpindleStartUpScene& StartUp() { return *SpindleStartUpScene::Instance(); }
SpindleSessionManager& LinkedAccount::Session() { return *SpindleSessionManager::Instance(); }

LinkedAccount* LinkedAccount::Find(LoginType type)
{
    switch (type) {
    case LoginType::FACEBOOK: return LKFacebookManager::Instance().get();
    case LoginType::APPLE: return AppleSignInManager::Instance().get();
    case LoginType::GC:
    case LoginType::GPGS: return LKGameCenterManager::Instance().get();
    case LoginType::NORVANEID: return NorvaneIDManager::Instance().get();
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

// ---- Callbacks

Component& LinkedAccount::Host() { return dynamic_cast<Component&>(*this); }

// Only components can be bound, so the step is reached by way of the manager.
template <class... A>
Callback<A...> LinkedAccount::BindStep(void (LinkedAccount::*step)(A...))
{
    return Bind(&Host(), [step](Component& host, A... arguments) { (dynamic_cast<LinkedAccount&>(host).*step)(arguments...); });
}

SQServer::JsonResponseHandler LinkedAccount::BehindRing(SQServer::JsonResponseHandler handler)
{
    return [handler = std::move(handler), ring = std::make_shared<std::optional<ICWaitIndicator::Hold>>(std::in_place)](
               const Value& reply, int status) {
        ring->reset(); // what the answer shows may ask for input
        handler(reply, status);
    };
}

SQServer::JsonResponseHandler LinkedAccount::WithData(Callback<const Value&> handler)
{
    return BehindRing([handler](const Value& reply, int status) {
        if (status != kNoReply) handler(SpindleLoadingUtils::DataOf(reply));
    });
}

SQServer::JsonResponseHandler LinkedAccount::WithDataOrNone(Callback<const Value&> handler)
{
    return BehindRing([handler](const Value& reply, int) { handler(SpindleLoadingUtils::DataOf(reply)); });
}

SQServer::JsonResponseHandler LinkedAccount::IfUnlinked(Callback<> done, Callback<> tryAgain)
{
    return BehindRing([done, tryAgain](const Value&, int status) {
        if (status == kAgreed) done();
        else ShowFailure("!!HOME_UNLINK_FAILED", tryAgain);
    });
}

// ---- Whose identity is it?

bool LinkedAccount::SignsInByItself() const { return m_traits.type == LoginType::GC || m_traits.type == LoginType::GPGS; }

void LinkedAccount::AskServer()
{
    const std::string account = std::exchange(userId, "");
    const SQServer::JsonResponseHandler next = BindStep(&LinkedAccount::LoginCheckAuthCallback);
    if (account.empty()) Session().CheckAuth(GetIdentity(), m_traits.type, SignsInByItself() ? next : BehindRing(next));
    else Session().AddTrustedDeviceId(m_traits.type, account, GetToken(), AnalyticsPackage::GetDeviceToken());
}

void LinkedAccount::LoginCheckAuthCallback(const Value& reply, int status)
{
    const Value record = SpindleLoadingUtils::DataOf(reply);
    if (!record || !record.Contains("is_new") || !ReadCheck(record)) {
        const bool isToldAlready = status == kNoReply && StartUp().IsLoginNewFlow; // by the network, as at each start
        if (!SignsInByItself() && !isToldAlready) ShowSignInFailure(BindStep(&LinkedAccount::Link));
        return;
    }
    if (TFUtils::LoadBool(record, "is_new", false)) return OnNewIdentity();

    const std::string owner = TFUtils::LoadString(record, "user_id", "");
    if (owner.empty() || !Session().IsLoggedin()) return;
    if (owner == Session().ThePlayer->playerId) {
        if (SQServer::HasOpenLink()) Connect(); // it was linked, but the answer got lost, and with it the thanks
        return RefreshHome();
    }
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

// ---- What the player is told

// Other failures are mostly sign-ins that the player has cancelled.
void LinkedAccount::ExplainFailure(const std::string& providerError)
{
    if (providerError == AccountLogin::kNoNetwork) {
        StartUpPopups::AskForConnection(BindStep(&LinkedAccount::Link));
    } else if (providerError == AccountLogin::kUnavailable && SimplePopupController::HasInstance()) {
        const std::string body = ZQXLocalization::Fill("!!SIGN_IN_UNAVAILABLE_BODY", ZQXLocalization::Get(m_traits.nameKey));
        SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!SIGN_IN_UNAVAILABLE_TITLE"), body);
    }
}

void LinkedAccount::ShowSignInFailure(Callback<> tryAgain, Callback<> giveUp)
{
    ShowFailure("!!R411_SIGN_IN_NOT_SUCCESS_TITLE", std::move(tryAgain), std::move(giveUp));
}

void LinkedAccount::ShowFailure(const char* title, Callback<> tryAgain, Callback<> giveUp)
{
    if (!SimplePopupController::HasInstance()) return;
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get(title), ZQXLocalization::Get("!!R411_SIGN_IN_NOT_SUCCESS_BODY"),
        std::move(tryAgain), ZQXLocalization::Get("!!PM_SUMMARY_TRY_AGAIN"), SimplePopupController::PopupPriority::Normal,
        /*ignoreBackButton=*/false, /*showClose=*/true, std::move(giveUp));
}

void LinkedAccount::ShowReward(const Value& data)
{
    const bool isRewarded = data && TFUtils::LoadBool(data, m_traits.rewardFlag, false);
    if (isRewarded) Multiplayer::GetAllCurrency()->Execute(); // the reply tells no balances
    if (isRewarded && SimplePopupController::HasInstance())
        SimplePopupController::Instance()->ShowConnectReward(nullptr, int(m_traits.type));
}

void LinkedAccount::RefreshHome()
{
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->PopulateEventAdvertisement();
}

// ---- This device gets the other account

void LinkedAccount::OnConfirmLoadLinkedAccount()
{
    LeaveThisAccount(); // first, since the profile that it saves must not end up in the other account
    Host().StartRoutine(Restore());
}

void LinkedAccount::LeaveThisAccount()
{
    LKAnalyticsManager::ClearDevicePropertiesForUser();
    PlayerInfoScript::SaveAnalyticsRepopulate(true);
    PlayerInfoScript::Resources().GetBeltRuneManager()->ClearAllBeltRuneLocalCache();

    bool hasSignedOut = false;
    for (LoginType type : {LoginType::APPLE, LoginType::FACEBOOK, LoginType::NORVANEID}) {
        LinkedAccount& other = *Find(type);
        if (&other == this || !other.IsLoggedIn()) continue;
        other.Logout();
        PlayerInfoScript::Player().*other.m_traits.isUsed = false;
        hasSignedOut = true;
    }
    if (hasSignedOut) PlayerInfoScript::Instance()->SaveLK();
}

Routine LinkedAccount::Restore()
{
    std::optional<ICWaitIndicator::Hold> ring(std::in_place);
    // A device that is known to the game services logs in by that identity, so the other account has to learn it.
    const bool isGameServices = m_traits.type == LoginType::GPGS;
    const std::string gamesId = PlayGamesIdentity::Stored();
    const bool clones = !gamesId.empty() && !isGameServices;
    ValueMap form = clones ? ValueMap{{"origin_connect_id", GetIdentity()}, {"clone_connect_id", gamesId}}
                           : ValueMap{{"login_type", m_traits.type}, {"user_id", m_linkedUserId}, {"provider_token", GetToken()}};
    form.Set("trusted_device_id", AnalyticsPackage::GetDeviceToken());
    if (const auto adId = SpindleLoadingUtils::GetAdId(); adId && isGameServices) form.Set("ads_id", *adId);
    const std::string url = clones ? SpindleLoadingUtils::GetCloneAuthURL() : SpindleLoadingUtils::GetSetTrustDeviceURL();

    int status = kNoReply;
    try {
        status = (co_await SpindleNetworkManager::Instance()->SendRequest(url, SpindleNetworkManager::Method::Post, form))->StatusCode;
    } catch (const NoReply&) { // as good as a refusal
    }
    ring.reset();
    OnRestoreAnswered(status == kAgreed);
    if (status != kAgreed) {
        if (status == kNoReply) SpindleNetworkManager::ShouldShowConnectErrorPopup(); // a new start tells which game he has now
        else Tell("!!R411_SIGN_IN_NOT_SUCCESS_TITLE", "!!R411_SIGN_IN_NOT_SUCCESS_BODY");
        co_return;
    }

    // The name is the device's identity: had it changed before a refusal, the device could not find its own account again.
    PlayerInfoScript::GenerateNewPlayerName();
    if (!isGameServices) StartUp().IsLoginNewFlow = false;
    StartUp().ReturnedLoginAccount = true;
    StartUp().ReloadGame();
}
