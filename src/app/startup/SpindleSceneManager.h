#pragma once
#include "core/Singleton.h"
#include "engine/core/Task.h"
#include "engine/scene/Scene.h"

class SpindleStartUpScene;

// Stands last in the start-up scene and starts the start-up, at once or after a reload.
class SpindleSceneManager : public Singleton<SpindleSceneManager> {
    COMPONENT(SpindleSceneManager, Singleton<SpindleSceneManager>)
public:
    static constexpr const char* START_UP_SCENE = "SpindleStartUpScene";

    bool IsInSpindleStartUpScene() const { return currentScene == START_UP_SCENE; }
    void LoadScene(const std::string& sceneName, LoadMode mode);
    Promise<> LoadSceneAsync(const std::string& sceneName, LoadMode mode);
    // Loads the scene up to its activation, which is held back.
    Promise<Ptr<SceneLoad>> LoadSceneAsyncPromise(const std::string& sceneName, LoadMode mode);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    Ref<SpindleStartUpScene> startUpScene;
    std::string currentScene = START_UP_SCENE; // loaded last

private:
    void OnSceneLoaded(Ref<Scene> scene, LoadMode mode);
    Task<Ptr<SceneLoad>> Load(std::string sceneName, LoadMode mode);
    Routine FixAudioMixersInLevel(Ptr<SceneLoad> load);
};
