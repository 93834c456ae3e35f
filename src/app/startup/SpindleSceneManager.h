#pragma once
#include "core/Singleton.h"
#include "engine/core/Task.h"
#include "engine/scene/Scene.h"

class SpindleStartUpScene;

// Begins the start-up when its scene has loaded, and loads the scene that follows it.
class SpindleSceneManager : public Singleton<SpindleSceneManager> {
    COMPONENT(SpindleSceneManager, Singleton<SpindleSceneManager>)
public:
    static constexpr const char* START_UP_SCENE = "SpindleStartUpScene";

    bool IsInSpindleStartUpScene() const { return currentScene == START_UP_SCENE; }
    void LoadScene(const std::string& sceneName, LoadMode mode);
    Promise<> LoadSceneAsync(const std::string& sceneName, LoadMode mode);
    // Loads the scene up to its activation, which is held back.
    Promise<Ptr<SceneLoad>> LoadSceneAsyncPromise(const std::string& sceneName, LoadMode mode);
    static void FixAudioMixersInLevel(); // routes the sounds of all loaded scenes through the game's mixer

    void OnCreated() override;
    void OnEnabled() override;

    Ref<SpindleStartUpScene> startUpScene;
    std::string currentScene = START_UP_SCENE; // the one that was loaded last

private:
    void OnSceneLoaded(Ref<Scene> scene, LoadMode mode);
    Task<Ptr<SceneLoad>> Load(std::string sceneName, LoadMode mode);
    static Routine FixAudioMixersInLevel(Ptr<SceneLoad> load);
};
