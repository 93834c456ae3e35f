/*
 * Finds, downloads, registers and closes bundles. Load answers from the registry, waits for
 * another load of the same name, or takes the packaged file or the download path, and registers
 * the result if the request asks for it. Unless the staged download is ready, a download first
 * needs a hash from the manifest of its type. The registry maps names to bundles and asset paths
 * to the bundle that holds them, and closing a bundle removes both kinds of entry. Queued closings
 * wait for UnloadQueuedAssetBundles, which OnFrame calls after an idle time, and then for the
 * running resource loads.
 */
#include "app/assets/ZQXAssetBundleManager.h"

#include "app/assets/ABManager.h"
#include "app/assets/ContentLocations.h"
#include "app/assets/HoldCount.h"
#include "app/assets/OdlManifest.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXSmartBundle.h"
#include "app/assets/ZQXWWWManager.h"
#include "core/ZQXRoutineManager.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleCache.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"

DESCRIBE(ZQXAssetBundleManager)
{
    HOLDS(assetBundleDict, assetInfoDict, unloadQueue, activeWWWinfo, activeFTUEWWWinfo, activeODLWWWinfo, fullResourceWWWinfo)
}

// ---- Loading

namespace {
// Marks a bundle as loading, so that other requests for it wait.
class LoadingMark {
public:
    LoadingMark(List<std::string>& names, std::string name) : m_names(names), m_name(std::move(name)) { m_names.Add(m_name); }
    LoadingMark(const LoadingMark&) = delete;
    ~LoadingMark() { m_names.Remove(m_name); }

private:
    List<std::string>& m_names;
    std::string m_name;
};
} // namespace

Promise<BundleResult> ZQXAssetBundleManager::LoadAssetBundleCoroutine(Request request) { return Load(std::move(request)).OwnedBy(this); }

void ZQXAssetBundleManager::JQVLoadODLAsset(const std::string& baseUrl, const std::string& name)
{
    // The promise is dropped, so the caller learns nothing of a failure.
    LoadAssetBundleCoroutine({.baseUrl = baseUrl, .name = name, .type = AssetBundleType::OnDemandLoose});
}

Task<BundleResult> ZQXAssetBundleManager::Load(Request request)
{
    co_await EndOfFrame();
    const HoldCount busy(isBusy, request.showProgressBar ? 1 : 0);
    const std::string& name = request.name;
    loadProgress = 0;

    if (const Ptr<Bundle> open = GetAssetBundleByName(name)) {
        if (request.type != AssetBundleType::None) loadProgress = 1;
        co_return BundleResult{open};
    }

    // When a shared load fails, the first of the waiting requests tries again and the others keep waiting.
    if (loadingAssetBundles.Contains(name)) co_await Until([&] { return !loadingAssetBundles.Contains(name); });
    if (const Ptr<Bundle> shared = GetAssetBundleByName(name)) {
        loadProgress = 1;
        co_return BundleResult{shared};
    }

    // Nothing suspends between the last look into the registry and this mark, so no other load can
    // slip in. It goes when the coroutine ends, after the registration below, so waiting requests
    // find a registered bundle instead of loading it twice.
    const LoadingMark mark(loadingAssetBundles, name);
    BundleResult result;
    const bool isBuiltIn = ListLocalAssetBundle.Contains(name);
    // A packaged name is not downloaded even if its file fails to open. Without a base address
    // there is no download either, and the result stays empty.
    const bool downloads = !isBuiltIn && !request.baseUrl.empty();
    if (isBuiltIn) co_await OpenBuiltIn(name, &result);
    if (downloads) co_await Download(request, &result);
    if (request.cache) co_await CacheAssetBundle(result.bundle, name);
    if (result.bundle && request.type == AssetBundleType::None) loadProgress = 1;
    if (downloads) co_await NextFrame(); // the display draws the full bar before the caller goes on
    co_return result;
}

