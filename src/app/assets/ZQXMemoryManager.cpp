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
    // Unscaled: new loads wait for this, also while the game's time stands still.
    for (double waited = 0; ZQXResourceManager::currentlyLoadingCount() > 0 && waited < kPatience;) {
        waited += Clock::UnscaledDelta();
        if (waited >= kPatience) {
            ZQXResourceManager::ClearTrackedLoadResourceCoroutines();
            ZQXResourceManager::CancelAllCoroutines();
        }
        co_await NextFrame();
    }
    if (ZQXResourceManager::IsUsingAssetBundles()) ZQXAssetBundleManager::Instance()->UnloadQueuedAssetBundles();
    co_await Resources::FreeUnused();
    lastUnloadTime = Clock::Real();
}
