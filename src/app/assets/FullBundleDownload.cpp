// The feature downloader brings the main content: as one stage where there is a staged build, else bundle by bundle.

#include "analytics/LKAnalyticsManager.h"
#include "app/assets/ContentLocations.h"
#include "app/assets/DownloadProgress.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/LKAssetBundleDownloaderUI.h"
#include "app/assets/RetryPrompt.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXMusicController.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXSceneManager.h"
#include "app/assets/ZQXSmartBundle.h"
#include "core/ZQXLocalization.h"
#include "engine/assets/BundleCache.h"
#include "engine/audio/AudioSource.h"

static constexpr const char* kStage = "Startup";

struct LKAssetBundleDownloader::MainStep {
    std::string name;
    int64_t LKAssetBundleDownloader::* size;
    const char* firstStep;
    const char* diskFullLabel;
    const char* errorCode;
    bool reportsStart;
};

List<LKAssetBundleDownloader::MainStep> LKAssetBundleDownloader::MainSteps()
{
    using Self = LKAssetBundleDownloader;
    return {
        {GetCommonAssetBundleName(), &Self::commonAssetBundleSize, "StartCommonBundleDownload", "DISK_FULL : Before lk_common", "1", true},
        {GetResourceAssetBundleName(), &Self::resourceAssetBundleSize, "StartResourcesBundleDownload", "DISK_FULL : before lk_resource",
            "2", true},
        {GetSceneAssetBundleName(), &Self::sceneAssetBundleSize, "StartSceneBundleDownload", "DISK_FULL : Before lk_scene", "4", false},
    };
}

