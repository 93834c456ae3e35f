#include "app/startup/SpindleStartUpScene.h"

#include "analytics/LKAdsManager.h"
#include "analytics/StartupCompleteTracker.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/StartUpKeys.h"
#include "app/startup/StartUpPopups.h"
#include "app/startup/StartUpReports.h"
#include "core/Language.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "data/SpindleDataLoadingManager.h"
#include "engine/core/Post.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Preferences.h"
#include "events/contests/RBEManager.h"
#include "net/SpindleNetworkManager.h"
#include "net/SQSettings.h"
#include "sdk/AdsPackage.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/NorvanePlatform.h"

DESCRIBE(SpindleStartUpScene)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    FIELDS(dataLoadingManager, sessionManager, assetBundleDownloader)
    OPTIONAL_FIELDS(sceneManager)
    HOLDS(m_log, m_scene)
}

using Flag = SpindleStartUpScene::LoadingState;
using namespace StartUpKeys;

static constexpr double kLongestPauseWhileLoading = 60; // s; after a longer one the start is not worth timing
static constexpr const char* kMinimized = "PLAYER_MINIMIZE_LAST_SESSION";
static constexpr const char* kNotificationFlow = "NOTIFICATION_FLOW_ORDER_KEY";

// ---- How far the start has come

std::atomic<int> SpindleStartUpScene::s_loadingState;

static constexpr Flag kData = Flag::BlueprintsLoaded | Flag::LocalizationLoaded | Flag::BlueprintsDownloaded |
                              Flag::LocalizationDownloaded | Flag::DownloadBlueprintVariantsDone;

bool SpindleStartUpScene::IsReady() { return HasAll(kData | Flag::GetUserDataDone); }
bool SpindleStartUpScene::IsLoadDoneLocalizationAndBluePrints() { return HasAll(kData); }
bool SpindleStartUpScene::IsReadyAndPreloadSceneDone() { return HasAll(kData | Flag::GetUserDataDone | Flag::PreLoadSceneDone); }
bool SpindleStartUpScene::IsAssetBundleDownloaded() { return HasAll(kBundles); }
bool SpindleStartUpScene::isMainThread() { return IsMainThread(); }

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

// ---- Hooks

void SpindleStartUpScene::OnCreated()
{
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
        StartUpReports::GameLoad();
    }
    if (Preferences::Has(kNotificationFlow)) Track_Notification_Flow_Order = Preferences::GetInt(kNotificationFlow);
}

void SpindleStartUpScene::UpdateNotificationFlowOrder()
{
    static bool isUpdated = false;
    if (!std::exchange(isUpdated, true)) Preferences::SetInt(kNotificationFlow, Track_Notification_Flow_Order + 1);
}

// Errors are logged on any thread, and the analytics belong to the main thread.
static void ReportError(const LogEntry& entry, void*)
{
    if (entry.severity != Severity::Error) return;
    Post([text = std::string(entry.text), origin = std::string(entry.origin)] { LKAnalyticsManager::TrackExceptionEvent(text, origin); });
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
        m_lostFocusTime = TFUtils::ServerTimeUtc();
        return;
    }
    if (!IsBlueprintsLoaded()) return; // the start is still under way and brings fresh data anyway
    if (SceneFlowManager::InFrontEnd()) VerifyBlueprint();
    const int64_t longestAbsence = MiscParams::Instance().ForceRefreshApplicationTick;
    if (!m_lostFocusTime || longestAbsence <= 0) return;
    if ((TFUtils::ServerTimeUtc() - *m_lostFocusTime).Ticks() > longestAbsence)
        StartUpPopups::AnnounceReload("!!R26_APP_REFRESH_TIME_TITLE", "!!R26_APP_REFRESH_TIME_BODY");
}

// ---- Steps

static bool s_lastStartFailed = false;

RoutineHandle SpindleStartUpScene::RunStep(Routine step, OnFailure onFailure)
{
    return StartRoutine(Supervise(std::move(step), onFailure));
}

Routine SpindleStartUpScene::Supervise(Routine step, OnFailure onFailure)
{
    try {
        co_await std::move(step);
    } catch (const std::exception& error) {
        if (onFailure == OnFailure::OfferReload) OfferReload(error);
        else LogWarning(error.what());
    }
}

