#pragma once
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"

#include <string>
#include <string_view>
#include <vector>

class SceneObject;

enum class LoadMode { Single, Additive };

// The root objects that one scene file brought, and its ambient light.
class Scene : public Object {
public:
    const std::string& GetName() const { return m_name; }
    List<Ref<SceneObject>> Roots() const;
    const std::vector<SceneObject*>& RootsInPlace() const { return m_roots; }

    Color ambientLight{1, 1, 1, 1};

private:
    friend class SceneManager;
    friend class SceneObject;
    friend class SceneLife;
    explicit Scene(std::string_view name) : m_name(name) {}

    std::string m_name;
    std::vector<SceneObject*> m_roots;
};

// An asynchronous load. Without activation it stops at 0.9 until it may go on.
class SceneLoad : public Shared {
public:
    float GetProgress() const { return m_progress; }
    bool IsDone() const { return m_done; }
    bool allowActivation = true;

private:
    friend class SceneManager;
    std::string m_name;
    LoadMode m_mode;
    float m_progress = 0;
    bool m_done = false;
};

class SceneManager {
public:
    // Complete one frame later.
    static void Load(std::string_view name, LoadMode mode = LoadMode::Single);
    static Ptr<SceneLoad> LoadAsync(std::string_view name, LoadMode mode = LoadMode::Single);
    static void Unload(std::string_view name);
    static bool CanLoad(std::string_view name);                   // also scenes of open bundles

    static Scene& GetActive();
    static void SetActive(Scene& scene);
    static const std::vector<Scene*>& Loaded();                   // the one for surviving roots is the last

    // A root that stays, with its children, when a load replaces all scenes.
    static void KeepThroughLoads(SceneObject& root);

    static Event<Scene&, LoadMode>& onSceneLoaded();
};
