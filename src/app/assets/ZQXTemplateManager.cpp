#include "app/assets/ZQXTemplateManager.h"

#include "app/assets/ZQXResourceManager.h"

Ref<SceneObject> ZQXTemplateManager::FixPrefab(const Ref<SceneObject>& prefab)
{
    if (prefab) ZQXResourceManager::FixLoadedResource(*prefab);
    return prefab;
}
