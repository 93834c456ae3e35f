#include "app/assets/ZQXResourceManager.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMemoryManager.h"
#include "app/startup/ICWaitIndicator.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Content.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

static bool s_usesAssetBundles;
bool ZQXResourceManager::UsesAssetBundles() { return s_usesAssetBundles; }
void ZQXResourceManager::SetUsingAssetBundles(bool use) { s_usesAssetBundles |= use; }

// ---- Paths

static std::string s_prefix; // of this device's quality, once it is known
void ZQXResourceManager::ReviseResourcePathPrefix()
{
    s_prefix = ZQXLODManager::IsLowEndDevice() ? "Assets/_lowrez/Resources/" : "Assets/_hirez/Resources/";
}

// "UI/Icons/Coin" becomes "UI/Icons/low_Coin", once.
static std::string WithVariant(std::string_view path, bool hasMiddle)
{
    const std::string_view prefix = ZQXLODManager::IsLowEndDevice() ? "low_" : hasMiddle && !ZQXLODManager::IsHDDevice() ? "mhirez_" : "";
    const size_t file = path.rfind('/') + 1;
    if (path.substr(file).starts_with(prefix)) return std::string(path);
    return std::string(path.substr(0, file)) + std::string(prefix) + std::string(path.substr(file));
}
std::string ZQXResourceManager::FixPath(std::string_view path, bool forceHighRes, AssetBundleType type)
{
    static constexpr std::string_view kShared = "Assets/Resources/";
    std::string base = forceHighRes ? "Assets/_hirez/Resources/" : s_prefix;
    auto insert = [&](std::string_view folder) {
        if (!base.empty()) base.insert(base.rfind("/Resources/"), folder);
    };
    if (type == AssetBundleType::OnDemandLoose) insert("/OnDemandLoose");
    if (type == AssetBundleType::OnDemandBundle) insert("/ODB");
    const bool isMiddle = !ZQXLODManager::IsLowEndDevice() && !ZQXLODManager::IsHDDevice();
    if (type == AssetBundleType::None && !forceHighRes && isMiddle) base = "Assets/_mhirez/Resources/";
    std::string full(path);
    if (!base.empty() && full.starts_with(kShared)) full = base + full.substr(kShared.size());
    else if (!full.starts_with("Assets/")) full = base + full;
    return forceHighRes ? full : WithVariant(full, type == AssetBundleType::None);
}

// ---- At once

Ref<SceneObject> ZQXResourceManager::LoadTemplate(const std::string& path) { return path.empty() ? nullptr : Template::Load(path); }
Ptr<Asset> ZQXResourceManager::LoadResource(std::string_view className, const std::string& path)
{
    if (path.empty()) return nullptr;
    if (const Ref<ZQXAssetBundleManager>& bundles = ZQXAssetBundleManager::FindInstance())
        for (const std::string& place : {FixPath(path, false, AssetBundleType::None), FixPath(path, true, AssetBundleType::None)})
            if (const Ptr<Bundle> bundle = bundles->GetAssetBundleForResource(place))
                if (Ptr<Asset> asset = bundle->Load(place, className)) return asset;
    if (ZQXLODManager::IsLowEndDevice())
        if (Ptr<Asset> asset = Content::Find(className, WithVariant(path, false))) return asset;
    return Content::Find(className, path);
}

// ---- Bundles

static Routine AskToRetry()
{
    const Ref<ICWaitIndicator> ring = ICWaitIndicator::Instance();
    const bool wasShown = ring && ring->Shown();
    if (wasShown) ring->Hide();
    co_await LKAssetBundleDownloader::Instance()->AskToRetry("");
    if (wasShown && ring) ring->Show();
}

Routine ZQXResourceManager::LoadAssetBundleRoutine(std::string name, Callback<const Ptr<Bundle>&> done, BundleLoad options)
{
    auto loaded = New<Ptr<Bundle>>(ZQXAssetBundleManager::GetAssetBundleByName(name));
    while (!*loaded && !name.empty()) {
        const bool isLoose = options.type == AssetBundleType::OnDemandLoose;
        const std::string& baseUrl = options.type == AssetBundleType::OnDemandBundle ? ODBassetBundleBaseURL : isLoose ? ODLassetBundleBaseURL : assetBundleBaseURL;
        co_await ZQXAssetBundleManager::Instance()->LoadAssetBundleCoroutine(
            {.baseUrl = baseUrl, .name = name, .isODL = isLoose, .type = options.type, .cache = options.cache, .showProgressBar = options.progressBar},
            [loaded](bool, const std::string&, const Ptr<Bundle>& bundle) { *loaded = bundle; });
        if (*loaded || !options.retryOnError) break;
        co_await AskToRetry();
    }
    if (done) done(*loaded);
}

