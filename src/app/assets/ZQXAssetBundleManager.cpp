#include "app/assets/ZQXAssetBundleManager.h"
#include "analytics/LKAnalyticsManager.h"
#include "app/assets/ABManager.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXRoutineManager.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleCache.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"

DESCRIBE(ZQXAssetBundleManager) {}

// ---- Loading

void ZQXAssetBundleManager::LoadAssetBundle(Request request, Loaded done) { StartRoutine(LoadAssetBundleCoroutine(std::move(request), std::move(done))); }

Routine ZQXAssetBundleManager::LoadAssetBundleCoroutine(Request request, Loaded done)
{
    co_await EndOfFrame();
    struct Busy { // also when this routine is stopped
        Busy(int& count, bool counts) : count(count), counts(counts) { count += counts; }
        ~Busy() { count -= counts; }
        int& count;
        bool counts;
    } busy(m_busy, request.showProgressBar);
    m_loadProgress = 0;

    const std::string name = request.name;
    auto answer = New<Answer>();
    answer->bundle = GetAssetBundleByName(name);
    while (!answer->bundle && m_loading.Contains(name)) { // after a failure, the next one of those who wait tries it
        co_await Until([this, name] { return !m_loading.Contains(name); });
        answer->bundle = GetAssetBundleByName(name);
    }
    if (!answer->bundle) {
        struct Mark { // for those who want the same one meanwhile
            Mark(List<std::string>& names, const std::string& name) : names(names), name(name) { names.Add(name); }
            ~Mark() { names.Remove(name); }
            List<std::string>& names;
            std::string name;
        } mark(m_loading, name);
        co_await LoadBuiltIn(name, request.cache, answer);
        if (!answer->bundle && !request.baseUrl.empty()) co_await Download(request, answer);
    }
    m_loadProgress = 1;
    if (done) done(answer->bundle != nullptr, answer->error, answer->bundle);
}

// What the first battle needs lies among the game's own files.
static std::string BuiltInFile(std::string_view name)
{
    const std::string_view file = name.substr(name.rfind('/') + 1);
    return Files::IsPlainName(file) ? Files::PackagedFolder() + "/AssetBundle/Android/" + std::string(file) : std::string();
}
Routine ZQXAssetBundleManager::LoadBuiltIn(std::string name, bool cache, Ptr<Answer> answer)
{
    const std::string file = BuiltInFile(name);
    if (file.empty() || !Files::Exists(file)) co_return;
    answer->bundle = co_await Bundle::OpenAsync(file);
    if (answer->bundle && cache) co_await CacheAssetBundle(answer->bundle, name);
}
Routine ZQXAssetBundleManager::LoadShaders() { co_await LoadBuiltIn("shader", true, New<Answer>()); }

Routine ZQXAssetBundleManager::Download(Request request, Ptr<Answer> answer)
{
    const std::string platformUrl = request.baseUrl + "Android/";
    Hash128 hash;
    if (request.isODL) {
        co_await LoadODLManifestZipFile(platformUrl);
        if (!m_odlHashes || m_odlHashes->empty()) co_return;
        if (const std::string* text = m_odlHashes->Find(request.name)) hash = Hash128::Parse(*text);
    } else {
        const bool onDemand = request.type == AssetBundleType::OnDemandBundle;
        if (onDemand) co_await LoadODBManifest(platformUrl);
        else co_await LoadMainManifest(platformUrl);
        const Ptr<BundleManifest>& manifest = (onDemand ? m_odbManifest : m_mainManifest).content;
        if (!manifest) co_return;
        hash = manifest->GetHash(request.name);
    }

    const bool onDemand = request.isODL || request.type == AssetBundleType::OnDemandBundle;
    const Kind kind = onDemand ? OnDemand : request.name.find("after_ftue") != std::string::npos ? AfterFirstSteps : Main;
    const auto download = New<BundleRequest>(ABManager::GetABVersion(request.name, hash, platformUrl) + request.name, hash);
    const Ptr<ZQXWWWManager::WWWInfo> info = ZQXWWWManager::Instance()->RegisterWWW(download);
    m_downloads[kind] = info;
    co_await ZQXWWWManager::WaitForWWWCoroutine(info);
    if (m_downloads[kind] == info) m_downloads[kind] = nullptr;
    if (info->HasAnswer()) answer->bundle = download->GetBundle();
    if (!answer->bundle) answer->error = info->Error();
    else if (request.cache) co_await CacheAssetBundle(answer->bundle, request.name);
    co_await NextFrame();
}