Routine ZQXAssetBundleManager::OpenBuiltIn(std::string name, BundleResult* result)
{
    // Only the part after the last slash names the file: "ui/shader" gives "shader". Without a
    // slash, rfind gives npos, and npos + 1 wraps to 0, which keeps the whole name.
    const std::string file = Files::Packaged("AssetBundle/" + kPlatform + "/" + name.substr(name.rfind('/') + 1));
    if (Files::Exists(file)) result->bundle = co_await Bundle::OpenAsync(file);
}

Routine ZQXAssetBundleManager::LoadShaders()
{
    BundleResult result;
    co_await OpenBuiltIn("shader", &result);
    // Registered by name, so that a later request for "shader" is answered from the registry. If
    // the file is absent the bundle is null and nothing is registered.
    co_await CacheAssetBundle(result.bundle, "shader");
}

Routine ZQXAssetBundleManager::Download(Request request, BundleResult* result)
{
    // The staged download finds its bundles by name alone, so neither a manifest nor an address is
    // needed on this path.
    if (ZQXSmartBundle::IsReady()) {
        co_await ZQXSmartBundle::Instance()->LoadFromCacheOrDownload(
            request.name, [result](const BundleResult& staged) { *result = staged; });
        co_return;
    }

    const std::string looseUrlBefore = odlAssetBundleURL;
    std::optional<Hash128> hash;
    co_await FindHash(request, &hash);
    if (!hash) co_return;
    // Refreshing the loose manifest may have shown that the content has moved; the hash belongs to the new address then.
    if (request.type == AssetBundleType::OnDemandLoose && odlAssetBundleURL != looseUrlBefore) request.baseUrl = odlAssetBundleURL;

    const std::string latest = PlatformUrl(request.baseUrl);
    // This may be the address of an older folder that holds the same content. If that fails, the
    // entry is forgotten and the latest address is tried once; if both are equal, there is no
    // second try.
    const std::string known = ABManager::GetABVersion(request.name, *hash, latest);
    co_await DownloadVersion(known + request.name, *hash, SlotOfDownload(request), result);
    if (!result->bundle && known != latest) { // the server has removed that folder
        ABManager::ForgetABVersion(request.name);
        co_await DownloadVersion(latest + request.name, *hash, SlotOfDownload(request), result);
    }
    if (result->bundle) co_return;
    if (const Ptr<Bundle> open = GetAssetBundleByName(request.name)) *result = {open}; // the start-up has opened it meanwhile
}

// No hash without a manifest. A name that the manifest does not list gets the zero hash.
Routine ZQXAssetBundleManager::FindHash(Request request, std::optional<Hash128>* hash)
{
    const std::string platformUrl = PlatformUrl(request.baseUrl);
    switch (request.type) {
    case AssetBundleType::None:
        co_await LoadMainManifest(platformUrl);
        if (GetMainManifest()) *hash = GetMainManifest()->GetHash(request.name);
        break;
    case AssetBundleType::OnDemandBundle:
        co_await LoadODBManifest(platformUrl);
        if (GetODBManifest()) *hash = GetODBManifest()->GetHash(request.name);
        break;
    case AssetBundleType::OnDemandLoose:
        co_await LoadODLManifestZipFile(platformUrl);
        // A screen asks for many pictures at once, and only the first request fetches the list.
        if (!odlHashList && odlManifestLoading) co_await Until([this] { return !odlManifestLoading; });
        // An empty list counts like a missing one: no hash, and so no download.
        if (odlHashList && !odlHashList->hashes.empty()) *hash = Hash128::Parse(odlHashList->hashes.Get(request.name));
        break;
    }
}

// Where the running download is noted, for the progress and the idle timer.
Ptr<WatchedRequest>* ZQXAssetBundleManager::SlotOfDownload(const Request& request)
{
    // The type decides first, so an on-demand bundle with "after_ftue" in its name is still noted
    // in activeODLWWWinfo.
    if (request.type != AssetBundleType::None) return &activeODLWWWinfo;
    return request.name.find("after_ftue") != std::string::npos ? &activeFTUEWWWinfo : &activeWWWinfo;
}

