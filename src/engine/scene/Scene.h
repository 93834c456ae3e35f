#pragma once
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

enum class LoadMode { Single, Additive }; // whether the scenes that are there go first

// The root objects that came with one scene file.
class Scene : public Object {
public:
    const std::string& GetName() const { return m_name; }
    List<Ref<SceneObject>> Roots() const;
    const std::vector<SceneObject*>& RootsInPlace() const { return m_roots; }

    Color ambientLight;

private:
    friend class SceneManager;
    friend class SceneObject;
    explicit Scene(std::string_view name) : m_name(name) {}

    std::string m_name;
    std::vector<SceneObject*> m_roots;
};

// An asynchronous load. While activation is held back it stops at 0.9.
class SceneLoad : public Shared {
public:
    float GetProgress() const { return m_progress; }
    bool IsDone() const { return m_done; }
    void SetActivationAllowed(bool allowed) { m_activationAllowed = allowed; }
    bool IsActivationAllowed() const { return m_activationAllowed; }
    const std::string& GetSceneName() const { return m_name; }

private:
    friend class SceneManager;
    std::string m_name;
    LoadMode m_mode = LoadMode::Single;
    float m_progress = 0;
    bool m_activationAllowed = true;
    bool m_done = false;
};

// Scenes are files below content/scenes/ or in open bundles.
class SceneManager {
public:
    // Complete one frame later.
    static void Load(std::string_view name, LoadMode mode = LoadMode::Single);
    static Ptr<SceneLoad> LoadAsync(std::string_view name, LoadMode mode = LoadMode::Single);
    static void Unload(std::string_view name);
    static bool CanLoad(std::string_view name);

    static Scene& GetActive(); // gets the new roots
    static void SetActive(Scene& scene);
    static const std::vector<Scene*>& Loaded(); // in hierarchy order; surviving roots stand in one of their own

    // The root stays with its children when a load replaces all scenes.
    static void KeepThroughLoads(SceneObject& root);
    // Destroys every object, surviving ones too, and frees their memory.
    static void EndAll();

    static Event<Ref<Scene>, LoadMode> onSceneLoaded; // after the created and enabled hooks, before the first frame
};
