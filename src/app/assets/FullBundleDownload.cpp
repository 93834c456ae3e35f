#include "app/assets/FullBundleDownload.h"

#include "app/assets/ContentLocations.h"
#include "app/assets/DownloadProgress.h"
#include "app/assets/DownloadReports.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/LKAssetBundleDownloaderUI.h"
#include "app/assets/RetryPrompt.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXSceneManager.h"
#include "app/assets/ZQXSmartBundle.h"
#include "core/ZQXLocalization.h"
#include "engine/assets/BundleCache.h"

using Downloader = LKAssetBundleDownloader;
using Display = LKAssetBundleDownloaderUI;
using namespace DownloadReports;

DESCRIBE(FullBundleDownload) {}

static constexpr const char* kStage = "Startup";
static constexpr int kLoadSteps = 4;            // the music and the three main bundles
static constexpr uint64_t kCacheSize = 1 << 30; // bytes

struct FullBundleDownload::MainStep {
    std::string name;
    int64_t FullBundleDownload::* size;
    const char* errorCode;
    const char* firstStep;
    const char* diskFullDetail;
    bool reportsStart = true;
};

List<FullBundleDownload::MainStep> FullBundleDownload::MainSteps()
{
    using Self = FullBundleDownload;
    return {
        {Downloader::GetCommonAssetBundleName(), &Self::commonAssetBundleSize, "1", ANALYTICS_DOWNLOAD_COMMON_KEY, "Before lk_common"},
        {Downloader::GetResourceAssetBundleName(), &Self::resourceAssetBundleSize, "2", ANALYTICS_DOWNLOAD_RESOURCE_KEY,
            "before lk_resource"},
        {Downloader::GetSceneAssetBundleName(), &Self::sceneAssetBundleSize, "4", ANALYTICS_DOWNLOAD_SCENE_KEY, "Before lk_scene", false},
    };
}

static void UseBundles()
{
    Downloader::HandOverBaseURLs();
    ZQXResourceManager::SetUsingAssetBundles(true);
}

static void SetLoadSteps(int total)
{
    ZQXAssetBundleManager::Instance()->CurrentLoadStep = 0;
    ZQXAssetBundleManager::Instance()->TotalLoadSteps = total;
}

static void SetProgressSource(Display::GetProgressCallback source)
{
    if (const Ref<Display> display = Display::Instance()) display->getProgressCallback = std::move(source);
}

static void FinishDownload()
{
    SetProgressSource(nullptr);
    SetLoadSteps(0);
    ZQXSceneManager::Instance(); // makes it, if it is not there yet
}

// ---- Before the download

bool FullBundleDownload::AreMainBundlesCached()
{
    const auto isCached = [](const MainStep& step) { return ZQXAssetBundleManager::Instance()->IsBundleCached(step.name); };
    return std::ranges::all_of(MainSteps(), isCached);
}

Task<bool> FullBundleDownload::MeasureSizes()
{
    const Ref<Downloader> downloader = Downloader::Instance();
    UseBundles();
    ReportFirstStep(ANALYTICS_DOWNLOAD_SIZE_KEY);
    BundleCache::maximumSize = kCacheSize;

    downloader->LoadMusicPath();
    const std::string music = downloader->GetMusicAssetBundleName();
    const std::optional<int64_t> musicSize = co_await downloader->GetDownloadSize(Downloader::GetODLAssetBundleBaseURL(), music);
    if (!musicSize) ReportTime(REPORT_SIZE_ERROR_KEY, music);
    totalDownloadSize = musicAssetBundleSize = musicSize.value_or(0);

    // After the first failure the server is not asked any more, but the remaining bundles are reported too.
    const std::string baseUrl = Downloader::GetAssetBundleBaseURL();
    bool hasFailed = false;
    for (const MainStep& step : MainSteps()) {
        std::optional<int64_t> size;
        if (!hasFailed) size = co_await downloader->GetDownloadSize(baseUrl, step.name);
        hasFailed = !size;
        if (hasFailed) ReportTime(REPORT_SIZE_ERROR_KEY, baseUrl + "/" + step.name);
        this->*step.size = size.value_or(0);
        totalDownloadSize += size.value_or(0);
    }
    co_return hasFailed;
}

