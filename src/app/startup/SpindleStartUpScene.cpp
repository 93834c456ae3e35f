#include "app/startup/SpindleStartUpScene.h"

#include "analytics/LKAdsManager.h"
#include "analytics/LKAnalyticsManager.h"
#include "analytics/PrimerManager.h"
#include "analytics/StartupCompleteTracker.h"
#include "analytics/TrackUIData_R49.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/Language.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "data/SpindleDataLoadingManager.h"
#include "engine/core/Post.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "events/RBEManager.h"
#include "net/SQSettings.h"
#include "net/SpindleNetworkManager.h"
#include "sdk/AdsPackage.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/NorvanePlatform.h"
#include "ui/SimplePopupController.h"

DESCRIBE(SpindleStartUpScene)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    FIELDS(sceneManager, dataLoadingManager, sessionManager, assetBundleDownloader)
    HOLDS(m_log)
}

using Flag = SpindleStartUpScene::LoadingState;

static constexpr double kLongestPauseWhileLoading = 60; // s; after a longer one the time of the start says nothing
static constexpr const char* kMinimized = "PLAYER_MINIMIZE_LAST_SESSION";
static constexpr const char* kNotNewInstall = "IS_NOT_NEW_INSTALL";
static constexpr const char* kRecoveryFlow = "RECOVERY_FLOW_ORDER";
static constexpr const char* kNotificationFlow = "NOTIFICATION_FLOW_ORDER_KEY";

// ---- What is there

std::atomic<int> SpindleStartUpScene::s_loadingState;

static constexpr Flag kData = Flag::BlueprintsLoaded | Flag::LocalizationLoaded | Flag::BlueprintsDownloaded | Flag::LocalizationDownloaded |
                              Flag::DownloadBlueprintVariantsDone;

bool SpindleStartUpScene::IsReady() { return HasAll(kData | Flag::GetUserDataDone); }
bool SpindleStartUpScene::IsLoadDoneLocalizationAndBluePrints() { return HasAll(kData); }
bool SpindleStartUpScene::IsReadyAndPreloadSceneDone() { return HasAll(kData | Flag::GetUserDataDone | Flag::PreLoadSceneDone); }
bool SpindleStartUpScene::IsAssetBundleDownloaded() { return HasAll(kBundles); }
bool SpindleStartUpScene::IsReadyToPreloadScene() const
{
    return !m_isPreloadSceneStarted && !HasAll(Flag::PreLoadSceneDone) && HasAll(kTablesAndTexts | Flag::LoginDone | kBundles);
}
bool SpindleStartUpScene::IsConnectedToBattleServer() const
{
    return HasAll(Flag::ConnectedToBattleServer) || (sessionManager && sessionManager->ShouldEnterFrontEndScene());
}

std::string SpindleStartUpScene::GetAllUnfinishLoadingState()
{
    std::string text;
    for (Flag flag : All<Flag>())
        if (flag != Flag::None && !HasAll(flag)) text += NameOf(flag) + ":False - ";
    return text;
}

// ---- Life

void SpindleStartUpScene::OnCreated()
{
    m_mainThread = std::this_thread::get_id();
    Device::Settings().targetFrameRate = 60;
    static bool isFirstInProcess = true;
    if (std::exchange(isFirstInProcess, false)) CountFlows();
}

void SpindleStartUpScene::CountFlows()
{
    if (Preferences::Has(kNotNewInstall)) {
        Track_Flow_Order = Preferences::GetInt(kRecoveryFlow) + 1;
    } else {
        if (Preferences::Has(kRecoveryFlow)) Track_Flow_Order = Preferences::GetInt(kRecoveryFlow) + 1;
        Preferences::SetInt(kRecoveryFlow, Track_Flow_Order);
        if (LKAnalyticsManager::HasInstance())
            LKAnalyticsManager::Instance()->TrackUI({.screenId = "Scr_Start", .screenName = "StartUpScreen", .screenType = "screen",
                                                     .category = "game_load", .interactionType = "load", .flowName = "account_recovery"}, true);
    }
    if (Preferences::Has(kNotificationFlow)) Track_Notification_Flow_Order = Preferences::GetInt(kNotificationFlow);
}

void SpindleStartUpScene::UpdateNotificationFlowOrder()
{
    static bool isUpdated = false;
    if (!std::exchange(isUpdated, true)) Preferences::SetInt(kNotificationFlow, Track_Notification_Flow_Order + 1);
}

