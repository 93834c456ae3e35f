#include "app/assets/ZQXSmartBundle.h"

#include "app/assets/ContentLocations.h"
#include "app/assets/DownloadProgress.h"
#include "app/assets/HoldCount.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/RetryPrompt.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXWWWManager.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/assets/Bundle.h"
#include "engine/core/Hash.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Text.h"
#include "engine/net/FileDownload.h"
#include "engine/scene/Scene.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"

#include <cstdio>

DESCRIBE(ZQXSmartBundle) {}

Ref<ZQXSmartBundle> ZQXSmartBundle::Instance()
{
    if (!m_Instance) {
        SceneObject& object = SceneObject::Make("ZQXSmartBundle");
        SceneManager::KeepThroughLoads(object);
        m_Instance = &object.AddComponent<ZQXSmartBundle>();
    }
    return m_Instance;
}

// ---- The super manifest

bool ZQXSmartBundle::SmartBundleCapable() { return !AssetBundleSettings::Read().stagedBuildNumber.empty(); }

// A new build number in the settings sets the stored switch. Until the next one, that switch alone decides.
std::string ZQXSmartBundle::GetSmartBundleBuildNumber(std::string& baseUrl)
{
    static constexpr const char* kBuildKey = "sb_build_number";
    static constexpr const char* kDisabledKey = "SmartBundleDisabled";
    const AssetBundleSettings settings = AssetBundleSettings::Read();
    const std::string& number = settings.stagedBuildNumber;
    if (Preferences::GetText(kBuildKey) != number) {
        Preferences::SetText(kBuildKey, number);
        Preferences::SetInt(kDisabledKey, number.empty() ? 1 : 0);
        TFUtils::SavePlayerPrefs();
    }
    const bool isOn = !number.empty() && Preferences::GetInt(kDisabledKey, 1) == 0;
    baseUrl = isOn ? settings.stagedUrl : "";
    return isOn ? number : "";
}

bool ZQXSmartBundle::IsReady() { return m_Instance && m_Instance->m_SuperManifest; }

Routine ZQXSmartBundle::Init()
{
    std::string baseUrl;
    const std::string number = GetSmartBundleBuildNumber(baseUrl);
    if (number.empty()) co_return;
    if (m_LoadingSuperManifest) co_await Until([this] { return !m_LoadingSuperManifest; });
    const HoldFlag loading(m_LoadingSuperManifest);
    m_BasePlatformURL = PlatformUrl(baseUrl) + "FINAL/";

    const std::string url = m_BasePlatformURL + number + "_supermanifest" + ZQXLODManager::GetHiLowResFolderName() + ".json";
    while (!m_SuperManifest) {
        const Ptr<WatchedRequest> request = ZQXWWWManager::Instance()->newWWW(url);
        co_await request->Wait();
        if (request->HasAnswer()) m_SuperManifest = SuperManifest::FromJSON(request->uwr->Data());
        if (!m_SuperManifest) co_await DisplayDownloadErrorAndWaitForRetry(DownloadTrouble::Network, "Manifest");
    }
}

List<std::string> ZQXSmartBundle::BundlesOf(const std::string& stage) const
{
    List<std::string> names;
    for (const std::string& batch : m_SuperManifest->m_DownloadStages[stage])
        names.AddAll(m_SuperManifest->m_Batches[batch].m_AssetBundles);
    return names;
}

int64_t ZQXSmartBundle::BatchSizeInBytes(const std::string& batch) const
{
    if (!m_SuperManifest || !m_SuperManifest->m_Batches.Contains(batch)) return 0;
    int64_t size = 0;
    for (const std::string& name : m_SuperManifest->m_Batches[batch].m_AssetBundles)
        size += m_SuperManifest->m_ABDesciptions[name].m_SizeBytes;
    return size;
}

// ---- The cache

std::string ZQXSmartBundle::GetCachePath() { return Files::TemporaryFolder().empty() ? "" : Files::TemporaryFolder() + "/SBCache/"; }

void ZQXSmartBundle::CleanCache()
{
    if (!GetCachePath().empty()) Files::DeleteFolder(GetCachePath());
}

bool ZQXSmartBundle::StageIsCached(const std::string& stage) const
{
    if (!m_SuperManifest || !m_SuperManifest->m_DownloadStages.Contains(stage)) return false;
    return !BundlesOf(stage).Any([this](const std::string& name) {
        const SuperManifest::ABDesc& listed = m_SuperManifest->m_ABDesciptions[name];
        const std::string file = GetCachePath() + listed.m_MD5Hash;
        return !Files::Exists(file) || Files::Length(file) != listed.m_SizeBytes;
    });
}