// ---- The start

Routine FullBundleDownload::Run()
{
    const Ref<Display> display = Display::Instance();
    if (display) display->ForceHideProgressBar = true;
    ReportFirstStep(ANALYTICS_DOWNLOAD_START_KEY);
    SetProgressSource(Bind(this, &FullBundleDownload::GetProgressCallback));
    if (const Ref<SpindleAssetBundleDownloader> startUp = SpindleAssetBundleDownloader::Instance()) {
        commonAssetBundleSize = startUp->CommonBytes();
        resourceAssetBundleSize = startUp->ResourceBytes();
        sceneAssetBundleSize = startUp->SceneBytes();
        totalDownloadSize = startUp->totalMainAssetBundleSize + musicAssetBundleSize;
    }
    downloadedSize = 0;
    SetLoadSteps(kLoadSteps);
    while (display && !display->IsReadyToDownload()) co_await NextFrame();

    const Ref<Downloader> downloader = Downloader::Instance();
    downloader->LoadMusicPath();
    loadCount++;
    co_await ZQXSmartBundle::Instance()->Init();
    if (ZQXSmartBundle::IsReady()) {
        co_await DownloadStaged();
        co_return;
    }
    if (!downloader->isDownloadFullAssetBundleInBackground) downloader->ShowDownloadAssetLoaderUI();
    StartRoutine(DownloadBundleByBundle());
}

// ---- As one stage

// The game cannot go on without the stage, so the popup comes back for ever.
static Routine FatalError()
{
    constexpr DownloadTrouble kTrouble = DownloadTrouble::DiskFull;
    for (;;) {
        co_await Downloader::Instance()->AskToRetry(RetryPrompt::Title(kTrouble), RetryPrompt::Body(kTrouble));
        co_await RetryPrompt::WaitWhilePopupShows();
    }
}

Routine FullBundleDownload::DownloadStaged()
{
    Downloader::HandOverBaseURLs();
    SetStageProgress("", 0);
    SetProgressSource(Bind(this, &FullBundleDownload::GetStageProgress));
    if (!ZQXSmartBundle::Instance()->StageIsCached(kStage)) co_await PlayStagedMusic();

    SetStageProgress("", 0);
    const Promise<bool> stage;
    const auto noteEnd = [stage](bool succeeded) { stage.Resolve(succeeded); };
    ZQXSmartBundle::Instance()->LoadStage(kStage, noteEnd, Bind(this, &FullBundleDownload::SetStageProgress));
    const bool succeeded = co_await stage;

    FinishDownload();
    doneCount++;
    ZQXResourceManager::SetUsingAssetBundles(true);
    if (succeeded) Downloader::onDownloadFullAssetBundleDone();
    else co_await FatalError();
}

Routine FullBundleDownload::PlayStagedMusic()
{
    const Promise<Ptr<Bundle>> music;
    const auto take = [music](const Ptr<Bundle>& bundle) { music.Resolve(bundle); };
    const auto showProgress = Bind(this,
        [](FullBundleDownload& self, float progress, int64_t) { self.SetStageProgress(ZQXLocalization::Get("!!DOWNLOADING"), progress); });
    const bool isListed =
        ZQXSmartBundle::Instance()->LoadAssetBundle(Downloader::Instance()->GetMusicAssetBundleName(), showProgress, take);
    if (!isListed) co_return;

    const Ptr<Bundle> bundle = co_await music;
    Downloader::Instance()->PlayMusic(bundle);
    ZQXAssetBundleManager::UnloadAssetBundle(bundle, UnloadObjects::Keep);
}

void FullBundleDownload::SetStageProgress(const std::string& message, float progress)
{
    m_stageMessage = message;
    m_stageProgress = progress;
}

bool FullBundleDownload::GetStageProgress(std::string& message, float& progress) const
{
    message = m_stageMessage;
    progress = m_stageProgress;
    return true;
}

// ---- Bundle by bundle

// Superstars and moves are asked for right after the download, and need this manifest.
static void StartSharedRosterBundleDownload()
{
    ZQXAssetBundleManager& bundles = *ZQXAssetBundleManager::Instance();
    bundles.StartRoutine(bundles.LoadODBManifest(PlatformUrl(Downloader::GetODBAssetBundleBaseURL())));
}

