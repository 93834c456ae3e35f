#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Routine.h"

class Bundle;
class BundleManifest;

ENUM(AssetBundleType, None = 0, OnDemandLoose, OnDemandBundle)
enum class UnloadObjects { Keep, Destroy };

// The bundles that are open, by name, and the assets that are in them. Everything that is opened passes through here.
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
    void UnloadQueuedAssetBundles(); // before each scene load
    bool IsUnloading() const;

    Routine LoadMainManifest(std::string platformUrl);
    Routine LoadODBManifest(std::string platformUrl);
    Routine LoadODLManifestZipFile(std::string platformUrl);
    Routine GetODLUrlFromS3(Callback<const std::string&> done); // with the error, empty when it worked
    Ptr<BundleManifest> GetMainManifest() const;
    Ptr<BundleManifest> GetODBManifest() const;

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

private:
    std::string m_odlUrl, m_odbUrl;
};