static void TrackFirstStep(const std::string& step)
{
    if (LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->TrackFirstStepFTUE(step);
}

static void UseBundles()
{
    LKAssetBundleDownloader::HandOverBaseURLs();
    ZQXResourceManager::SetUsingAssetBundles(true);
}

// ---- Before

bool LKAssetBundleDownloader::IsAssetBundleCached()
{
    return !MainSteps().Any([](const MainStep& step) { return !ZQXAssetBundleManager::Instance()->IsBundleCached(step.name); });
}

Promise<bool> LKAssetBundleDownloader::CaculateAssetBundleDownloadSize() { return MeasureSizes().OwnedBy(this); }

Task<bool> LKAssetBundleDownloader::MeasureSizes()
{
    UseBundles();
    TrackFirstStep("CalculateDownloadSize");
    BundleCache::maximumSize = 1 << 30;
    LoadMusicPath();

    const std::optional<int64_t> music = co_await GetDownloadSize(GetODLAssetBundleBaseURL(), GetMusicAssetBundleName());
    if (!music) LKAnalyticsManager::ReportStartupTime("BUNDLE SIZE ERROR : " + GetMusicAssetBundleName());
    totalDownloadSize = musicAssetBundleSize = music.value_or(0);

    bool hasFailed = false;
    for (const MainStep& step : MainSteps()) {
        std::optional<int64_t> size;
        if (!hasFailed) size = co_await GetDownloadSize(GetAssetBundleBaseURL(), step.name);
        hasFailed = !size;
        if (hasFailed) LKAnalyticsManager::ReportStartupTime("BUNDLE SIZE ERROR : " + GetAssetBundleBaseURL() + "/" + step.name);
        this->*step.size = size.value_or(0);
        totalDownloadSize += this->*step.size;
    }
    co_return hasFailed;
}

// ---- Both roads

Routine LKAssetBundleDownloader::IE_StartDownloadFullAssetBundle()
{
    TrackFirstStep("StartAssetBundleDownload");
    const Ref<LKAssetBundleDownloaderUI> display = LKAssetBundleDownloaderUI::Instance();
    if (display) {
        display->ForceHideProgressBar = true;
        display->getProgressCallback = Bind(this, &LKAssetBundleDownloader::GetProgressCallback);
    }
    if (const Ref<SpindleAssetBundleDownloader> startUp = SpindleAssetBundleDownloader::Instance()) {
        commonAssetBundleSize = startUp->commonBytes;
        resourceAssetBundleSize = startUp->resourceBytes;
        sceneAssetBundleSize = startUp->sceneBytes;
        totalDownloadSize = startUp->totalMainAssetBundleSize + musicAssetBundleSize;
    }
    downloadedSize = 0;
    ZQXAssetBundleManager::Instance()->CurrentLoadStep = 0;
    ZQXAssetBundleManager::Instance()->TotalLoadSteps = 4;
    while (display && !display->IsReadyToDownload()) co_await NextFrame();

    LoadMusicPath();
    loadCount++;
    co_await ZQXSmartBundle::Instance()->Init();
    if (ZQXSmartBundle::IsReady()) {
        co_await DownloadStaged();
        co_return;
    }
    if (!isDownloadFullAssetBundleInBackground) ShowDownloadAssetLoaderUI();
    StartRoutine(DownloadBundleByBundle());
}

void LKAssetBundleDownloader::LoadMusicPath()
{
    if (const std::string path = AssetBundleSettings::Read().firstMusicPath; !path.empty()) firstMusicPath = path;
}

void LKAssetBundleDownloader::PlayMusic(const Ptr<Bundle>& bundle)
{
    const Ptr<AudioClip> clip = As<AudioClip>(ZQXResourceManager::LoadResource(bundle, firstMusicPath, AssetBundleType::OnDemandLoose));
    if (const Ref<AudioSource> source = musicAudioSource(); source && clip) {
        source->clip = clip;
        source->loop = false;
        source->Play();
    }
    if (const Ptr<AudioMixer> mixer = masterMixer()) mixer->SetFloat("musicVol", ZQXMusicController::GetDecibelsInSetting());
}

void LKAssetBundleDownloader::FinishDownload()
{
    if (const Ref<LKAssetBundleDownloaderUI> display = LKAssetBundleDownloaderUI::Instance()) display->getProgressCallback = nullptr;
    ZQXAssetBundleManager::Instance()->CurrentLoadStep = ZQXAssetBundleManager::Instance()->TotalLoadSteps = 0;
    ZQXSceneManager::Instance();
}

// ---- As one stage

Routine LKAssetBundleDownloader::DownloadStaged()
{
    using Self = LKAssetBundleDownloader;
    const Ref<ZQXSmartBundle> staged = ZQXSmartBundle::Instance();
    const ZQXSmartBundle::StageProgress show = Bind(this, [](Self& self, const std::string& message, float progress) {
        self.m_stageMessage = message;
        self.m_stageProgress = progress;
    });
    HandOverBaseURLs();
    show("", 0);
    if (const Ref<LKAssetBundleDownloaderUI> display = LKAssetBundleDownloaderUI::Instance())
        display->getProgressCallback = Bind(this, [](Self& self, std::string& message, float& progress) {
            message = self.m_stageMessage;
            progress = self.m_stageProgress;
            return true;
        });

    const Promise<Ptr<Bundle>> music;
    const auto showMusic = [show](float progress, int64_t) { show(ZQXLocalization::Get("!!DOWNLOADING"), progress); };
    const auto takeMusic = [music](const Ptr<Bundle>& bundle) { music.Resolve(bundle); };
    if (!staged->StageIsCached(kStage) && staged->LoadAssetBundle(GetMusicAssetBundleName(), showMusic, takeMusic)) {
        const Ptr<Bundle> bundle = co_await music;
        PlayMusic(bundle);
        ZQXAssetBundleManager::UnloadAssetBundle(bundle, UnloadObjects::Keep);
    }

    show("", 0);
    const Promise<bool> stage;
    staged->LoadStage(kStage, [stage](bool succeeded) { stage.Resolve(succeeded); }, show);
    const bool succeeded = co_await stage;
    FinishDownload();
    doneCount++;
    ZQXResourceManager::SetUsingAssetBundles(true);
    if (succeeded) onDownloadFullAssetBundleDone();
    else co_await FatalError();
}

// Without the stage there is no game to go on with.
Routine LKAssetBundleDownloader::FatalError()
{
    for (;;) {
        co_await AskToRetry(DownloadTrouble::DiskFull);
        co_await RetryPrompt::WaitWhilePopupShows();
    }
}

// ---- Bundle by bundle

Routine LKAssetBundleDownloader::DownloadBundleByBundle()
{
    co_await DownloadMusic();
    doneCount++;
    for (const MainStep& step : MainSteps()) {
        co_await DownloadMainBundle(step);
        UseBundles();
        if (step.name != GetCommonAssetBundleName()) continue;
        ZQXAssetBundleManager& bundles = *ZQXAssetBundleManager::Instance();
        bundles.StartRoutine(bundles.LoadODBManifest(PlatformUrl(GetODBAssetBundleBaseURL())));
    }
    FinishDownload();
    onDownloadFullAssetBundleDone();
}

Routine LKAssetBundleDownloader::WaitForSpace(std::string firstStep, std::string diskFullLabel)
{
    while (ZQXAssetBundleManager::IsDiskSpaceFull()) {
        if (!m_reportedFullDisks.Contains(diskFullLabel)) {
            m_reportedFullDisks.Add(diskFullLabel);
            LKAnalyticsManager::ReportStartupTime(diskFullLabel);
        }
        co_await AskToRetry(DownloadTrouble::DiskFull);
        TrackFirstStep(firstStep);
    }
}

// The game does without it.
Routine LKAssetBundleDownloader::DownloadMusic()
{
    static constexpr const char* kFirstStep = "StartMusicBundleDownload";
    TrackFirstStep(kFirstStep);
    if (musicAssetBundleSize < 1) co_return;
    co_await WaitForSpace(kFirstStep, "DISK_FULL : Before Music");
    currentAssetBundleSize = musicAssetBundleSize;
    LKAnalyticsManager::ReportStartupTime("BUNDLE_DL_START : " + GetMusicAssetBundleName());
    const ZQXAssetBundleManager::Request request{GetODLAssetBundleBaseURL(), GetMusicAssetBundleName(), AssetBundleType::OnDemandLoose};
    const BundleResult music = co_await ZQXAssetBundleManager::Instance()->LoadAssetBundleCoroutine(request);
    if (!music.bundle) {
        totalDownloadSize -= std::exchange(currentAssetBundleSize, 0);
        co_return;
    }
    CountFinishedBundle();
    UseBundles();
    if (!IsAssetBundleCached()) PlayMusic(music.bundle); // else there is no wait to fill
    ZQXAssetBundleManager::UnloadAssetBundle(music.bundle, UnloadObjects::Keep);
}

Routine LKAssetBundleDownloader::DownloadMainBundle(MainStep step)
{
    loadCount++;
    TrackFirstStep(step.firstStep);
    co_await WaitForSpace(step.firstStep, step.diskFullLabel);
    currentAssetBundleSize = this->*step.size;
    m_currentBytes = 0;
    if (step.reportsStart) LKAnalyticsManager::ReportStartupTime("BUNDLE_DL_START : " + step.name);
    for (;;) {
        const ZQXAssetBundleManager::Request request{GetAssetBundleBaseURL(), step.name};
        const BundleResult result = co_await ZQXAssetBundleManager::Instance()->LoadAssetBundleCoroutine(request);
        if (result.bundle) break;
        co_await AskToRetry(result.trouble, step.errorCode);
        co_await RetryPrompt::WaitWhilePopupShows();
    }
    CountFinishedBundle();
    doneCount++;
}

void LKAssetBundleDownloader::CountFinishedBundle()
{
    downloadedSize += std::exchange(currentAssetBundleSize, 0);
    m_currentBytes = 0;
    ZQXAssetBundleManager::Instance()->CurrentLoadStep++;
}

bool LKAssetBundleDownloader::GetProgressCallback(std::string& message, float& progress)
{
    // What has arrived stays through a failure, and so does the bar.
    const ZQXAssetBundleManager& bundles = *ZQXAssetBundleManager::Instance();
    const double part = bundles.IsDownloadingMainBundle() ? bundles.GetLoadProgress(true, false) : 0;
    m_currentBytes = std::max(m_currentBytes, int64_t(part * double(currentAssetBundleSize)));

    const DownloadProgress bytes{downloadedSize + m_currentBytes, totalDownloadSize};
    message = bytes.Text();
    progress = bytes.Fraction();
    return true;
}
