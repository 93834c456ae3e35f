#include "core/ControllerLoader.h"

#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"

Component* MakeFromTemplate(SceneObject& loader, const std::string& path, const ClassInfo& type)
{
    const Ref<SceneObject> prefab = Template::Load(path, &type);
    if (!prefab) return nullptr;
    const Ref<SceneObject> object = Instantiate(prefab, loader);
    for (Component* component : object->ComponentsInPlace())
        if (component->GetClass().Is(type)) return component;
    return nullptr;
}
