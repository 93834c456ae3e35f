#include "app/assets/SpindleAssetBundleDownloader.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/assets/ContentLocations.h"
#include "app/assets/DownloadProgress.h"
#include "app/assets/DownloadPromptManager_R33.h"
#include "app/assets/DownloadReports.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/RetryPrompt.h"
#include "app/assets/SpindleUWRManager.h"
#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMemoryManager.h"
#include "app/assets/ZQXMusicController.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/BundleRequest.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioOutput.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Any.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/system/Preferences.h"
#include "net/SpindleNetworkManager.h"
#include "sdk/AnalyticsPackage.h"
#include "superstars/stage/RosterAnimHolder.h"
#include "tutorial/NewbieModularFTUEController.h"

using Downloader = SpindleAssetBundleDownloader;
using namespace DownloadReports;

DESCRIBE(SpindleAssetBundleDownloader)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    OPTIONAL_FIELDS(forceLowResAssets, masterMixer, musicAudioSource)
    HOLDS(assetbundlesLoaded)
}

void SpindleAssetBundleDownloader::OnCreated()
{
    Singleton::OnCreated();
    m_prompt = &GetObject().AddComponent<RetryPrompt>();
    m_common = {.key = COMMON_ASSETBUNDLE_NAME, .errorCode = "93", .firstStep = ANALYTICS_DOWNLOAD_COMMON_KEY};
    m_resources = {.key = RESOURCE_ASSETBUNDLE_NAME, .errorCode = "94", .firstStep = ANALYTICS_DOWNLOAD_RESOURCE_KEY};
    m_scenes = {.key = SCENE_ASSETBUNDLE_NAME, .errorCode = "95", .firstStep = ANALYTICS_DOWNLOAD_SCENE_KEY};

    if (!masterMixer) masterMixer = Resources::Load<AudioMixer>("Mixers/Master");
    masterMixer->SetFloat("sfxVol", ZQXMusicController::LinearToDecibel(ZQXSoundPlayer::GetVolumeInSetting()));
    AudioOutput::SetCommonGroup(masterMixer->FindGroup("SFX")); // the sliders reach what names no group
    if (musicAudioSource) return;
    musicAudioSource = &GetObject().AddComponent<AudioSource>();
    musicAudioSource->group = masterMixer->FindGroup("Music");
}

void SpindleAssetBundleDownloader::OnDestroyed()
{
    ForgetDownloads(); // they hold their bundles open
    AudioOutput::SetCommonGroup(nullptr);
    Singleton::OnDestroyed();
}

// Bundles are valid for one version of the game only.
static void ClearCacheOfOtherVersions()
{
    const std::string version = SpindleLoadingUtils::GetClientVersionString();
    if (Preferences::GetText(LKAssetBundleDownloader::CLIENT_VERSION_STRING_KEY) == version) return;
    BundleCache::Clear();
    Preferences::SetText(LKAssetBundleDownloader::CLIENT_VERSION_STRING_KEY, version);
    TFUtils::SavePlayerPrefs();
}

void SpindleAssetBundleDownloader::Init()
{
    if (!suffix.empty()) return;
    ZQXResourceManager::SetUsingAssetBundles(true);
    const AssetBundleSettings settings = AssetBundleSettings::Read();
    settings.FillInMissingUrls();
    baseMainAssetBundleURL = PlatformUrl(settings.mainUrl);
    baseOdbURL = PlatformUrl(settings.odbUrl);
    baseOdlURL = PlatformUrl(settings.odlUrl);
    suffix = LKAssetBundleDownloader::GetDeviceSuffix();
    CacheMainAssetBundleNames(suffix);
    ZQXMemoryManager::Instance(); // makes it, if it is not there yet
    ClearCacheOfOtherVersions();
    if (std::exchange(forceLowResAssets, false)) ZQXLODManager::forceLowEndDevice = true;
}

void SpindleAssetBundleDownloader::CacheMainAssetBundleNames(const std::string& variant)
{
    m_common.name = LKAssetBundleDownloader::GetCommonAssetBundleName();
    m_resources.name = LKAssetBundleDownloader::GetResourceAssetBundleName(variant);
    m_scenes.name = LKAssetBundleDownloader::GetSceneAssetBundleName(variant);
}

