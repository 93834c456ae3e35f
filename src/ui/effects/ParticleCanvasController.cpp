#include "ui/effects/ParticleCanvasController.h"

#include "core/EngineExtensions.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(ParticleCanvasController)
{
    TEMPLATE("Prefabs/ParticleCanvas");
    FIELDS(VFXSpawnPoint, VFXSpawnPointAbility)
    SCENE("FrontEndScene");
    SCENE("BattleScene_R50");
}

void ParticleCanvasController::OnCreated()
{
    Singleton::OnCreated();
    rectTransform = GetComponent<RectTransform>();
}

Ref<SceneObject> SpawnEffect(const Ref<SceneObject>& effect, Transform& spawnPoint, SceneObject& parent, float worldZ)
{
    if (!effect) return nullptr;
    Ref<SceneObject> spawned = Instantiate(effect, &spawnPoint.GetObject());
    spawned->SetParent(&parent, Keep::World);
    Vector3 place = spawned->GetTransform().GetPosition();
    spawned->GetTransform().SetPosition({place.x, place.y, worldZ});
    EngineExtensions::ChangeLayer(*spawned, parent.GetLayer());
    return spawned;
}

Ref<SceneObject> ParticleCanvasController::SpawnVFX(const Ref<SceneObject>& effect, const Ref<Transform>& spawnPoint)
{
    if (!VFXSpawnPoint) return nullptr;
    return SpawnEffect(effect, spawnPoint ? *spawnPoint : *VFXSpawnPoint, GetObject(), VFXSpawnPoint->GetPosition().z);
}
