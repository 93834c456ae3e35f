#pragma once
#include "core/Singleton.h"

class RectTransform;
class Transform;

// The canvas over the screens on which effects play.
class ParticleCanvasController : public Singleton<ParticleCanvasController> {
    COMPONENT(ParticleCanvasController, Singleton<ParticleCanvasController>)
public:
    Ref<Transform> VFXSpawnPoint;
    Ref<Transform> VFXSpawnPointAbility; // for abilities and consumables of a battle
    Ref<RectTransform> rectTransform;

    // A copy that begins at this point; without one, at the canvas's own.
    Ref<SceneObject> SpawnVFX(const Ref<SceneObject>& effect, const Ref<Transform>& spawnPoint = nullptr);
    void OnCreated() override;
};

// A copy that begins at a point, then belongs to a parent, whose layer it gets.
Ref<SceneObject> SpawnEffect(const Ref<SceneObject>& effect, Transform& spawnPoint, SceneObject& parent, float worldZ);
