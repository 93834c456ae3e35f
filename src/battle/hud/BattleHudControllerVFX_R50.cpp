/*
 * Sends a light from one point to another and lets an effect burst where it lands. ShowVFX gets
 * the flying light from SpawnFly and moves it with a jump tween, whose end calls SpawnVFXTarget.
 * Both go through Spawn, which takes a copy of the effect from the pool and hangs it on this
 * object. Without a flying light there is no burst either.
 */
#include "battle/hud/BattleHudControllerVFX_R50.h"

#include "battle/board/SimplePool.h"
#include "engine/animation/Tween.h"
#include "engine/render/Particles.h"

DESCRIBE(BattleHudControllerVFX_R50)
{
    FIELDS(jumpPower, VFX_Fly_Buff, VFX_Fly_Debuff, VFX_Fly_Heal, VFX_End_Buff, VFX_End_Buff_Icon, VFX_End_Debuff, VFX_End_Debuff_Icon,
        VFX_End_Heal, VFX_End_Heal_Icon)
}

Ref<SceneObject> BattleHudControllerVFX_R50::Spawn(const Ref<SceneObject>& effect, Vector3 place, float scale)
{
    const Ref<SceneObject> light = effect ? SimplePool::Spawn(effect) : nullptr;
    if (!light) return nullptr;
    // The parent is set before the position, which counts in the world: a copy placed first would
    // be shifted by Keep::Local.
    light->SetParent(&GetObject(), Keep::Local);
    light->GetTransform().SetPosition(place);
    light->GetTransform().SetLocalScale({scale, scale, scale});
    if (const Ref<Particles> particles = light->GetComponent<Particles>()) particles->Play();
    return light;
}

Ref<SceneObject> BattleHudControllerVFX_R50::SpawnFly(const VFXFlyData& flight)
{
    // The order follows BB_VFX_FLY, whose value is the index; the null at the end answers COUNT.
    const Ref<SceneObject> effects[] = {VFX_Fly_Buff, VFX_Fly_Debuff, VFX_Fly_Heal, nullptr};
    return Spawn(effects[size_t(flight.vfxFly)], flight.startPosition, flight.scaleFly);
}

Ref<SceneObject> BattleHudControllerVFX_R50::SpawnVFXTarget(const VFXFlyData& flight)
{
    const Ref<SceneObject> effects[] = {
        VFX_End_Buff, VFX_End_Buff_Icon, VFX_End_Debuff, VFX_End_Debuff_Icon, VFX_End_Heal, VFX_End_Heal_Icon, nullptr};
    return Spawn(effects[size_t(flight.vfxEnd)], flight.endPosition, flight.scaleEnd);
}

void BattleHudControllerVFX_R50::ShowVFX(const VFXFlyData& flight)
{
    const Ref<SceneObject> light = SpawnFly(flight);
    if (!light) return;
    const bool fallsBelow = flight.endPosition.y < flight.startPosition.y;
    // With jumpPower 100, jumpDir 1 gives 100 on the way up or level and -100 on the way down;
    // jumpDir -1 gives the reverse.
    const float height = float(fallsBelow == (flight.jumpDir < 0) ? jumpPower : -jumpPower);
    Tween::Jump(light, flight.endPosition, height, 1, 0.5f).OnEnd(Bind(this, [flight](BattleHudControllerVFX_R50& self) {
        self.SpawnVFXTarget(flight);
    }));
}
