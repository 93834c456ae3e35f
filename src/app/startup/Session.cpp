#include "app/startup/Session.h"

#include "analytics/LKAdsManager.h"
#include "app/profile/ClientEvents.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "app/profile/PlayerRequests.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/StartUpReports.h"
#include "campaign/CampaignRequests.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "factions/members/FactionRequests.h"
#include "net/ICMultiplayer.h"
#include "net/legacy/CookieContainer.h"
#include "net/legacy/Game.h"
#include "net/legacy/SQAuth.h"
#include "net/legacy/SQWebFileServer.h"
#include "net/Player.h"
#include "net/RequestBuilder.h"
#include "net/SQSettings.h"
#include "sdk/AnalyticsPackage.h"
#include "ui/popups/SimplePopupController.h"

namespace Legacy {

using Method = SpindleNetworkManager::Method;
using Multiplayer::ExecuteWithBlocking;
using Type = ICMPMessageType;

Session::Session(std::string deviceId, std::string aliasId) : m_deviceId(std::move(deviceId)), m_aliasId(std::move(aliasId))
{
    SQSettings::Init();
    const auto cookies = New<CookieContainer>();
    server = New<SQServer>(cookies);
    webFileServer = New<SQWebFileServer>(cookies);
    auth = New<SQAuth>(server, webFileServer);
    game = New<Game>();
}

// ---- Login

Task<> Session::Authorize()
{
    player = nullptr;
    const Ref<SpindleNetworkManager> network = SpindleNetworkManager::Instance();
    ValueMap form{{"player_id", m_deviceId}, {"alias", m_aliasId.empty() ? m_deviceId : m_aliasId}, {"leanplum_tag", "Default"},
        {"feature_gate", ""}, {"device_token", AnalyticsPackage::GetDeviceToken()}};
    if (const auto adId = SpindleLoadingUtils::GetAdId()) form.Set("ad_id", *adId);
    try {
        if (network->currentNonce.empty()) {
            const Ptr<SpindleResponseData> greeting = co_await network->SendRequest(SpindleLoadingUtils::GetPreAuthURL(), Method::Get);
            network->currentNonce = Json::Parse(greeting->Data)["data"]["nonce"].Text();
            network->SaveCookies(*greeting);
        }
        const Ptr<SpindleResponseData> reply = co_await network->SendRequest(SpindleLoadingUtils::GetLoginURL(), Method::Post, form);
        network->SaveCookies(*reply);
        ProcessLogin(Json::Parse(reply->Data));
    } catch (const std::runtime_error&) { // no reply, or one that names nobody
        OnSessionUserLoginFail();
    }
}

void Session::ProcessLogin(const Value& reply)
{
    if (TFUtils::LoadBool(reply, "success", true) && !SQServer::IsNetworkError(reply)) {
        player = Player::LoadFromDataDict(reply);
        if (const Value* data = reply.Find("data")) ApplyLogin(*data);
        if (player->isNew) LKAnalyticsManager::ClearDevicePropertiesForUser();
        game->SetPlayer(player);
        player->SaveLocally();
        webFileServer->SetPlayerInfo(*player);
        return;
    }
    const std::string error = TFUtils::LoadString(reply, "error", "Unknown");
    if (Parse<Type>(error, EnumText::OrDigits) != Type::USER_USING_OLD_VERSION) return OnSessionUserLoginFail();
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!APP_NEEDS_UPDATE_TITLE"),
        ZQXLocalization::Get("!!APP_NEEDS_UPDATE_DESC"), [] { SpindleSessionManager::Instance()->OpenAppStoreURL(); });
}

