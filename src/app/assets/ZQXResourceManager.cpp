#include "app/assets/ZQXResourceManager.h"

#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/MissingAssets.h"
#include "app/assets/RetryPrompt.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMemoryManager.h"
#include "app/startup/ICWaitIndicator.h"
#include "core/ZQXLocalization.h"
#include "core/ZQXUtils.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Content.h"
#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "engine/core/Reset.h"
#include "engine/core/Text.h"
#include "engine/scene/Template.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "ui/ScreenReports.h"

#include <cstdio>

DESCRIBE(ZQXResourceManager) { FIELDS(useLocalResources, createSpriteWithRectFull) }

// A reload destroys the callers of all loads, and the retry popup that one may wait for. That load would never end.
static const OnReload s_reset(&ZQXResourceManager::CancelAllCoroutines);

void ZQXResourceManager::OnCreated()
{
    ZQXSingleton::OnCreated();
    m_prompt = &GetObject().AddComponent<RetryPrompt>();
}

// ---- Paths

static bool IsBelowHD() { return ZQXLODManager::IsLowEndDevice() || !ZQXLODManager::IsHDDevice(); }

void ZQXResourceManager::SetUsingAssetBundles(bool use)
{
    if (use && !Instance()->useLocalResources) Instance()->m_UsingAssetBundles = true;
}

void ZQXResourceManager::ReviseResourcePathPrefix()
{
    Instance()->resourcePathPrefix = ZQXLODManager::IsLowEndDevice() ? resourcePathPrefix_lores : resourcePathPrefix_hires;
}

std::string ZQXResourceManager::GetResourceName(std::string_view path) { return GetResourceName(path, ZQXLODManager::IsLowEndDevice()); }

std::string ZQXResourceManager::GetResourceName(std::string_view path, bool lowRes)
{
    return ZQXUtils::FixPathForLowRes(path, lowRes, true);
}

std::string ZQXResourceManager::FixPath(std::string_view path, bool forceHighRes, AssetBundleType type)
{
    static constexpr std::string_view kShared = "Assets/Resources/";
    const bool isLow = ZQXLODManager::IsLowEndDevice();
    std::string base = HasInstance() ? Instance()->resourcePathPrefix : "";
    if (forceHighRes) base = resourcePathPrefix_hires;
    if (type == AssetBundleType::None) {
        if (!forceHighRes && !isLow && IsBelowHD()) base = resourcePathPrefix_mhires; // only the main bundles have a middle quality
    } else if (const size_t folder = base.rfind("/Resources/"); folder != base.npos) {
        base.insert(folder, type == AssetBundleType::OnDemandLoose ? "/OnDemandLoose" : "/ODB");
    }

    std::string full(path);
    if (!base.empty() && full.starts_with(kShared)) full = base + full.substr(kShared.size());
    else if (!full.starts_with("Assets/")) full = base + full;
    return forceHighRes ? full : ZQXUtils::FixPathForLowRes(full, type == AssetBundleType::None);
}

// ---- At once

static Ptr<Asset> Fixed(Ptr<Asset> asset)
{
    if (const Ptr<TemplateAsset> loaded = As<TemplateAsset>(asset); loaded && loaded->GetRoot())
        ZQXResourceManager::FixLoadedResource(*loaded->GetRoot());
    return asset;
}

Ptr<Asset> ZQXResourceManager::LoadFromBundles(
    Ptr<Bundle> bundle, const std::string& path, std::string_view className, AssetBundleType type, bool forceHighRes)
{
    const Ref<ZQXAssetBundleManager>& bundles = ZQXAssetBundleManager::FindInstance();
    std::string place = FixPath(path, forceHighRes, type);
    if (!bundle && bundles && !(HasInstance() && Instance()->useLocalResources)) {
        bundle = bundles->GetAssetBundleForResource(place);
        if (!bundle && IsBelowHD()) {
            place = FixPath(path, true, AssetBundleType::None);
            bundle = bundles->GetAssetBundleForResource(place);
        }
    }
    if (!bundle) return nullptr;
    const Ptr<Asset> asset = bundle->Load(place, className);
    return asset || !IsBelowHD() ? asset : bundle->Load(path, className);
}

