#include "ui/stack/UITemplates.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/core/Reset.h"
#include "engine/scene/Instantiate.h"
#include "ui/stack/UIManager.h"

static const OnReload s_reset(&UITemplates::Reset);

void UITemplates::Reset()
{
    Paths.clear();
    LoadedTemplates.clear();
    Titles.clear();
    Gates.clear();
}

void UITemplates::Initialize(const List<std::string>& files)
{
    Reset();
    for (const std::string& file : files) {
        const Value entries = Json::Parse(TFUtils::GetJsonFileContent(file));
        if (!entries.IsList()) throw FormatError("no list of templates in " + file);
        Read(entries);
    }
}

// [{"frontEnd_store": "Prefabs/UI_Store", "title": "!!STORE", "gate": [{"r16": "Prefabs/UI_Store_R16"}]}, ...]
void UITemplates::Read(const Value& entries)
{
    for (const Value& entry : entries.List()) {
        std::string shortName, path, title;
        for (const auto& [key, value] : entry.Map()) {
            if (key == "title") {
                title = value.Text();
            } else if (key != "gate") {
                shortName = key;
                path = value.Text();
            } else if (!shortName.empty()) {
                Gates.Add(shortName, value);
            }
        }
        Register(shortName, path, title);
    }
}

void UITemplates::Register(const std::string& shortName, const std::string& path, const std::string& title)
{
    Paths.Add(shortName, path);
    Titles.Add(shortName, title);
}

void UITemplates::UpdatePathsByGates()
{
    for (const auto& [shortName, gates] : Gates)
        for (const Value& gate : gates.List())
            for (const auto& [name, path] : gate.Map())
                if (path.IsText() && !path.Text().empty() && UIManager::IsGateActive(name)) Paths.Set(shortName, path.Text());
}

Ref<SceneObject> UITemplates::GetPrefab(const std::string& shortName)
{
    if (Ref<SceneObject> loaded = LoadedTemplates.Get(shortName)) return loaded;
    const std::string* path = Paths.Find(shortName);
    return ZQXResourceManager::LoadTemplate(path ? *path : "Prefabs/" + shortName);
}

Ref<SceneObject> UITemplates::MakeBelow(const Ref<SceneObject>& parent, const std::string& shortName)
{
    const Ref<SceneObject> prefab = GetPrefab(shortName);
    return prefab ? Instantiate(prefab, parent) : nullptr;
}

Routine UITemplates::PreloadPrefab(std::string shortName)
{
    if (LoadedTemplates.Contains(shortName)) co_return;
    LoadedTemplates.Set(shortName, nullptr);
    co_await NextFrame(); // one template per frame, and none in the frame that asks
    const Ref<SceneObject> prefab = GetPrefab(shortName);
    if (!prefab) {
        LoadedTemplates.Remove(shortName);
        co_return;
    }
    DestroyNow(Instantiate(prefab)); // pictures and fonts are there when the first real one comes
    LoadedTemplates.Set(shortName, prefab);
}
