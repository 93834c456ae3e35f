// The bundle manager's addresses and manifests: where the content is, and which hash each bundle has.

#include "app/assets/ContentLocations.h"
#include "app/assets/DownloadReports.h"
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

using namespace DownloadReports;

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

Routine ZQXAssetBundleManager::Manifest::WaitWhileLoading()
{
    if (isLoading) co_await Until([this] { return !isLoading; });
}

Routine ZQXAssetBundleManager::Manifest::Download(std::string url)
{
    const HoldFlag loading(isLoading);
    const Ptr<WatchedRequest> request = ZQXWWWManager::Instance()->GetAssetBundle(url);
    co_await request->Wait();
    content = request->TakeManifest();
}

Routine ZQXAssetBundleManager::LoadMainManifest(std::string platformUrl)
{
    co_await mainManifest.WaitWhileLoading();
    const Ref<SpindleAssetBundleDownloader> startUp = SpindleAssetBundleDownloader::Instance();
    if (!mainManifest.content && startUp) mainManifest.content = startUp->mainAssetBundleManifest;
    if (mainManifest.content) co_return;

    const std::string url = platformUrl + kPlatform;
    ReportTime(REPORT_MANI_START_KEY, url);
    co_await mainManifest.Download(url);
    ReportTime(REPORT_MANI_DONE_KEY, url);
    if (!mainManifest.content) co_return;

    const ValueMap cached{
        {"lk_common_cached", IsBundleCached(LKAssetBundleDownloader::GetCommonAssetBundleName())},
        {"lk_resources_cached", IsBundleCached(LKAssetBundleDownloader::GetResourceAssetBundleName())},
        {"lk_scene_cached", IsBundleCached(LKAssetBundleDownloader::GetSceneAssetBundleName())},
    };
    AnalyticsPackage::TrackCustomEvent(ANALYTICS_BUNDLE_CACHE_KEY, cached);
}

Routine ZQXAssetBundleManager::LoadODBManifest(std::string platformUrl)
{
    co_await odbManifest.WaitWhileLoading();
    if (odbManifest.content) co_return;
    const std::string url = platformUrl + kPlatform;
    ReportTime(REPORT_MANI_START_KEY, url);
    co_await odbManifest.Download(url);
    ReportTime(REPORT_MANI_DONE_KEY, url);
}

Routine ZQXAssetBundleManager::LoadMainFullManifest(std::string platformUrl)
{
    co_await mainFullManifest.WaitWhileLoading();
    if (mainFullManifest.content) co_return;
    const std::string url = platformUrl + kPlatform + "_full";
    ReportTime(REPORT_MANI_START_KEY, url);
    co_await mainFullManifest.Download(url);
}

// ---- The hashes of loose bundles. They come in a zip, which is kept on disk and downloaded only when its ETag has changed.

static std::string ManifestStem() { return ZQXLODManager::IsLowEndDevice() ? "lowrezManifestJson" : "hirezManifestJson"; }
std::string ZQXAssetBundleManager::odlManifestZipName() { return ManifestStem() + ".zip"; }
std::string ZQXAssetBundleManager::odlManifestName() { return ManifestStem() + ".txt"; }

static std::string CachedZip()
{
    return ZQXAssetBundleManager::LOCAL_MANIFEST_CACHE_DIRECTORY + ("/" + ZQXAssetBundleManager::odlManifestZipName());
}
static std::string CachedTag() { return CachedZip() + ZQXAssetBundleManager::ETAG_EXTENSION; }

// No ETag of the server matches this one, so the next request gets the zip again.
void ZQXAssetBundleManager::ChangeEtagToDownloadODLManifest() { ZQXResourceManager::SaveTempCacheData(CachedTag(), "reload"); }

// The start-up reads the version file by itself, and a battle must not be held up by it.
bool ZQXAssetBundleManager::IsUrlRefreshDue() const
{
    using Scene = SceneFlowManager::Scene;
    static constexpr double kUrlLifetime = 30; // s
    const Scene scene = SceneFlowManager::GetCurrentScene();
    if (scene == Scene::AppReloadScene || scene == Scene::SpindleStartUpScene || scene == Scene::Battle) return false;
    return lastAssetBundleURLUpdate < 0 || Clock::Real() - lastAssetBundleURLUpdate >= kUrlLifetime;
}

Routine ZQXAssetBundleManager::LoadODLManifestZipFile(std::string platformUrl)
{
    if (odlManifestLoading) co_return;
    const HoldFlag loading(odlManifestLoading);

    std::string currentUrl = platformUrl;
    if (IsUrlRefreshDue()) {
        lastAssetBundleURLUpdate = Clock::Real();
        co_await LKAssetBundleDownloader::GetAssetBundleURLCoroutine();
        currentUrl = PlatformUrl(odlAssetBundleURL);
    }
    if (currentUrl != platformUrl || !odlHashList) co_await FetchODLHashList(currentUrl + odlManifestZipName());
}

Routine ZQXAssetBundleManager::FetchODLHashList(std::string url)
{
    static constexpr int kNotModified = 304;
    WebRequest::Fields headers;
    const std::optional<std::string> knownTag = ZQXResourceManager::BytesToString(ZQXResourceManager::LoadTempCacheData(CachedTag()));
    if (knownTag) headers.emplace_back("If-None-Match", *knownTag);
    const Ptr<WatchedRequest> request = ZQXWWWManager::Instance()->newWWW(url, std::nullopt, headers);
    co_await request->Wait();
    if (!request->HasAnswer()) co_return;

    if (request->uwr->Status() != kNotModified) {
        // On a full disk the small tag may be written and the zip not; the old zip must not pass for the new one then.
        ZQXResourceManager::PurgeTempCacheData(CachedZip());
        ZQXResourceManager::SaveTempCacheData(CachedZip(), request->uwr->Data());
        if (const auto tag = request->uwr->Header("ETag")) ZQXResourceManager::SaveTempCacheData(CachedTag(), *tag);
        odlHashList = nullptr;
        co_await ReadODLManifestZip(request->uwr->Data());
        if (!odlHashList) ChangeEtagToDownloadODLManifest();
        co_return;
    }

    if (!odlHashList) co_await ReadODLManifestZip(ZQXResourceManager::LoadTempCacheData(CachedZip()).value_or(""));
    if (odlHashList) co_return;

    // The cached zip is damaged or gone. Ask once more, without the tag.
    ZQXResourceManager::PurgeTempCacheData(CachedZip());
    ZQXResourceManager::PurgeTempCacheData(CachedTag());
    if (knownTag && !ZQXResourceManager::DoesTempCacheDataExist(CachedTag())) co_await FetchODLHashList(url);
}

Routine ZQXAssetBundleManager::ReadODLManifestZip(std::string zip)
{
    const Ptr<ZipArchive> archive = ZipArchive::FromBytes(std::move(zip), AssetBundleSettings::Read().odlManifestPassword);
    if (!archive) co_return;
    LoadODLHashList(archive->Read(odlManifestName()).value_or(""));
    co_await Until([this] { return !isParsingODLHasList; });
}

void ZQXAssetBundleManager::LoadODLHashList(std::string json)
{
    if (!isParsingODLHasList && !odlHashList) StartRoutine(ParseODLHashList(std::move(json)));
}

// On another thread, since the list names thousands of bundles.
Routine ZQXAssetBundleManager::ParseODLHashList(std::string json)
{
    const HoldFlag parsing(isParsingODLHasList);
    odlHashList = co_await RunOnPool([json = std::move(json)] {
        const auto manifest = New<OdlManifest>();
        return manifest->Load(json) ? manifest : nullptr;
    });
}
