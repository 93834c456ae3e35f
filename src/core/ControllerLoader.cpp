#include "core/ControllerLoader.h"

#include "core/EngineExtensions.h"
#include "engine/scene/Template.h"

Component* MakeFromTemplate(SceneObject& loader, const std::string& path, const ClassInfo& type)
{
    const Ref<SceneObject> prefab = Template::Load(path, &type);
    if (!prefab) return nullptr;
    const Ref<SceneObject> object = EngineExtensions::InstantiateAsChild(&loader, prefab);
    for (Component* component : object->ComponentsInPlace())
        if (component->GetClass().Is(type)) return component;
    return nullptr;
}
