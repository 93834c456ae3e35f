#pragma once
#include "core/Singleton.h"
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "engine/core/Routine.h"

#include <atomic>
#include <optional>

class SceneLoad;
class SpindleAssetBundleDownloader;
class SpindleDataLoadingManager;
class SpindleSceneManager;
class SpindleSessionManager;

// Runs the start of the game. Several chains of steps run side by side: the version check, the bundles, the account, loading the
// tables and texts that are on the device, and downloading newer ones. Each step sets a flag when it is done. Once the flags allow
// it, the next scene is loaded in the background, and later shown.
//
// Afterwards it serves as a notice board, where others read whether tables, texts and the player's data have arrived.
class SpindleStartUpScene : public SpindleSingleton<SpindleStartUpScene> {
    COMPONENT(SpindleStartUpScene, SpindleSingleton<SpindleStartUpScene>)
public:
    ENUM_IN_CLASS(State, Invalid = 0, Init, LoadLocalizationData, LoadBlueprintData)
    ENUM_IN_CLASS(AsyncState, Invalid = 0, InitLoginSDK, PreAuth, Login, GetServerSettings, DownloadBlueprints, CheckBlueprintVariants,
        DownloadBlueprintVariants, DownloadLocalization, DownloadAssetBundleManifests, CalculateAssetBundleSize, DownloadCommonBundle,
        DownloadResourcesBundle, DownloadScenesBundle, GetGameData, PreLoadScene, LoadScene)
    // One bit for each step that is done.
    ENUM_IN_CLASS(LoadingState, None = 0, BlueprintsLoaded = 0x2, LocalizationLoaded = 0x4, BlueprintsDownloaded = 0x8,
        LocalizationDownloaded = 0x10, PreAuthDone = 0x20, LoginDone = 0x40, CheckGameVersionDone = 0x80, GetODLUrlFromS3Done = 0x100,
        DownloadAssetBundleManifestsDone = 0x200, CalculateAssetBundleSizeDone = 0x400, GetGameDataDone = 0x800, GetUserDataDone = 0x1000,
        GetServerSettingsDone = 0x2000, PreLoadSceneDone = 0x4000, InitLoginSDKDone = 0x8000, DownloadCommonBundleDone = 0x10000,
        DownloadResourcesBundleDone = 0x20000, DownloadScenesBundleDone = 0x40000, ConnectedToBattleServer = 0x80000,
        DownloadBlueprintVariantsDone = 0x100000)
    friend constexpr LoadingState operator|(LoadingState a, LoadingState b) { return LoadingState(int(a) | int(b)); }
    static constexpr LoadingState kEverything = LoadingState(0x1FFFFE);

    // ---- How far the start has come. Any thread may call the static ones.

    static bool HasAll(LoadingState flags) { return (s_loadingState & int(flags)) == int(flags); }
    static bool GetLoadingState(LoadingState flags) { return (s_loadingState & int(flags)) != 0; } // any of them
    static bool IsReady();                                                                         // tables, texts and the player's data
    static bool IsLoadDoneLocalizationAndBluePrints();
    static bool IsReadyAndPreloadSceneDone();
    static bool IsBlueprintsLoaded() { return HasAll(LoadingState::BlueprintsLoaded); }
    static bool IsBlueprintsDownloaded() { return HasAll(LoadingState::BlueprintsDownloaded); }
    static bool IsLocalizationLoaded() { return HasAll(LoadingState::LocalizationLoaded); }
    static bool IsLocalizationDownloaded() { return HasAll(LoadingState::LocalizationDownloaded); }
    static bool IsBlueprintVariantsDownloaded() { return HasAll(LoadingState::DownloadBlueprintVariantsDone); }
    static bool IsCheckGameVersion() { return HasAll(LoadingState::CheckGameVersionDone); }
    static bool IsAssetBundleDownloaded();
    static std::string GetAllUnfinishLoadingState(); // "LoginDone:False - ", for reports
    bool IsReadyToPreloadScene() const;
    bool IsConnectedToBattleServer() const; // also true for a player who does not begin with a battle
    static bool isMainThread();

