#include "engine/scene/Template.h"

#include "engine/assets/Content.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Map.h"
#include "engine/core/Reset.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Life.h"
#include "engine/scene/TreeReader.h"

static Map<std::string, Ref<SceneObject>> s_loaded;
static const OnReload s_reset([] {
    for (auto& [path, root] : s_loaded) DestroyNow(root);
    s_loaded.clear();
    Life::FreeEnded(Life::Free::All);
});

Ref<SceneObject> Template::Read(const Value& from, std::string_view file)
{
    if (!from.IsMap()) {
        Log(Severity::Error, "this is no template", file);
        return nullptr;
    }
    TreeReader reader(file, true);
    SceneObject& root = reader.ReadRoot(from);
    reader.FillFields();
    return &root;
}

bool Template::Exists(std::string_view path) { return Content::Exists(path, ".json"); }

Ref<SceneObject> Template::Load(std::string_view path)
{
    std::string key(path), text;
    if (const Ref<SceneObject>* known = s_loaded.Find(key)) return *known;
    if (!Content::Read(path, ".json", text)) return nullptr;
    s_loaded.Set(key, nullptr); // a template that contains itself finds none
    Value from;
    std::string file = key + ".json";
    if (!Json::TryParse(text, from)) Log(Severity::Error, "this is no JSON", file);
    else s_loaded.Set(key, Read(from, file));
    return s_loaded[key];
}
