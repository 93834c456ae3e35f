#include "app/startup/TemplateLoaders.h"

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

// All of them stand on objects that last: the ring and the sounds are needed in every scene.
#define LOADER(Loader) \
    DESCRIBE(Loader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }
LOADER(LoadingAnimPanelLoader)
LOADER(LoadingProgressUILoader)
LOADER(UIServerWaitR33Loader)
LOADER(GVXLogoPanelLoader)
