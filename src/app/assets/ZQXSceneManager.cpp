#include "app/assets/ZQXSceneManager.h"

#include "analytics/FPSRecorder.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "engine/system/Device.h"

DESCRIBE(ZQXSceneManager) {}

static std::string WithPrefix(const char* prefix, const std::string& name) { return name.starts_with(prefix) ? name : prefix + name; }

std::string ZQXSceneManager::GetLevelName(const std::string& name)
{
    if (ZQXLODManager::IsLowEndDevice()) return WithPrefix(ZQXLODManager::LOW_PREFIX, name);
    return ZQXLODManager::IsHDDevice() ? name : WithPrefix(ZQXLODManager::mHirez_PREFIX, name);
}

bool ZQXSceneManager::Prepare(const std::string& name)
{
    if (name.empty()) return false;
    if (ZQXResourceManager::IsUsingAssetBundles()) ZQXAssetBundleManager::Instance()->UnloadQueuedAssetBundles();
    if (FPSRecorder::HasInstance()) FPSRecorder::Instance()->RecordAndReset(); // still under the name of the scene that is left
    m_prevLevelName = std::exchange(m_currentLevelName, GetLevelName(name));
    if (!SceneManager::CanLoad(m_currentLevelName)) m_currentLevelName = name;
    return true;
}

void ZQXSceneManager::FixAudioMixersOfScenes()
{
    for (const Scene* scene : SceneManager::Loaded())
        for (const Ref<SceneObject>& root : scene->Roots()) ZQXResourceManager::FixAudioMixers(*root);
}

void ZQXSceneManager::Load(const std::string& name, LoadMode mode)
{
    if (!Prepare(name)) return;
    FixAudioMixersOfScenes();
    m_running++;
    StartRoutine(ChangeScene(m_currentLevelName, mode));
}

Ptr<SceneLoad> ZQXSceneManager::LoadAsync(const std::string& name, LoadMode mode)
{
    if (!Prepare(name)) return nullptr;
    m_running++;
    const Ptr<SceneLoad> load = SceneManager::LoadAsync(m_currentLevelName, mode);
    StartRoutine(Follow(load));
    return load;
}

Routine ZQXSceneManager::ChangeScene(std::string name, LoadMode mode)
{
    co_await NextFrame(); // the screens of the old scene end in a frame of their own: together, both take too long
    SceneManager::Load(name, mode);
    co_await NextFrame(); // by then it is there
    OnLoaded();
}

Routine ZQXSceneManager::Follow(Ptr<SceneLoad> load)
{
    co_await Until([load] { return !load->Loaded().IsPending(); });
    OnLoaded();
}

void ZQXSceneManager::OnLoaded()
{
    FixAudioMixersOfScenes(); // the volume settings must reach the new sources, too
    m_running--;
    levelLoadedCallback();
}

void ZQXSceneManager::ListenToScenes()
{
    SceneManager::onSceneLoaded -= Bind(this, &ZQXSceneManager::OnSceneLoaded);
    SceneManager::onSceneLoaded += Bind(this, &ZQXSceneManager::OnSceneLoaded);
}

void ZQXSceneManager::OnEnabled() { ListenToScenes(); }
void ZQXSceneManager::OnDisabled() { SceneManager::onSceneLoaded -= Bind(this, &ZQXSceneManager::OnSceneLoaded); }

// Called for every scene, whoever has loaded it.
void ZQXSceneManager::OnSceneLoaded(Ref<Scene>, LoadMode)
{
    if (std::exchange(hideBusyIconWhenLevelLoaded, false)) HideProgressDialog();
}

void ZQXSceneManager::ShowProgressDialog()
{
    ListenToScenes(); // a reload drops all listeners, and this manager outlives it
    if (!std::exchange(m_progressDialogShown, true)) Device::ShowProgress("");
}

void ZQXSceneManager::HideProgressDialog()
{
    if (std::exchange(m_progressDialogShown, false)) Device::HideProgress();
}

void ZQXSceneManager::OnAppPause(bool paused)
{
    if (!m_progressDialogShown) return;
    Device::HideProgress();
    if (!paused) Device::ShowProgress(""); // the system has taken it away meanwhile
}
