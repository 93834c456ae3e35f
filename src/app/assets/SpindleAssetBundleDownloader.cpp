#include "app/assets/SpindleAssetBundleDownloader.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/assets/ContentLocations.h"
#include "app/assets/DownloadProgress.h"
#include "app/assets/DownloadPromptManager_R33.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/RetryPrompt.h"
#include "app/assets/SpindleUWRManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMemoryManager.h"
#include "app/assets/ZQXMusicController.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/BundleRequest.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Any.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/system/Preferences.h"
#include "net/SpindleNetworkManager.h"
#include "sdk/AnalyticsPackage.h"
#include "superstars/RosterAnimHolder.h"
#include "tutorial/NewbieModularFTUEController.h"

using Downloader = SpindleAssetBundleDownloader;

DESCRIBE(SpindleAssetBundleDownloader)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    FIELD(forceLowResAssets);
    FIELD(masterMixer).Optional();
    FIELD(musicAudioSource).Optional();
    HOLDS(m_downloads, assetbundlesLoaded)
}

const Downloader::MainBundle Downloader::kCommon{COMMON_ASSETBUNDLE_NAME, &Downloader::commonBytes, "93", "StartCommonBundleDownload"};
const Downloader::MainBundle Downloader::kResources{
    RESOURCE_ASSETBUNDLE_NAME, &Downloader::resourceBytes, "94", "StartResourcesBundleDownload"};
const Downloader::MainBundle Downloader::kScenes{SCENE_ASSETBUNDLE_NAME, &Downloader::sceneBytes, "95", "StartSceneBundleDownload"};

