#include "app/assets/ZQXMemoryManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "engine/assets/Resources.h"
#include "engine/core/HoldFlag.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Clock.h"

DESCRIBE(ZQXMemoryManager) {}

void ZQXMemoryManager::OnFirstFrame() { GetObject().SetName("ZQXMemoryManager"); } // the system's warnings are sent to this name
void ZQXMemoryManager::applicationDidReceiveMemoryWarning(const std::string&)
{
    if (!busy) StartRoutine(UnloadUnusedAssetsCoroutine("memory warning"));
}

Routine ZQXMemoryManager::UnloadUnusedAssetsCoroutine(std::string)
{
    static constexpr double kInterval = 30, kPatience = 3; // s
    if (busy || Clock::Real() - m_lastUnload <= kInterval) co_return;
    const HoldFlag working(busy);
    for (double waited = 0; ZQXResourceManager::CurrentlyLoadingCount() > 0; waited += Clock::GameDelta()) {
        if (waited >= kPatience) {
            ZQXResourceManager::CancelAllLoads();
            break;
        }
        co_await NextFrame();
    }
    if (ZQXResourceManager::UsesAssetBundles()) ZQXAssetBundleManager::Instance()->UnloadQueuedAssetBundles();
    co_await Resources::FreeUnused();
    m_lastUnload = Clock::Real();
}
void ZQXMemoryManager::ClearMem() {} // assets that nobody holds are gone already
