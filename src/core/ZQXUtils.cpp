#include "core/ZQXUtils.h"

#include "analytics/StartupCompleteTracker.h"
#include "app/assets/ZQXLODManager.h"
#include "app/startup/StartUpReports.h"
#include "core/EngineExtensions.h"
#include "data/GameConstants.h"
#include "engine/assets/Resources.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Numbers.h"
#include "engine/core/Reset.h"
#include "engine/net/WebRequest.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"

void ZQXUtils::SetLayerRecursive(const Ref<SceneObject>& top, int layer)
{
    if (top) EngineExtensions::ChangeLayer(*top, layer);
}

Ref<Camera> ZQXUtils::FindCameraForLayer(int layer) { return FindCameraForLayer(layer, Camera::All()); }

Ref<Camera> ZQXUtils::FindCameraForLayer(int layer, const List<Ref<Camera>>& cameras)
{
    return cameras.Find([&](const Ref<Camera>& camera) { return camera && camera->Sees(layer & 31); });
}

Vector3 ZQXUtils::GetScale(const Transform& place)
{
    const Ref<SceneObject> parent = place.GetObject().GetParent();
    return parent ? place.GetLocalScale() * GetScale(parent->GetTransform()) : place.GetLocalScale();
}

// ---- Assets by quality

std::string ZQXUtils::GetTemplateName(std::string_view name, bool lowRes, bool checkMHD)
{
    std::string prefix;
    if (lowRes) prefix = GameConstants::LOW_PREFIX;
    else if (checkMHD && !ZQXLODManager::IsHDDevice()) prefix = GameConstants::mHirez_PREFIX;
    return (name.starts_with(prefix) ? "" : prefix) + std::string(name);
}

std::string ZQXUtils::GetTemplateName(std::string_view name) { return GetTemplateName(name, ZQXLODManager::IsLowEndDevice(), false); }

// A bare name gets no "/" in front: that would make it an absolute path, which no resource has.
std::string ZQXUtils::FixPathForLowRes(std::string_view path, bool lowRes, bool checkMHD)
{
    const size_t nameStart = path.rfind('/') + 1;
    return std::string(path.substr(0, nameStart)) + GetTemplateName(path.substr(nameStart), lowRes, checkMHD);
}

std::string ZQXUtils::FixPathForLowRes(std::string_view path, bool checkMHD)
{
    return FixPathForLowRes(path, ZQXLODManager::IsLowEndDevice(), checkMHD);
}

Task<std::optional<int64_t>> ZQXUtils::GetWebFileSize(std::string url)
{
    constexpr int kTimeout = 30; // s
    const Ptr<WebRequest> request = WebRequest::Head(url);
    request->SetTimeout(kTimeout);
    co_await request->Send();
    int64_t size;
    if (!request->Error().empty() || request->IsHttpError()) co_return std::nullopt;
    if (!TryParseNumber(request->Header("Content-Length").value_or(""), size)) co_return std::nullopt;
    LKAnalyticsManager::ReportStartupTime("GET_WEB_SIZE : " + url);
    co_return size;
}

// ---- Memory

static double s_lastClearMemTime = 0; // real time
static bool s_isClearingMem = false;
static const OnReload s_reset([] { s_lastClearMemTime = 0; });

static Task<> ClearAfterStartUp()
{
    const HoldFlag clearing(s_isClearingMem);
    co_await Until([] { return StartupCompleteTracker::HasTrackedStartupComplete; });
    co_await Resources::FreeUnused();
    s_lastClearMemTime = Clock::Real();
}

void ZQXUtils::ClearMem()
{
    constexpr double kGap = 10; // s
    if (!s_isClearingMem && Clock::Real() - s_lastClearMemTime > kGap) ClearAfterStartUp();
}

bool ZQXUtils::IsClearingMem() { return s_isClearingMem; }

// The game's allocator keeps what is freed, so taking the memory once is enough.
static void GrowHeap()
{
    constexpr size_t kBlocks = 1024, kBlockSize = 409'600;
    std::vector<std::unique_ptr<char[]>> blocks(kBlocks);
    for (std::unique_ptr<char[]>& block : blocks) block = std::make_unique_for_overwrite<char[]>(kBlockSize);
}

Routine ZQXUtils::DoPreAllocateMemorySpace()
{
    static bool s_isDone = false;
    if (std::exchange(s_isDone, true)) co_return;
    GrowHeap();
    co_await EndOfFrame();
    ClearMem();
}