static void TrackFirstStep(const std::string& step)
{
    if (LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->TrackFirstStepFTUE(step);
}

void SpindleAssetBundleDownloader::OnCreated()
{
    Singleton::OnCreated();
    m_prompt = &GetObject().AddComponent<RetryPrompt>();
    if (!masterMixer) masterMixer = Resources::Load<AudioMixer>("Mixers/Master");
    masterMixer->SetFloat("sfxVol", ZQXMusicController::LinearToDecibel(ZQXSoundPlayer::GetVolumeInSetting()));
    if (musicAudioSource) return;
    musicAudioSource = &GetObject().AddComponent<AudioSource>();
    musicAudioSource->group = masterMixer->FindGroup("Music");
}

// Another version of the game has other content.
static void ClearCacheOfOtherVersions()
{
    static constexpr const char* kKey = "LKAssetBundleDownloader_ClientVersionString";
    const std::string version = SpindleLoadingUtils::GetClientVersionString();
    if (Preferences::GetText(kKey) == version) return;
    BundleCache::Clear();
    Preferences::SetText(kKey, version);
    TFUtils::SavePlayerPrefs();
}

void SpindleAssetBundleDownloader::Init()
{
    if (!MainAssetBundleNameDict.empty()) return;
    ZQXResourceManager::SetUsingAssetBundles(true);
    const AssetBundleSettings settings = AssetBundleSettings::Read();
    settings.FillInMissingUrls();
    baseMainAssetBundleURL = PlatformUrl(settings.mainUrl);
    suffix = LKAssetBundleDownloader::GetDeviceSuffix();
    CacheMainAssetBundleNames(suffix);
    ZQXMemoryManager::Instance();
    ClearCacheOfOtherVersions();
    if (std::exchange(forceLowResAssets, false)) ZQXLODManager::forceLowEndDevice = true;
}

void SpindleAssetBundleDownloader::CacheMainAssetBundleNames(const std::string& variant)
{
    MainAssetBundleNameDict = {
        {kResources.key, LKAssetBundleDownloader::GetResourceAssetBundleName(variant)},
        {kScenes.key, LKAssetBundleDownloader::GetSceneAssetBundleName(variant)},
        {kCommon.key, LKAssetBundleDownloader::GetCommonAssetBundleName()},
    };
}

// A device keeps the quality it has downloaded first, until the content moves.
void SpindleAssetBundleDownloader::SaveAndLoadBundleVersionCached()
{
    static constexpr const char* kKey = "ABVersionCached";
    const List<std::string> known = Split(Preferences::GetText(kKey), ',');
    if (known.size() >= 2 && known[0] == baseMainAssetBundleURL) CacheMainAssetBundleNames(known[1]);
    else Preferences::SetText(kKey, baseMainAssetBundleURL + "," + suffix);
}

// Not through the game's signed client: the content hosts must not see the player's login.
Ptr<WatchedRequest> SpindleAssetBundleDownloader::Send(const Ptr<WebRequest>& request)
{
    request->Send();
    return SpindleUWRManager::Instance()->RegisterUWR(request);
}

// ---- Where, what and how much

Promise<bool> SpindleAssetBundleDownloader::GetODLFromS3() { return ReadVersionFile().OwnedBy(this); }

Task<bool> SpindleAssetBundleDownloader::ReadVersionFile()
{
    Init(); // after a reload this step may come first
    const Ptr<WatchedRequest> request = Send(WebRequest::Get(SpindleLoadingUtils::GetODLS3URL()));
    co_await request->Wait();
    const ContentVersion version = ContentVersion::Read(request->HasAnswer() ? request->uwr->Data() : "");
    if (!version.IsComplete()) {
        Fail({"ODL_Url", "90", [] { SpindleStartUpScene::Instance()->GetODLUrlFromS3ErrorCallback(); }}, request->Error());
        if (!request->HasAnswer()) throw std::runtime_error(request->Error());
        co_return false;
    }

    SaveAndLoadBundleVersionCached();
    odlManifestURL = PlatformUrl(version.odlUrl) + kPlatform;
    ZQXAssetBundleManager::Instance()->SetODLAssetBundleURL(version.odlUrl);
    ZQXAssetBundleManager::Instance()->SetODBAssetBundleURL(version.odbUrl);
    LKAssetBundleDownloader::HandOverBaseURLs();
    if (ZQXMusicController::Instance()) ZQXMusicController::Instance()->Init();
    co_return true;
}

Promise<bool> SpindleAssetBundleDownloader::GetGameManifestFiles() { return LoadManifest().OwnedBy(this); }

Task<bool> SpindleAssetBundleDownloader::LoadManifest()
{
    if (mainAssetBundleManifest) co_return true;
    const std::string url = baseMainAssetBundleURL + kPlatform;
    LKAnalyticsManager::ReportStartupTime("MANIFEST_START : " + url);
    const Ptr<WatchedRequest> request = Send(New<BundleRequest>(url));
    co_await request->Wait();
    if (request->HasAnswer()) LKAnalyticsManager::ReportStartupTime("MANIFEST_DONE : " + url);
    mainAssetBundleManifest = request->TakeManifest();
    if (!mainAssetBundleManifest) {
        Fail({"Manifest", "91", [] { SpindleStartUpScene::Instance()->DownloadAssetBundleManifestsErrorCallback(); }}, request->Error());
        throw std::runtime_error("Failed to mainAssetBundleManifest");
    }

    hasStartedGetMainifest = true;
    ValueMap cached;
    for (const std::string key : {kCommon.key, kResources.key, kScenes.key})
        cached.Set(key + "_cached", IsBundleCached(MainAssetBundleNameDict[key]));
    AnalyticsPackage::TrackCustomEvent("startup_bundle_cached", cached, true);
    co_return true;
}

bool SpindleAssetBundleDownloader::IsBundleCached(const std::string& name) const
{
    return mainAssetBundleManifest && BundleCache::IsCached(name, mainAssetBundleManifest->GetHash(name));
}

bool SpindleAssetBundleDownloader::IsMainAssetBundleCached() const
{
    const auto isCached = [this](const auto& entry) { return IsBundleCached(entry.value); };
    return !MainAssetBundleNameDict.empty() && std::ranges::all_of(MainAssetBundleNameDict, isCached);
}

Promise<int64_t> SpindleAssetBundleDownloader::CalculateAssetBundleSize() { return MeasureSizes().OwnedBy(this); }

Task<int64_t> SpindleAssetBundleDownloader::MeasureSizes()
{
    TrackFirstStep("CalculateDownloadSize");
    List<std::pair<MainBundle, Ptr<WatchedRequest>>> requests;
    for (const MainBundle& bundle : {kResources, kCommon, kScenes})
        requests.Add({bundle, Send(WebRequest::Head(baseMainAssetBundleURL + MainAssetBundleNameDict[bundle.key]))});

    std::string problem;
    for (const auto& [bundle, request] : requests) {
        co_await request->Wait();
        const std::optional<int64_t> size = request->GetContentLength();
        this->*bundle.size = size.value_or(0);
        if (size) continue;
        problem = "BUNDLE SIZE ERROR : " + baseMainAssetBundleURL + "/" + MainAssetBundleNameDict[bundle.key];
        LKAnalyticsManager::ReportStartupTime(problem);
    }

    totalMainAssetBundleSize = resourceBytes + commonBytes + sceneBytes;
    if (!problem.empty() || totalMainAssetBundleSize < 1) {
        Fail({"AB_Size", "92", [] { SpindleStartUpScene::Instance()->CalculateAssetBundleSizeErrorCallback(); }}, problem);
        throw std::runtime_error("Fail to CalculateAssetBundleSize");
    }
    hasStartedCalculateSize = true;
    co_return totalMainAssetBundleSize;
}

// ---- Whether to download now

void SpindleAssetBundleDownloader::ShouldShowDownloadPromp(Callback<> next)
{
    using Prompt = DownloadPromptManager_R33;
    if (!Prompt::IsShowPopup(totalMainAssetBundleSize) || IsMainAssetBundleCached() || !Prompt::HasInstance()) return next();
    DownloadPrompCallback = std::move(next);
    Prompt::onClickQuitButton += Bind(this, &Downloader::HandleOnClickQuitButton);
    Prompt::onClickContinueButton += Bind(this, &Downloader::HandleOnClickContinueButton);
    Prompt::Instance()->ShowPopup(totalMainAssetBundleSize);
}

void SpindleAssetBundleDownloader::StopListeningToPrompt()
{
    DownloadPromptManager_R33::onClickQuitButton -= Bind(this, &Downloader::HandleOnClickQuitButton);
    DownloadPromptManager_R33::onClickContinueButton -= Bind(this, &Downloader::HandleOnClickContinueButton);
}

void SpindleAssetBundleDownloader::HandleOnClickContinueButton()
{
    StopListeningToPrompt();
    std::exchange(DownloadPrompCallback, nullptr)();
}

void SpindleAssetBundleDownloader::HandleOnClickQuitButton()
{
    StopListeningToPrompt();
    SpindleStartUpScene::Instance()->ReloadGame();
}

// A new player fights first and downloads meanwhile.
bool SpindleAssetBundleDownloader::ShouldDownloadAssetbundle() const
{
    return !NewbieModularFTUEController::HasInstance() || NewbieModularFTUEController::IsModularFTUECompleted() ||
           NewbieModularFTUEController::LoadProgress() > 0;
}

// ---- The three bundles

void SpindleAssetBundleDownloader::SendAnalyticToStartDownloadAB()
{
    if (!LKAnalyticsManager::HasInstance()) return;
    LKAnalyticsManager::ReportStartupTime("DOWNLOAD_READY");
    LKAnalyticsManager::Instance()->SetProperty("asset_bundle", ZQXLODManager::IsLowEndDevice() ? "low" : "high");
}

Promise<> SpindleAssetBundleDownloader::DownloadCommonBundle() { return DownloadBundle(kCommon); }
Promise<> SpindleAssetBundleDownloader::DownloadScenesBundle() { return DownloadBundle(kScenes); }

Promise<> SpindleAssetBundleDownloader::DownloadResourcesBundle()
{
    SendAnalyticToStartDownloadAB();
    return DownloadBundle(kResources);
}

static Callback<> RetryOfBundle(std::string key)
{
    return [key] { SpindleStartUpScene::Instance()->DownloadAssetBundleErrorCallback(key); };
}

Promise<> SpindleAssetBundleDownloader::DownloadBundle(const MainBundle& bundle)
{
    if (ZQXAssetBundleManager::IsDiskSpaceFull()) {
        if (!std::exchange(isDiskFullSent, true)) LKAnalyticsManager::ReportStartupTime("DISK_FULL: before " + std::string(bundle.key));
        ShowMessage(DownloadTrouble::DiskFull, "", RetryOfBundle(bundle.key));
        return {};
    }
    if (&bundle == &kCommon) TrackFirstStep("StartAssetBundleDownload");
    isDiskFullSent = false;
    if (!isDownloadBackground && !m_showing) m_showing = StartRoutine(WaitToShowDownloadUI());
    return LoadAndRegister(bundle).OwnedBy(this);
}

Task<> SpindleAssetBundleDownloader::LoadAndRegister(MainBundle bundle)
{
    const std::string key = bundle.key, name = MainAssetBundleNameDict[key];
    BundleResult result;
    if (!ZQXAssetBundleManager::IsAssetBundleLoaded(name)) co_await GetMainAssetBundle(bundle, &result);
    if (result.bundle) {
        assetbundlesLoaded.Add(result.bundle);
        ZQXAssetBundleManager& manager = *ZQXAssetBundleManager::Instance();
        co_await manager.StartRoutine(manager.CacheAssetBundle(result.bundle, name));
    } else if (!ZQXAssetBundleManager::IsAssetBundleLoaded(name)) { // else it is there from before a reload, or from the full download
        UnloadAssetBundle(key);
        Fail({key, bundle.errorCode, RetryOfBundle(key), result.trouble}, result.error);
        throw std::runtime_error("Download " + key + " Failed");
    }
    if (key != kScenes.key) co_return;

    if (result.bundle) {
        LKAnalyticsManager::ReportStartupTime("DOWNLOAD_ASSETBUNDLE");
        TrackFirstStep("DoneLoadingStartupBundles");
    }
    assetbundlesLoaded.clear();
    m_showing.Stop();
    HideDownloadUI(); // the bar asks seldom, and the next scene does not wait for it
}

Routine SpindleAssetBundleDownloader::GetMainAssetBundle(MainBundle bundle, BundleResult* result)
{
    const std::string name = MainAssetBundleNameDict[bundle.key];
    const Hash128 hash = mainAssetBundleManifest ? mainAssetBundleManifest->GetHash(name) : Hash128();
    if (!hash.IsValid()) {
        result->error = "the manifest does not list " + name;
        co_return;
    }
    if (BundleCache::Versions(name).size() > 1) BundleCache::RemoveOthers(name, hash);
    TrackFirstStep(bundle.firstStep);
    LKAnalyticsManager::ReportStartupTime("BUNDLE_DL_START : " + name);

    if (BundleCache::IsDownloading(name, hash)) co_await Until([&] { return !BundleCache::IsDownloading(name, hash); });
    const Ptr<WatchedRequest> request = SpindleUWRManager::Instance()->LoadFromCacheOrDownload(baseMainAssetBundleURL + name, hash);
    m_downloads.Set(bundle.key, As<FileDownload>(request->uwr));
    request->uwr->Send();
    co_await SpindleUWRManager::WaitForUWRCoroutine(request);
    *result = request->GetBundle();
}

// The one from the bundles knows more superstars.
void SpindleAssetBundleDownloader::ApplyRosterAnimHolder()
{
    const Ref<RosterAnimHolder> holder = RosterAnimHolder::Instance();
    const Ref<SceneObject> source = holder ? ZQXResourceManager::LoadTemplate("Prefabs/RosterAnimHolder") : nullptr;
    if (!source) return;
    DestroyNow(&holder->GetObject());
    const Ref<SceneObject> made = Instantiate(source);
    made->SetName("NewRosterAnimHolder");
    SceneManager::KeepThroughLoads(*made);
}

void SpindleAssetBundleDownloader::UnloadAssetBundle(const std::string& containing)
{
    const Ptr<Bundle> found = assetbundlesLoaded.Find([&](const Ptr<Bundle>& bundle) { return bundle->Contains(containing); });
    ZQXAssetBundleManager::UnloadAssetBundle(found, UnloadObjects::Keep);
}

void SpindleAssetBundleDownloader::ResetAll()
{
    for (const Ptr<Bundle>& bundle : std::exchange(assetbundlesLoaded, {}))
        ZQXAssetBundleManager::UnloadAssetBundle(bundle, UnloadObjects::Keep);
}

// ---- The loading bar

Routine SpindleAssetBundleDownloader::WaitToShowDownloadUI()
{
    if (!SpindleStartUpScene::IsBlueprintsLoaded()) co_await Until([] { return SpindleStartUpScene::IsBlueprintsLoaded(); });
    ShowDownloadUI(false);
}

void SpindleAssetBundleDownloader::ShowDownloadUI(bool isForceUpdate)
{
    const Ref<NewLoadingUI_R43> bar = NewLoadingUI_R43::Instance();
    if (!bar) return;
    bar->getProgressCallback = Bind(this, &Downloader::GetProgressCallback);
    bar->ShowUI();
    if (isForceUpdate) bar->UpdateMessage();
}

bool SpindleAssetBundleDownloader::GetProgressCallback(std::string& message, float& progress)
{
    DownloadProgress bytes{0, totalMainAssetBundleSize};
    for (const MainBundle& bundle : {kResources, kCommon, kScenes}) {
        const Ptr<FileDownload> download = m_downloads.Get(bundle.key);
        if (ZQXAssetBundleManager::IsAssetBundleLoaded(MainAssetBundleNameDict.Get(bundle.key))) bytes.done += this->*bundle.size;
        else if (download) bytes.done += int64_t(download->BytesOnDisk());
    }
    message = bytes.done > 0 || !m_downloads.empty() ? bytes.Text() : "";
    progress = bytes.Fraction();
    if (progress >= 1 && !m_hiding) m_hiding = StartRoutine(WaitToHideUI());
    return true;
}

Routine SpindleAssetBundleDownloader::WaitToHideUI()
{
    co_await NextFrame();
    HideDownloadUI();
}

void SpindleAssetBundleDownloader::HideDownloadUI()
{
    if (NewLoadingUI_R43::HasInstance()) NewLoadingUI_R43::Instance()->HideUI();
    m_downloads.clear();
}

// ---- Failures

void SpindleAssetBundleDownloader::Fail(const Failure& failure, const std::string& reason)
{
    LogWarning("The game's content did not come (" + failure.step + "): " + reason);
    const bool isNetwork = failure.trouble == DownloadTrouble::Network;
    const bool isOffline = SpindleNetworkManager::Instance()->currentNetworkReachability == Reachability::None;
    if (isNetwork && isOffline && !isDownloadBackground) {
        OnConnectionError(failure.retry);
    } else if (isNetwork && !isOffline && std::exchange(automaticallyRetry, false)) {
        retryCR.Stop();
        retryCR = StartRoutine(WaitToRetry_IE(failure.step, failure.retry));
    } else {
        ShowMessage(failure.trouble, failure.errorCode, failure.retry);
    }
}

Routine SpindleAssetBundleDownloader::WaitToRetry_IE(std::string step, Callback<> retry)
{
    co_await NextFrame();
    LKAnalyticsManager::ReportStartupTime("BUNDLE_RETRY : " + step);
    retry();
}

void SpindleAssetBundleDownloader::ShowMessage(DownloadTrouble trouble, const std::string& errorCode, Callback<> retry)
{
    if (isDownloadBackground) return m_prompt->RetryQuietly(std::move(retry));
    m_prompt->Show(
        RetryPrompt::Title(trouble, errorCode), RetryPrompt::Body(trouble) + "\n", std::move(retry), ZQXLocalization::Get("!!Btn_Retry"));
}

// One popup for everything that has failed without a network.
void SpindleAssetBundleDownloader::OnConnectionError(Callback<> retry)
{
    ConnectionErrorCallback.Add(std::move(retry));
    if (ConnectionErrorCallback.size() > 1) return;
    m_prompt->Show(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"), ZQXLocalization::Get("!!WARNING_CONNECTIONERROR_DESC"),
        Bind(this, &Downloader::RetryConnectionCallback), ZQXLocalization::Get("!!BUTTON_RETRY"));
}

void SpindleAssetBundleDownloader::RetryConnectionCallback()
{
    for (const Callback<>& retry : std::exchange(ConnectionErrorCallback, {})) retry();
}

// ---- Bundles of the present event

Routine SpindleAssetBundleDownloader::LoadEventBundle(bool isWanted, std::string name, Ptr<HeldBundle> place, BundleCallback done)
{
    if (isWanted && NewbieModularFTUEController::IsModularFTUECompleted()) co_await HeldBundle::Load(place, name, true, nullptr, {});
    done(place->Get());
}

Routine SpindleAssetBundleDownloader::DownloadLoadArenaAssetBundle(BundleCallback done)
{
    const MiscParams& params = MiscParams::Instance();
    const std::string name = LKAssetBundleDownloader::GetArenaAssetBundleName(params.BattleEnvName, ZQXLODManager::IsLowEndDevice());
    return LoadEventBundle(params.IsBattleEnvEnable, name, m_arena, std::move(done));
}

Routine SpindleAssetBundleDownloader::DownloadEventRosterAssetBundle(BundleCallback done)
{
    const MiscParams& params = MiscParams::Instance();
    const std::string name = LKAssetBundleDownloader::GetRosterAssetBundleName(params.BattleEnvName, ZQXLODManager::IsLowEndDevice());
    return LoadEventBundle(params.IsSSManageEnable, name, m_eventRoster, std::move(done));
}
