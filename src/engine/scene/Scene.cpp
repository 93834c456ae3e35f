#include "engine/scene/Scene.h"

#include "engine/assets/Content.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Reset.h"
#include "engine/scene/DefaultTemplate.h"
#include "engine/scene/FieldReader.h"
#include "engine/scene/Life.h"
#include "engine/scene/TemplatesAhead.h"
#include "engine/scene/TreeReader.h"
#include "engine/system/Frame.h"

#include <algorithm>

Event<Ref<Scene>, LoadMode> SceneManager::onSceneLoaded;

static constexpr float kReadProgress = 0.9f; // the file is read; only the activation is left
static constexpr float kInOneFrame = 0.5f;   // of a load that has yet to begin: reads and activates at once

static std::vector<Scene*> s_loaded;
static Scene* s_active = nullptr;
static Scene* s_kept = nullptr; // for the roots that survive loads
static std::vector<Ptr<SceneLoad>> s_loads;
static const OnReload s_reset([] { SceneManager::onSceneLoaded.Clear(); });

static Scene* AddScene(Scene* scene)
{
    // Surviving roots come last.
    s_loaded.insert(s_kept ? s_loaded.end() - 1 : s_loaded.end(), scene);
    return scene;
}

List<Ref<SceneObject>> Scene::Roots() const { return {m_roots.begin(), m_roots.end()}; }

const std::vector<Scene*>& SceneManager::Loaded() { return s_loaded; }

Scene& SceneManager::GetActive()
{
    if (!s_active) s_active = AddScene(new Scene(""));
    return *s_active;
}

void SceneManager::SetActive(Scene& scene) { s_active = &scene; }

void SceneManager::KeepThroughLoads(SceneObject& root)
{
    if (root.m_parent) return LogWarning(root.GetPath() + " is no root and goes with its parent");
    if (!s_kept) s_kept = AddScene(new Scene("Kept"));
    if (root.m_scene == s_kept) return;
    root.LeaveSiblings();
    root.m_scene = s_kept;
    if (!root.m_marked) s_kept->m_roots.push_back(&root);
}

// ---- Ends

void SceneManager::End(Scene& scene)
{
    // A destroyed hook may ask for a singleton and so make a new root; those go in further rounds.
    constexpr int kMostRounds = 8;
    for (int round = 0; round < kMostRounds && !scene.m_roots.empty(); ++round)
        for (const Ref<SceneObject>& root : scene.Roots())
            if (root) Life::End(*root);
}

void SceneManager::EndAll()
{
    s_loads.clear();
    for (int round = 0; round < 2; ++round)
        for (size_t i = 0; i < s_loaded.size(); ++i) End(*s_loaded[i]);
    Life::EndMarked();
    Life::FreeEnded(Life::Free::All);
    for (Scene* scene : std::exchange(s_loaded, {})) delete scene;
    s_active = s_kept = nullptr;
}

void SceneManager::Unload(std::string_view name)
{
    auto found = std::find_if(s_loaded.begin(), s_loaded.end(), [=](Scene* scene) { return scene != s_kept && scene->GetName() == name; });
    if (found == s_loaded.end()) return LogWarning("scene " + std::string(name) + " is not loaded");
    Scene* scene = *found;
    End(*scene);
    std::erase(s_loaded, scene);
    if (s_active == scene) s_active = s_loaded.empty() || s_loaded.front() == s_kept ? nullptr : s_loaded.front();
    Life::EndMarked(); // marked objects have left the scene's hierarchy, but still point to the scene
    delete scene;
}

// ---- Loads

static std::string PathOf(std::string_view name) { return "scenes/" + std::string(name); }

bool SceneManager::CanLoad(std::string_view name) { return Content::Exists(PathOf(name), ".json"); }

void SceneManager::Load(std::string_view name, LoadMode mode)
{
    Ptr<SceneLoad> load = LoadAsync(name, mode);
    load->m_progress = kInOneFrame;
}

Ptr<SceneLoad> SceneManager::LoadAsync(std::string_view name, LoadMode mode)
{
    auto load = New<SceneLoad>(name, mode);
    load->m_loaded.FinishBy([held = Weak<SceneLoad>(load)] {
        Ptr<SceneLoad> load = held.Lock();
        if (load && load->m_progress < kReadProgress) load->m_progress = load->m_content.IsNull() ? kInOneFrame : kReadProgress;
        // A load that is held back stays where it is.
        while (load && load->m_loaded.IsPending() && (load->m_progress < kReadProgress || load->m_activationAllowed)) Advance(*load);
    });
    s_loads.push_back(load);
    return load;
}

