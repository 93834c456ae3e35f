#include "ui/effects/UISpawnVFXOnClick.h"

#include "app/assets/ZQXTemplateManager.h"
#include "core/OptionalFields.h"
#include "engine/scene/Transform.h"
#include "ui/effects/ParticleCanvasController.h"

DESCRIBE(UISpawnVFXOnClick)
{
    FIELDS(UseUICanvas)
    OPTIONAL_FIELDS(VFXPrefab, SpawnPoint)
    OPERATIONS(OnClick)
}

void UISpawnVFXOnClick::OnCreated()
{
    if (VFXPrefab) VFXPrefab = ZQXTemplateManager::FixPrefab(VFXPrefab);
}

void UISpawnVFXOnClick::Trigger()
{
    const Ref<ParticleCanvasController>& canvas = ParticleCanvasController::Instance();
    bool below = SpawnPoint && UseUICanvas;
    if (!SpawnPoint && canvas) SpawnPoint = canvas->VFXSpawnPoint; // from now on
    if (!VFXPrefab || !SpawnPoint || (!below && !canvas)) return;
    SceneObject& parent = below ? SpawnPoint->GetObject() : canvas->GetObject();
    mSpawnedObject = SpawnEffect(VFXPrefab, *SpawnPoint, parent, SpawnPoint->GetPosition().z);
}
