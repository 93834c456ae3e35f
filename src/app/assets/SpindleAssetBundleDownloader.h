#pragma once
#include "app/assets/BundleResult.h"
#include "app/assets/HeldBundle.h"
#include "core/Singleton.h"
#include "engine/core/Map.h"
#include "engine/core/Task.h"

class AudioMixer;
class AudioSource;
class BundleManifest;
class FileDownload;
class RetryPrompt;
class WebRequest;
struct WatchedRequest;

// Fetches what the first scenes need: where the content is, the manifest, the sizes, and the three start-up bundles. After a
// failure it tries once more by itself, then asks the player; either way the start-up runs the step again.
class SpindleAssetBundleDownloader : public Singleton<SpindleAssetBundleDownloader> {
    COMPONENT(SpindleAssetBundleDownloader, Singleton<SpindleAssetBundleDownloader>)
public:
    // The keys of the three bundles.
    static constexpr const char* RESOURCE_ASSETBUNDLE_NAME = "lk_resource";
    static constexpr const char* SCENE_ASSETBUNDLE_NAME = "lk_scene";
    static constexpr const char* COMMON_ASSETBUNDLE_NAME = "lk_common";
    using BundleCallback = Callback<const Ptr<Bundle>&>;

    // ---- The steps, in their order. A promise is rejected, or answers false, when the step will be asked for again.

    void Init();
    Promise<bool> GetODLFromS3();
    Promise<bool> GetGameManifestFiles();
    Promise<int64_t> CalculateAssetBundleSize();
    void ShouldShowDownloadPromp(Callback<> next); // at once, or when the player has agreed
    bool ShouldDownloadAssetbundle() const;
    void SendAnalyticToStartDownloadAB();
    Promise<> DownloadCommonBundle(); // these stay pending while the disk is full
    Promise<> DownloadResourcesBundle();
    Promise<> DownloadScenesBundle();
    void ApplyRosterAnimHolder();

    void SetParamToRetry(bool retry) { automaticallyRetry = retry; }
    void ShowDownloadUI(bool isForceUpdate);
    void HideDownloadUI();
    void ResetAll(); // closes the bundles of a start-up that has not come to its end

    // ---- Bundles of the present event

    Routine DownloadLoadArenaAssetBundle(BundleCallback done = nullptr);
    Routine DownloadEventRosterAssetBundle(BundleCallback done = nullptr);
    const Ptr<Bundle>& GetArenaBundle() const { return m_arena->Get(); }
    const Ptr<Bundle>& GetEventRosterBundle() const { return m_eventRoster->Get(); }

    void OnCreated() override;

    bool forceLowResAssets = false;
    Ptr<AudioMixer> masterMixer;
    Ref<AudioSource> musicAudioSource; // plays the first music, during the full download

    std::string odlManifestURL;           // empty until the version file of the content was read
    bool hasStartedGetMainifest = false;  // the manifest is there
    bool hasStartedCalculateSize = false; // the sizes are known
    bool automaticallyRetry = true;       // the next failure is no matter for the player
    bool isDownloadBackground = false;    // while a new player fights the first battle: no popups, no bar
    int64_t commonBytes = 0, resourceBytes = 0, sceneBytes = 0, totalMainAssetBundleSize = 0;
    Ptr<BundleManifest> mainAssetBundleManifest;

private:
    struct MainBundle {
        const char* key;
        int64_t SpindleAssetBundleDownloader::* size;
        const char* errorCode;
        const char* firstStep;
    };
    static const MainBundle kCommon, kResources, kScenes;

    struct Failure {
        std::string step, errorCode;
        Callback<> retry;
        DownloadTrouble trouble = DownloadTrouble::Network;
    };

    void CacheMainAssetBundleNames(const std::string& suffix);
    void SaveAndLoadBundleVersionCached();
    bool IsBundleCached(const std::string& name) const;
    bool IsMainAssetBundleCached() const;
    static Ptr<WatchedRequest> Send(const Ptr<WebRequest>& request);

    Task<bool> ReadVersionFile();
    Task<bool> LoadManifest();
    Task<int64_t> MeasureSizes();
    Promise<> DownloadBundle(const MainBundle& bundle);
    Task<> LoadAndRegister(MainBundle bundle);
    Routine GetMainAssetBundle(MainBundle bundle, BundleResult* result);
    void UnloadAssetBundle(const std::string& containing);
    Routine LoadEventBundle(bool isWanted, std::string name, Ptr<HeldBundle> place, BundleCallback done);

    void HandleOnClickContinueButton();
    void HandleOnClickQuitButton();
    void StopListeningToPrompt();

    Routine WaitToShowDownloadUI();
    Routine WaitToHideUI();
    bool GetProgressCallback(std::string& message, float& progress);

    void Fail(const Failure& failure, const std::string& reason);
    Routine WaitToRetry_IE(std::string step, Callback<> retry);
    void ShowMessage(DownloadTrouble trouble, const std::string& errorCode, Callback<> retry);
    void OnConnectionError(Callback<> retry);
    void RetryConnectionCallback();

    std::string baseMainAssetBundleURL, suffix;
    Map<std::string, std::string> MainAssetBundleNameDict; // by key
    Map<std::string, Ptr<FileDownload>> m_downloads;       // by key, for the progress
    List<Ptr<Bundle>> assetbundlesLoaded;
    Callback<> DownloadPrompCallback;
    Ref<RetryPrompt> m_prompt;
    RoutineHandle retryCR, m_showing, m_hiding;
    List<Callback<>> ConnectionErrorCallback; // those that wait for the connection popup's button
    bool isDiskFullSent = false;
    Ptr<HeldBundle> m_arena = New<HeldBundle>(), m_eventRoster = New<HeldBundle>();
};
