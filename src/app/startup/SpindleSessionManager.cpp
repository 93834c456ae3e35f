#include "app/startup/SpindleSessionManager.h"

#include "analytics/LKAdsManager.h"
#include "app/assets/ZQXSceneManager.h"
#include "app/profile/ClientEvents.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/signin/AppleSignInManager.h"
#include "app/signin/CheckLoginManager_R43.h"
#include "app/signin/DeviceIdentity.h"
#include "app/signin/LKGameCenterManager.h"
#include "app/signin/PlayGamesIdentity.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "app/startup/StartUpPhase.h"
#include "app/startup/StartUpPopups.h"
#include "app/startup/StartUpReports.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/core/Worker.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "net/ICMultiplayer.h"
#include "net/legacy/Game.h"
#include "net/Player.h"
#include "net/SpindleNetworkManager.h"
#include "net/ZQXHttpHealthMonitor.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/NorvanePlatform.h"
#include "store/vip/VipRequests.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(SpindleSessionManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

using Method = SpindleNetworkManager::Method;
using Reply = SpindleSessionManager::Reply;
using LoginType = SpindleSessionManager::LoginType;
using namespace StartUpKeys;

static constexpr int kUntrustedDevice = 400; // the status of a login

static SpindleNetworkManager& Network() { return *SpindleNetworkManager::Instance(); }

// ---- Who this device is

void SpindleSessionManager::Init()
{
    TheGame = New<Legacy::Game>();
    SCSUserAttributes = New<::SCSUserAttributes>();
    oldServer = New<SQServer>();
    SpindleLoadingUtils::GetLocalGamePath(); // makes the folder
    LoadDeviceId();
}

void SpindleSessionManager::LoadDeviceId()
{
    adId = SpindleLoadingUtils::GetAdId().value_or("");
    deviceId = DeviceIdentity::Load();
    const std::string facebook = Preferences::GetText(kFacebookId);
    facebookId = facebook.empty() ? "" : "fb_" + facebook;
    gameCenterId = PlayGamesIdentity::Stored();
    if (gameCenterId.empty()) gameCenterId = LKGameCenterManager::Instance()->GameCenterID();
    if (deviceId.empty()) GenerateNewDeviceId();
}

void SpindleSessionManager::GenerateNewDeviceId()
{
    deviceId = Random::Guid();
    SaveDeviceId();
}

void SpindleSessionManager::SaveDeviceId() { DeviceIdentity::Save(deviceId); }
void SpindleSessionManager::ResetDeviceId() { DeviceIdentity::Reset(); }

SpindleSessionManager::Identity SpindleSessionManager::ChooseIdentity() const
{
    if (!PlayGamesIdentity::Stored().empty()) return {gameCenterId, ConnectionTypes::GameCenter, LoginType::GPGS};
    if (TFUtils::GetIOSInt() >= 13) {
        const AppleSignInManager& apple = *AppleSignInManager::Instance();
        if (apple.IsLoggedIn() && !apple.AppleUserId().empty())
            return {apple.AppleUserId() + "," + facebookId, ConnectionTypes::Apple, LoginType::APPLE};
    }
    if (!facebookId.empty()) return {facebookId, ConnectionTypes::Facebook, LoginType::FACEBOOK};
    const std::string norvane = Preferences::GetText(kNorvaneId);
    if (!norvane.empty()) return {norvane, ConnectionTypes::NorvaneId, LoginType::NORVANEID};
    return {deviceId, ConnectionTypes::DeviceId, LoginType::GENERIC};
}

// ---- Login

Reply SpindleSessionManager::PreAuth()
{
    LKAnalyticsManager::TrackFirstStepFTUE("PreAuth");
    const Ptr<SpindleResponseData> reply = co_await Network().SendRequest(SpindleLoadingUtils::GetPreAuthURL(), Method::Get);
    Network().currentNonce = Json::Parse(reply->Data)["data"]["nonce"].Text();
    Network().SaveCookies(*reply);
    co_return reply;
}