void SpindleStartUpScene::OfferReload(const std::exception& cause)
{
    if (GameConstants::isReloadingGame) return; // the next start is on its way
    LogWarning(std::string("The start cannot go on: ") + cause.what());
    s_lastStartFailed = true;
    HideProgress();
    StartUpPopups::OfferReload(cause);
}

// ---- Progress

// The table loader and the bundle downloader take over the progress display while they work, and hide it when they are done.
// In between, this shows it again.
Routine SpindleStartUpScene::KeepProgressShown()
{
    while (NewLoadingUI_R43::HasInstance()) {
        if (!NewLoadingUI_R43::Instance()->getProgressCallback) ShowOwnProgress();
        co_await NextFrame();
    }
}

void SpindleStartUpScene::ShowOwnProgress()
{
    const Ref<NewLoadingUI_R43> display = NewLoadingUI_R43::Instance();
    if (!display || !m_progress) return;
    display->getProgressCallback = Bind(sessionManager.get(), &SpindleSessionManager::GetDownloadProgress);
    display->ShowUI();
}

void SpindleStartUpScene::HideProgress()
{
    m_progress.Stop();
    if (const Ref<NewLoadingUI_R43> display = NewLoadingUI_R43::Instance()) display->HideUI();
}

// ---- The machine

void SpindleStartUpScene::Init() { RunStep(Begin()); }

Routine SpindleStartUpScene::Begin()
{
    CheckHasNewVersion();
    if (!SpindleNetworkManager::IsOnline()) {
        co_await Seconds(1);
        StartUpPopups::AskForConnection(Bind(this, &SpindleStartUpScene::Init));
        m_beganWithoutNetwork = true;
        co_return;
    }
    SetState(State::Init);
    if (m_isCommonInited && !HasAll(Flag::InitLoginSDKDone)) SetSubState(AsyncState::InitLoginSDK);
    m_isCommonInited = true;
    if (std::exchange(m_beganWithoutNetwork, false)) CommonConfig::GetConfig(false);
}

void SpindleStartUpScene::SetState(State state, bool isForce)
{
    if (state == m_currentState && !isForce) return;
    m_currentState = state;
    if (state == State::Init) CommonInit();
    else if (state == State::LoadLocalizationData) LoadLocalizationData();
    else if (state == State::LoadBlueprintData) LoadBlueprintData();
}

static void ReadSettings()
{
    if (std::exchange(s_lastStartFailed, false)) SQSettings::Forget(); // the player may have corrected the files since
    SpindleLoadingUtils::CheckSettingsFiles();
    try {
        SQSettings::Init();
    } catch (const std::exception& error) {
        throw SettingsError(std::string("server_settings.json, global_settings.json: ") + error.what());
    }
}

void SpindleStartUpScene::CommonInit()
{
    Language::LoadAvailableLanguages();
    TFUtils::Init();
    ReadSettings();
    sessionManager->Init();
    assetBundleDownloader->Init();
    RBEManager::Instance()->CreateCssManagerInstance(); // tours join it as their tables load
    InitNorvaneSDK();                                   // last, because after a reload this starts the chains at once
}

void SpindleStartUpScene::InitNorvaneSDK()
{
    if (!GameConstants::isReloadingGame && !GameConstants::norvaneSDKInited) {
        NorvanePlatform::EnsureInstantiated();
        AdsPackage::AdsApi()->Init(false, "");
        AdsPackage::AdsApi()->SetOnInitializationFinished(Bind(this, &SpindleStartUpScene::OnInitializationFinished));
        return;
    }
    GameConstants::isReloadingGame = false;
    // The SDK stays through a reload, those who listen to it are new.
    if (const Ptr<IAdsApi> ads = AdsPackage::AdsApi())
        ads->SetOnInitializationFinished([] { LKAdsManager::Instance()->InitNorvaneAdsManagerDone(); });
    if (!HasAll(Flag::InitLoginSDKDone)) SetSubState(AsyncState::InitLoginSDK);
}

void SpindleStartUpScene::OnInitializationFinished()
{
    if (!IsComponentRunning() || GameConstants::isReloadingGame) return; // the start after the reload asks the SDK again
    StartRoutine(SendDeviceToken());
    TrackHardQuit();
    LKAdsManager::Instance()->InitNorvaneAdsManagerDone();
    OnDeviceNorvaneSDKTokenReceived();
}

