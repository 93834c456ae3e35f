#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"

#include <array>

class AbilityData;
class AnimatorController;

// The controllers of a fight, in a battle or in a preview, that play what packages bring.
struct FightControllers {
    List<Ptr<AnimatorController>> fighters;
    Ptr<AnimatorController> rig, ring; // may be none
};

// `parent`: holds the copy of a package while it is read. Slots begin with 1.
Routine LoadRuntimeAbilityAnimSingleCo(Ref<SceneObject> parent, FightControllers to, int slot, Ptr<AbilityData> row);
// How they stand, for each pair of sizes that can meet.
void LoadIdlePackages(SceneObject& parent, const Ptr<AnimatorController>& to, std::array<bool, 3> own, std::array<bool, 3> others);
