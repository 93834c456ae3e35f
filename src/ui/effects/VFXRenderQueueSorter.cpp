#include "ui/effects/VFXRenderQueueSorter.h"

#include "engine/render/Particles.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"

DESCRIBE(VFXRenderQueueSorter) { FIELDS(mTarget, mQueue, mWidgetQueue, mType, ShouldScaleVFX, IsScaled, SetQueManually, pSystems) }

void VFXRenderQueueSorter::OnCreated()
{
    mRenderers = GetComponentsBelow<Renderer>();
    if (const Ref<SceneObject> parent = GetObject().GetParent(); parent && !mTarget) mTarget = parent->GetComponent<Image>();
}

void VFXRenderQueueSorter::OnFirstFrame()
{
    if (!ShouldScaleVFX) return;
    for (const Ref<Particles>& system : pSystems)
        if (system) system->emits = false;
}

void VFXRenderQueueSorter::OnFrame()
{
    const SceneObject* parent = GetObject().ParentInPlace();
    if (!mReady) mReady = parent && parent->IsActive();
}

void VFXRenderQueueSorter::OnPhysics()
{
    if (!ShouldScaleVFX || IsScaled || !mReady) return;
    const float scale = std::abs(GetTransform().GetWorldScale().x);
    for (const Ref<Particles>& system : pSystems) {
        if (!system) continue;
        system->startSpeed *= scale;
        system->startSize = system->startSize * scale;
        system->emits = true;
        system->Play();
    }
    IsScaled = true;
}
