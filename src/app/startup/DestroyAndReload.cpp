#include "app/startup/DestroyAndReload.h"

#include "app/startup/BusyIcon3DController.h"
#include "app/startup/SpindleSceneManager.h"
#include "core/InputLock.h"
#include "data/SpindleDataLoadingManager.h"
#include "engine/core/Reset.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Preferences.h"
#include "net/ICMultiplayer.h"
#include "net/ZQXHttpHealthMonitor.h"

DESCRIBE(DestroyAndReload) { SCENE("AppReloadScene"); }

// The SDK, the managers of bundles and requests, cameras and lights stay.
static bool StaysThroughReload(const SceneObject& object)
{
    static constexpr std::string_view kNames[] = {"NorvanePlatform", "NorvaneMessagingManager", "NorvaneAdsPlatform", "AdsEventsListener",
        "NotificationNativeBridge", "SystemDialogNativeProxy", "Adjust", "Helpshift"};
    static constexpr std::string_view kParts[] = {"ZQXResourceManager", "ZQXSceneManager", "ZQXAssetBundleManager", "ZQXWWWManager",
        "ZQXRoutineManager", "ZQXMemoryManager", "ZQXTemplateManager", "SpindleNetworkManager", "ZQXSingletonParent", "Camera", "Light"};
    const std::string& name = object.GetName();
    const auto isPartOfName = [&](std::string_view part) { return name.find(part) != name.npos; };
    return std::ranges::find(kNames, name) != std::end(kNames) || std::ranges::any_of(kParts, isPartOfName);
}

void DestroyAndReload::OnFirstFrame()
{
    const InputLock::Hold lock;
    SpindleDataLoadingManager::Instance()->UnloadBlueprints();
    SpindleDataLoadingManager::Instance()->UnLoadLOC();
    BusyIcon3DController::Show(true);
    for (const Ref<SceneObject>& object : FindEveryObject()) {
        const Ref<SceneObject> parent = object->GetParent();
        const bool isOnTop = !parent || parent->GetName().find("ZQXSingletonParent") != std::string::npos;
        if (isOnTop && object->IsActive() && object != Ref(GetObject()) && !StaysThroughReload(*object)) DestroySoon(object);
    }
    ZQXHttpHealthMonitor::Reset();
    ICMultiplayer::Reset();
    Preferences::SetText("QV.ExperimentService.UserId", "");
    SceneManager::Load(SpindleSceneManager::START_UP_SCENE);
}

void DestroyAndReload::OnDestroyed()
{
    // At this point the old game is gone and the start-up scene does not exist yet.
    InputLock::ForceUnlock();
    ResetClassState();
}
