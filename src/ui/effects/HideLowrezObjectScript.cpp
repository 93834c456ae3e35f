#include "ui/effects/HideLowrezObjectScript.h"

#include "app/assets/ZQXLODManager.h"
#include "engine/scene/Instantiate.h"

DESCRIBE(HideLowrezObjectScript) { FIELDS(ObjectsToHide, ShouldDestroy) }

void HideLowrezObjectScript::OnEnabled()
{
    if (!ZQXLODManager::IsLowEndDevice()) return;
    for (const Ref<SceneObject>& object : ObjectsToHide) {
        if (!object) continue;
        if (ShouldDestroy) DestroySoon(object);
        else object->SetActive(false);
    }
}