Routine FullBundleDownload::DownloadBundleByBundle()
{
    co_await DownloadMusic();
    doneCount++;
    for (const MainStep& step : MainSteps()) {
        co_await DownloadMainBundle(step);
        UseBundles();
        if (step.name == Downloader::GetCommonAssetBundleName()) StartSharedRosterBundleDownload();
    }
    FinishDownload();
    Downloader::onDownloadFullAssetBundleDone();
}

Routine FullBundleDownload::WaitForSpace(std::string firstStep, std::string diskFullDetail)
{
    while (ZQXAssetBundleManager::IsDiskSpaceFull()) {
        if (!m_reportedFullDisks.Contains(diskFullDetail)) {
            m_reportedFullDisks.Add(diskFullDetail);
            ReportTime(REPORT_DISK_FULL_KEY, diskFullDetail);
        }
        co_await Downloader::Instance()->AskToRetry(DownloadTrouble::DiskFull);
        ReportFirstStep(firstStep);
    }
}

// The music is optional: when it fails, the download goes on without a message.
Routine FullBundleDownload::DownloadMusic()
{
    static constexpr const char* kFirstStep = "StartMusicBundleDownload";
    ReportFirstStep(kFirstStep);
    if (musicAssetBundleSize < 1) co_return;
    co_await WaitForSpace(kFirstStep, "Before Music");

    const std::string name = Downloader::Instance()->GetMusicAssetBundleName();
    currentAssetBundleSize = musicAssetBundleSize;
    ReportTime(REPORT_START_DOWN_KEY, name);
    const ZQXAssetBundleManager::Request request{Downloader::GetODLAssetBundleBaseURL(), name, AssetBundleType::OnDemandLoose};
    const BundleResult music = co_await ZQXAssetBundleManager::Instance()->LoadAssetBundleCoroutine(request);
    if (!music.bundle) {
        totalDownloadSize -= std::exchange(currentAssetBundleSize, 0);
        co_return;
    }

    CountFinishedBundle();
    UseBundles();
    if (!AreMainBundlesCached()) Downloader::Instance()->PlayMusic(music.bundle); // it is only meant for a long wait
    ZQXAssetBundleManager::UnloadAssetBundle(music.bundle, UnloadObjects::Keep);
}

Routine FullBundleDownload::DownloadMainBundle(MainStep step)
{
    loadCount++;
    ReportFirstStep(step.firstStep);
    co_await WaitForSpace(step.firstStep, step.diskFullDetail);

    currentAssetBundleSize = this->*step.size;
    m_currentBytes = 0;
    if (step.reportsStart) ReportTime(REPORT_START_DOWN_KEY, step.name);
    for (;;) {
        const ZQXAssetBundleManager::Request request{Downloader::GetAssetBundleBaseURL(), step.name};
        const BundleResult result = co_await ZQXAssetBundleManager::Instance()->LoadAssetBundleCoroutine(request);
        if (result.bundle) break;
        co_await Downloader::Instance()->AskToRetry(result.trouble, step.errorCode);
        co_await RetryPrompt::WaitWhilePopupShows();
    }
    CountFinishedBundle();
    doneCount++;
}

void FullBundleDownload::CountFinishedBundle()
{
    downloadedSize += std::exchange(currentAssetBundleSize, 0);
    m_currentBytes = 0;
    ZQXAssetBundleManager::Instance()->CurrentLoadStep++;
}

bool FullBundleDownload::GetProgressCallback(std::string& message, float& progress)
{
    // A failed download keeps its bytes for the next attempt, so the bar never moves back.
    const ZQXAssetBundleManager& bundles = *ZQXAssetBundleManager::Instance();
    const double part = bundles.IsDownloadingMainBundle() ? bundles.GetLoadProgress(true, false) : 0;
    m_currentBytes = std::max(m_currentBytes, int64_t(part * double(currentAssetBundleSize)));

    const DownloadProgress bytes{downloadedSize + m_currentBytes, totalDownloadSize};
    message = bytes.Text();
    progress = bytes.Fraction();
    return true;
}