static Routine EnsureFileIsInCache(std::string path, std::string url, int64_t size, Callback<float> progress, BundleResult* result)
{
    const std::string hash = path.substr(path.rfind('/') + 1);
    if (FileDownload::IsRunning(path)) co_await Until([&] { return !FileDownload::IsRunning(path); });

    const auto download = New<FileDownload>(url, path, hash);
    download->SetSize(uint64_t(size));
    download->SetCheck([hash](const std::string& arrived) { return Hex(Md5OfFile(arrived)) == ToLower(hash); });
    download->KeepExisting();
    const Ptr<WatchedRequest> request = ZQXWWWManager::Instance()->RegisterWWW(download);
    while (!request->IsOver()) {
        progress(DownloadProgress{int64_t(download->BytesOnDisk()), size}.Fraction());
        co_await NextFrame();
    }
    *result = request->GetBundle();
}

Routine ZQXSmartBundle::LoadRequest::Start(std::string path, std::string url, int64_t size, Callback<float> progress)
{
    co_await EnsureFileIsInCache(path, url, size, progress, &result);
    if (!result.error.empty()) co_return;
    progress(1);
    result.bundle = co_await Bundle::OpenAsync(path);
}

// ---- Bundles

Routine ZQXSmartBundle::TryBundle(std::string name, Callback<float> progress, BundleResult* result)
{
    if (GetCachePath().empty()) {
        *result = {.error = "Disk full", .trouble = DownloadTrouble::DiskFull};
        co_return;
    }
    const SuperManifest::ABDesc listed = m_SuperManifest->m_ABDesciptions[name];
    const std::string path = GetCachePath() + listed.m_MD5Hash;
    LoadRequest request;
    co_await request.Start(path, m_BasePlatformURL + listed.m_MD5Hash, listed.m_SizeBytes, progress);
    *result = request.result;
    if (result->bundle || !result->error.empty()) co_return;

    // The file is whole but did not open. That is fine when the start-up has opened the same content from its own cache.
    result->bundle = ZQXAssetBundleManager::GetAssetBundleByName(name);
    if (result->bundle) co_return;
    result->error = name + " cannot be opened";
    std::remove(path.c_str());
}

Routine ZQXSmartBundle::LoadFromCacheOrDownload(std::string name, Callback<const BundleResult&> done)
{
    BundleResult result{.error = "Not in manifest"};
    if (m_SuperManifest && m_SuperManifest->m_ABDesciptions.Contains(name)) {
        const HoldCount pending(m_PendingDownloadCount);
        co_await TryBundle(name, Bind(this, [](ZQXSmartBundle& self, float part) { self.m_PendingDownloadProgress = part; }), &result);
    }
    done(result);
}

bool ZQXSmartBundle::IsBusyLoadingBatch(float& progress) const
{
    progress = m_PendingDownloadCount > 0 ? m_PendingDownloadProgress : 0;
    return m_PendingDownloadCount > 0;
}

bool ZQXSmartBundle::LoadAssetBundle(const std::string& name, BundleProgress progress, BundleCallback done)
{
    if (!m_SuperManifest || !m_SuperManifest->m_ABDesciptions.Contains(name)) return false;
    StartRoutine(LoadBundle(name, std::move(progress), std::move(done)));
    return true;
}

// Without a callback, the bundle goes to the bundle manager.
Routine ZQXSmartBundle::LoadBundle(std::string name, BundleProgress progress, BundleCallback done)
{
    const int64_t size = m_SuperManifest->m_ABDesciptions[name].m_SizeBytes;
    BundleResult result;
    for (;;) {
        co_await TryBundle(name, [progress, size](float part) { progress(part, size); }, &result);
        if (result.bundle) break;
        co_await DisplayDownloadErrorAndWaitForRetry(result.trouble, "");
    }
    if (done) done(result.bundle);
    else co_await ZQXAssetBundleManager::Instance()->CacheAssetBundle(result.bundle, name);
}

// ---- Stages

void ZQXSmartBundle::LoadStage(const std::string& stage, Callback<bool> done, StageProgress progress)
{
    if (m_SuperManifest && m_SuperManifest->m_DownloadStages.Contains(stage)) StartRoutine(LoadStageEnumerator(stage, done, progress));
    else done(false);
}

Routine ZQXSmartBundle::LoadStageEnumerator(std::string stage, Callback<bool> done, StageProgress progress)
{
    DownloadProgress finished;
    for (const std::string& batch : m_SuperManifest->m_DownloadStages[stage]) finished.total += BatchSizeInBytes(batch);
    const std::string heading = ZQXLocalization::Get("!!DOWNLOADING") + "\n";

    for (const std::string& name : BundlesOf(stage)) {
        const auto tell = [finished, heading, progress](float part, int64_t size) {
            const DownloadProgress now{finished.done + int64_t(double(part) * double(size)), finished.total};
            progress(heading + now.Text(), now.Fraction());
        };
        co_await LoadBundle(name, tell, nullptr);
        finished.done += m_SuperManifest->m_ABDesciptions[name].m_SizeBytes;
    }
    done(true);
}

Routine ZQXSmartBundle::DisplayDownloadErrorAndWaitForRetry(DownloadTrouble trouble, std::string marker)
{
    co_await LKAssetBundleDownloader::Instance()->AskToRetry(RetryPrompt::Title(trouble), RetryPrompt::Body(trouble) + "\n\n" + marker);
    co_await RetryPrompt::WaitWhilePopupShows();
}