void Session::ApplyLogin(const Value& data)
{
    player->isJustConnectRewarded = TFUtils::LoadBool(data, "is_just_fbconnect_rewarded", false);
    authMethod = TFUtils::LoadString(data, "auth_method", authMethod);
    PlayerInfoScript::Player().userFrom = TFUtils::LoadInt(data, "user_from", PlayerInfoScript::Player().userFrom);
    if (const Value* status = data.Find("newbie_status")) PlayerInfoScript::Instance()->SetDataForNewbie(*status);
    if (const Value* segment = data.Find("scs"); segment && segment->IsMap() && segment->size() > 0)
        ICMultiplayerEvent::onGetSCSData(*segment);
    if (const Value* limits = data.Find("ads_data")) LKAdsManager::Instance()->ParseAdsLimit(*limits);
    ICMultiplayer::sessionToken = TFUtils::LoadString(data, "session_token", ICMultiplayer::sessionToken);
    ICMultiplayer::sessionTokenTime = TFUtils::LoadLong(data, "session_token_time", ICMultiplayer::sessionTokenTime);
}

void Session::LoadPlayerFromNetwork(const std::string& key)
{
    auth->AuthUser(m_deviceId, m_aliasId, SpindleLoadingUtils::GetAdId().value_or(""), AsyncResponder(key));
}

void Session::ReloadGame()
{
    GameConstants::isReloadingGame = true;
    SceneManager::Load("AppReloadScene");
}

// ---- The profile

MessageCallback Session::Then(void (Session::*next)())
{
    return Bind(this, [next](Session& self, bool, const Value&) { (self.*next)(); });
}

void Session::RequestGetAllUserData()
{
    LKAnalyticsManager::TrackFirstStepFTUE("RequestGetAllUserData");
    ExecuteWithBlocking(Multiplayer::GetAllUserData());
}

void Session::GetPlayerProfile()
{
    ExecuteWithBlocking(Multiplayer::GetPlayerProfile());
    IsGetResourceDone = true;
}

void Session::RequestGetXP() { Multiplayer::GetXP(Then(&Session::RequestGetPosters))->Execute(); }
void Session::RequestGetPosters() { Multiplayer::GetAllPosters(Then(&Session::RequestGetTokens))->Execute(); }
void Session::RequestGetTokens() { Multiplayer::GetAllTokens(Then(&Session::RequestPVEProgress))->Execute(); }
void Session::RequestPVEProgress() { Multiplayer::GetPVEProgress(Then(&Session::RequestGetWrestlers))->Execute(); }
void Session::RequestGetWrestlers() { ExecuteWithBlocking(Multiplayer::GetWrestlers(Then(&Session::RequestGetColorTP))); }
void Session::RequestGetColorTP() { ExecuteWithBlocking(Multiplayer::GetAllColorTP(Then(&Session::RequestMigrateSyndicates))); }
void Session::RequestMigrateSyndicates() { ExecuteWithBlocking(Multiplayer::UpgradeAllianceToR12()); }

// ---- The server

void Session::GetServerTime()
{
    server->GetTime([](const Value& reply, int status) {
        if (status == 200) TFUtils::UpdateServerTime(DateTime::Parse(reply["data"]["server_time"].Text()));
    });
}

void Session::GetServerSettingsAsync()
{
    server->GetSettings(Bind(this, [](Session& self, const Value& reply, int status) {
        if (status != 200) return;
        self.serverSettings = reply["data"];
        self.OnServerSettingsLoaded(self.serverSettings);
        self.serverSettingsLoaded = true;
    }));
}

void Session::OnFeatureGatesUpdated(const std::string& gates)
{
    if (!player) return;
    if (std::exchange(isPostingFeatureGate, true)) {
        featureGateStrPending = gates;
        return;
    }
    server->PostFeatureGateUpdate(gates, Bind(this, [](Session& self, const Value&, int) {
        self.isPostingFeatureGate = false;
        if (const auto pending = std::exchange(self.featureGateStrPending, std::nullopt)) self.OnFeatureGatesUpdated(*pending);
    }));
}

void Session::OnDownloadMiscParamsCompleted() { OnFeatureGatesUpdated(SpindleSessionManager::BlueprintFeatureGateStr()); }