static Ptr<Asset> LoadBuiltIn(const std::string& path, std::string_view className)
{
    const std::string variant = ZQXResourceManager::GetResourceName(path);
    Ptr<Asset> asset = Resources::Load(variant, className);
    if (!asset && variant != path) asset = Resources::Load(path, className);
    if (!asset) MissingAssets::Note(path);
    return asset;
}

Ptr<Asset> ZQXResourceManager::LoadResource(std::string_view className, const std::string& path)
{
    if (path.empty()) return nullptr;
    const Ptr<Asset> asset = LoadFromBundles(nullptr, path, className, AssetBundleType::None, false);
    return Fixed(asset ? asset : LoadBuiltIn(path, className));
}

Ptr<Asset> ZQXResourceManager::LoadResource(const Ptr<Bundle>& bundle, const std::string& path, AssetBundleType type, bool forceHighRes)
{
    if (path.empty()) return nullptr;
    const Ptr<Asset> asset = LoadFromBundles(bundle, path, "", type, forceHighRes);
    return Fixed(asset ? asset : LoadBuiltIn(path, ""));
}

Ref<SceneObject> ZQXResourceManager::LoadTemplate(const std::string& path)
{
    const Ptr<TemplateAsset> loaded = LoadResource<TemplateAsset>(path);
    return loaded ? loaded->GetRoot() : nullptr;
}

// ---- Bundles

Routine ZQXResourceManager::LoadAssetBundleCoroutine(std::string name, Callback<const Ptr<Bundle>&> done, BundleLoad options)
{
    Ptr<Bundle> bundle;
    if (!Instance()->useLocalResources || options.type == AssetBundleType::OnDemandBundle) {
        bundle = ZQXAssetBundleManager::GetAssetBundleByName(name);
        if (!bundle && !name.empty()) co_await Instance()->DownloadBundle(name, options, &bundle);
    }
    done(bundle);
}

// Queued as soon as it has arrived, so that a load that was stopped meanwhile leaves nothing open. The queue waits for running loads.
static void UnloadAfterUse(const Promise<BundleResult>& download, UnloadObjects objects)
{
    download.Then(
        [objects](const BundleResult& result) { ZQXAssetBundleManager::UnloadAssetBundle(result.bundle, objects, /*queued=*/true); });
}

Routine ZQXResourceManager::DownloadBundle(std::string name, BundleLoad options, Ptr<Bundle>* bundle)
{
    const std::string& baseUrl = options.type == AssetBundleType::OnDemandBundle  ? ODBassetBundleBaseURL
                                 : options.type == AssetBundleType::OnDemandLoose ? ODLassetBundleBaseURL
                                                                                  : assetBundleBaseURL;
    for (;;) {
        const ZQXAssetBundleManager::Request request{baseUrl, name, options.type, options.cache, options.progressBar};
        const Promise<BundleResult> load = ZQXAssetBundleManager::Instance()->LoadAssetBundleCoroutine(request);
        if (options.unloadAssetBundle) UnloadAfterUse(load, options.unloadAllLoadedObjects ? UnloadObjects::Destroy : UnloadObjects::Keep);
        const BundleResult result = co_await load;
        *bundle = result.bundle;
        if (result.bundle || !options.retryOnError) co_return;
        co_await AskToRetry(result.trouble);
    }
}

// One press of Retry releases all downloads that wait for it.
Routine ZQXResourceManager::AskToRetry(DownloadTrouble trouble)
{
    const Ref<ICWaitIndicator> ring = ICWaitIndicator::Instance();
    if (ring) ring->Lift(); // its lock would cover the button

    const Promise<> retry = m_retry;
    ShowMessage(RetryPrompt::Title(trouble), RetryPrompt::Body(trouble), Bind(this, &ZQXResourceManager::RetryCallback),
        ZQXLocalization::Get("!!BUTTON_RETRY"));
    co_await retry;
    if (ring) ring->PutBack();
}

