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

// Main bundles; loose ones, which hold one picture or sound each; and those with all that one superstar, move or map needs.
ENUM(AssetBundleType, None = 0, OnDemandLoose, OnDemandBundle)
enum class UnloadObjects { Keep, Destroy };

// The bundles that are open, by name, and the assets that are in them. Everything that is opened passes through here, and
// several who want one bundle share its load. It outlives a reload, with all that it holds.
class ZQXAssetBundleManager : public ZQXSingleton<ZQXAssetBundleManager> {
    COMPONENT(ZQXAssetBundleManager, ZQXSingleton<ZQXAssetBundleManager>)
public:
    // ---- Loading

    struct Request {
        std::string baseUrl, name;
        AssetBundleType type = AssetBundleType::None;
        bool cache = true; // keeps it in the registry
        bool showProgressBar = true;
    };
    // Ends with this frame at the earliest, and goes on when nobody waits for it any more.
    Promise<BundleResult> LoadAssetBundleCoroutine(Request request);
    void LoadAssetBundle(Request request, Callback<const BundleResult&> done) { LoadAssetBundleCoroutine(std::move(request)).Then(done); }
    void JQVLoadODLAsset(const std::string& baseUrl, const std::string& name); // ahead of its use
    Routine LoadShaders();

    // ---- Registry

    Routine CacheAssetBundle(Ptr<Bundle> bundle, std::string name); // one that was obtained elsewhere
    void UncacheAssetBundle(const Ptr<Bundle>& bundle);
    static Ptr<Bundle> GetAssetBundleByName(std::string_view name); // in any letter case; none when it isn't loaded
    static bool IsAssetBundleLoaded(std::string_view name) { return bool(GetAssetBundleByName(name)); }
    Ptr<Bundle> GetAssetBundleForResource(std::string_view path) const;
    std::string GetResourceExtension(std::string_view path) const;
    float GetAssetBundleInitProgress() const; // of the bundle whose assets are being listed; -1 without one

    // ---- Closing. What was loaded from a bundle stays for as long as somebody holds it.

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
    const Ptr<OdlManifest>& GetODLHashList() const { return odlHashList; }
    static void ChangeEtagToDownloadODLManifest();
    static std::string odlManifestZipName();
    static std::string odlManifestName();

    const std::string& GetODLAssetBundleURL() const { return odlAssetBundleURL; }
    const std::string& GetODBAssetBundleURL() const { return odbAssetBundleURL; }
    void SetODLAssetBundleURL(const std::string& url); // another one drops what was read from the old place
    void SetODBAssetBundleURL(const std::string& url);

    // ---- Progress and state

    bool IsBusy() const;
    bool IsDownloadingMainBundle() const { return bool(activeWWWinfo); }
    float GetLoadProgress(bool currentFileOnly, bool useFTUE) const;
    bool IsBundleCached(const std::string& name) const;
    static void ClearCache(); // of downloaded bundles
    static bool IsDiskSpaceFull() { return !IsDiskSpaceAvailable(0); }
    static bool IsDiskSpaceAvailable(int requiredMegabytes);

    // ---- The tutorial's download of the resources and the scenes. It tries until both are there.

    void LoadFullResourcesAssetBundle();
    void LoadFullScenesAssetBundle();
    void ShowProgressBarForFullResourceBundle();
    void HideProgressBarForFullResourceBundle();
    static bool isLoadedResource(); // it has succeeded once on this device

    void OnFrame() override;

    static inline int MinimumDiskSpace = 300;            // MB
    List<std::string> ListLocalAssetBundle = {"shader"}; // they lie among the game's own files and are never downloaded
    std::string AssetBundleURL, ODLVersionFileURL, ODBVersionFileURL;
    int CurrentLoadStep = 0, TotalLoadSteps = 0; // of a download of several bundles
    bool isDownloadFullAssetbundleDone = false;

private:
    struct AssetInfo {
        std::string extension;
        Ptr<Bundle> assetBundle;
    };
    struct Manifest {
        Ptr<BundleManifest> content;
        bool isLoading = false;
    };
    static constexpr int64_t kAssumedFullSize = 15 << 20;

    Task<BundleResult> Load(Request request);
    Routine OpenBuiltIn(std::string name, BundleResult* result);
    Routine Download(Request request, BundleResult* result);
    Routine DownloadVersion(std::string url, Hash128 hash, Ptr<WatchedRequest>* running, BundleResult* result);
    Ptr<WatchedRequest>* PlaceOfDownload(const Request& request);
    Routine LoadManifest(std::string url, Manifest* manifest);
    Routine FetchODLHashList(std::string url);
    Routine UnloadQueuedAssetBundlesCoroutine();
    bool IsIdle() const;
    float GetProgressOf(const Ptr<WatchedRequest>& download, bool currentFileOnly) const;

    Routine LoadFullAssetBundleCoroutine(std::string name, Callback<> done);
    Routine TryFullAssetBundle(std::string name, BundleResult* result);
    Routine CalculateFullResourceBundleSize(std::string url);
    void FinishFullDownload();
    bool GetFullResourceProgress(std::string& message, float& progress) const;

    Map<std::string, Ptr<Bundle>> assetBundleDict;
    Map<std::string, AssetInfo> assetInfoDict; // by path without extension
    int getExtensionsCount = 0, getExtensionsProgress = 0;
    List<std::string> loadingAssetBundles;
    List<Ptr<Bundle>> unloadQueue;
    bool isUnloading = false;
    double idleStartTime = -1;

    Manifest mainManifest, odbManifest, mainFullManifest;
    Ptr<OdlManifest> odlHashList;
    bool odlManifestLoading = false;
    double lastAssetBundleURLUpdate = -1;
    std::string odlAssetBundleURL, odbAssetBundleURL;

    Ptr<WatchedRequest> activeWWWinfo, activeFTUEWWWinfo, activeODLWWWinfo, fullResourceWWWinfo;
    float loadProgress = 0; // while no download runs
    int isBusy = 0;         // requests with a progress bar
    int64_t totalFullResourceBundleSize = kAssumedFullSize;
};