    // ---- The machine

    void Init(); // starts, or starts again when there was no network
    void SetState(State state, bool isForce = false);
    // Starts the step of that name. Asking for the step that was started last does nothing, unless it is forced.
    void SetSubState(AsyncState state, bool isForce = false);
    void SetLoadingState(LoadingState flags, bool value);
    void ResetLoadingState(); // everything as before the start
    void InitLoginSDK();
    void OnAppleSignInInited();

    // Ends the running game and starts it anew, from any point.
    void ReloadGame();
    // Shows the scene that was loaded in advance, as soon as its data is there.
    void ActiveScene(bool waitForConnectToBattle);
    void InitBattleConnection(); // for a new player's first battle
    void SetAsyncStateForFTUE(); // gets the bundles while that battle runs

    // During the game: new tables are downloaded when the moment allows it, and the player is asked to reload.
    void VerifyBlueprint(const std::string& variantId = {});
    void ClearOldDataAndCache();

    // The bundle downloader calls these to repeat a step that has failed.
    void GetODLUrlFromS3ErrorCallback();
    void DownloadAssetBundleManifestsErrorCallback();
    void CalculateAssetBundleSizeErrorCallback();
    void DownloadAssetBundleErrorCallback(const std::string& bundleKey);

    static void UpdateNotificationFlowOrder(); // once per process

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnAppPause(bool paused) override;
    void OnAppFocus(bool focused) override;

    // ---- Set by the scene

    Ref<SpindleSceneManager> sceneManager;
    Ref<SpindleDataLoadingManager> dataLoadingManager;
    Ref<SpindleSessionManager> sessionManager;
    Ref<SpindleAssetBundleDownloader> assetBundleDownloader;

    // ---- The notice board

    // Each is set until the server has sent that data; the screens that show it wait until then.
    bool ShouldWaitForSSData = true;
    bool ShouldWaitForPVEData = true;
    bool ShouldWaitForPerkData = true;
    bool ShouldWaitForOffersData = true;
    bool ShouldWaitForLeagueData = true;
    bool ShouldWaitForFactionBadgeData = true;
    bool ShouldForceUpdateOffers = true;  // until the player's segment has refreshed its offers
    bool PVEDataError = false;            // the request for the campaign's progress has failed
    bool IsGetFFDone = false;             // the first state of the faction feud has arrived
    bool ShouldBlockGetFeudState = false; // set with it
    bool wasShowHealthyFactionPopup = false;

    bool ShouldReloadBlueprints = false;   // newer tables are on their way, so a load that runs now is dropped
    bool ShouldReloadLocalization = false; // the same for the texts
    bool ReLoadAfterResetGame = false;     // the last load of the tables ran into a reload of the game

    bool IsLoginNewFlow = false;        // the player chose to log in on the start screens
    bool IsCheckIDGameCenter = false;   // signed in to another Play Games account than the stored one
    bool ReturnedLoginAccount = false;  // a linked account was restored
    bool InitializedAppleLogin = false; // the Facebook sign-in has to wait for that of Apple
    bool SentStartupTime = false;       // the end of the start has been reported, or must not be
    Event<> AssetBundleDoneCallback;    // the last start-up bundle has arrived

    // For the analytics: how often this installation has gone through account recovery, and the notification flow.
    static inline int Track_Flow_Order = 1;
    static inline int Track_Notification_Flow_Order = 1;

private:
    // A step that throws ends its chain. Unless somebody else will repeat it, the player is told and can reload.
    enum class OnFailure { OfferReload, OnlyLog };
    RoutineHandle RunStep(Routine step, OnFailure onFailure = OnFailure::OfferReload);
    Routine Supervise(Routine step, OnFailure onFailure);
    void OfferReload(const std::exception& cause);

