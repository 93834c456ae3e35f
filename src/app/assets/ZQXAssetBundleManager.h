#pragma once
#include "app/assets/BundleResult.h"
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Map.h"
#include "engine/core/Task.h"

class BundleManifest;
struct Hash128;
struct OdlManifest;
struct WatchedRequest;

// None: a main bundle. OnDemandLoose (ODL): a single picture or sound. OnDemandBundle (ODB): a superstar, a move or a map.
ENUM(AssetBundleType, None = 0, OnDemandLoose, OnDemandBundle)

// What happens to the templates that were loaded from a bundle when it closes.
enum class UnloadObjects { Keep, Destroy };

// Owns all open bundles, and knows which of them holds an asset. Requests for the same bundle share one load. The manager
// survives a reload, with its bundles and manifests.
class ZQXAssetBundleManager : public ZQXSingleton<ZQXAssetBundleManager> {
    COMPONENT(ZQXAssetBundleManager, ZQXSingleton<ZQXAssetBundleManager>)
public:
    static constexpr bool USE_VERSION_FILE_FROM_S3 = true; // the server says where the on-demand content is
    static constexpr const char* LOCAL_MANIFEST_CACHE_DIRECTORY = "ManifestCache";
    static constexpr const char* ETAG_EXTENSION = ".LarkspurEtag";

    // ---- Loading

    struct Request {
        std::string baseUrl, name;
        AssetBundleType type = AssetBundleType::None;
        bool cache = true; // keeps it in the registry
        bool showProgressBar = true;
    };
    // Answers at the end of this frame at the earliest. The load goes on even when its caller is gone.
    Promise<BundleResult> LoadAssetBundleCoroutine(Request request);
    void LoadAssetBundle(Request request, Callback<const BundleResult&> done) { LoadAssetBundleCoroutine(std::move(request)).Then(done); }
    void JQVLoadODLAsset(const std::string& baseUrl, const std::string& name); // preloads a loose bundle
    Routine LoadShaders();

    // ---- Registry

    Routine CacheAssetBundle(Ptr<Bundle> bundle, std::string name); // one that was obtained elsewhere
    void UncacheAssetBundle(const Ptr<Bundle>& bundle);
    static Ptr<Bundle> GetAssetBundleByName(std::string_view name); // in any letter case; none when it isn't loaded
    static bool IsAssetBundleLoaded(std::string_view name) { return bool(GetAssetBundleByName(name)); }
    Ptr<Bundle> GetAssetBundleForResource(std::string_view path) const;
    std::string GetResourceExtension(std::string_view path) const;
    float GetAssetBundleInitProgress() const; // of the bundle whose assets are being listed; -1 without one

    // ---- Closing. Pictures and sounds from a closed bundle stay for as long as somebody holds them.

    static void UnloadAssetBundle(const Ptr<Bundle>& bundle, UnloadObjects objects, bool queued = false);
    void UnloadQueuedAssetBundles(); // before each scene load, and when nothing has been loaded for 5 s
    bool IsUnloading() const { return isUnloading; }

    // ---- Manifests and addresses

    Routine LoadMainManifest(std::string platformUrl);
    Routine LoadODBManifest(std::string platformUrl);
    Routine LoadMainFullManifest(std::string platformUrl);
    const Ptr<BundleManifest>& GetMainManifest() const { return mainManifest.content; }
    const Ptr<BundleManifest>& GetODBManifest() const { return odbManifest.content; }
    const Ptr<BundleManifest>& GetMainFullManifest() const { return mainFullManifest.content; }

    Routine GetODLUrlFromS3(Callback<const std::string&> done); // with the error, empty when it worked
    Routine LoadODLManifestZipFile(std::string platformUrl);    // ends at once while another one runs
    void LoadODLHashList(std::string json);                     // starts reading it, unless there is a list or one is being read
    const Ptr<OdlManifest>& GetODLHashList() const { return odlHashList; }
    static void ChangeEtagToDownloadODLManifest();
    static std::string odlManifestZipName();
    static std::string odlManifestName();

    const std::string& GetODLAssetBundleURL() const { return odlAssetBundleURL; }
    const std::string& GetODBAssetBundleURL() const { return odbAssetBundleURL; }
    void SetODLAssetBundleURL(const std::string& url); // a new address drops the manifest of the old one
    void SetODBAssetBundleURL(const std::string& url);

