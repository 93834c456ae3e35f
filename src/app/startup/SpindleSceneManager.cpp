#include "app/startup/SpindleSceneManager.h"

#include "analytics/FPSRecorder.h"
#include "app/assets/ZQXSceneManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/Follow.h"
#include "core/ZQXUtils.h"
#include "data/GameConstants.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Life.h"

DESCRIBE(SpindleSceneManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
    ORDER(1000); // last, so that the rest of the scene exists when the start-up begins
}

void SpindleSceneManager::OnCreated()
{
    Singleton::OnCreated();
    // Asking for the start-up while no scene holds one makes an empty one, which has to give way to the scene's own.
    if (const Ref<SceneObject> stray = FindObject("SpindleStartUpScene (Singleton)")) {
        if (const Ref<SpindleStartUpScene> component = stray->GetComponent<SpindleStartUpScene>()) component->Destroy();
        DestroyNow(stray);
    }
    startUpScene = SpindleStartUpScene::Instance();
    startUpScene->sceneManager = this;
    if (!GameConstants::isReloadingGame) startUpScene->Init();
}

void SpindleSceneManager::OnEnabled() { Follow(this, SceneManager::onSceneLoaded, &SpindleSceneManager::OnSceneLoaded); }

void SpindleSceneManager::OnSceneLoaded(Ref<Scene> scene, LoadMode)
{
    const std::string& name = scene->GetName();
    if (name.find("FrontEndScene") != name.npos || name.find("BattleScene") != name.npos) ZQXUtils::ClearMem();
    currentScene = name;
    if (!IsInSpindleStartUpScene() || !std::exchange(GameConstants::isReloadingGame, false)) return;
    Life::FreeEnded(Life::Free::All); // what the reload has torn down
    startUpScene->SentStartupTime = true;
    startUpScene->Init();
}

// The frame rate is reported for each scene alone.
static void CloseFrameRateSample()
{
    if (FPSRecorder::HasInstance()) FPSRecorder::Instance()->RecordAndReset();
}

void SpindleSceneManager::LoadScene(const std::string& sceneName, LoadMode mode)
{
    CloseFrameRateSample();
    SceneManager::Load(sceneName, mode);
}

Promise<> SpindleSceneManager::LoadSceneAsync(const std::string& sceneName, LoadMode mode)
{
    CloseFrameRateSample();
    return SceneManager::LoadAsync(sceneName, mode)->Loaded();
}

Promise<Ptr<SceneLoad>> SpindleSceneManager::LoadSceneAsyncPromise(const std::string& sceneName, LoadMode mode)
{
    const Task<Ptr<SceneLoad>> load = Load(sceneName, mode);
    return load.OwnedBy(this);
}

Task<Ptr<SceneLoad>> SpindleSceneManager::Load(std::string sceneName, LoadMode mode)
{
    CloseFrameRateSample();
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
    FixAudioMixersInLevel();
}

void SpindleSceneManager::FixAudioMixersInLevel() { ZQXSceneManager::FixAudioMixersOfScenes(); }
