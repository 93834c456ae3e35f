#include "app/assets/ZQXAssetBundleManager.h"
#include "engine/core/NotBuilt.h"
#include "engine/system/Files.h"

DESCRIBE(ZQXAssetBundleManager) {}

void ZQXAssetBundleManager::LoadAssetBundle(Request request, Loaded done) { StartRoutine(LoadAssetBundleCoroutine(std::move(request), std::move(done))); }
Routine ZQXAssetBundleManager::LoadAssetBundleCoroutine(Request request, Loaded done)
{
    NOT_BUILT();
    if (done) done(false, "not built", nullptr);
    co_return;
}
Routine ZQXAssetBundleManager::LoadShaders() { co_return; } // this renderer has none to load

Routine ZQXAssetBundleManager::CacheAssetBundle(Ptr<Bundle> bundle, std::string name)
{
    NOT_BUILT();
    co_return;
}
void ZQXAssetBundleManager::UncacheAssetBundle(const Ptr<Bundle>& bundle) { NOT_BUILT(); }
Ptr<Bundle> ZQXAssetBundleManager::GetAssetBundleByName(std::string_view name)
{
    NOT_BUILT();
    return nullptr;
}
Ptr<Bundle> ZQXAssetBundleManager::GetAssetBundleForResource(std::string_view path) const
{
    NOT_BUILT();
    return nullptr;
}
std::string ZQXAssetBundleManager::GetResourceExtension(std::string_view path) const
{
    NOT_BUILT();
    return {};
}
void ZQXAssetBundleManager::UnloadAssetBundle(const Ptr<Bundle>& bundle, UnloadObjects objects, bool queued) { NOT_BUILT(); }
void ZQXAssetBundleManager::UnloadQueuedAssetBundles() { NOT_BUILT(); }
bool ZQXAssetBundleManager::IsUnloading() const { return false; }

Routine ZQXAssetBundleManager::LoadMainManifest(std::string platformUrl)
{
    NOT_BUILT();
    co_return;
}
Routine ZQXAssetBundleManager::LoadODBManifest(std::string platformUrl)
{
    NOT_BUILT();
    co_return;
}
Routine ZQXAssetBundleManager::LoadODLManifestZipFile(std::string platformUrl)
{
    NOT_BUILT();
    co_return;
}
Routine ZQXAssetBundleManager::GetODLUrlFromS3(Callback<const std::string&> done)
{
    NOT_BUILT();
    if (done) done("");
    co_return;
}
Ptr<BundleManifest> ZQXAssetBundleManager::GetMainManifest() const
{
    NOT_BUILT();
    return nullptr;
}
Ptr<BundleManifest> ZQXAssetBundleManager::GetODBManifest() const
{
    NOT_BUILT();
    return nullptr;
}

bool ZQXAssetBundleManager::IsBusy() const { return false; }
float ZQXAssetBundleManager::GetLoadProgress(bool currentFileOnly, bool useFTUE) const { return 0; }
bool ZQXAssetBundleManager::IsBundleCached(const std::string& name) const
{
    NOT_BUILT();
    return true;
}

void ZQXAssetBundleManager::ClearCache() { NOT_BUILT(); }

static constexpr int kMinimumDiskSpace = 300; // MB
bool ZQXAssetBundleManager::IsDiskSpaceFull() { return Files::FreeMegabytes() <= kMinimumDiskSpace; }
bool ZQXAssetBundleManager::IsDiskSpaceAvailable(int requiredMegabytes) { return Files::FreeMegabytes() > std::max(kMinimumDiskSpace, requiredMegabytes); }

void ZQXAssetBundleManager::SetODLAssetBundleURL(const std::string& url) { m_odlUrl = url; }
void ZQXAssetBundleManager::SetODBAssetBundleURL(const std::string& url) { m_odbUrl = url; }