static void ReportError(const LogEntry& entry, void*)
{
    if (entry.severity != Severity::Error) return;
    Post([text = std::string(entry.text), origin = std::string(entry.origin)] {
        if (LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->TrackExceptionEvent(text, origin);
    });
}
void SpindleStartUpScene::OnEnabled() { m_log = std::make_unique<LogSubscription>(&ReportError, nullptr); }
void SpindleStartUpScene::OnDisabled() { m_log = nullptr; }
void SpindleStartUpScene::OnDestroyed()
{
    Destroy(); // no longer the instance
    s_loadingState = 0;
    SpindleSingleton::OnDestroyed();
}

void SpindleStartUpScene::OnAppPause(bool paused)
{
    if (!StartupCompleteTracker::HasTrackedStartupComplete) {
        if (paused) m_lastPauseTime = Clock::Real();
        else if (Clock::Real() - m_lastPauseTime > kLongestPauseWhileLoading) StartupCompleteTracker::minimizeAppDuringLoading = true;
    }
    Preferences::SetInt(kMinimized, paused);
}

void SpindleStartUpScene::OnAppFocus(bool focused)
{
    if (!focused) {
        m_pauseTime = TFUtils::ServerTimeUtc();
        return;
    }
    if (SceneFlowManager::InFrontEnd()) VerifyBlueprint();
    const int64_t longest = MiscParams::Instance().ForceRefreshApplicationTick;
    if (!m_pauseTime || longest <= 0 || (TFUtils::ServerTimeUtc() - *m_pauseTime).Ticks() <= longest || !SimplePopupController::HasInstance()) return;
    SimplePopupController::Instance()->ShowMessageWithCallback(ZQXLocalization::Get("!!R26_APP_REFRESH_TIME_TITLE"),
        ZQXLocalization::Get("!!R26_APP_REFRESH_TIME_BODY"), Bind(this, &SpindleStartUpScene::ReloadGame));
}

// ---- The machine

Task<> SpindleStartUpScene::Init()
{
    CheckHasNewVersion();
    if (SpindleNetworkManager::Instance()->currentNetworkReachability == Reachability::None) {
        co_await Seconds(1);
        AskForConnection(Bind(this, [](SpindleStartUpScene& self) { self.Init().OwnedBy(&self); }));
        co_return;
    }
    try {
        SetState(State::Init);
        if (std::exchange(m_isCommonInited, true) && !HasAll(Flag::InitLoginSDKDone)) SetSubState(AsyncState::InitLoginSDK);
    } catch (const std::exception& error) {
        OfferReload(error);
    }
}

void SpindleStartUpScene::AskForConnection(Callback<> retry)
{
    if (!SimplePopupController::HasInstance()) return;
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"), ZQXLocalization::Get("!!WARNING_CONNECTIONERROR_DESC"),
        std::move(retry), ZQXLocalization::Get("!!BUTTON_RETRY"), SimplePopupController::PopupPriority::Normal);
}

void SpindleStartUpScene::SetState(State state, bool isForce)
{
    if (state == m_currentState && !isForce) return;
    m_currentState = state;
    if (state == State::Init) CommonInit();
    else if (state == State::LoadLocalizationData) LoadLocalizationData();
    else if (state == State::LoadBlueprintData) LoadBlueprintData();
}

void SpindleStartUpScene::CommonInit()
{
    Language::LoadAvailableLanguages();
    TFUtils::Init();
    SQSettings::Init();
    InitNorvaneSDK();
    sessionManager->Init();
    assetBundleDownloader->Init();
    if (RBEManager::HasInstance()) RBEManager::Instance()->CreateCssManagerInstance();
}

void SpindleStartUpScene::InitNorvaneSDK()
{
    if (!GameConstants::isReloadingGame && !GameConstants::norvaneSDKInited) {
        NorvanePlatform::EnsureInstantiated();
        AdsPackage::Init(false, "");
        AdsPackage::SetOnInitializationFinished(Bind(this, &SpindleStartUpScene::OnInitializationFinished));
        return;
    }
    GameConstants::isReloadingGame = false;
    // Later in the frame: session and downloader are not ready yet.
    Post(Bind(this, [](SpindleStartUpScene& self) {
        if (!HasAll(Flag::InitLoginSDKDone)) self.SetSubState(AsyncState::InitLoginSDK);
    }));
}

void SpindleStartUpScene::OnInitializationFinished()
{
    SendDeviceToken().OwnedBy(this);
    TrackHardQuit();
    LKAdsManager::Instance()->InitNorvaneAdsManagerDone();
    OnDeviceNorvaneSDKTokenReceived();
}

Task<> SpindleStartUpScene::SendDeviceToken()
{
    co_await Until([] { return HasAll(Flag::LoginDone); });
    sessionManager->SetDeviceToken(AnalyticsPackage::GetDeviceToken()).Catch([](const std::exception&) {}); // nobody needs the answer
}

