#include "core/ControllerLoader.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/EngineExtensions.h"

Component* MakeFromTemplate(SceneObject& loader, const std::string& path, const ClassInfo& type)
{
    const Ref<SceneObject> prefab = ZQXResourceManager::LoadTemplate(path);
    if (!prefab) return nullptr;
    const Ref<SceneObject> object = EngineExtensions::InstantiateAsChild(&loader, prefab);
    for (Component* component : object->ComponentsInPlace())
        if (component->GetClass().Is(type)) return component;
    return nullptr;
}