VersionNumber Session::ProcessVersionData(const std::string& json)
{
    const Value record = Json::Parse(json);
    UpdateUrl = TFUtils::LoadString(record, ServerVersionInfo::StoreKey("url"), UpdateUrl);
    for (const std::string& key : {ServerVersionInfo::StoreKey("version"), std::string("version")})
        if (const auto version = VersionNumber::Parse(TFUtils::LoadString(record, key, ""))) return *version;
    return {};
}

// ---- Files

TFWebFileServer::FileCallbackHandler Session::BeginAccess(const std::string& key)
{
    game->AccessDone = false;
    return AsyncFileResponder(key);
}

void Session::LoadGameFromNetwork()
{
    const TFWebFileServer::FileCallbackHandler keep = BeginAccess(LOAD_GAME);
    webFileServer->GetGameData()
        .Then([keep](const Ptr<SpindleResponseData>& reply) {
            keep({.StatusCode = reply->StatusCode, .Data = reply->Data, .headers = reply->Headers});
        })
        .Catch([keep](const std::exception&) { keep({.StatusCode = 503, .NetworkDown = true}); });
}

void Session::DeleteGameFromNetwork() { webFileServer->DeleteGameData(BeginAccess(DELETE_GAME)); }
void Session::GetUserInfo() { webFileServer->GetUserInfo(BeginAccess(GET_USERINFO)); }
void Session::GetServerVersion() { webFileServer->GetServerVersion(BeginAccess(GET_SERVERVERSION)); }
void Session::TestConnectivity() { webFileServer->GetServerVersion(BeginAccess(TEST_CONNECTIVITY)); }
void Session::GetMessagesList() { webFileServer->GetMessageList(BeginAccess(GET_MESSAGES_LIST)); }
void Session::GetMessage(const std::string& id) { webFileServer->GetMessage(id, BeginAccess(GET_MESSAGE)); }

void Session::AssignFacebookIDToUser(const std::string& key, const std::string& facebookId)
{
    webFileServer->AssignFacebookIDToUser(facebookId, BeginAccess(key));
}

void Session::ProcessMessageData()
{
    if (!game->MyMessagesList.empty()) game->MyMessagesList.RemoveAt(0);
    GetNextMessage();
}

void Session::GetNextMessage()
{
    if (game->MyMessagesList.empty()) messageListLoaded = true;
    else GetMessage(game->MyMessagesList[0]);
}

// ---- Replies that wait

template <class T>
static std::optional<T> Take(Map<std::string, T>& waiting, const std::string& key)
{
    const T* found = waiting.Find(key);
    if (!found) return std::nullopt;
    const T taken = *found;
    waiting.Remove(key);
    return taken;
}

TFServer::JsonResponseHandler Session::AsyncResponder(const std::string& key)
{
    return Bind(this, [key](Session& self, const Value& reply, int) { self.asyncRequests.Set(key, reply); });
}

TFWebFileServer::FileCallbackHandler Session::AsyncFileResponder(const std::string& key)
{
    return Bind(this, [key](Session& self, const TFWebFileResponse& response) {
        self.asyncFileRequests.Set(key, response);
        self.game->AccessDone = false; // until somebody has dealt with it
        self.queuedResponses.Add(key);
    });
}

std::optional<Value> Session::CheckAsyncRequest(const std::string& key) { return Take(asyncRequests, key); }
std::optional<TFWebFileResponse> Session::CheckAsyncFileRequest(const std::string& key) { return Take(asyncFileRequests, key); }

void Session::registerExternalCallback(const std::string& requestId, TFServer::JsonResponseHandler handler)
{
    externalRequests.Set(requestId, std::move(handler));
}

void Session::onExternalMessage(const std::string& json)
{
    const Value message = Json::Parse(json);
    if (!message.IsMap()) return;
    const auto handler = Take(externalRequests, TFUtils::LoadString(message, "requestId", ""));
    const Value* data = message.Find("data");
    if (handler && data && data->IsMap()) (*handler)(*data, 200);
}

}
