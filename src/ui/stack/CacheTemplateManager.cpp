#include "ui/stack/CacheTemplateManager.h"

#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"

DESCRIBE(CacheTemplateManager) {}

Ref<CacheTemplateManager> CacheTemplateManager::Instance;
void CacheTemplateManager::Init() { Instance = this; }

static constexpr std::string_view kCopy = "(Clone)"; // ends the name of a copy

static std::string TemplateNameOf(const SceneObject& object)
{
    std::string_view name = object.GetName();
    if (name.ends_with(kCopy)) name.remove_suffix(kCopy.size());
    return std::string(name);
}

void CacheTemplateManager::CachePrefab(const Ref<SceneObject>& prefab, int quantity) { StartRoutine(Fill(prefab, quantity)); }

Routine CacheTemplateManager::Fill(Ref<SceneObject> prefab, int quantity)
{
    const std::string name = prefab->GetName();
    for (int missing = quantity - cachedPrefabsDict.Make(name).Count(); missing > 0; --missing) {
        const Ref<SceneObject> copy = Instantiate(prefab, &GetObject());
        cachedPrefabsDict.Make(name).Add(copy);
        copy->SetActive(false);
        co_await NextFrame();
    }
}

Ref<SceneObject> CacheTemplateManager::SpawnPrefab(const std::string& prefabName)
{
    List<Ref<SceneObject>>* parked = cachedPrefabsDict.Find(prefabName);
    if (!parked) return nullptr;
    parked->RemoveIf([](const Ref<SceneObject>& copy) { return !copy; });
    if (parked->empty()) return nullptr;
    const Ref<SceneObject> copy = parked->front();
    parked->RemoveAt(0);
    copy->SetActive(true);
    return copy;
}

void CacheTemplateManager::DespawnPrefab(const Ref<SceneObject>& object)
{
    cachedPrefabsDict.Make(TemplateNameOf(*object)).Add(object);
    object->SetParent(&GetObject(), Keep::Local); // its size, too
    object->GetTransform().SetLocalPosition({});
    object->SetActive(false);
}
