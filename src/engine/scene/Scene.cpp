#include "engine/scene/Scene.h"

#include "engine/core/Log.h"
#include "engine/core/NotBuilt.h"
#include "engine/scene/Life.h"

Event<Ref<Scene>, LoadMode> SceneManager::onSceneLoaded;

static std::vector<Scene*> s_loaded;
static Scene* s_active = nullptr;
static Scene* s_kept = nullptr; // for the roots that survive loads

static Scene& AddScene(std::vector<Scene*>& loaded, Scene* scene)
{
    loaded.push_back(scene);
    return *scene;
}

List<Ref<SceneObject>> Scene::Roots() const { return {m_roots.begin(), m_roots.end()}; }

const std::vector<Scene*>& SceneManager::Loaded() { return s_loaded; }

Scene& SceneManager::GetActive()
{
    if (!s_active) s_active = &AddScene(s_loaded, new Scene(""));
    return *s_active;
}

void SceneManager::SetActive(Scene& scene) { s_active = &scene; }

void SceneManager::KeepThroughLoads(SceneObject& root)
{
    if (!s_kept) s_kept = &AddScene(s_loaded, new Scene("Kept"));
    if (root.m_parent) return LogWarning(root.GetPath() + " is no root and goes with its parent");
    if (root.m_scene == s_kept) return;
    root.LeaveSiblings();
    root.m_scene = s_kept;
    if (!root.m_marked) s_kept->m_roots.push_back(&root);
}

void SceneManager::EndAll()
{
    // What says goodbye may ask for a singleton and so make it once more, but not for ever.
    for (int round = 0; round < 8; ++round)
        for (size_t i = 0; i < s_loaded.size(); ++i)
            for (const Ref<SceneObject>& root : s_loaded[i]->Roots())
                if (root) Life::End(*root);
    Life::EndMarked();
    Life::FreeEnded(Life::Free::All);
    for (Scene* scene : std::exchange(s_loaded, {})) delete scene;
    s_active = s_kept = nullptr;
}

void SceneManager::Load(std::string_view, LoadMode) { NOT_BUILT(); }
Ptr<SceneLoad> SceneManager::LoadAsync(std::string_view, LoadMode) { NOT_BUILT(); return New<SceneLoad>(); }
void SceneManager::Unload(std::string_view) { NOT_BUILT(); }
bool SceneManager::CanLoad(std::string_view) { NOT_BUILT(); return false; }