// ---- Registry

static std::pair<std::string, std::string> SplitExtension(const std::string& asset)
{
    const size_t dot = asset.rfind('.'), slash = asset.rfind('/');
    if (dot == asset.npos || (slash != asset.npos && dot < slash)) return {asset, ""};
    return {asset.substr(0, dot), asset.substr(dot)};
}

Routine ZQXAssetBundleManager::CacheAssetBundle(Ptr<Bundle> bundle, std::string name)
{
    if (!bundle || m_bundles.Contains(name)) co_return;
    for (const auto& [known, open] : m_bundles)
        if (open == bundle) co_return;
    m_bundles.Set(name, bundle);
    for (const std::string& asset : bundle->AssetNames()) {
        auto [path, extension] = SplitExtension(asset);
        m_assets.Set(path, {extension, bundle});
        if (ZQXRoutineManager::ShouldYield()) co_await NextFrame();
    }
}
void ZQXAssetBundleManager::UncacheAssetBundle(const Ptr<Bundle>& bundle)
{
    std::string name;
    for (const auto& [known, open] : m_bundles)
        if (open == bundle) name = known;
    if (name.empty()) return;
    m_bundles.Remove(name);
    for (const std::string& asset : bundle->AssetNames()) {
        const std::string path = SplitExtension(asset).first;
        const AssetInfo* info = m_assets.Find(path);
        if (info && info->bundle == bundle) m_assets.Remove(path);
    }
}
Ptr<Bundle> ZQXAssetBundleManager::GetAssetBundleByName(std::string_view name)
{
    const Ref<ZQXAssetBundleManager>& manager = Instance();
    const Ptr<Bundle>* bundle = manager && !name.empty() ? manager->m_bundles.Find(ToLower(name)) : nullptr;
    return bundle ? *bundle : nullptr;
}
Ptr<Bundle> ZQXAssetBundleManager::GetAssetBundleForResource(std::string_view path) const
{
    if (m_assets.empty()) return nullptr;
    const AssetInfo* info = m_assets.Find(ToLower(path));
    return info ? info->bundle : nullptr;
}
std::string ZQXAssetBundleManager::GetResourceExtension(std::string_view path) const
{
    const AssetInfo* info = m_assets.Find(ToLower(path));
    return info ? info->extension : std::string();
}

// ---- Closing. What was loaded from a bundle stays for as long as somebody holds it.

void ZQXAssetBundleManager::UnloadAssetBundle(const Ptr<Bundle>& bundle, UnloadObjects, bool queued)
{
    const Ref<ZQXAssetBundleManager>& manager = Instance();
    if (!bundle || !manager) return;
    if (queued) {
        manager->m_unloadQueue.Add(bundle);
        return;
    }
    const Ptr<Bundle> closing = bundle; // the caller's may be the registry's
    manager->UncacheAssetBundle(closing);
    closing->Close();
}
void ZQXAssetBundleManager::UnloadQueuedAssetBundles()
{
    if (!m_isUnloading && !m_unloadQueue.empty()) StartRoutine(UnloadQueued());
}
Routine ZQXAssetBundleManager::UnloadQueued()
{
    const HoldFlag unloading(m_isUnloading);
    if (ZQXResourceManager::CurrentlyLoadingCount() > 0) co_await Until([] { return ZQXResourceManager::CurrentlyLoadingCount() == 0; });
    while (!m_unloadQueue.empty()) {
        const Ptr<Bundle> bundle = m_unloadQueue.back();
        m_unloadQueue.pop_back();
        UnloadAssetBundle(bundle, UnloadObjects::Keep);
    }
}

