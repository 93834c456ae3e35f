#pragma once
#include "app/assets/HeldBundle.h"
#include "app/assets/ZQXWWWManager.h"
#include "core/Singleton.h"
#include "engine/core/Task.h"

class AudioMixer;
class Bundle;
class BundleManifest;

// Fetches what the first scenes need: where the content is, the manifest, the sizes, and the three start-up bundles. After a
// failure it asks the player or retries by itself, and then has the start-up run the step again.
class SpindleAssetBundleDownloader : public Singleton<SpindleAssetBundleDownloader> {
    COMPONENT(SpindleAssetBundleDownloader, Singleton<SpindleAssetBundleDownloader>)
public:
    static constexpr const char* RESOURCE_ASSETBUNDLE_NAME = "lk_resource";
    static constexpr const char* SCENE_ASSETBUNDLE_NAME = "lk_scene";
    static constexpr const char* COMMON_ASSETBUNDLE_NAME = "lk_common";
    using BundleCallback = Callback<const Ptr<Bundle>&>;

    void Init();
    Promise<bool> GetODLFromS3(); // false: it failed, and the step will be asked for again
    Promise<bool> GetGameManifestFiles();
    Promise<int64_t> CalculateAssetBundleSize();
    void ShouldShowDownloadPromp(Callback<> next); // at once, or when the player has agreed
    bool ShouldDownloadAssetbundle() const;
    void SendAnalyticToStartDownloadAB();
    Promise<> DownloadCommonBundle();
    Promise<> DownloadResourcesBundle();
    Promise<> DownloadScenesBundle();
    void ApplyRosterAnimHolder();
    void ShowDownloadUI(bool isForceUpdate);
    void HideDownloadUI();
    void ResetAll(); // closes the start-up bundles

    Routine DownloadLoadArenaAssetBundle(BundleCallback done = nullptr);
    Routine DownloadEventRosterAssetBundle(BundleCallback done = nullptr);
    const Ptr<Bundle>& GetArenaBundle() const { return m_arena->Get(); }
    const Ptr<Bundle>& GetEventRosterBundle() const { return m_eventRoster->Get(); }

    std::string odlManifestURL;           // empty until the version file of the content was read
    bool hasStartedGetMainifest = false;  // the manifest is there
    bool hasStartedCalculateSize = false; // the sizes are known
    bool automaticallyRetry = true;       // the next failure is no matter for the player
    bool isDownloadBackground = false;    // while a new player fights the first battle: no popups, no bar
    int64_t commonBytes = 0, resourceBytes = 0, sceneBytes = 0;
    Ptr<BundleManifest> mainAssetBundleManifest;
    Ptr<AudioMixer> masterMixer;

private:
    struct Part { // one of the start-up bundles
        const char* key;
        int64_t SpindleAssetBundleDownloader::*size;
        int errorCode;
        const char* firstStep;
    };
    static const Part kParts[3];

    template <class T>
    Task<T> Own(Task<T> task)
    {
        task.OwnedBy(this);
        return task;
    }
    Task<bool> ReadVersionFile();
    Task<bool> LoadManifest();
    Task<int64_t> MeasureSizes();
    Task<> Download(Part part);
    Routine LoadEventBundle(bool isWanted, std::string name, Ptr<HeldBundle> place, BundleCallback done);
    Ptr<ZQXWWWManager::WWWInfo> Send(Ptr<WebRequest> request);
    std::string NameOf(const Part& part) const;
    void RememberVariant();

    // Tries once more by itself, then asks the player.
    void Fail(const std::string& step, int errorCode, Callback<> retry);
    void AskForConnection(Callback<> retry);
    void OnRetryConnection();
    Routine RetryLater(std::string step, Callback<> retry, double seconds);

    std::string m_baseUrl, m_suffix;
    Map<std::string, Ptr<ZQXWWWManager::WWWInfo>> m_downloads; // by key, for the progress
    List<Ptr<ZQXWWWManager::WWWInfo>> m_requests; // of this start
    List<Ptr<Bundle>> m_bundles;
    List<Callback<>> m_connectionRetries;
    Ptr<HeldBundle> m_arena = New<HeldBundle>(), m_eventRoster = New<HeldBundle>();
    bool m_isInitialised = false, m_isAskingForConnection = false;
};
