#pragma once
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/scene/SceneObject.h"

// Copies of templates that are made in advance, one per frame, and handed out by the name of their template.
class CacheTemplateManager : public Component {
    COMPONENT(CacheTemplateManager, Component)
public:
    static Ref<CacheTemplateManager> Instance; // set by Init
    void Init();

    void CachePrefab(const Ref<SceneObject>& prefab, int quantity); // until so many are parked
    Ref<SceneObject> SpawnPrefab(const std::string& prefabName);    // none when none is parked; the caller gives it a parent
    void DespawnPrefab(const Ref<SceneObject>& object);

private:
    Routine Fill(Ref<SceneObject> prefab, int quantity);
    Map<std::string, List<Ref<SceneObject>>> cachedPrefabsDict; // by name of the template
};
