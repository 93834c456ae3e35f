/*
 * Builds a controller from a template and removes it again for the loaders that keep it.
 * MakeFromTemplate yields null when the template does not load or the copy lacks the class.
 */
#include "core/ControllerLoader.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/EngineExtensions.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"
#include "tutorial/TutorialController.h"

bool IsFirstTimeFlowOver() { return !TutorialController::IsInFirstSteps(); }

void DestroyMade(Component* controller)
{
    // The whole object goes, not just this component.
    if (controller) DestroySoon(&controller->GetObject());
}

Component* MakeFromTemplate(SceneObject& loader, const std::string& path, const ClassInfo& type, const Ref<Camera>& camera)
{
    const Ref<SceneObject> prefab = ZQXResourceManager::LoadTemplate(path);
    if (!prefab) return nullptr;
    const Ref<SceneObject> object = EngineExtensions::InstantiateAsChild(&loader, prefab);
    // Canvas and controller are looked for on the copy's top object alone, not below it.
    if (const Ref<Canvas> canvas = object->GetComponent<Canvas>(); canvas && camera) canvas->SetCamera(camera);
    for (Component* component : object->ComponentsInPlace())
        if (component->GetClass().Is(type)) return component;
    return nullptr;
}
