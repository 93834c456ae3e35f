#include "engine/scene/Template.h"

#include "engine/assets/Bundle.h"
#include "engine/assets/Content.h"
#include "engine/core/Log.h"
#include "engine/core/Map.h"
#include "engine/core/Reset.h"
#include "engine/scene/DefaultTemplate.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Life.h"
#include "engine/scene/TreeReader.h"

namespace {
struct Loaded {
    std::string path;
    Ref<SceneObject> root = nullptr;
    size_t ownReferences = 0; // CountReferences while only this entry and the template itself refer to it
};
}

static auto& s_loaded = *new Map<std::string, Loaded>; // never destroyed: at the end of the program it still holds them
static const OnReload s_reset([] {
    for (auto& [key, loaded] : s_loaded) DestroyNow(loaded.root);
    s_loaded.clear();
    Life::FreeEnded(Life::Free::All);
});

static size_t CountReferences(const SceneObject& object)
{
    size_t count = object.GetLink()->uses;
    for (const Component* component : object.ComponentsInPlace()) count += component->GetLink()->uses;
    for (const SceneObject* child : object.ChildrenInPlace()) count += CountReferences(*child);
    return count;
}

void Template::FreeUnused()
{
    s_loaded.RemoveIf([](const std::string&, const Loaded& loaded) {
        if (!Bundle::IsPathWithin(loaded.path)) return false; // the game's own content lasts
        if ((loaded.root && CountReferences(*loaded.root) > loaded.ownReferences) || Exists(loaded.path)) return false;
        DestroyNow(loaded.root);
        return true;
    });
}

static bool IsTemplate(const Value& from, std::string_view file)
{
    if (!from.IsMap()) Log(Severity::Error, "this is no template", file);
    return from.IsMap();
}

Ref<SceneObject> Template::Read(const Value& from, std::string_view file)
{
    if (!IsTemplate(from, file)) return nullptr;
    TreeReader reader(file, true);
    SceneObject& root = reader.ReadRoot(from);
    reader.FillFields();
    return &root;
}

bool Template::Exists(std::string_view path) { return Content::Exists(path, ".json") || DefaultTemplate::ClassFor(path); }

bool Template::IsLoaded(std::string_view path) { return s_loaded.Contains(std::string(path) + ".json"); }

Ref<SceneObject> Template::Load(std::string_view path, const ClassInfo* mainClass)
{
    std::string file = std::string(path) + ".json";
    std::string key = mainClass ? file + " " + std::string(mainClass->Name()) : file;
    if (const Loaded* known = s_loaded.Find(key)) return known->root;

    Value from;
    if (Content::ReadValues(path, from)) {
        if (!IsTemplate(from, file)) return s_loaded.Set(key, {std::string(path)}).root;
    } else {
        const ClassInfo* type = DefaultTemplate::ClassFor(path);
        if (!type) return nullptr;
        from = DefaultTemplate::Describe(*type, path.substr(path.rfind('/') + 1));
    }
    s_loaded.Set(key, {std::string(path)}); // a template that contains itself finds none
    TreeReader reader(file, true, mainClass);
    SceneObject& root = reader.ReadRoot(from);
    s_loaded[key].root = &root;
    reader.FillFields(); // these may refer to it
    s_loaded[key].ownReferences = CountReferences(root);
    return &root;
}
