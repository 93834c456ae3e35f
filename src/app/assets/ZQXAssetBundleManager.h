#pragma once
#include "app/assets/ZQXWWWManager.h"
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"

class Bundle;
class BundleManifest;

ENUM(AssetBundleType, None = 0, OnDemandLoose, OnDemandBundle)
enum class UnloadObjects { Keep, Destroy };

// The bundles that are open, by name, and the assets that are in them. Everything that is opened passes through here.
// Several who want one bundle share its load.
class ZQXAssetBundleManager : public ZQXSingleton<ZQXAssetBundleManager> {
    COMPONENT(ZQXAssetBundleManager, ZQXSingleton<ZQXAssetBundleManager>)
public:
    struct Request {
        std::string baseUrl, name;
        bool isODL = false;
        AssetBundleType type = AssetBundleType::None;
        bool cache = true; // keeps it in the registry
        bool showProgressBar = true;
    };
    using Loaded = Callback<bool, const std::string&, const Ptr<Bundle>&>; // whether it worked, the error, the bundle

    void LoadAssetBundle(Request request, Loaded done);
    Routine LoadAssetBundleCoroutine(Request request, Loaded done);
    Routine LoadShaders();

    Routine CacheAssetBundle(Ptr<Bundle> bundle, std::string name); // one that was obtained elsewhere
    void UncacheAssetBundle(const Ptr<Bundle>& bundle);
    static Ptr<Bundle> GetAssetBundleByName(std::string_view name); // in any letter case; none when it isn't loaded
    static bool IsAssetBundleLoaded(std::string_view name) { return bool(GetAssetBundleByName(name)); }
    Ptr<Bundle> GetAssetBundleForResource(std::string_view path) const;
    std::string GetResourceExtension(std::string_view path) const;

    static void UnloadAssetBundle(const Ptr<Bundle>& bundle, UnloadObjects objects, bool queued = false);
    void UnloadQueuedAssetBundles(); // before each scene load, and when nothing has been loaded for 5 s
    bool IsUnloading() const { return m_isUnloading; }

    Routine LoadMainManifest(std::string platformUrl);
    Routine LoadODBManifest(std::string platformUrl);
    Routine LoadODLManifestZipFile(std::string platformUrl);
    Routine GetODLUrlFromS3(Callback<const std::string&> done); // with the error, empty when it worked
    const Ptr<BundleManifest>& GetMainManifest() const { return m_mainManifest.content; }
    const Ptr<BundleManifest>& GetODBManifest() const { return m_odbManifest.content; }

    bool IsBusy() const;
    float GetLoadProgress(bool currentFileOnly, bool useFTUE) const;
    bool IsBundleCached(const std::string& name) const;
    static void ClearCache(); // of downloaded bundles
    static bool IsDiskSpaceFull();
    static bool IsDiskSpaceAvailable(int requiredMegabytes);

    std::string AssetBundleURL, ODLVersionFileURL, ODBVersionFileURL;
    const std::string& GetODLAssetBundleURL() const { return m_odlUrl; }
    const std::string& GetODBAssetBundleURL() const { return m_odbUrl; }
    void SetODLAssetBundleURL(const std::string& url); // another one drops what was read from the old place
    void SetODBAssetBundleURL(const std::string& url);

    int CurrentLoadStep = 0, TotalLoadSteps = 0; // of a download of several bundles

    void OnFrame() override;

private:
    enum Kind { Main, AfterFirstSteps, OnDemand }; // whose progress is asked for apart
    struct AssetInfo {
        std::string extension;
        Ptr<Bundle> bundle;
    };
    struct Answer {
        Ptr<Bundle> bundle;
        std::string error;
    };
    Routine LoadBuiltIn(std::string name, bool cache, Ptr<Answer> answer);
    Routine Download(Request request, Ptr<Answer> answer);
    struct Manifest {
        Ptr<BundleManifest> content;
        bool loading = false;
    };
    Routine LoadManifest(std::string url, Manifest ZQXAssetBundleManager::*which);
    Routine UnloadQueued();
    Routine ParseODLManifest(std::string text);
    bool IsIdle() const;

    Map<std::string, Ptr<Bundle>> m_bundles;
    Map<std::string, AssetInfo> m_assets; // by path without extension
    List<std::string> m_loading;          // names
    List<Ptr<Bundle>> m_unloadQueue;
    Manifest m_mainManifest, m_odbManifest;
    bool m_odlManifestLoading = false;
    std::optional<Map<std::string, std::string>> m_odlHashes; // of bundles with a single asset
    double m_lastUrlUpdate = -1, m_idleSince = -1;
    Ptr<ZQXWWWManager::WWWInfo> m_downloads[3];
    float m_loadProgress = 0;
    int m_busy = 0;
    bool m_isUnloading = false;
    std::string m_odlUrl, m_odbUrl;
};