static bool IsVariantSuffix(const std::string& text)
{
    return text == ZQXLODManager::hiResFolderName || text == ZQXLODManager::mhiResFolderName || text == ZQXLODManager::lowResFolderName;
}

// A device keeps the quality that it downloaded first, until the main bundles move to a new address.
void SpindleAssetBundleDownloader::SaveAndLoadBundleVersionCached()
{
    static constexpr const char* ASSETBUNDLE_CACHED_KEY = "ABVersionCached"; // "address,suffix"
    const std::string stored = Preferences::GetText(ASSETBUNDLE_CACHED_KEY);
    const List<std::string> parts = Split(stored, ',');
    if (!stored.empty() && parts.size() < 2) return;

    // A damaged suffix would name bundles that do not exist, and no start would ever succeed again.
    const bool isValid = !stored.empty() && parts[0] == baseMainAssetBundleURL && IsVariantSuffix(parts[1]);
    if (isValid) CacheMainAssetBundleNames(parts[1]);
    else Preferences::SetText(ASSETBUNDLE_CACHED_KEY, baseMainAssetBundleURL + "," + suffix);
}

std::string SpindleAssetBundleDownloader::GetAssetBundlePath(SpindleAssetBundleType type, const std::string& name) const
{
    switch (type) {
    case SpindleAssetBundleType::MainAssetBundle: return baseMainAssetBundleURL + name;
    case SpindleAssetBundleType::ODB: return baseOdbURL + name;
    case SpindleAssetBundleType::ODL: return baseOdlURL + name;
    }
    return "";
}

// Not through the game's signed client: the content hosts must not see the player's login.
static Ptr<WatchedRequest> SendWatched(const Ptr<WebRequest>& request)
{
    request->Send();
    return SpindleUWRManager::Instance()->RegisterUWR(request);
}

// ---- Addresses, manifest and sizes

Promise<bool> SpindleAssetBundleDownloader::GetODLFromS3() { return ReadVersionFile().OwnedBy(this); }

Task<bool> SpindleAssetBundleDownloader::ReadVersionFile()
{
    const Failure failure{"ODL_Url", "90", [] { SpindleStartUpScene::Instance()->GetODLUrlFromS3ErrorCallback(); }};
    try {
        Init(); // after a reload this step may come first
        const Ptr<WatchedRequest> request = SendWatched(WebRequest::Get(SpindleLoadingUtils::GetODLS3URL()));
        co_await request->Wait();
        if (!request->HasAnswer()) throw std::runtime_error(request->Error());

        const ContentVersion version = ContentVersion::Read(request->uwr->Data());
        if (version.IsComplete()) UseContentVersion(version);
        else Fail(failure, "the version file lacks a change list");
        co_return version.IsComplete();
    } catch (const std::exception& error) {
        Fail(failure, error.what());
        throw;
    }
}

void SpindleAssetBundleDownloader::UseContentVersion(const ContentVersion& version)
{
    SaveAndLoadBundleVersionCached();
    baseOdlURL = PlatformUrl(version.odlUrl);
    baseOdbURL = PlatformUrl(version.odbUrl);
    odlManifestURL = GetAssetBundlePath(SpindleAssetBundleType::ODL, kPlatform);
    ZQXAssetBundleManager::Instance()->SetODLAssetBundleURL(version.odlUrl);
    ZQXAssetBundleManager::Instance()->SetODBAssetBundleURL(version.odbUrl);
    LKAssetBundleDownloader::HandOverBaseURLs();
    if (ZQXMusicController::Instance()) ZQXMusicController::Instance()->Init();
}

Promise<bool> SpindleAssetBundleDownloader::GetGameManifestFiles() { return LoadManifest().OwnedBy(this); }

Task<bool> SpindleAssetBundleDownloader::LoadManifest()
{
    if (mainAssetBundleManifest) co_return true;
    const std::string url = GetMainUrl(kPlatform);
    ReportTime(REPORT_MANI_START_KEY, url);
    const Ptr<WatchedRequest> request = SendWatched(New<BundleRequest>(url));
    co_await request->Wait();
    if (request->HasAnswer()) ReportTime(REPORT_MANI_DONE_KEY, url);
    mainAssetBundleManifest = request->TakeManifest();
    if (!mainAssetBundleManifest) {
        Fail({"Manifest", "91", [] { SpindleStartUpScene::Instance()->DownloadAssetBundleManifestsErrorCallback(); }}, request->Error());
        throw std::runtime_error("Failed to mainAssetBundleManifest");
    }

    hasStartedGetMainifest = true;
    ValueMap cached;
    for (const MainBundle* bundle : {&m_common, &m_resources, &m_scenes})
        cached.Set(std::string(bundle->key) + "_cached", IsBundleCached(bundle->name));
    AnalyticsPackage::TrackCustomEvent(ANALYTICS_BUNDLE_CACHE_KEY, cached);
    co_return true;
}