void ZQXResourceManager::RetryCallback() { std::exchange(m_retry, {}).Resolve(); }

void ZQXResourceManager::ShowMessage(const std::string& title, const std::string& body, Callback<> retry, const std::string& retryButton)
{
    const Ref<LKAssetBundleDownloader>& downloader = LKAssetBundleDownloader::FindInstance();
    if (downloader && downloader->isDownloadFullAssetBundleInBackground) m_prompt->RetryQuietly(std::move(retry));
    else if (m_prompt->IsAlertShowing()) StartRoutine(RetryAfterAlert(std::move(retry)));
    else m_prompt->Show(title, body, std::move(retry), retryButton);
}

Routine ZQXResourceManager::RetryAfterAlert(Callback<> retry)
{
    co_await Until([this] { return !m_prompt->IsAlertShowing(); });
    retry();
}

// ---- Over several frames

static void ReportSlowLoad(const std::string& what) { LKAnalyticsManager::TrackDebugEvent("Load AB", what); }

// Freeing memory and closing bundles both wait for the loads that are under way, so no new load may begin meanwhile.
static Routine WaitWhileMemoryIsTidied(std::string bundleName)
{
    static constexpr double kPatience = 10; // s
    const auto isOver = [] {
        const bool isFreeing = ZQXMemoryManager::HasInstance() && ZQXMemoryManager::Instance()->busy;
        return !isFreeing && !(ZQXAssetBundleManager::HasInstance() && ZQXAssetBundleManager::Instance()->IsUnloading());
    };
    if (isOver()) co_return;
    const double late = Clock::Real() + kPatience;
    co_await Until([&] { return isOver() || Clock::Real() >= late; });
    if (isOver()) co_return;
    ReportSlowLoad(Format("isUnloading 10s: {0} - {1}", bundleName, float(Clock::Real())));
    co_await Until(isOver);
}

// A load that takes too long is finished on the main thread.
static Routine WaitForLoad(Ptr<AssetLoad> load, std::string bundleName, Ptr<Asset>* asset)
{
    static constexpr double kPatience = 3; // s
    const double late = Clock::Real() + kPatience;
    co_await Until([&] { return load->IsDone() || Clock::Real() >= late; });
    if (!load->IsDone())
        ReportSlowLoad(Format("Step 1.1: progress: {0} - {1} - {2} - {3}", load->GetProgress(), bundleName, float(Clock::Real()), false));
    *asset = load->Get();
}

Routine ZQXResourceManager::LoadResourceCoroutine(
    int id, std::string path, std::string className, std::string bundleName, BundleLoad options, AssetCallback done)
{
    struct Record { // gone however this ends
        ~Record() { loads.Remove(id); }
        Map<int, TrackedLoadResourceCoroutine>& loads;
        int id;
    } const record{TrackedLoadResourceCoroutines, id};
    record.loads.Set(id, {});
    co_await WaitWhileMemoryIsTidied(bundleName);
    if (TrackedLoadResourceCoroutine* load = record.loads.Find(id)) load->doneWaiting = true;

    Ptr<Asset> asset;
    const bool mayUseBundles = !useLocalResources && (m_UsingAssetBundles || options.type == AssetBundleType::OnDemandLoose);
    if (mayUseBundles || options.type == AssetBundleType::OnDemandBundle) {
        const std::string place = FixPath(path, false, options.type);
        Ptr<Bundle> bundle = ZQXAssetBundleManager::Instance()->GetAssetBundleForResource(place);
        options.progressBar = true;
        if (!bundle && !bundleName.empty()) co_await DownloadBundle(bundleName, options, &bundle);
        if (bundle) co_await WaitForLoad(bundle->LoadAsync(place, className), bundleName, &asset);
    }

    const std::string variant = GetResourceName(path);
    if (!asset) asset = co_await Resources::LoadAsync(variant, className)->Loaded();
    if (!asset && variant != path) asset = co_await Resources::LoadAsync(path, className)->Loaded();
    if (!asset) MissingAssets::Note(path);
    done(Fixed(asset));
}

