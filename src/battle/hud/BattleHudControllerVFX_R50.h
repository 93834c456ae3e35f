#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Math.h"

ENUM(BB_VFX_FLY, BUFF = 0, DEBUFF, HEAL, COUNT)
ENUM(BB_VFX_END, BUFF = 0, BUFF_ICON, DEBUFF, DEBUFF_ICON, HEAL, HEAL_ICON, COUNT)

// A light that jumps from one point of the screen to another and bursts there.
class VFXFlyData {
public:
    Vector3 startPosition, endPosition; // in the world
    BB_VFX_FLY vfxFly = BB_VFX_FLY::BUFF;
    BB_VFX_END vfxEnd = BB_VFX_END::BUFF;
    float scaleFly = 0.5f, scaleEnd = 0.6f;
    int jumpDir = 1; // below 0 the arc bends the other way
};

// Shows what boss breakers do. The lights go by themselves.
class BattleHudControllerVFX_R50 : public Singleton<BattleHudControllerVFX_R50> {
    COMPONENT(BattleHudControllerVFX_R50, Singleton<BattleHudControllerVFX_R50>)
public:
    void ShowVFX(const VFXFlyData& flight);
    Ref<SceneObject> SpawnFly(const VFXFlyData& flight); // the light at its start; none for COUNT
    Ref<SceneObject> SpawnVFXTarget(const VFXFlyData& flight);

    int jumpPower = 100; // the height of the arc
    Ref<SceneObject> VFX_Fly_Buff, VFX_Fly_Debuff, VFX_Fly_Heal;
    Ref<SceneObject> VFX_End_Buff, VFX_End_Buff_Icon, VFX_End_Debuff, VFX_End_Debuff_Icon, VFX_End_Heal, VFX_End_Heal_Icon;

private:
    Ref<SceneObject> Spawn(const Ref<SceneObject>& effect, Vector3 place, float scale);
};