    // ---- Progress and state

    bool IsBusy() const;
    void SetIsBusy(bool busy) { isBusy += busy ? 1 : -1; }
    bool IsDownloadingMainBundle() const { return bool(activeWWWinfo); }
    float GetLoadProgress(bool currentFileOnly, bool useFTUE) const;
    bool IsBundleCached(const std::string& name) const;
    static void ClearCache(); // of downloaded bundles
    static bool IsDiskSpaceFull() { return !IsDiskSpaceAvailable(0); }
    static bool IsDiskSpaceAvailable(int requiredMegabytes);

    // ---- The tutorial's download of the resources and the scenes. It retries until both have arrived.

    void LoadFullResourcesAssetBundle();
    void LoadFullScenesAssetBundle();
    void ShowProgressBarForFullResourceBundle();
    void HideProgressBarForFullResourceBundle();
    float GetFullResourceLoadProgress(const Ptr<WatchedRequest>& download, bool currentFileOnly) const;
    static bool isLoadedResource(); // it has succeeded once on this device
    static void SetIsLoadedResource(bool loaded);

    void OnFrame() override;

    static inline int MinimumDiskSpace = 300;            // MB
    List<std::string> ListLocalAssetBundle = {"shader"}; // shipped with the game, never downloaded
    std::string AssetBundleURL, ODLVersionFileURL, ODBVersionFileURL;
    int CurrentLoadStep = 0, TotalLoadSteps = 0; // of a download of several bundles
    bool isDownloadFullAssetbundleDone = false;

private:
    struct AssetInfo {
        std::string extension;
        Ptr<Bundle> assetBundle;
    };
    struct UnloadQueueItem {
        Ptr<Bundle> assetBundle;
        UnloadObjects objects;
    };
    struct Manifest {
        Routine WaitWhileLoading();
        Routine Download(std::string url); // leaves `content` empty when it fails

        Ptr<BundleManifest> content;
        bool isLoading = false;
    };
    static constexpr int64_t kAssumedFullSize = 15 << 20;

    Task<BundleResult> Load(Request request);
    Routine OpenBuiltIn(std::string name, BundleResult* result);
    Routine Download(Request request, BundleResult* result);
    Routine FindHash(Request request, std::optional<Hash128>* hash);
    Routine DownloadVersion(std::string url, Hash128 hash, Ptr<WatchedRequest>* slot, BundleResult* result);
    Ptr<WatchedRequest>* SlotOfDownload(const Request& request);
    Routine UnloadQueuedAssetBundlesCoroutine();
    bool IsIdle() const;

    bool IsUrlRefreshDue() const;
    Routine FetchODLHashList(std::string url);
    Routine ReadODLManifestZip(std::string zip);
    Routine ParseODLHashList(std::string json);

    Routine LoadFullAssetBundleCoroutine(std::string name, Callback<> done);
    Routine TryFullAssetBundle(std::string name, BundleResult* result);
    Routine CalculateFullResourceBundleSize(std::string url);
    void FinishFullDownload();
    bool GetFullResourceProgress(std::string& message, float& progress) const;

    Map<std::string, Ptr<Bundle>> assetBundleDict;
    Map<std::string, AssetInfo> assetInfoDict; // by path without extension
    int getExtensionsCount = 0, getExtensionsProgress = 0;
    List<std::string> loadingAssetBundles;
    List<UnloadQueueItem> unloadQueue;
    bool isUnloading = false;
    double idleStartTime = -1;

    Manifest mainManifest, odbManifest, mainFullManifest;
    Ptr<OdlManifest> odlHashList;
    bool odlManifestLoading = false, isParsingODLHasList = false;
    double lastAssetBundleURLUpdate = -1;
    std::string odlAssetBundleURL, odbAssetBundleURL;

    Ptr<WatchedRequest> activeWWWinfo, activeFTUEWWWinfo, activeODLWWWinfo, fullResourceWWWinfo;
    float loadProgress = 0; // while no download runs
    int isBusy = 0;         // requests with a progress bar
    int64_t totalFullResourceBundleSize = kAssumedFullSize;
};