int ZQXResourceManager::StartLoadResourceCoroutine(
    std::string path, std::string className, std::string bundleName, BundleLoad options, AssetCallback done)
{
    ZQXResourceManager& self = *Instance();
    const int id = ++lastLoadId;
    const RoutineHandle routine = self.StartRoutine(
        self.LoadResourceCoroutine(id, std::move(path), std::move(className), std::move(bundleName), options, std::move(done)));
    if (TrackedLoadResourceCoroutine* load = self.TrackedLoadResourceCoroutines.Find(id)) load->routine = routine;
    return id;
}

// Loose bundles hold nothing else, and what was loaded from them stays.
int ZQXResourceManager::StartLooseLoad(const std::string& path, std::string_view className, AssetCallback done, bool retryOnError)
{
    return StartLoadResourceCoroutine(path, std::string(className), LKAssetBundleDownloader::GetOnDemandLooseAssetBundleName(path),
        {.type = AssetBundleType::OnDemandLoose, .retryOnError = retryOnError, .unloadAssetBundle = true}, std::move(done));
}

RoutineHandle ZQXResourceManager::EnumerateLoadResourceCoroutine(int id)
{
    return HasInstance() ? Instance()->TrackedLoadResourceCoroutines.Get(id).routine : nullptr;
}

void ZQXResourceManager::StopLoadResourceCoroutine(int id) { EnumerateLoadResourceCoroutine(id).Stop(); }

int ZQXResourceManager::currentlyLoadingCount()
{
    if (!HasInstance()) return 0;
    return int(std::ranges::count_if(Instance()->TrackedLoadResourceCoroutines, [](const auto& load) { return load.value.doneWaiting; }));
}

void ZQXResourceManager::ClearTrackedLoadResourceCoroutines()
{
    if (HasInstance()) Instance()->TrackedLoadResourceCoroutines.clear();
}

void ZQXResourceManager::CancelAllCoroutines()
{
    if (HasInstance()) Instance()->StopRoutines();
}

// ---- Files in the temporary folder

static std::string TempFile(std::string_view name)
{
    return Content::IsSafe(name) ? Files::TemporaryFolder() + "/" + std::string(name) : "";
}

void ZQXResourceManager::SaveTempCacheData(std::string_view name, std::string_view bytes)
{
    try {
        if (Content::IsSafe(name)) Files::Write(TempFile(name), bytes);
    } catch (const FileError&) {
        // It can be fetched again.
    }
}

std::optional<std::string> ZQXResourceManager::LoadTempCacheData(std::string_view name)
{
    std::string bytes;
    return Files::TryRead(TempFile(name), bytes) ? std::optional(std::move(bytes)) : std::nullopt;
}

bool ZQXResourceManager::DoesTempCacheDataExist(std::string_view name) { return Files::Exists(TempFile(name)); }

void ZQXResourceManager::PurgeTempCacheData(std::string_view name)
{
    if (DoesTempCacheDataExist(name)) std::remove(TempFile(name).c_str());
}

void ZQXResourceManager::PurgeAllTempCacheData()
{
    for (const std::string& file : Files::Find(Files::TemporaryFolder())) std::remove(file.c_str());
}

std::optional<std::string> ZQXResourceManager::BytesToString(const std::optional<std::string>& bytes)
{
    if (!bytes) return std::nullopt;
    std::string text;
    for (size_t at = 0; at < bytes->size();) AppendCharacter(text, NextCharacter(*bytes, at));
    return text;
}
