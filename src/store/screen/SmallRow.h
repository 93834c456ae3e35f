#pragma once
#include "engine/scene/SceneObject.h"

// Popups show rows of the store smaller. Always called with a scale of the row's own size: the last call counts.
void ShrinkRow(SceneObject& row, const Ref<SceneObject>& body, float scale);
