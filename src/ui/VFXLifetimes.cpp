#include "ui/VFXLifetimes.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "battle/board/SimplePool.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Particles.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

DESCRIBE(FadedParticles) {}
DESCRIBE(VFXSelfDestroy) {}
DESCRIBE(VFXAutoDestructParticles) { FIELDS(OnlyDeactivate) }
DESCRIBE(VFXAutoDestroy) { FIELDS(destroyAfter, OnlyDeactivate, isPooling) }
DESCRIBE(VFXDamageLabel) { FIELDS(TxtDamage, TxtCrit, RadialShatter, VfxDodge) }
DESCRIBE(VFXSelfDestructScript) { FIELDS(DestroyTime, sfx) }
DESCRIBE(FX_Destroy) { FIELDS(obj, timer) }
DESCRIBE(AutoDisableObject) {}
DESCRIBE(VFX_ParticleCleanup) {}
DESCRIBE(AutoReleaseMaterial) { FIELDS(IsRoot) }
DESCRIBE(HideLowrezObjectScript) { FIELDS(ObjectsToHide, ShouldDestroy) }

Routine FadedParticles::WaitUntilFaded()
{
    pSystems = GetComponentsBelow<Particles>(Inactive::Include);
    int finished = 0;
    do {
        co_await Seconds(0.5);
        for (const Ref<Particles>& system : pSystems) finished += !system || !system->IsAlive();
    } while (finished < pSystems.Count());
}

Routine VFXSelfDestroy::DestroyAfter(float seconds)
{
    co_await Seconds(seconds);
    DestroySoon(&GetObject());
}

Routine VFXSelfDestroy::DestroyWhenFaded()
{
    co_await WaitUntilFaded();
    DestroySoon(&GetObject());
}

static void End(SceneObject& effect, bool onlyDeactivate)
{
    if (onlyDeactivate) effect.SetActive(false);
    else DestroySoon(&effect);
}

Routine VFXAutoDestructParticles::EndWhenFaded()
{
    co_await WaitUntilFaded();
    End(GetObject(), OnlyDeactivate);
}

Routine VFXAutoDestroy::EndLater()
{
    co_await Seconds(destroyAfter);
    if (isPooling) SimplePool::Despawn(&GetObject());
    else End(GetObject(), OnlyDeactivate);
}

void VFXSelfDestructScript::OnFirstFrame()
{
    if (sfx && ZQXSoundPlayer::Instance()) ZQXSoundPlayer::Instance()->PlayOneShot(sfx);
    DestroySoon(&GetObject(), DestroyTime);
}

void FX_Destroy::OnFirstFrame()
{
    if (!obj) obj = &GetObject();
    DestroySoon(obj, timer);
}

void HideLowrezObjectScript::OnEnabled()
{
    if (!ZQXLODManager::IsLowEndDevice()) return;
    for (const Ref<SceneObject>& object : ObjectsToHide)
        if (object) End(*object, !ShouldDestroy);
}
