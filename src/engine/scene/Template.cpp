#include "engine/scene/Template.h"

#include "engine/assets/Content.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Map.h"
#include "engine/core/Reset.h"
#include "engine/scene/DefaultTemplate.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Life.h"
#include "engine/scene/TreeReader.h"

static auto& s_loaded = *new Map<std::string, Ref<SceneObject>>; // never destroyed: at the end of the program it still holds them
static const OnReload s_reset([] {
    for (auto& [path, root] : s_loaded) DestroyNow(root);
    s_loaded.clear();
    Life::FreeEnded(Life::Free::All);
});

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

Ref<SceneObject> Template::Load(std::string_view path, const ClassInfo* mainClass)
{
    std::string file = std::string(path) + ".json", text;
    std::string key = mainClass ? file + " " + std::string(mainClass->Name()) : file;
    if (const Ref<SceneObject>* known = s_loaded.Find(key)) return *known;

    Value from;
    if (Content::Read(path, ".json", text)) {
        from = Json::Parse(text);
        if (!IsTemplate(from, file)) return s_loaded.Set(key, nullptr);
    } else {
        const ClassInfo* type = DefaultTemplate::ClassFor(path);
        if (!type) return nullptr;
        from = DefaultTemplate::Describe(*type, path.substr(path.rfind('/') + 1));
    }
    s_loaded.Set(key, nullptr); // a template that contains itself finds none
    TreeReader reader(file, true, mainClass);
    Ref<SceneObject> root = s_loaded.Set(key, &reader.ReadRoot(from));
    reader.FillFields(); // these may refer to it
    return root;
}