void SceneManager::RunLoads()
{
    for (const Ptr<SceneLoad>& load : std::vector(s_loads))
        if (load->m_loaded.IsPending()) Advance(*load);
    std::erase_if(s_loads, [](const Ptr<SceneLoad>& load) {
        const bool isGivenUp = !load->m_activationAllowed && load.IsOnlyHolder(); // nobody is left who could allow it
        return isGivenUp || !load->m_loaded.IsPending();
    });
}
const bool SceneManager::s_hooked = OnStep(FrameStep::SceneChange, RunLoads);

void SceneManager::Advance(SceneLoad& load)
{
    if (load.m_progress < kReadProgress) {
        const bool isBegun = !load.m_content.IsNull(), atOnce = load.m_progress > 0 && !isBegun;
        std::string text;
        if (!isBegun &&
            (!Content::Read(PathOf(load.m_name), ".json", text) || !Json::TryParse(text, load.m_content) || !load.m_content.IsMap())) {
            LogError("there is no scene " + load.m_name);
            return load.m_loaded.Reject(std::runtime_error("there is no scene " + load.m_name));
        }
        if (!isBegun && !atOnce && load.m_content.Find("templatesAhead"))
            load.m_templates = New<TemplatesAhead>(Json::Parse(text)); // for a thread, so not the one that is activated
        if (load.m_templates && load.m_templates->MakeNext()) {
            load.m_progress = kReadProgress * load.m_templates->GetProgress();
            return;
        }
        load.m_templates = nullptr;
        load.m_progress = kReadProgress;
        if (!atOnce) return;
    }
    if (!load.m_activationAllowed) return;
    Activate(load);
    load.m_progress = 1;
    load.m_loaded.Resolve();
}

static bool LastsThroughLoads(const SceneObject& root)
{
    const std::vector<Component*>& components = root.ComponentsInPlace();
    return std::any_of(components.begin(), components.end(), [](Component* one) { return one->GetClass().LastsThroughLoads(); });
}

void SceneManager::Activate(SceneLoad& load)
{
    if (load.m_mode == LoadMode::Single) {
        std::vector<Scene*> old = s_loaded;
        std::erase(old, s_kept);
        for (Scene* scene : old) End(*scene);
        Life::EndMarked();
        std::erase_if(s_loaded, [&](Scene* scene) { return std::find(old.begin(), old.end(), scene) != old.end(); });
        for (Scene* scene : old) delete scene;
        s_active = nullptr;
        for (const Ptr<SceneLoad>& other : std::vector(s_loads)) { // what was to join the old scenes comes too late
            if (other.get() == &load) break;
            const bool isLate = other->m_mode == LoadMode::Additive && other->m_activationAllowed && other->m_loaded.IsPending();
            if (isLate) other->m_loaded.Reject(std::runtime_error("scene " + other->m_name + " came too late"));
        }
    }

    Ref<Scene> scene = AddScene(new Scene(load.m_name));
    if (!s_active) s_active = scene.get();
    TreeReader reader(PathOf(load.m_name) + ".json", false);
    FieldReader fields(PathOf(load.m_name) + ".json", nullptr);
    if (const Value* light = load.m_content.Find("ambientLight"))
        fields.Within("ambientLight", [&] { fields.Read(scene->ambientLight, *light); });
    std::vector<SceneObject*> roots;
    fields.Within("objects", [&] {
        for (const Value& object : load.m_content["objects"].List()) roots.push_back(&reader.ReadRoot(object));
    });
    AddMissing(load.m_name, reader, roots);
    for (SceneObject* root : roots) {
        root->m_scene = scene.get();
        scene->m_roots.push_back(root);
    }
    reader.FillFields();
    load.m_content = nullptr;
    for (SceneObject* root : roots)
        if (LastsThroughLoads(*root)) KeepThroughLoads(*root);

    std::erase_if(roots, [](SceneObject* root) { return !root->IsActiveItself(); });
    Life::SwitchOn(roots);
    onSceneLoaded(scene, load.m_mode);
}

// Singletons are found, never made, so each must stand in its scene.
void SceneManager::AddMissing(const std::string& sceneName, TreeReader& reader, std::vector<SceneObject*>& roots)
{
    auto isThere = [](const ClassInfo* type) {
        return std::any_of(ComponentClass::All().begin(), ComponentClass::All().end(),
            [=](auto& one) { return !one->live.empty() && one->info.Is(*type); });
    };
    std::vector<const ClassInfo*> missing;
    for (const ClassInfo* type : ClassInfo::All())
        if (!type->IsRecord() && !type->IsAbstract() && type->StandsIn(sceneName) && !isThere(type)) missing.push_back(type);
    std::sort(missing.begin(), missing.end(),
        [](const ClassInfo* a, const ClassInfo* b) { return a->Order() != b->Order() ? a->Order() < b->Order() : a->Name() < b->Name(); });
    for (const ClassInfo* type : missing) roots.push_back(&reader.ReadRoot(DefaultTemplate::DescribeForScene(*type)));
}