Reply SpindleSessionManager::Login()
{
    adId = SpindleLoadingUtils::GetAdId().value_or("");
    const Identity identity = ChooseIdentity();
    connectionType = identity.connection;
    ValueMap form{
        {"player_id", deviceId}, {"alias", identity.token}, {"feature_gate", ""}, {"device_token", AnalyticsPackage::GetDeviceToken()}};
    if (!adId.empty()) form.Set("ad_id", adId);

    Ptr<SpindleResponseData> reply;
    try {
        reply = co_await Network().SendRequest(SpindleLoadingUtils::GetLoginURL(), Method::Post, form);
        const Value data = Json::Parse(reply->Data);
        if (reply->StatusCode == kUntrustedDevice) {
            // The account belongs to somebody who has to sign in first; a reload follows that.
            OnClickCheckLogin(data["error"][0][2].To<std::string>());
            co_await Promise<>();
        }
        ThrowIfRefused(reply->StatusCode);
        Network().SaveCookies(*reply);
        ProcessUserLoginAuthorizingData(data);
        GetServerTime();          // the device's clock may be wrong
    } catch (const ValueError&) { // the other kinds of failure have popups of their own
        StartUpPopups::OfferReconnect("!!SERVER_RESPONSE_REQUEST_TIMEOUT");
        throw;
    }
    LKAnalyticsManager::TrackConnect(NameOf(connectionType));
    m_links.clear();
    CheckAuth(identity.token, identity.type, Bind(this, &SpindleSessionManager::LoginCheckAuthCallback));
    co_return reply;
}

void SpindleSessionManager::OnClickCheckLogin(const std::string& userId)
{
    UIManager::Instance()->Init(true);
    UIManager::Instance()->QueuePush(CheckLoginManager_R43::kShortName, New<ScreenInfo>(ScreenInfo{{"userId", userId}}));
}

void SpindleSessionManager::ProcessUserLoginAuthorizingData(const Value& reply)
{
    ThePlayer = Player::LoadFromDataDict(reply);
    NorvanePlatform::SetProfileUserId(ThePlayer->playerId);
    const Value data = SpindleLoadingUtils::DataOf(reply);
    if (!data) return;
    PlayerInfoScript& profile = *PlayerInfoScript::Instance();

    ThePlayer->isJustConnectRewarded = TFUtils::LoadBool(data, "is_just_fbconnect_rewarded", false);
    if (const auto method = TFUtils::TryLoadString(data, "auth_method", true)) authMethod = *method;
    PlayerInfoScript::Player().userFrom = TFUtils::LoadInt(data, "user_from", PlayerInfoScript::Player().userFrom);
    if (const Value* status = data.Find("newbie_status")) profile.SetDataForNewbie(*status);
    if (const Value* segment = data.Find("scs"); segment && segment->IsMap() && segment->size() > 0) {
        ICMultiplayerEvent::onGetSCSData(*segment);
    }
    if (const Value* limits = data.Find("ads_data")) LKAdsManager::Instance()->ParseAdsLimit(*limits);
    if (const Value* notifications = data.Find("pn_config")) PlayerInfoScript::State().SetNotificationConfig(*notifications, false);
    IsLapsedUser = TFUtils::LoadBool(data, "IsLapsedUser", false);
    IsInReactivationProgress = TFUtils::LoadBool(data, "IsInReactivationProgress", false);
    R55ReactivationReward = TFUtils::LoadString(data, "R55ReactivationReward", "");
    if (IsLapsedUser && !IsInReactivationProgress) {
        PlayerInfoScript::Player().R55ReactivationReward = R55ReactivationReward;
        PlayerInfoScript::Player().isSkipedReactivationTutorial = false;
        profile.SaveLK();
    }

    if (ThePlayer->isNew) LKAnalyticsManager::ClearDevicePropertiesForUser();
    LoadSessionTokenFromDataDict(data);
    TheGame->SetPlayer(ThePlayer);
    ThePlayer->SaveLocally();
    profile.lobbyAccessToken = TFUtils::LoadString(data, "lobby_access_token", "");
}

