#include "app/assets/ZQXTemplateManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "engine/scene/SceneObject.h"

// This renderer draws plain graphics at one cost, so weak devices need no material of their own.
Ref<SceneObject> ZQXTemplateManager::FixPrefab(const Ref<SceneObject>& prefab)
{
    if (prefab) ZQXResourceManager::FixAudioMixers(*prefab);
    return prefab;
}
