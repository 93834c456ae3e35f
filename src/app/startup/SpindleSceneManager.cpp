#include "app/startup/SpindleSceneManager.h"

#include "analytics/FPSRecorder.h"
#include "app/assets/ZQXMemoryManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/startup/BusyIcon3DController.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/InputLock.h"
#include "data/GameConstants.h"
#include "data/SpindleDataLoadingManager.h"
#include "engine/core/Reset.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Life.h"
#include "engine/system/Preferences.h"
#include "net/ICMultiplayer.h"
#include "net/ZQXHttpHealthMonitor.h"

DESCRIBE(SpindleSceneManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    ORDER(1000); // its neighbours are there when it starts the start-up
}

void SpindleSceneManager::OnCreated()
{
    Singleton::OnCreated();
    // Somebody may have asked for the start-up before there was one.
    if (const Ref<SceneObject> stray = FindObject("SpindleStartUpScene (Singleton)")) {
        if (const Ref<SpindleStartUpScene> component = stray->GetComponent<SpindleStartUpScene>()) component->Destroy();
        DestroyNow(stray);
    }
    startUpScene = SpindleStartUpScene::Instance();
    startUpScene->sceneManager = this;
    if (!GameConstants::isReloadingGame) startUpScene->Init().OwnedBy(startUpScene.get());
}

void SpindleSceneManager::OnEnabled() { SceneManager::onSceneLoaded += Bind(this, &SpindleSceneManager::OnSceneLoaded); }
void SpindleSceneManager::OnDisabled() { SceneManager::onSceneLoaded -= Bind(this, &SpindleSceneManager::OnSceneLoaded); }

void SpindleSceneManager::OnSceneLoaded(Ref<Scene> scene, LoadMode)
{
    const std::string& name = scene->GetName();
    if (name.find("FrontEndScene") != name.npos || name.find("BattleScene") != name.npos) ZQXMemoryManager::ClearMem();
    currentScene = name;
    if (!IsInSpindleStartUpScene() || !std::exchange(GameConstants::isReloadingGame, false)) return;
    Life::FreeEnded(Life::Free::All); // what the reload has torn down
    startUpScene->SentStartupTime = true;
    startUpScene->Init().OwnedBy(startUpScene.get());
}

Promise<Ptr<SceneLoad>> SpindleSceneManager::LoadSceneAsyncPromise(const std::string& sceneName, LoadMode mode)
{
    const Task<Ptr<SceneLoad>> load = Load(sceneName, mode);
    return load.OwnedBy(this);
}

Task<Ptr<SceneLoad>> SpindleSceneManager::Load(std::string sceneName, LoadMode mode)
{
    if (FPSRecorder::HasInstance()) FPSRecorder::Instance()->RecordAndReset();
    const Ptr<SceneLoad> load = SceneManager::LoadAsync(sceneName, mode);
    load->SetActivationAllowed(false);
    co_await Until([&] { return load->GetProgress() >= 0.9f || load->Loaded().IsRejected(); });
    if (load->Loaded().IsRejected()) co_await load->Loaded(); // throws
    StartRoutine(FixAudioMixersInLevel(load));
    co_return load;
}

Routine SpindleSceneManager::FixAudioMixersInLevel(Ptr<SceneLoad> load)
{
    co_await load->Loaded();
    for (const Ref<SceneObject>& root : SceneManager::GetActive().Roots()) ZQXResourceManager::FixAudioMixers(*root);
}

// ---- A reload

DESCRIBE(DestroyAndReload) { SCENE("AppReloadScene"); }

// The SDK, the managers of bundles and requests, cameras and lights stay.
static bool StaysThroughReload(const SceneObject& object)
{
    static constexpr std::string_view kNames[] = {"NorvanePlatform", "NorvaneMessagingManager", "NorvaneAdsPlatform", "AdsEventsListener"};
    static constexpr std::string_view kParts[] = {"ZQXResourceManager", "ZQXSceneManager", "ZQXAssetBundleManager", "ZQXWWWManager", "ZQXRoutineManager",
                                                  "ZQXMemoryManager", "ZQXTemplateManager", "SpindleNetworkManager", "ZQXSingletonParent", "Camera", "Light"};
    const std::string& name = object.GetName();
    return std::ranges::find(kNames, name) != std::end(kNames) || std::ranges::any_of(kParts, [&](std::string_view part) { return name.find(part) != name.npos; });
}

void DestroyAndReload::OnFirstFrame()
{
    const InputLock::Hold lock;
    SpindleDataLoadingManager::Instance()->UnloadBlueprints();
    SpindleDataLoadingManager::Instance()->UnLoadLOC();
    if (BusyIcon3DController::HasInstance()) BusyIcon3DController::Instance()->shouldShow = true;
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
    // All the others are gone, and the new scene is not there yet.
    InputLock::ForceUnlock();
    ResetClassState();
}