void SpindleStartUpScene::TrackHardQuit()
{
    if (Preferences::GetInt(kMinimized) != 1) return;
    if (LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->TrackHardQuitEvent("SpindleStartUpScene.OnAppPause");
    Preferences::SetInt(kMinimized, 0);
}

void SpindleStartUpScene::OnDeviceNorvaneSDKTokenReceived()
{
    GameConstants::norvaneSDKInited = true;
    ZQXResourceManager::ReviseResourcePathPrefix();
    if (!HasAll(Flag::InitLoginSDKDone)) SetSubState(AsyncState::InitLoginSDK);
    AnalyticsPackage::TrackDeviceProperty("player.ui_locale", Language::GetLocaleForPushNotify());
    AnalyticsPackage::TrackAppOpen("", ValueMap{{"collection_size", -1}, {"collection_max", -1}});
}

void SpindleStartUpScene::InitLoginSDK()
{
    SetSubState(AsyncState::PreAuth);
    SetLoadingState(Flag::InitLoginSDKDone, true);
}

void SpindleStartUpScene::SetSubState(AsyncState state, bool isForce)
{
    if (state == m_currentAsyncState && !isForce) return;
    m_currentAsyncState = state;
    if (state >= AsyncState::DownloadAssetBundleManifests && state <= AsyncState::DownloadScenesBundle) assetBundleDownloader->automaticallyRetry = true;
    switch (state) {
    case AsyncState::InitLoginSDK: return InitLoginSDK();
    case AsyncState::PreAuth:
        CheckGameVersion();
        GetODLUrlFromS3();
        PreAuth();
        SetState(State::LoadBlueprintData);
        SetState(State::LoadLocalizationData);
        CheckLocalization();
        CheckBlueprints();
        return LoadShaderAssetBundle();
    case AsyncState::Login: return Login();
    case AsyncState::DownloadBlueprints: return DownloadBlueprints();
    case AsyncState::CheckBlueprintVariants: CheckBlueprintVariants().OwnedBy(this); return;
    case AsyncState::DownloadBlueprintVariants: return DownloadBlueprintVariants();
    case AsyncState::DownloadLocalization: return DownloadLocalization();
    case AsyncState::DownloadAssetBundleManifests: return DownloadAssetBundleManifests();
    case AsyncState::CalculateAssetBundleSize: return CalculateAssetBundleSize();
    case AsyncState::DownloadCommonBundle: assetBundleDownloader->SendAnalyticToStartDownloadAB(); return StartDownloadCommonBundle();
    case AsyncState::DownloadResourcesBundle: return StartDownloadResourcesBundle();
    case AsyncState::DownloadScenesBundle: return StartDownloadScenesBundle();
    case AsyncState::GetGameData:
        GetGameData();
        GetUserData();
        return GetServerSettings();
    case AsyncState::LoadScene: LoadScene().OwnedBy(this); return;
    default: return;
    }
}

void SpindleStartUpScene::SetLoadingState(Flag flags, bool value)
{
    if (value) s_loadingState |= int(flags);
    else s_loadingState &= ~int(flags);

    if (HasAll(Flag::GetGameDataDone | Flag::GetUserDataDone | Flag::PreLoadSceneDone) && Preferences::Has("isClickNewPlayer") &&
        !m_initedBattleConnection && sessionManager && !sessionManager->ShouldEnterFrontEndScene())
        InitBattleConnection();
    if (IsReadyToPreloadScene()) PrimerManager::Instance()->CheckPrimerIDFA("Loading", Bind(this, &SpindleStartUpScene::PreLoadScene));
}

void SpindleStartUpScene::ResetLoadingState()
{
    s_loadingState = 0;
    m_currentState = State::Invalid;
    m_currentAsyncState = AsyncState::Invalid;
    m_isPreloadSceneStarted = m_isCommonInited = false;
    InitializedAppleLogin = IsGetFFDone = ShouldBlockGetFeudState = wasShowHealthyFactionPopup = PVEDataError = false;
    ShouldForceUpdateOffers = ShouldWaitForSSData = ShouldWaitForPVEData = ShouldWaitForPerkData = true;
    ShouldWaitForOffersData = ShouldWaitForLeagueData = ShouldWaitForFactionBadgeData = true;
}

// Most services tell the player themselves what went wrong. Where none has, the start would stand still for ever.
static bool CanSave()
{
    const std::string file = SpindleLoadingUtils::GetContentFolder() + "/trial";
    try {
        Files::Write(file, "trial");
        Files::Delete(file);
        return !ZQXAssetBundleManager::IsDiskSpaceFull();
    } catch (const FileError&) {
        return false;
    }
}

void SpindleStartUpScene::OfferReload(const std::exception& error)
{
    if (GameConstants::isReloadingGame || !IsComponentRunning()) return; // too late: the next start is on its way
    LogWarning(std::string("The start stands still: ") + error.what());
    if (!SimplePopupController::HasInstance()) return;
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (popup->GetPopupPriority() >= SimplePopupController::PopupPriority::ServerError) return;
    const bool isConnection = CanSave();
    popup->ShowMessage(ZQXLocalization::Get(isConnection ? "!!WARNING_CONNECTIONERROR" : "!!ERROR_LOADING_ASSETS_TITLE"),
        ZQXLocalization::Get(isConnection ? "!!SERVER_RESPONSE_REQUEST_TIMEOUT" : "!!ERROR_LOADING_ASSETS_BODY_NO_SPACE"),
        Bind(this, &SpindleStartUpScene::ReloadGame), ZQXLocalization::Get("!!BUTTON_RETRY"), SimplePopupController::PopupPriority::ServerError);
}
