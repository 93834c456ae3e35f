#include "battle/fight/ModelParts.h"

#include "app/assets/ZQXLODManager.h"
#include "engine/animation/AnimationClip.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"

DESCRIBE(ClothDelayScript) { FIELDS(frame_count) }
DESCRIBE(HideWrestlerMeshForLowRez) { FIELDS(MeshToHide) }
DESCRIBE(ClipHolder) { FIELD(clips).Size(5); }
DESCRIBE(StagePropScript) { FIELDS(LogoRender) }

void ClothDelayScript::OnFirstFrame()
{
    if (GetComponent<Cloth>()) StartRoutine(Restart());
}

Routine ClothDelayScript::Restart()
{
    const Ref<Cloth> cloth = GetComponent<Cloth>();
    cloth->SetComponentEnabled(false);
    for (int i = 0; i < frame_count; i++) co_await NextFrame();
    if (cloth) cloth->SetComponentEnabled(true);
}

void HideWrestlerMeshForLowRez::OnFirstFrame()
{
    for (const Ref<SceneObject>& mesh : MeshToHide)
        if (mesh) mesh->SetActive(!ZQXLODManager::IsLowEndDevice());
}
