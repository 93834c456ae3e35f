#pragma once
#include "engine/core/List.h"
#include "engine/scene/SceneObject.h"

class RewardEntry;

// In place of those that were there.
void ShowPrizes(const List<Ptr<RewardEntry>>& rewards, const Ref<SceneObject>& place, const Ref<SceneObject>& tile);