    static void CountFlows();
    Routine Begin();
    void CommonInit();
    void InitNorvaneSDK();
    void OnInitializationFinished();
    void OnDeviceNorvaneSDKTokenReceived();
    void StartAllChains();
    void LoadShaderAssetBundle();
    static void TrackHardQuit();
    Routine KeepProgressShown();
    void ShowOwnProgress();
    void HideProgress();

    // StartUpAccount.cpp
    Routine CheckGameVersion();
    Routine PreAuth();
    Routine Login();
    static Routine WaitForLogin();
    Routine SendDeviceToken();
    Routine GetGameData();
    Routine GetUserData();
    Routine GetServerSettings();
    void AskForPlayerDataAgain();

    // StartUpTables.cpp
    RoutineHandle RunContentStep(Routine step);
    void CheckHasNewVersion();
    void ForceDeleteAllBlueprintsAndEtag(bool checkForNewVersion);
    bool CheckForForceClearCache();
    Routine CheckLocalization();
    Routine DownloadLocalization();
    void LoadLocalizationData();
    Routine HandleLoadLocalizationDone();
    Routine CheckBlueprints();
    Routine DownloadBlueprints();
    Routine DropBlueprints();
    void BeginBlueprintProbe();
    void LoadBlueprintData();
    Routine ForceLoadNewBlueprint();
    Routine HandleLoadBlueprintsDone(bool loadFromLocal);
    Routine CheckBlueprintVariants();
    Routine DownloadBlueprintVariants();
    Routine UpdateBlueprintsDuringPlay();

    // StartUpBundles.cpp
    void RunBundleStep(Routine step);
    Routine GetODLUrlFromS3();
    Routine DownloadAssetBundleManifests();
    Routine CalculateAssetBundleSize();
    void DownloadPrompCallback();
    Routine StartDownloadAssetbundleAsync();
    Routine StartDownloadCommonBundle();
    Routine StartDownloadResourcesBundle();
    Routine StartDownloadScenesBundle();
    void FinishedDownloadScenesBundle();
    void SetAllAssetBundleStateDone();

    // StartUpActivation.cpp
    void ConnectToFirstBattleIfDue();
    void PreloadIfDue();
    void StartPreload();
    Routine PreLoadScene(std::string sceneName);
    Routine LoadScene();
    Routine ActivateWhenReady(bool waitForConnectToBattle);
    bool ValidateConditionsToLoadScene() const;
    bool IsForceReloadGameForNewLanguage();
    void CheckGameCenter();
    void TrackReturningPlayer();

    static constexpr LoadingState kTablesAndTexts = LoadingState(0x1E); // both downloaded and loaded
    static constexpr LoadingState kBundles = LoadingState(0x70000);     // all three
    static std::atomic<int> s_loadingState;                             // the LoadingState bits; workers read tables and ask for them

    State m_currentState = State::Invalid;
    AsyncState m_currentAsyncState = AsyncState::Invalid;
    List<RoutineHandle> m_contentSteps; // checks and downloads of tables and texts
    RoutineHandle m_tableLoad, m_textLoad, m_verification, m_progress;
    Ptr<SceneLoad> m_scene; // loaded up to its activation
    std::unique_ptr<LogSubscription> m_log;
    bool m_isPreloadSceneStarted = false;
    bool m_isCommonInited = false;
    bool m_beganWithoutNetwork = false;
    bool m_initedBattleConnection = false;
    bool m_isBlueprintNotModified = false;              // the server has confirmed the copy on the device
    bool m_probesBlueprints = false;                    // the memory that the tables take is being measured
    int m_tableRecoveries = 0, m_textRecoveries = 0;    // new downloads after loads that failed
    double m_lastPauseTime = 0, m_lastVerification = 0; // real time
    std::optional<DateTime> m_lostFocusTime;            // by the server's clock
};