// ---- Over several frames

namespace {
struct TrackedLoad {
    RoutineHandle routine;
    bool doneWaiting = false; // for the memory to be tidied up
};
}
static Map<int, TrackedLoad> s_loads;
static int s_lastLoad = 0;

static Routine Track(int id, std::string path, std::string className, std::string bundleName, ZQXResourceManager::BundleLoad options,
    ZQXResourceManager::AssetCallback done)
{
    struct Record { // gone however this ends
        explicit Record(int id) : id(id) { s_loads.Set(id, {}); }
        ~Record() { s_loads.Remove(id); }
        int id;
    } record(id);
    auto isTidying = [] {
        const Ref<ZQXMemoryManager>& memory = ZQXMemoryManager::FindInstance();
        const Ref<ZQXAssetBundleManager>& bundles = ZQXAssetBundleManager::FindInstance();
        return (memory && memory->busy) || (bundles && bundles->IsUnloading());
    };
    if (isTidying()) co_await Until([isTidying] { return !isTidying(); });
    if (TrackedLoad* load = s_loads.Find(id)) load->doneWaiting = true;

    const std::string place = ZQXResourceManager::FixPath(path, false, options.type);
    Ptr<Asset> asset;
    if (ZQXResourceManager::UsesAssetBundles() || options.type != AssetBundleType::None) {
        auto bundle = New<Ptr<Bundle>>(ZQXAssetBundleManager::Instance()->GetAssetBundleForResource(place));
        const bool isOurs = !*bundle;
        if (isOurs) co_await ZQXResourceManager::LoadAssetBundleRoutine(bundleName, [bundle](const Ptr<Bundle>& loaded) { *bundle = loaded; }, options);
        if (*bundle) asset = (*bundle)->Load(place, className);
        // Loose ones hold nothing else, and what was loaded from them stays.
        if (isOurs && options.type == AssetBundleType::OnDemandLoose) ZQXAssetBundleManager::UnloadAssetBundle(*bundle, UnloadObjects::Keep, true);
    }
    if (!asset) asset = Content::Find(className, path);
    if (done) done(asset);
}

int ZQXResourceManager::StartLoad(std::string path, std::string className, std::string bundleName, BundleLoad options, AssetCallback done)
{
    const int id = ++s_lastLoad;
    const RoutineHandle routine = ZQXAssetBundleManager::Instance()->StartRoutine(
        Track(id, std::move(path), std::move(className), std::move(bundleName), options, std::move(done)));
    if (TrackedLoad* load = s_loads.Find(id)) load->routine = routine;
    return id;
}
void ZQXResourceManager::StopLoad(int id)
{
    const TrackedLoad* load = s_loads.Find(id);
    if (!load) return;
    const RoutineHandle routine = load->routine;
    s_loads.Remove(id);
    routine.Stop();
}
RoutineHandle ZQXResourceManager::FindLoad(int id)
{
    const TrackedLoad* load = s_loads.Find(id);
    return load ? load->routine : nullptr;
}
int ZQXResourceManager::CurrentlyLoadingCount()
{
    int count = 0;
    for (const auto& [id, load] : s_loads) count += load.routine && load.doneWaiting;
    return count;
}
void ZQXResourceManager::CancelAllLoads()
{
    List<int> ids;
    for (const auto& [id, load] : s_loads) ids.Add(id);
    for (int id : ids) StopLoad(id);
}

// ---- Sounds

void ZQXResourceManager::FixAudioMixers(SceneObject& object)
{
    const Ref<SpindleAssetBundleDownloader>& downloader = SpindleAssetBundleDownloader::Instance();
    const Ptr<AudioMixer> mixer = downloader ? downloader->masterMixer : nullptr;
    if (!mixer) return;
    for (const Ref<AudioSource>& source : object.GetComponentsBelow<AudioSource>(Inactive::Include))
        if (source->group)
            if (const Ptr<AudioGroup> group = mixer->FindGroup(source->group->GetName())) source->group = group;
}