bool SpindleAssetBundleDownloader::IsBundleCached(const std::string& name) const
{
    return mainAssetBundleManifest && BundleCache::IsCached(name, mainAssetBundleManifest->GetHash(name));
}

bool SpindleAssetBundleDownloader::IsMainAssetBundleCached() const
{
    return IsBundleCached(m_common.name) && IsBundleCached(m_resources.name) && IsBundleCached(m_scenes.name);
}

Promise<int64_t> SpindleAssetBundleDownloader::CalculateAssetBundleSize() { return MeasureSizes().OwnedBy(this); }

Task<int64_t> SpindleAssetBundleDownloader::MeasureSizes()
{
    ReportFirstStep(ANALYTICS_DOWNLOAD_SIZE_KEY);
    List<std::pair<MainBundle*, Ptr<WatchedRequest>>> requests; // all three run at the same time
    for (MainBundle* bundle : {&m_resources, &m_common, &m_scenes})
        requests.Add({bundle, SendWatched(WebRequest::Head(GetMainUrl(bundle->name)))});

    std::string problem;
    for (const auto& [bundle, request] : requests) {
        co_await request->Wait();
        const std::optional<int64_t> size = request->GetContentLength();
        bundle->size = size.value_or(0);
        if (size) continue;
        problem = "the server does not tell the size of " + bundle->name;
        ReportTime(REPORT_SIZE_ERROR_KEY, baseMainAssetBundleURL + "/" + bundle->name);
    }

    totalMainAssetBundleSize = ResourceBytes() + CommonBytes() + SceneBytes();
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
    ReportTime(REPORT_DOWN_READY_KEY);
    LKAnalyticsManager::SetProperty("asset_bundle", ZQXLODManager::IsLowEndDevice() ? "low" : "high");
}

Promise<> SpindleAssetBundleDownloader::DownloadCommonBundle() { return DownloadBundle(m_common); }
Promise<> SpindleAssetBundleDownloader::DownloadScenesBundle() { return DownloadBundle(m_scenes); }

Promise<> SpindleAssetBundleDownloader::DownloadResourcesBundle()
{
    SendAnalyticToStartDownloadAB();
    return DownloadBundle(m_resources);
}

static Callback<> RetryOfBundle(std::string key)
{
    return [key] { SpindleStartUpScene::Instance()->DownloadAssetBundleErrorCallback(key); };
}

Promise<> SpindleAssetBundleDownloader::DownloadBundle(MainBundle& bundle)
{
    if (ZQXAssetBundleManager::IsDiskSpaceFull()) {
        if (!std::exchange(isDiskFullSent, true)) ReportTime(Format("{0}: before {1}", REPORT_DISK_FULL_KEY, bundle.key));
        ShowMessage(DownloadTrouble::DiskFull, "", RetryOfBundle(bundle.key));
        return {};
    }
    if (&bundle == &m_common) ReportFirstStep(ANALYTICS_DOWNLOAD_START_KEY);
    isDiskFullSent = false;
    if (!isDownloadBackground && !m_showing) m_showing = StartRoutine(WaitToShowDownloadUI());
    return LoadAndRegister(&bundle).OwnedBy(this);
}

