// What the bundle manager knows of the content: where it lies, and which hash each bundle has.

#include "analytics/LKAnalyticsManager.h"
#include "app/assets/ContentLocations.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/OdlManifest.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXWWWManager.h"
#include "app/startup/SceneFlowManager.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/readers/Zip.h"
#include "engine/core/Worker.h"
#include "engine/system/Clock.h"
#include "net/SQSettings.h"
#include "sdk/AnalyticsPackage.h"

// ---- Addresses

void ZQXAssetBundleManager::SetODLAssetBundleURL(const std::string& url)
{
    if (std::exchange(odlAssetBundleURL, url) != url) odlHashList = nullptr;
}

void ZQXAssetBundleManager::SetODBAssetBundleURL(const std::string& url)
{
    if (std::exchange(odbAssetBundleURL, url) != url) odbManifest.content = nullptr;
}

Routine ZQXAssetBundleManager::GetODLUrlFromS3(Callback<const std::string&> done)
{
    const Ptr<WatchedRequest> request = ZQXWWWManager::Instance()->newWWW(ODLVersionFileURL);
    co_await request->Wait();
    std::string error = request->Error();
    if (request->HasAnswer()) {
        const ContentVersion version = ContentVersion::Read(request->uwr->Data());
        if (!version.odlUrl.empty()) SetODLAssetBundleURL(version.odlUrl);
        if (!version.odbUrl.empty()) SetODBAssetBundleURL(version.odbUrl);
        if (!version.IsComplete())
            error = "NO change list for [" + SQSettings::ODL_BRANCH_NAME() + "] is set in the lk_ODL_version.json file.";
    }
    done(error);
}

// ---- Manifests that come as bundles

Routine ZQXAssetBundleManager::LoadManifest(std::string url, Manifest* manifest)
{
    if (manifest->isLoading) co_await Until([manifest] { return !manifest->isLoading; });
    if (manifest->content) co_return;
    const HoldFlag loading(manifest->isLoading);
    LKAnalyticsManager::ReportStartupTime("MANIFEST_START : " + url);
    const Ptr<WatchedRequest> request = ZQXWWWManager::Instance()->GetAssetBundle(url);
    co_await request->Wait();
    manifest->content = request->TakeManifest();
    LKAnalyticsManager::ReportStartupTime("MANIFEST_DONE : " + url);

    if (manifest != &mainManifest || !manifest->content) co_return;
    const ValueMap cached{{"lk_common_cached", IsBundleCached(LKAssetBundleDownloader::GetCommonAssetBundleName())},
        {"lk_resources_cached", IsBundleCached(LKAssetBundleDownloader::GetResourceAssetBundleName())},
        {"lk_scene_cached", IsBundleCached(LKAssetBundleDownloader::GetSceneAssetBundleName())}};
    AnalyticsPackage::TrackCustomEvent("startup_bundle_cached", cached, true);
}

Routine ZQXAssetBundleManager::LoadMainManifest(std::string platformUrl)
{
    const Ref<SpindleAssetBundleDownloader> startUp = SpindleAssetBundleDownloader::Instance();
    if (!mainManifest.content && startUp) mainManifest.content = startUp->mainAssetBundleManifest;
    co_await LoadManifest(platformUrl + kPlatform, &mainManifest);
}

Routine ZQXAssetBundleManager::LoadODBManifest(std::string platformUrl) { return LoadManifest(platformUrl + kPlatform, &odbManifest); }

Routine ZQXAssetBundleManager::LoadMainFullManifest(std::string platformUrl)
{
    return LoadManifest(platformUrl + kPlatform + "_full", &mainFullManifest);
}

// ---- The hashes of loose bundles: a zip, of which the server is asked only whether there is a newer one

static std::string ManifestStem() { return ZQXLODManager::IsLowEndDevice() ? "lowrezManifestJson" : "hirezManifestJson"; }
std::string ZQXAssetBundleManager::odlManifestZipName() { return ManifestStem() + ".zip"; }
std::string ZQXAssetBundleManager::odlManifestName() { return ManifestStem() + ".txt"; }

static std::string CachedZip() { return "ManifestCache/" + ZQXAssetBundleManager::odlManifestZipName(); }
static std::string CachedTag() { return CachedZip() + ".LarkspurEtag"; }

// No server's tag matches this one.
void ZQXAssetBundleManager::ChangeEtagToDownloadODLManifest() { ZQXResourceManager::SaveTempCacheData(CachedTag(), "reload"); }

// On another thread: the list names thousands of bundles.
static Promise<Ptr<OdlManifest>> LoadODLHashList(std::string zip)
{
    const std::string entry = ZQXAssetBundleManager::odlManifestName(), password = AssetBundleSettings::Read().odlManifestPassword;
    return RunOnPool([zip = std::move(zip), entry, password]() -> Ptr<OdlManifest> {
        const Ptr<ZipArchive> archive = ZipArchive::FromBytes(zip, password);
        const auto manifest = New<OdlManifest>();
        return archive && manifest->Load(archive->Read(entry).value_or("")) ? manifest : nullptr;
    });
}

Routine ZQXAssetBundleManager::LoadODLManifestZipFile(std::string platformUrl)
{
    static constexpr double kUrlLifetime = 30; // s
    if (odlManifestLoading) co_return;
    const HoldFlag loading(odlManifestLoading);

    bool hasMoved = false;
    const bool isUrlOld = lastAssetBundleURLUpdate < 0 || Clock::Real() - lastAssetBundleURLUpdate >= kUrlLifetime;
    if (isUrlOld && !SceneFlowManager::InBattleScene()) {
        lastAssetBundleURLUpdate = Clock::Real();
        co_await LKAssetBundleDownloader::GetAssetBundleURLCoroutine();
        const std::string url = PlatformUrl(odlAssetBundleURL);
        hasMoved = std::exchange(platformUrl, url) != url;
    }
    if (hasMoved || !odlHashList) co_await FetchODLHashList(platformUrl + odlManifestZipName());
}

Routine ZQXAssetBundleManager::FetchODLHashList(std::string url)
{
    static constexpr int kNotModified = 304;
    WebRequest::Fields headers;
    if (const auto tag = ZQXResourceManager::LoadTempCacheData(CachedTag())) headers.emplace_back("If-None-Match", *tag);
    const Ptr<WatchedRequest> request = ZQXWWWManager::Instance()->newWWW(url, std::nullopt, headers);
    co_await request->Wait();
    if (!request->HasAnswer()) co_return;

    if (request->uwr->Status() != kNotModified) {
        ZQXResourceManager::SaveTempCacheData(CachedZip(), request->uwr->Data());
        if (const auto tag = request->uwr->Header("ETag")) ZQXResourceManager::SaveTempCacheData(CachedTag(), *tag);
        odlHashList = nullptr;
        odlHashList = co_await LoadODLHashList(request->uwr->Data());
        if (!odlHashList) ChangeEtagToDownloadODLManifest();
        co_return;
    }

    if (!odlHashList) odlHashList = co_await LoadODLHashList(ZQXResourceManager::LoadTempCacheData(CachedZip()).value_or(""));
    if (odlHashList) co_return;
    // Our copy is damaged or gone.
    ZQXResourceManager::PurgeTempCacheData(CachedZip());
    ZQXResourceManager::PurgeTempCacheData(CachedTag());
    if (!headers.empty() && !ZQXResourceManager::DoesTempCacheDataExist(CachedTag())) co_await FetchODLHashList(url);
}