Routine ZQXAssetBundleManager::DownloadVersion(std::string url, Hash128 hash, Ptr<WatchedRequest>* slot, BundleResult* result)
{
    // Two requests for the same address and hash do not run side by side; the later one starts
    // when the first has left the cache's downloads.
    if (BundleCache::IsDownloading(url, hash)) co_await Until([&] { return !BundleCache::IsDownloading(url, hash); });
    const Ptr<WatchedRequest> download = ZQXWWWManager::Instance()->LoadFromCacheOrDownload(url, hash);
    *slot = download;
    co_await download->Wait();
    // Downloads can share a slot. If B starts while A runs, the slot holds B, and A's end must not
    // clear it, or B would vanish from the progress and the idle check.
    if (*slot == download) *slot = nullptr;
    *result = download->GetBundle();
}

// ---- Registry

static std::pair<std::string, std::string> SplitExtension(const std::string& asset)
{
    const size_t dot = asset.rfind('.'), slash = asset.rfind('/');
    // A dot before the last slash belongs to a folder: "ui/icon.png" splits into "ui/icon" and
    // ".png", while "v1.2/icon" stays whole with no extension.
    if (dot == asset.npos || (slash != asset.npos && dot < slash)) return {asset, ""};
    return {asset.substr(0, dot), asset.substr(dot)};
}

Routine ZQXAssetBundleManager::CacheAssetBundle(Ptr<Bundle> bundle, std::string name)
{
    // The first registration of a name stays, and the loop below keeps a bundle from being
    // registered under a second name.
    if (!bundle || !bundle->IsOpen() || assetBundleDict.Contains(name)) co_return;
    for (const auto& [known, open] : assetBundleDict)
        if (open == bundle) co_return;
    // Entered before the loop that may suspend, so the bundle is found by name at once, while its
    // assets may follow over several frames.
    assetBundleDict.Set(name, bundle);

    getExtensionsCount = bundle->AssetNames().Count();
    getExtensionsProgress = 0;
    for (const std::string& asset : bundle->AssetNames()) {
        if (ZQXRoutineManager::ShouldYield()) co_await NextFrame();
        // Closing has already removed the bundle's entries; going on would add new ones that lead
        // to a closed bundle.
        if (!bundle->IsOpen()) break; // closed meanwhile
        auto [path, extension] = SplitExtension(asset);
        // Keyed without the extension, because resources are asked for without it;
        // GetResourceExtension gives it back.
        assetInfoDict.Set(path, {extension, bundle});
        getExtensionsProgress++;
    }
    getExtensionsCount = 0;
}

float ZQXAssetBundleManager::GetAssetBundleInitProgress() const
{
    // With 30 of 120 assets entered this is 0.25; -1 means that no registration is running.
    return getExtensionsCount > 0 ? float(getExtensionsProgress) / float(getExtensionsCount) : -1;
}

void ZQXAssetBundleManager::UncacheAssetBundle(const Ptr<Bundle>& bundle)
{
    const Bundle* leaving = bundle.get(); // the caller's pointer may be the registry's
    assetInfoDict.RemoveIf([leaving](const std::string&, const AssetInfo& info) { return info.assetBundle.get() == leaving; });
    assetBundleDict.RemoveIf([leaving](const std::string&, const Ptr<Bundle>& open) { return open.get() == leaving; });
}

Ptr<Bundle> ZQXAssetBundleManager::GetAssetBundleByName(std::string_view name)
{
    // Only the name asked for is lowered, so a bundle has to be registered under a lower-case name
    // to be found.
    return HasInstance() ? Instance()->assetBundleDict.Get(ToLower(name)) : nullptr;
}

Ptr<Bundle> ZQXAssetBundleManager::GetAssetBundleForResource(std::string_view path) const
{
    return assetInfoDict.Get(ToLower(path)).assetBundle;
}
std::string ZQXAssetBundleManager::GetResourceExtension(std::string_view path) const { return assetInfoDict.Get(ToLower(path)).extension; }

// ---- Closing

