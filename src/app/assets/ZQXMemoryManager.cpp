#include "app/assets/ZQXMemoryManager.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/assets/Resources.h"
#include "engine/core/HoldFlag.h"
#include "engine/system/Clock.h"

static constexpr double kInterval = 30, kPatience = 3; // s

DESCRIBE(ZQXMemoryManager) { OPERATIONS(applicationDidReceiveMemoryWarning) }

void ZQXMemoryManager::OnFirstFrame() { GetObject().SetName("ZQXMemoryManager"); } // the system's warnings are sent to this name

void ZQXMemoryManager::applicationDidReceiveMemoryWarning(const std::string&)
{
    StartRoutine(UnloadUnusedAssetsCoroutine("memory warning"));
}

Routine ZQXMemoryManager::UnloadUnusedAssetsCoroutine(std::string)
{
    if (busy || Clock::Real() - lastUnloadTime <= kInterval) co_return;
    const HoldFlag working(busy);
    const auto areLoadsOver = [] { return ZQXResourceManager::currentlyLoadingCount() == 0; };
    // Unscaled: new loads wait for this, also while the game's time stands still.
    for (double waited = 0; !areLoadsOver() && waited < kPatience; waited += Clock::UnscaledDelta()) co_await NextFrame();
    // Closing bundles would keep new loads waiting for the slow ones. It comes by itself once all have ended.
    if (areLoadsOver() && ZQXResourceManager::IsUsingAssetBundles()) ZQXAssetBundleManager::Instance()->UnloadQueuedAssetBundles();
    co_await Resources::FreeUnused();
    lastUnloadTime = Clock::Real();
}