// When the server later pushes a newer token, the account has been opened on another device.
void SpindleSessionManager::LoadSessionTokenFromDataDict(const Value& data)
{
    if (const auto token = TFUtils::TryLoadString(data, "session_token", true)) ICMultiplayer::sessionToken = *token;
    const Value* time = data.Find("session_token_time");
    if (time && time->GetKind() == Value::Kind::Int64) ICMultiplayer::sessionTokenTime = time->Int64();
}

// ---- Links

void SpindleSessionManager::LoginCheckAuthCallback(const Value& reply, int)
{
    const Value data = SpindleLoadingUtils::DataOf(reply);
    if (const Value* links = data ? data.Find("links") : nullptr) LoadLinksData(*links);
}

void SpindleSessionManager::LoadLinksData(const Value& links)
{
    struct Provider {
        LoginType type;
        const char* preference;
    };
    static constexpr Provider kProviders[] = {{LoginType::FACEBOOK, kFacebookId}, {LoginType::APPLE, kAppleId},
        {LoginType::GPGS, kGameCenterId}, {LoginType::NORVANEID, kNorvaneId}};
    if (!links.IsList()) return;
    if (links.size() == 0) return Preferences::Delete(kNorvaneId); // the settings would show it as linked
    m_links.clear();
    for (const Value& link : links.List()) {
        const auto type = LoginType(TFUtils::LoadInt(link, "LoginType"));
        if (std::ranges::find(kProviders, type, &Provider::type) != std::end(kProviders)) AddLink(type, TFUtils::LoadString(link, "Id"));
    }
    // Sign-ins that the server no longer knows are forgotten here, too.
    for (const Provider& provider : kProviders)
        if (!m_links.Contains(provider.type)) Preferences::Delete(provider.preference);
}

void SpindleSessionManager::AddLink(LoginType type, const std::string& id)
{
    if (!m_links.Contains(type)) m_links.Set(type, id);
}
void SpindleSessionManager::RemoveLink(LoginType type) { m_links.Remove(type); }
std::string SpindleSessionManager::GetLinkID(LoginType type) const { return m_links.Get(type); }

// ---- The player's data

// For an account that has saved nothing yet, the server sends "new" in place of the profile.
static void FillInProfileOfNewPlayer(const Value& gameData, const std::string& playerId)
{
    Value playerData;
    const Value profile = PlayerInfoScript::GetClientDataFromDict(gameData, playerData);
    if (!profile.IsText() || !profile.Text().starts_with("new")) return;
    const Ptr<PlayerSaveData> fresh = New<PlayerSaveData>();
    fresh->PlayerData->PlayerName = playerId;
    PlayerInfoScript::InitNewSaveFile(fresh);
    playerData.Set("client_data", PlayerInfoScript::Serialize(fresh));
}

Reply SpindleSessionManager::GetGameData()
{
    LKAnalyticsManager::TrackFirstStepFTUE("GetGameData");
    const StartUpPhase request("GetGameData");
    const Ptr<SpindleResponseData> reply =
        co_await Network().SendRequest(SpindleLoadingUtils::GetGameDataURL(ThePlayer->playerId), Method::Get);
    request.Done(reply->DataSize());
    ThrowIfRefused(reply->StatusCode);

    const StartUpPhase reading("ProcessGetGameData1");
    SpindleLoadingUtils::GetLocalGamePath(); // makes the folder
    const Value data = co_await RunOnPool([reply] { return Json::Parse(reply->Data); });
    if (!data.IsMap() || !data.Contains("version")) throw std::runtime_error("the saved game cannot be read");
    FillInProfileOfNewPlayer(data, ThePlayer->playerId);

    while (!SpindleStartUpScene::IsBlueprintsLoaded()) co_await NextFrame();
    reading.Done();
    const StartUpPhase loading("ProcessGetGameData2");
    PlayerInfoScript::Load(data);
    IsPlayerDataInitDone = true;
    loading.Done();
    Multiplayer::GetGrossRevenue()->Execute();
    co_return reply;
}

