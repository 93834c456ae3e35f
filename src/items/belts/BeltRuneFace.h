#pragma once
#include "engine/core/ClassInfo.h"
#include "engine/scene/SceneObject.h"

class BeltItemDisplayController_R39;
class RewardEntry;
class RuneTileScript_R39;

// The two faces of a reward tile: the usual one, and that of belts and runes, whose own tiles are made when first needed.
// A reward tile lends its fields for one call: BeltRuneFace{...}.Show(reward).
struct BeltRuneFace {
    const Ref<SceneObject>& baseContainer;
    const Ref<SceneObject>& r39Container;
    const Ref<RuneTileScript_R39>& runePrefab;
    const Ref<BeltItemDisplayController_R39>& beltPrefab;
    Ref<RuneTileScript_R39>& runeTile;
    Ref<BeltItemDisplayController_R39>& beltTile;
    float beltScale = 1;

    void Show(const Ptr<RewardEntry>& reward) const;
};
