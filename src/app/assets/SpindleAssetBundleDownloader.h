#pragma once
#include "app/assets/BundleResult.h"
#include "app/assets/HeldBundle.h"
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Task.h"

class AudioMixer;
class AudioSource;
class BundleManifest;
class FileDownload;
class RetryPrompt;
struct ContentVersion;

// Fetches what the first scenes need: the content's addresses, the manifest, the sizes, and the three start-up bundles.
// After a failure it retries once by itself, then asks the player. A retry has the start-up run the failed step again.
class SpindleAssetBundleDownloader : public Singleton<SpindleAssetBundleDownloader> {
    COMPONENT(SpindleAssetBundleDownloader, Singleton<SpindleAssetBundleDownloader>)
public:
    // The keys of the three bundles.
    static constexpr const char* RESOURCE_ASSETBUNDLE_NAME = "lk_resource";
    static constexpr const char* SCENE_ASSETBUNDLE_NAME = "lk_scene";
    static constexpr const char* COMMON_ASSETBUNDLE_NAME = "lk_common";
    ENUM_IN_CLASS(SpindleAssetBundleType, MainAssetBundle = 0, ODB, ODL)
    using BundleCallback = Callback<const Ptr<Bundle>&>;

    // ---- The steps, in their order. A promise is rejected, or answers false, when its step has failed and will be retried.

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
    void ResetAll(); // closes the bundles of an unfinished start-up

    std::string GetAssetBundlePath(SpindleAssetBundleType type, const std::string& name) const;
    int64_t CommonBytes() const { return m_common.size; }
    int64_t ResourceBytes() const { return m_resources.size; }
    int64_t SceneBytes() const { return m_scenes.size; }

    // ---- Bundles of the current event

    Routine DownloadLoadArenaAssetBundle(BundleCallback done = nullptr);
    Routine DownloadEventRosterAssetBundle(BundleCallback done = nullptr);
    const Ptr<Bundle>& arenaBundle() const { return m_arena->Get(); }
    const Ptr<Bundle>& GetEventRosterBundle() const { return m_eventRoster->Get(); }

    void OnCreated() override;
    void OnDestroyed() override;

    bool forceLowResAssets = false;
    Ptr<AudioMixer> masterMixer;
    Ref<AudioSource> musicAudioSource; // plays the first music, during the full download

    std::string odlManifestURL;           // empty until the version file of the content was read
    bool hasStartedGetMainifest = false;  // the manifest is there
    bool hasStartedCalculateSize = false; // the sizes are known
    bool automaticallyRetry = true;       // the next failure is retried without a popup
    bool isDownloadBackground = false;    // while a new player fights the first battle: no popups, no bar
    int64_t totalMainAssetBundleSize = 0;
    Ptr<BundleManifest> mainAssetBundleManifest;

private:
    struct MainBundle {
        const char* key;
        const char* errorCode;
        const char* firstStep;
        std::string name; // for this device
        int64_t size = 0;
        Ptr<FileDownload> download; // the latest, for the loading bar
    };

    struct Failure {
        std::string step, errorCode;
        Callback<> retry;
        DownloadTrouble trouble = DownloadTrouble::Network;
        bool isBundle = false;
    };

    void CacheMainAssetBundleNames(const std::string& variant);
    void SaveAndLoadBundleVersionCached();
    std::string GetMainUrl(const std::string& name) const { return GetAssetBundlePath(SpindleAssetBundleType::MainAssetBundle, name); }
    bool IsBundleCached(const std::string& name) const;
    bool IsMainAssetBundleCached() const;

    Task<bool> ReadVersionFile();
    void UseContentVersion(const ContentVersion& version);
    Task<bool> LoadManifest();
    Task<int64_t> MeasureSizes();
    Promise<> DownloadBundle(MainBundle& bundle);
    Task<> LoadAndRegister(MainBundle* bundle);
    Routine GetMainAssetBundle(MainBundle* bundle, BundleResult* result);
    void FinishLastBundle();
    void UnloadAssetBundle(const std::string& assetName);

    void HandleOnClickContinueButton();
    void HandleOnClickQuitButton();
    void StopListeningToPrompt();

    Routine WaitToShowDownloadUI();
    Routine WaitToHideUI();
    bool GetProgressCallback(std::string& message, float& progress);
    void ForgetDownloads();

    void Fail(const Failure& failure, const std::string& reason);
    Routine WaitToRetry_IE(std::string step, Callback<> retry);
    void ShowMessage(DownloadTrouble trouble, const std::string& errorCode, Callback<> retry);
    void OnConnectionError(Callback<> retry);
    void RetryConnectionCallback();

    std::string baseMainAssetBundleURL, baseOdbURL, baseOdlURL;
    std::string suffix; // of this device's quality; empty until Init
    MainBundle m_common, m_resources, m_scenes;
    List<Ptr<Bundle>> assetbundlesLoaded;
    Callback<> DownloadPrompCallback;
    Ref<RetryPrompt> m_prompt;
    RoutineHandle retryCR, m_showing, m_hiding;
    List<Callback<>> ConnectionErrorCallback; // retries that wait for the connection popup's button
    bool isDiskFullSent = false;
    Ptr<HeldBundle> m_arena = New<HeldBundle>(), m_eventRoster = New<HeldBundle>();
};
