#include "app/assets/SpindleAssetBundleDownloader.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Routine.h"

DESCRIBE(SpindleAssetBundleDownloader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

// Until downloads are built, everything counts as present: the game's own files hold what the first scenes need.

template <class T>
static Promise<T> Present(T value)
{
    Promise<T> promise;
    promise.Resolve(value);
    return promise;
}
static Promise<> Present()
{
    Promise<> promise;
    promise.Resolve();
    return promise;
}

void SpindleAssetBundleDownloader::Init() { NOT_BUILT(); }
Promise<bool> SpindleAssetBundleDownloader::GetODLFromS3()
{
    NOT_BUILT();
    return Present(true);
}
Promise<bool> SpindleAssetBundleDownloader::GetGameManifestFiles() { return Present(true); }
Promise<int64_t> SpindleAssetBundleDownloader::CalculateAssetBundleSize() { return Present<int64_t>(0); }
void SpindleAssetBundleDownloader::ShouldShowDownloadPromp(Callback<> next) { next(); }
bool SpindleAssetBundleDownloader::ShouldDownloadAssetbundle() const { return false; }
void SpindleAssetBundleDownloader::SendAnalyticToStartDownloadAB() { NOT_BUILT(); }
Promise<> SpindleAssetBundleDownloader::DownloadCommonBundle() { return Present(); }
Promise<> SpindleAssetBundleDownloader::DownloadResourcesBundle() { return Present(); }
Promise<> SpindleAssetBundleDownloader::DownloadScenesBundle() { return Present(); }
void SpindleAssetBundleDownloader::ApplyRosterAnimHolder() { NOT_BUILT(); }
void SpindleAssetBundleDownloader::ShowDownloadUI(bool isForceUpdate) { NOT_BUILT(); }
void SpindleAssetBundleDownloader::HideDownloadUI() { NOT_BUILT(); }
void SpindleAssetBundleDownloader::ResetAll() { NOT_BUILT(); }
Routine SpindleAssetBundleDownloader::DownloadLoadArenaAssetBundle(BundleCallback done)
{
    NOT_BUILT();
    if (done) done(nullptr);
    co_return;
}
Routine SpindleAssetBundleDownloader::DownloadEventRosterAssetBundle(BundleCallback done)
{
    NOT_BUILT();
    if (done) done(nullptr);
    co_return;
}
Ptr<Bundle> SpindleAssetBundleDownloader::GetEventRosterBundle() const
{
    NOT_BUILT();
    return nullptr;
}