void ZQXAssetBundleManager::UnloadAssetBundle(const Ptr<Bundle>& bundle, UnloadObjects objects, bool queued)
{
    if (!bundle) return;
    // A queued bundle stays open and registered, and can still be handed out until the queue is
    // worked off.
    if (queued) return Instance()->unloadQueue.Add({bundle, objects});
    if (objects == UnloadObjects::Destroy) bundle->DestroyLoadedTemplates();
    bundle->Close();
    // Without this the registry would go on handing out the closed bundle.
    if (HasInstance()) Instance()->UncacheAssetBundle(bundle);
}

void ZQXAssetBundleManager::UnloadQueuedAssetBundles()
{
    if (!isUnloading && !unloadQueue.empty()) StartRoutine(UnloadQueuedAssetBundlesCoroutine());
}

Routine ZQXAssetBundleManager::UnloadQueuedAssetBundlesCoroutine()
{
    const HoldFlag unloading(isUnloading);
    const auto areLoadsOver = [] { return ZQXResourceManager::currentlyLoadingCount() == 0; };
    // A resource load still running may be reading from a queued bundle.
    if (!areLoadsOver()) co_await Until(areLoadsOver);
    // The queue is emptied first, so a closing queued from now on waits for the next round.
    for (const UnloadQueueItem& item : std::exchange(unloadQueue, {})) UnloadAssetBundle(item.assetBundle, item.objects);
}

bool ZQXAssetBundleManager::IsIdle() const
{
    // This is not the opposite of IsBusy: an on-demand download without a progress bar is neither
    // busy nor idle.
    const bool downloads = activeWWWinfo || activeFTUEWWWinfo || activeODLWWWinfo;
    return isBusy <= 0 && !downloads && CurrentLoadStep >= TotalLoadSteps && !isUnloading;
}

void ZQXAssetBundleManager::OnFrame()
{
    static constexpr double kIdleTime = 5; // s
    // Any activity resets the timer to -1, which means not running. Idle since 100 s, the queue is
    // worked off in the first frame after 105 s, and the timer then starts anew.
    if (!IsIdle()) {
        idleStartTime = -1;
    } else if (idleStartTime < 0) {
        idleStartTime = Clock::Real();
    } else if (Clock::Real() - idleStartTime > kIdleTime) {
        idleStartTime = -1;
        UnloadQueuedAssetBundles();
    }
}

// ---- Progress and state

bool ZQXAssetBundleManager::IsBusy() const { return isBusy > 0 && (activeWWWinfo || CurrentLoadStep < TotalLoadSteps); }

float ZQXAssetBundleManager::GetLoadProgress(bool currentFileOnly, bool useFTUE) const
{
    return GetFullResourceLoadProgress(useFTUE ? activeFTUEWWWinfo : activeWWWinfo, currentFileOnly);
}

float ZQXAssetBundleManager::GetFullResourceLoadProgress(const Ptr<WatchedRequest>& download, bool currentFileOnly) const
{
    // A request that was given up has no uwr but reports an error, so the check for an empty error
    // also guards the access to uwr.
    const float progress = download && download->Error().empty() ? download->uwr->Progress() : loadProgress;
    // Finished steps count as whole ones: with 2 of 4 steps done and the current one at 0.5, this
    // gives 2.5 / 4 = 0.625. Fewer than one step would divide by zero, so the file's own progress
    // is used.
    return currentFileOnly || TotalLoadSteps < 1 ? progress : (progress + float(CurrentLoadStep)) / float(TotalLoadSteps);
}

bool ZQXAssetBundleManager::IsBundleCached(const std::string& name) const
{
    // Until the main manifest is loaded there is no hash to look for, and the answer is false.
    return GetMainManifest() && BundleCache::IsCached(name, GetMainManifest()->GetHash(name));
}

void ZQXAssetBundleManager::ClearCache() { BundleCache::Clear(); }

bool ZQXAssetBundleManager::IsDiskSpaceAvailable(int requiredMegabytes)
{
    // MinimumDiskSpace is the floor: a smaller request, even 0, still needs that much.
    return Files::FreeMegabytes() >= std::max(MinimumDiskSpace, requiredMegabytes);
}