void SpindleStartUpScene::TrackHardQuit()
{
    if (Preferences::GetInt(kMinimized) != 1) return;
    LKAnalyticsManager::TrackHardQuitEvent("OnApplicationPause");
    Preferences::SetInt(kMinimized, 0);
}

void SpindleStartUpScene::OnDeviceNorvaneSDKTokenReceived()
{
    GameConstants::norvaneSDKInited = true;
    ZQXResourceManager::ReviseResourcePathPrefix();
    if (!HasAll(Flag::InitLoginSDKDone)) SetSubState(AsyncState::InitLoginSDK);
    NorvanePlatform::SetGameLocale(Language::GetLocaleForPushNotify());
    AnalyticsPackage::TrackDeviceProperty("player.ui_locale", Language::GetLocaleForPushNotify());
    AnalyticsPackage::Events().TrackAppOpen("", ValueMap{{"collection_size", -1}, {"collection_max", -1}});
}

void SpindleStartUpScene::InitLoginSDK()
{
    SetSubState(AsyncState::PreAuth);
    SetLoadingState(Flag::InitLoginSDKDone, true);
}

// Apple's sign-in is also initialised later, when the player links an account. That must not start the game a second time.
void SpindleStartUpScene::OnAppleSignInInited()
{
    if (!HasAll(Flag::InitLoginSDKDone)) InitLoginSDK();
}

void SpindleStartUpScene::StartAllChains()
{
    m_progress = StartRoutine(KeepProgressShown());
    RunStep(CheckGameVersion());
    RunBundleStep(GetODLUrlFromS3());
    RunStep(PreAuth());
    SetState(State::LoadBlueprintData);
    SetState(State::LoadLocalizationData);
    RunContentStep(CheckLocalization());
    RunContentStep(CheckBlueprints());
    LoadShaderAssetBundle();
}

void SpindleStartUpScene::LoadShaderAssetBundle() { StartRoutine(ZQXAssetBundleManager::Instance()->LoadShaders()); }

void SpindleStartUpScene::SetSubState(AsyncState state, bool isForce)
{
    if (state == m_currentAsyncState && !isForce) return;
    m_currentAsyncState = state;
    const bool isBundleStep = state >= AsyncState::DownloadAssetBundleManifests && state <= AsyncState::DownloadScenesBundle;
    if (state == AsyncState::DownloadCommonBundle) assetBundleDownloader->SendAnalyticToStartDownloadAB();
    if (isBundleStep) assetBundleDownloader->automaticallyRetry = true; // each step gets one silent retry

    switch (state) {
    case AsyncState::InitLoginSDK: InitLoginSDK(); break;
    case AsyncState::PreAuth: StartAllChains(); break;
    case AsyncState::Login: RunStep(Login()); break;
    case AsyncState::DownloadBlueprints: RunContentStep(DownloadBlueprints()); break;
    case AsyncState::CheckBlueprintVariants: RunContentStep(CheckBlueprintVariants()); break;
    case AsyncState::DownloadBlueprintVariants: RunContentStep(DownloadBlueprintVariants()); break;
    case AsyncState::DownloadLocalization: RunContentStep(DownloadLocalization()); break;
    case AsyncState::DownloadAssetBundleManifests: RunBundleStep(DownloadAssetBundleManifests()); break;
    case AsyncState::CalculateAssetBundleSize: RunBundleStep(CalculateAssetBundleSize()); break;
    case AsyncState::DownloadCommonBundle: RunBundleStep(StartDownloadCommonBundle()); break;
    case AsyncState::DownloadResourcesBundle: RunBundleStep(StartDownloadResourcesBundle()); break;
    case AsyncState::DownloadScenesBundle: RunBundleStep(StartDownloadScenesBundle()); break;
    case AsyncState::GetGameData:
        RunStep(GetGameData());
        RunStep(GetUserData());
        RunStep(GetServerSettings());
        break;
    case AsyncState::LoadScene: RunStep(LoadScene()); break;
    default: break;
    }
}

void SpindleStartUpScene::SetLoadingState(Flag flags, bool value)
{
    if (value) s_loadingState |= int(flags);
    else s_loadingState &= ~int(flags);
    ConnectToFirstBattleIfDue();
    PreloadIfDue();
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
