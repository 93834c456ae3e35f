#pragma once
#include "engine/core/Callback.h"
#include "gacha/GrabBagInfo.h"

// A tile for each kind of thing that a bag may hold. `onClick` runs before one explains itself.
void MakeContentTiles(const List<GrabBagInfo::PoolGroup>& pools, const Ref<SceneObject>& tile, const Ref<SceneObject>& parent,
    const Callback<>& onClick = {});
