#include "app/assets/SpindleAssetBundleDownloader.h"
#include "analytics/LKAnalyticsManager.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMemoryManager.h"
#include "app/assets/ZQXMusicController.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleCache.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Any.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/system/Preferences.h"
#include "net/SQSettings.h"
#include "net/SpindleNetworkManager.h"
#include "superstars/RosterAnimHolder.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/BackButtonManager.h"
#include "ui/SimplePopupController.h"

DESCRIBE(SpindleAssetBundleDownloader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

const SpindleAssetBundleDownloader::Part SpindleAssetBundleDownloader::kParts[3] = {
    {COMMON_ASSETBUNDLE_NAME, &SpindleAssetBundleDownloader::commonBytes, 93, "StartCommonBundleDownload"},
    {RESOURCE_ASSETBUNDLE_NAME, &SpindleAssetBundleDownloader::resourceBytes, 94, "StartResourcesBundleDownload"},
    {SCENE_ASSETBUNDLE_NAME, &SpindleAssetBundleDownloader::sceneBytes, 95, "StartSceneBundleDownload"},
};
static constexpr int64_t kMegabyte = 1 << 20;

void SpindleAssetBundleDownloader::Init()
{
    if (std::exchange(m_isInitialised, true)) return;
    ZQXResourceManager::SetUsingAssetBundles(true);
    m_baseUrl = TFUtils::LoadString(Json::Parse(TFUtils::GetJsonFileContent("asset_bundle_settings.json")), "asset_bundle_url", "") + "Android/";
    m_suffix = LKAssetBundleDownloader::GetDeviceSuffix();
    if (!masterMixer) masterMixer = New<AudioMixer>();
    ZQXMemoryManager::Instance();

    // Another version of the game has other content.
    static constexpr const char* kVersionKey = "LKAssetBundleDownloader_ClientVersionString";
    const std::string version = SpindleLoadingUtils::GetClientVersionString();
    if (Preferences::GetText(kVersionKey) == version) return;
    ZQXAssetBundleManager::ClearCache();
    Preferences::SetText(kVersionKey, version);
    TFUtils::SavePlayerPrefs();
}

// A device keeps the quality it has downloaded first, until the content moves.
void SpindleAssetBundleDownloader::RememberVariant()
{
    static constexpr const char* kKey = "ABVersionCached";
    const List<std::string> known = Split(Preferences::GetText(kKey), ',');
    if (known.size() == 2 && known[0] == m_baseUrl) m_suffix = known[1];
    else Preferences::SetText(kKey, m_baseUrl + "," + m_suffix);
}
std::string SpindleAssetBundleDownloader::NameOf(const Part& part) const
{
    if (part.key == std::string_view(COMMON_ASSETBUNDLE_NAME)) return LKAssetBundleDownloader::GetCommonAssetBundleName();
    return part.key == std::string_view(SCENE_ASSETBUNDLE_NAME) ? LKAssetBundleDownloader::GetSceneAssetBundleName(m_suffix)
                                                                : LKAssetBundleDownloader::GetResourceAssetBundleName(m_suffix);
}

// ---- Where, what and how much

Promise<bool> SpindleAssetBundleDownloader::GetODLFromS3() { return Own(ReadVersionFile()); }
Task<bool> SpindleAssetBundleDownloader::ReadVersionFile()
{
    Init(); // after a reload this step may come first
    const Ref<ZQXAssetBundleManager>& bundles = ZQXAssetBundleManager::Instance();
    bundles->ODLVersionFileURL = SpindleLoadingUtils::GetODLS3URL();
    auto error = New<std::string>();
    const RoutineHandle reading = bundles->StartRoutine(bundles->GetODLUrlFromS3([error](const std::string& text) { *error = text; }));
    co_await reading;
    if (!error->empty()) {
        Fail("ODL_Url", 90, [] { SpindleStartUpScene::Instance()->GetODLUrlFromS3ErrorCallback(); });
        co_return false;
    }
    RememberVariant();
    odlManifestURL = bundles->GetODLAssetBundleURL() + "Android/Android";
    ZQXResourceManager::assetBundleBaseURL = m_baseUrl.substr(0, m_baseUrl.size() - std::string_view("Android/").size());
    ZQXResourceManager::ODLassetBundleBaseURL = bundles->GetODLAssetBundleURL();
    ZQXResourceManager::ODBassetBundleBaseURL = bundles->GetODBAssetBundleURL();
    ZQXResourceManager::ReviseResourcePathPrefix();
    if (ZQXMusicController::Instance()) ZQXMusicController::Instance()->Init();
    co_return true;
}

Promise<bool> SpindleAssetBundleDownloader::GetGameManifestFiles() { return Own(LoadManifest()); }
Task<bool> SpindleAssetBundleDownloader::LoadManifest()
{
    const std::string url = m_baseUrl + "Android";
    LKAnalyticsManager::ReportStartupTime("MANIFEST_START : " + url);
    const auto request = New<BundleRequest>(url);
    const Ptr<ZQXWWWManager::WWWInfo> info = Send(request);
    if (!info->IsOver()) co_await Until([info] { return info->IsOver(); });
    LKAnalyticsManager::ReportStartupTime("MANIFEST_DONE : " + url);
    if (const Ptr<Bundle> bundle = info->HasAnswer() ? request->GetBundle() : nullptr) {
        mainAssetBundleManifest = bundle->Load<BundleManifest>("AssetBundleManifest");
        bundle->Close();
    }
    hasStartedGetMainifest = mainAssetBundleManifest != nullptr;
    if (!hasStartedGetMainifest) {
        Fail("Manifest", 91, [] { SpindleStartUpScene::Instance()->DownloadAssetBundleManifestsErrorCallback(); });
        throw std::runtime_error("Failed to mainAssetBundleManifest");
    }
    co_return true;
}

Promise<int64_t> SpindleAssetBundleDownloader::CalculateAssetBundleSize() { return Own(MeasureSizes()); }
Task<int64_t> SpindleAssetBundleDownloader::MeasureSizes()
{
    LKAnalyticsManager::Instance()->TrackFirstStepFTUE("CalculateDownloadSize");
    List<Ptr<ZQXWWWManager::WWWInfo>> requests;
    for (const Part& part : kParts) requests.Add(Send(WebRequest::Head(m_baseUrl + NameOf(part))));
    co_await Until([requests] { return std::all_of(requests.begin(), requests.end(), [](const auto& info) { return info->IsOver(); }); });
    int64_t total = 0;
    for (size_t i = 0; i < std::size(kParts); ++i) {
        int64_t size = 0;
        if (requests[i]->HasAnswer()) TryParseNumber(requests[i]->uwr->Header("Content-Length").value_or(""), size);
        if (size <= 0) {
            LKAnalyticsManager::ReportStartupTime("BUNDLE SIZE ERROR : " + m_baseUrl + NameOf(kParts[i]));
            Fail("AB_Size", 92, [] { SpindleStartUpScene::Instance()->CalculateAssetBundleSizeErrorCallback(); });
            throw std::runtime_error("Fail to CalculateAssetBundleSize");
        }
        this->*kParts[i].size = size;
        total += size;
    }
    hasStartedCalculateSize = true;
    co_return total;
}

void SpindleAssetBundleDownloader::ShouldShowDownloadPromp(Callback<> next) { next(); } // no network here charges by the megabyte

// A new player fights first and downloads meanwhile.
bool SpindleAssetBundleDownloader::ShouldDownloadAssetbundle() const
{
    return !NewbieModularFTUEController::HasInstance() || NewbieModularFTUEController::IsModularFTUECompleted() ||
           NewbieModularFTUEController::LoadProgress() > 0;
}

// ---- The three bundles

void SpindleAssetBundleDownloader::SendAnalyticToStartDownloadAB()
{
    LKAnalyticsManager::ReportStartupTime("DOWNLOAD_READY");
}
Promise<> SpindleAssetBundleDownloader::DownloadCommonBundle()
{
    LKAnalyticsManager::Instance()->TrackFirstStepFTUE("StartAssetBundleDownload");
    return Own(Download(kParts[0]));
}
Promise<> SpindleAssetBundleDownloader::DownloadResourcesBundle() { return Own(Download(kParts[1])); }
Promise<> SpindleAssetBundleDownloader::DownloadScenesBundle() { return Own(Download(kParts[2])); }

Task<> SpindleAssetBundleDownloader::Download(Part part)
{
    const std::string name = NameOf(part), key = part.key;
    const Callback<> retry = [key] { SpindleStartUpScene::Instance()->DownloadAssetBundleErrorCallback(key); };
    if (ZQXAssetBundleManager::IsDiskSpaceFull()) {
        LKAnalyticsManager::ReportStartupTime("DISK_FULL: before " + key);
        Fail(key, 0, retry);
        throw std::runtime_error("Download " + key + " Failed");
    }
    if (!isDownloadBackground) ShowDownloadUI(false);
    if (ZQXAssetBundleManager::IsAssetBundleLoaded(name)) co_return;

    const Hash128 hash = mainAssetBundleManifest ? mainAssetBundleManifest->GetHash(name) : Hash128();
    Ptr<Bundle> bundle;
    if (hash.IsValid()) {
        BundleCache::RemoveOthers(name, hash);
        LKAnalyticsManager::Instance()->TrackFirstStepFTUE(part.firstStep);
        LKAnalyticsManager::ReportStartupTime("BUNDLE_DL_START : " + name);
        const auto request = New<BundleRequest>(m_baseUrl + name, hash);
        const Ptr<ZQXWWWManager::WWWInfo> info = Send(request);
        m_downloads.Set(key, info);
        if (!info->IsOver()) co_await Until([info] { return info->IsOver(); });
        if (info->HasAnswer()) bundle = request->GetBundle();
    }
    if (!bundle) {
        Fail(key, part.errorCode, retry);
        throw std::runtime_error("Download " + key + " Failed");
    }
    m_bundles.Add(bundle);
    const Ref<ZQXAssetBundleManager>& manager = ZQXAssetBundleManager::Instance();
    co_await manager->StartRoutine(manager->CacheAssetBundle(bundle, name));
    if (key != SCENE_ASSETBUNDLE_NAME) co_return;
    LKAnalyticsManager::ReportStartupTime("DOWNLOAD_ASSETBUNDLE");
    LKAnalyticsManager::Instance()->TrackFirstStepFTUE("DoneLoadingStartupBundles");
    HideDownloadUI();
}

void SpindleAssetBundleDownloader::ShowDownloadUI(bool isForceUpdate)
{
    if (!SpindleStartUpScene::IsBlueprintsLoaded() || !NewLoadingUI_R43::HasInstance()) return;
    NewLoadingUI_R43& bar = *NewLoadingUI_R43::Instance();
    bar.getProgressCallback = [self = Ref<SpindleAssetBundleDownloader>(this)](std::string& message, float& progress) {
        if (!self) return false;
        int64_t done = 0, total = 0;
        for (const Part& part : kParts) {
            const int64_t size = (*self).*part.size;
            total += size;
            const Ptr<ZQXWWWManager::WWWInfo>* info = self->m_downloads.Find(part.key);
            if (info && (*info)->uwr) done += (*info)->IsOver() ? size : int64_t((*info)->uwr->BytesReceived());
        }
        message = std::to_string(done / kMegabyte) + "/" + std::to_string(total / kMegabyte) + "MB";
        progress = total > 0 ? std::min(float(double(done) / double(total)), 1.0f) : 0;
        return true;
    };
    bar.ShowUI();
    if (isForceUpdate) bar.UpdateMessage();
}
void SpindleAssetBundleDownloader::HideDownloadUI()
{
    if (NewLoadingUI_R43::HasInstance()) NewLoadingUI_R43::Instance()->HideUI();
    m_downloads.clear();
}

// The one from the bundles knows more superstars.
void SpindleAssetBundleDownloader::ApplyRosterAnimHolder()
{
    const Ref<RosterAnimHolder> holder = RosterAnimHolder::Instance();
    const Ref<SceneObject> source = holder ? ZQXResourceManager::LoadTemplate("RosterAnimHolder") : nullptr;
    if (!source) return;
    DestroySoon(&holder->GetObject());
    const Ref<SceneObject> made = Instantiate(source);
    made->SetName("NewRosterAnimHolder");
    SceneManager::KeepThroughLoads(*made);
}
Ptr<ZQXWWWManager::WWWInfo> SpindleAssetBundleDownloader::Send(Ptr<WebRequest> request)
{
    m_requests.Add(ZQXWWWManager::Instance()->RegisterWWW(std::move(request)));
    return m_requests.back();
}
// Also what is still under way: the next start could not open the same bundles while this one does.
void SpindleAssetBundleDownloader::ResetAll()
{
    for (const Ptr<ZQXWWWManager::WWWInfo>& info : m_requests)
        if (!info->IsOver()) info->uwr->Abort();
    m_requests.clear();
    for (const Ptr<Bundle>& bundle : m_bundles) ZQXAssetBundleManager::UnloadAssetBundle(bundle, UnloadObjects::Keep);
    m_bundles.clear();
}

// ---- Failures

void SpindleAssetBundleDownloader::Fail(const std::string& step, int errorCode, Callback<> retry)
{
    std::string error;
    for (const Ptr<ZQXWWWManager::WWWInfo>& info : std::exchange(m_requests, {}))
        if (info->IsOver() && !info->Error().empty()) error = info->Error();
    LogWarning("The game's content did not come (" + step + "): " + error);
    if (isDownloadBackground) StartRoutine(RetryLater(step, retry, 2));
    else if (SpindleNetworkManager::Instance()->currentNetworkReachability == Reachability::None) AskForConnection(retry);
    else if (errorCode && std::exchange(automaticallyRetry, false)) StartRoutine(RetryLater(step, retry, 0));
    else {
        LKAssetBundleDownloader::Instance()->ShowMessage(ZQXLocalization::Get("!!ERROR_LOADING_ASSETS_TITLE") + (errorCode ? std::to_string(errorCode) : ""),
            ZQXLocalization::Get(errorCode ? "!!ERROR_LOADING_ASSETS_BODY" : "!!ERROR_LOADING_ASSETS_BODY_NO_SPACE") + "\n", retry,
            ZQXLocalization::Get("!!Btn_Retry"));
    }
}
Routine SpindleAssetBundleDownloader::RetryLater(std::string step, Callback<> retry, double seconds)
{
    co_await RealSeconds(seconds);
    LKAnalyticsManager::ReportStartupTime("BUNDLE_RETRY : " + step);
    retry();
}
// One popup for everything that has failed without a network.
void SpindleAssetBundleDownloader::AskForConnection(Callback<> retry)
{
    m_connectionRetries.Add(std::move(retry));
    if (std::exchange(m_isAskingForConnection, true)) return;
    LKAssetBundleDownloader::Instance()->ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"), ZQXLocalization::Get("!!WARNING_CONNECTIONERROR_DESC"),
        Bind(this, &SpindleAssetBundleDownloader::OnRetryConnection), ZQXLocalization::Get("!!BUTTON_RETRY"));
}
void SpindleAssetBundleDownloader::OnRetryConnection()
{
    m_isAskingForConnection = false;
    for (const Callback<>& retry : std::exchange(m_connectionRetries, {})) retry();
}

// ---- Bundles of the present event

Routine SpindleAssetBundleDownloader::LoadEventBundle(bool isWanted, std::string name, Ptr<HeldBundle> place, BundleCallback done)
{
    if (isWanted && NewbieModularFTUEController::IsModularFTUECompleted() && !place->Get()) co_await HeldBundle::Load(place, name, true, nullptr, {});
    if (done) done(place->Get());
}
Routine SpindleAssetBundleDownloader::DownloadLoadArenaAssetBundle(BundleCallback done)
{
    const MiscParams& params = MiscParams::Instance();
    return LoadEventBundle(params.IsBattleEnvEnable, LKAssetBundleDownloader::GetArenaAssetBundleName(params.BattleEnvName, ZQXLODManager::IsLowEndDevice()),
        m_arena, std::move(done));
}
Routine SpindleAssetBundleDownloader::DownloadEventRosterAssetBundle(BundleCallback done)
{
    const MiscParams& params = MiscParams::Instance();
    return LoadEventBundle(params.IsSSManageEnable,
        LKAssetBundleDownloader::GetRosterBackgroundAssetBundleName(params.BattleEnvName, ZQXLODManager::IsLowEndDevice()), m_eventRoster, std::move(done));
}
