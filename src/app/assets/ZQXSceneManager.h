#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/scene/Scene.h"

// Every scene change goes through here: it takes the variant for this device, lets go of bundles that are no longer needed,
// and tells when the scene is there.
class ZQXSceneManager : public ZQXSingleton<ZQXSceneManager> {
    COMPONENT(ZQXSceneManager, ZQXSingleton<ZQXSceneManager>)
public:
    using LoadLevelAsyncCallback = Callback<>;

    static std::string GetLevelName(const std::string& name); // "low_" and the name on a weak device
    static void FixAudioMixersOfScenes();                     // routes the sounds of all loaded scenes through the game's mixer

    // An empty name does nothing. The callback of a load is not called: wait for the load, or listen to `levelLoadedCallback`.
    void LoadLevel(const std::string& name) { Load(name, LoadMode::Single); }
    void LoadLevelAdditive(const std::string& name) { Load(name, LoadMode::Additive); }
    Ptr<SceneLoad> LoadLevelAsync(const std::string& name, const LoadLevelAsyncCallback& = nullptr)
    {
        return LoadAsync(name, LoadMode::Single);
    }
    Ptr<SceneLoad> LoadLevelAdditiveAsync(const std::string& name, const LoadLevelAsyncCallback& = nullptr)
    {
        return LoadAsync(name, LoadMode::Additive);
    }

    bool IsBusy() const { return m_running > 0; }
    const std::string& CurrentLevelName() const { return m_currentLevelName; }
    const std::string& PrevLevelName() const { return m_prevLevelName; }

    bool progressDialogShown() const { return m_progressDialogShown; }
    void ShowProgressDialog();
    void HideProgressDialog();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAppPause(bool paused) override;

    Event<> levelLoadedCallback; // after each load
    bool hideBusyIconWhenLevelLoaded = false;

private:
    bool Prepare(const std::string& name); // false: there is nothing to load
    void Load(const std::string& name, LoadMode mode);
    Ptr<SceneLoad> LoadAsync(const std::string& name, LoadMode mode);
    Routine Follow(Ptr<SceneLoad> load);
    Routine ChangeScene(std::string name, LoadMode mode);
    void OnLoaded();
    void ListenToScenes();
    void OnSceneLoaded(Ref<Scene> scene, LoadMode mode);

    std::string m_currentLevelName, m_prevLevelName;
    int m_running = 0; // loads
    bool m_progressDialogShown = false;
};