Reply SpindleSessionManager::GetUserData()
{
    LKAnalyticsManager::TrackFirstStepFTUE("RequestGetAllUserData");
    const StartUpPhase request("GetUserData");
    const Ptr<SpindleResponseData> reply = co_await Network().SendRequest(SpindleLoadingUtils::GetUserDataURL(), Method::Post);
    if (reply->Data.size() < 3) { // an empty answer arrives as "{}"
        StartUpPopups::ShowServerStatus(reply->StatusCode);
        co_await Promise<>();
    }
    request.Done(reply->DataSize());
    ThrowIfRefused(reply->StatusCode);
    const ValueList values = co_await RunOnPool([reply] { return SpindleLoadingUtils::GetResponseData(reply->Data); });
    ICMultiplayer::Instance()->CallProcessGetUserDataWaitForBlueprint(values);
    co_return reply;
}

Reply SpindleSessionManager::GetServerSettings()
{
    const Ptr<SpindleResponseData> reply = co_await Network().SendRequest(SpindleLoadingUtils::GetServerSettingsURL(), Method::Get);
    ZQXHttpHealthMonitor::UpdateStatus(reply->StatusCode);
    ThrowIfRefused(reply->StatusCode);
    const Value body = Json::Parse(reply->Data);
    if (!body.IsMap()) throw std::runtime_error("the server's settings cannot be read");
    // They are asked for again after new tables. If that fails, the earlier ones still hold.
    if (const Value settings = SpindleLoadingUtils::DataOf(body)) ServerSettings = settings;
    if (reply->StatusCode == 200) serverSettingsLoaded = true;
    co_return reply;
}

// ---- The version of this client

Task<bool> SpindleSessionManager::CheckGameVersion()
{
    bool needsUpdate = false;
    try {
        const Ptr<SpindleResponseData> reply = co_await Network().SendRequest(SpindleLoadingUtils::GetCheckGameVersionURL(), Method::Get);
        ReadVersionFile(Json::Parse(reply->Data));
        needsUpdate = SpindleLoadingUtils::HasNewVersion(serverAndroidVersion);
    } catch (const std::exception&) {
        StartUpPopups::OfferReconnect("!!WARNING_CONNECTIONERROR_DESC");
        throw;
    }
    if (needsUpdate) ShowUpdatePopup();
    co_return needsUpdate;
}

void SpindleSessionManager::ReadVersionFile(const Value& file)
{
    iOSStoreURL = file["ios_url"].Text();
    androidStoreURL = file["android_url"].Text();
    amazonStoreURL = file["amazon_url"].Text();
    serverEditorVersion = SpindleLoadingUtils::ParseVersion(file["version"].Text());
    serverIOSVersion = SpindleLoadingUtils::ParseVersion(file["ios_version"].Text());
    serverAndroidVersion = SpindleLoadingUtils::ParseVersion(file["android_version"].Text());
}

// An outdated client never enters the game, so the popup comes back for a player who returns from the store.
void SpindleSessionManager::ShowUpdatePopup()
{
    if (!SimplePopupController::HasInstance()) return;
    const auto openStore = [](SpindleSessionManager& self) {
        self.OpenAppStoreURL();
        self.ShowUpdatePopup();
    };
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get("!!APP_NEEDS_UPDATE_TITLE"), ZQXLocalization::Get("!!APP_NEEDS_UPDATE_DESC"), Bind(this, openStore));
}

void SpindleSessionManager::OpenAppStoreURL()
{
    const std::string& url = TFUtils::AmazonDevice ? amazonStoreURL : androidStoreURL;
    if (!url.empty()) Device::OpenUrl(url);
}

// ---- The next scene

bool SpindleSessionManager::ShouldEnterFrontEndScene()
{
    return NewbieModularFTUEController::IsModularFTUECompleted() || NewbieModularFTUEController::LoadProgress() > 0;
}

std::string SpindleSessionManager::GetSceneNameToBeLoaded()
{
    const auto scene = ShouldEnterFrontEndScene() ? SceneFlowManager::Scene::FrontEnd : SceneFlowManager::Scene::Battle;
    SceneFlowManager::SetFirstCurrentScene(scene);
    const std::string name = SceneFlowManager::GetNameFromScene(scene), variant = ZQXSceneManager::GetLevelName(name);
    return SceneManager::CanLoad(variant) ? variant : name;
}