// The bundle may be open already, from before a reload or from the full download; the latter may also open it meanwhile.
Task<> SpindleAssetBundleDownloader::LoadAndRegister(MainBundle* bundle)
{
    const bool isLast = bundle == &m_scenes;
    BundleResult result;
    if (!ZQXAssetBundleManager::IsAssetBundleLoaded(bundle->name)) co_await GetMainAssetBundle(bundle, &result);

    if (result.bundle) {
        if (isLast) {
            ReportTime(REPORT_DOWN_AB_KEY);
            ReportFirstStep(ANALYTICS_DOWNLOAD_DONE_KEY);
        }
        assetbundlesLoaded.Add(result.bundle);
        ZQXAssetBundleManager& manager = *ZQXAssetBundleManager::Instance();
        co_await manager.StartRoutine(manager.CacheAssetBundle(result.bundle, bundle->name));
    } else if (!ZQXAssetBundleManager::IsAssetBundleLoaded(bundle->name)) {
        const std::string key = bundle->key;
        UnloadAssetBundle(key);
        Fail({.step = key, .errorCode = bundle->errorCode, .retry = RetryOfBundle(key), .trouble = result.trouble, .isBundle = true},
            result.error);
        throw std::runtime_error("Download " + key + " Failed");
    }
    if (isLast) FinishLastBundle();
}

Routine SpindleAssetBundleDownloader::GetMainAssetBundle(MainBundle* bundle, BundleResult* result)
{
    const std::string name = bundle->name;
    const Hash128 hash = mainAssetBundleManifest ? mainAssetBundleManifest->GetHash(name) : Hash128();
    if (!hash.IsValid()) {
        result->error = "the manifest does not list " + name;
        co_return;
    }
    if (BundleCache::Versions(name).size() > 1) BundleCache::RemoveOthers(name, hash);
    ReportFirstStep(bundle->firstStep);
    ReportTime(REPORT_START_DOWN_KEY, name);

    if (BundleCache::IsDownloading(name, hash)) co_await Until([&] { return !BundleCache::IsDownloading(name, hash); });
    const Ptr<WatchedRequest> request = SpindleUWRManager::Instance()->LoadFromCacheOrDownload(GetMainUrl(name), hash);
    bundle->download = As<FileDownload>(request->uwr);
    request->uwr->Send();
    co_await SpindleUWRManager::WaitForUWRCoroutine(request);
    *result = request->GetBundle();
}

void SpindleAssetBundleDownloader::FinishLastBundle()
{
    assetbundlesLoaded.clear(); // from now on they stay open through a reload
    m_showing.Stop();
    HideDownloadUI(); // at once: the next scene may be there before the bar asks for the progress again
}

// The holder in the bundles has the animations of more superstars than the one that the game ships.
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

void SpindleAssetBundleDownloader::UnloadAssetBundle(const std::string& assetName)
{
    const Ptr<Bundle> found = assetbundlesLoaded.Find([&](const Ptr<Bundle>& bundle) { return bundle->Contains(assetName); });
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
    bool hasBegun = false;
    for (const MainBundle* bundle : {&m_common, &m_resources, &m_scenes}) {
        const bool isLoaded = ZQXAssetBundleManager::IsAssetBundleLoaded(bundle->name);
        if (isLoaded) bytes.done += bundle->size;
        else if (bundle->download) bytes.done += int64_t(bundle->download->BytesOnDisk());
        if (isLoaded || bundle->download) hasBegun = true;
    }
    message = hasBegun ? bytes.Text() : "";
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
    ForgetDownloads();
}

void SpindleAssetBundleDownloader::ForgetDownloads() { m_common.download = m_resources.download = m_scenes.download = nullptr; }

// ---- Failures

void SpindleAssetBundleDownloader::Fail(const Failure& failure, const std::string& reason)
{
    LogWarning("The game's content did not come (" + failure.step + "): " + reason);
    const bool isNetwork = failure.trouble == DownloadTrouble::Network;
    const bool isOffline = !SpindleNetworkManager::IsOnline();
    const bool isBehindBattle = failure.isBundle && isDownloadBackground;
    if (isNetwork && isOffline && !isBehindBattle) {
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
    ReportTime(REPORT_AB_RETRY_KEY, step);
    retry();
}

void SpindleAssetBundleDownloader::ShowMessage(DownloadTrouble trouble, const std::string& errorCode, Callback<> retry)
{
    if (isDownloadBackground) return m_prompt->RetryQuietly(std::move(retry));
    m_prompt->Show(
        RetryPrompt::Title(trouble, errorCode), RetryPrompt::Body(trouble) + "\n", std::move(retry), ZQXLocalization::Get("!!Btn_Retry"));
}

// All steps that fail while the device is offline share one popup.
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

// ---- Bundles of the current event

static Routine LoadEventBundle(bool isWanted, std::string name, Ptr<HeldBundle> place, Downloader::BundleCallback done)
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
