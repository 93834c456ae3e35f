#include "ui/effects/VFX_Fuse_Trail.h"

#include "engine/scene/Instantiate.h"

DESCRIBE(VFX_Fuse_Trail) { FIELDS(VFX_Prefab, TrailObjs) }

void VFX_Fuse_Trail::OnFirstFrame()
{
    for (const Ref<SceneObject>& object : TrailObjs) Instantiate(VFX_Prefab, object)->SetActive(true);
}