bool ZQXAssetBundleManager::IsIdle() const
{
    const bool downloads = m_downloads[Main] || m_downloads[AfterFirstSteps] || m_downloads[OnDemand];
    return m_busy <= 0 && !downloads && (TotalLoadSteps < 1 || CurrentLoadStep >= TotalLoadSteps) && !m_isUnloading;
}
void ZQXAssetBundleManager::OnFrame()
{
    static constexpr double kIdleTime = 5; // s
    if (!IsIdle()) m_idleSince = -1;
    else if (m_idleSince < 0) m_idleSince = Clock::Real();
    else if (Clock::Real() - m_idleSince > kIdleTime) {
        m_idleSince = -1;
        UnloadQueuedAssetBundles();
    }
}

// ---- Manifests

Routine ZQXAssetBundleManager::LoadManifest(std::string url, Manifest ZQXAssetBundleManager::*which)
{
    Manifest& manifest = this->*which;
    if (manifest.loading) co_await Until([&manifest] { return !manifest.loading; });
    if (manifest.content) co_return;
    const HoldFlag loading(manifest.loading);
    LKAnalyticsManager::ReportStartupTime("MANIFEST_START : " + url);
    const auto download = New<BundleRequest>(url);
    const Ptr<ZQXWWWManager::WWWInfo> info = ZQXWWWManager::Instance()->RegisterWWW(download);
    co_await ZQXWWWManager::WaitForWWWCoroutine(info);
    if (const Ptr<Bundle> bundle = info->HasAnswer() ? download->GetBundle() : nullptr) {
        manifest.content = bundle->Load<BundleManifest>("AssetBundleManifest");
        bundle->Close();
    }
    LKAnalyticsManager::ReportStartupTime("MANIFEST_DONE : " + url);
}
Routine ZQXAssetBundleManager::LoadMainManifest(std::string platformUrl)
{
    const Ref<SpindleAssetBundleDownloader>& startUp = SpindleAssetBundleDownloader::Instance();
    if (!m_mainManifest.content && startUp) m_mainManifest.content = startUp->mainAssetBundleManifest;
    return LoadManifest(platformUrl + "Android", &ZQXAssetBundleManager::m_mainManifest);
}
Routine ZQXAssetBundleManager::LoadODBManifest(std::string platformUrl) { return LoadManifest(platformUrl + "Android", &ZQXAssetBundleManager::m_odbManifest); }

void ZQXAssetBundleManager::SetODLAssetBundleURL(const std::string& url)
{
    if (std::exchange(m_odlUrl, url) != url) m_odlHashes.reset();
}
void ZQXAssetBundleManager::SetODBAssetBundleURL(const std::string& url)
{
    if (std::exchange(m_odbUrl, url) != url) m_odbManifest.content = nullptr;
}

// ---- Questions

bool ZQXAssetBundleManager::IsBusy() const { return m_busy > 0 && (m_downloads[Main] || CurrentLoadStep < TotalLoadSteps); }
float ZQXAssetBundleManager::GetLoadProgress(bool currentFileOnly, bool useFTUE) const
{
    const Ptr<ZQXWWWManager::WWWInfo>& info = m_downloads[useFTUE ? AfterFirstSteps : Main];
    const float progress = info && info->uwr && info->uwr->Error().empty() ? info->uwr->Progress() : m_loadProgress;
    return currentFileOnly || TotalLoadSteps < 1 ? progress : (progress + float(CurrentLoadStep)) / float(TotalLoadSteps);
}
bool ZQXAssetBundleManager::IsBundleCached(const std::string& name) const
{
    return m_mainManifest.content && BundleCache::IsCached(name, m_mainManifest.content->GetHash(name));
}
void ZQXAssetBundleManager::ClearCache() { BundleCache::Clear(); }

static constexpr int kMinimumDiskSpace = 300; // MB
bool ZQXAssetBundleManager::IsDiskSpaceFull() { return Files::FreeMegabytes() <= kMinimumDiskSpace; }
bool ZQXAssetBundleManager::IsDiskSpaceAvailable(int requiredMegabytes) { return Files::FreeMegabytes() > std::max(kMinimumDiskSpace, requiredMegabytes); }
