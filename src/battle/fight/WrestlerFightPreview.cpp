#include "battle/fight/WrestlerFightPreview.h"

#include "app/assets/ZQXLODManager.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "core/EngineExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/render/Light.h"
#include "engine/scene/Transform.h"

DESCRIBE(WrestlerFightPreview) { FIELDS(WrestlerSpawnPoints, EnvironmentObj, mainLight, wrestler_anim_skip_value) }

void WrestlerFightPreview::OnCreated()
{
    Singleton::OnCreated();
    if (mainLight && ZQXLODManager::IsLowEndDevice()) mainLight->SetCastsShadows(false);
}

Ref<Animator> WrestlerFightPreview::GetEnvironmentAnim() const
{
    return EnvironmentObj ? EnvironmentObj->GetComponent<Animator>() : nullptr;
}

void WrestlerFightPreview::FlipCamera(bool flip)
{
    const Ref<WrestlerFightCamera> camera = WrestlerFightCamera::Instance();
    const Ref<Transform> parent = camera ? camera->GetCamAttributes().CamFlipParent : nullptr;
    if (parent) EngineExtensions::SetLocalScaleZ(*parent, flip ? -1 : 1);
}

void WrestlerFightPreview::FlipEnvironment(bool flip)
{
    if (!EnvironmentObj) return;
    EngineExtensions::SetLocalScaleX(EnvironmentObj->GetTransform(), flip ? -1 : 1);
    EngineExtensions::SetLocalScaleZ(EnvironmentObj->GetTransform(), flip ? -1 : 1);
}

void WrestlerFightPreview::SetWrestlersRotation(int playerIndex)
{
    for (const Ref<Transform>& point : WrestlerSpawnPoints)
        if (point) point->SetLocalEulerAngles({0, playerIndex == 0 ? 0.0f : 180.0f, 0});
}
