#include "app/assets/ZQXTemplateManager.h"

#include "engine/core/NotBuilt.h"

Ref<SceneObject> ZQXTemplateManager::FixPrefab(const Ref<SceneObject>& prefab)
{
    NOT_BUILT();
    return prefab;
}
