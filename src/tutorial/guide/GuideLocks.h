#pragma once
#include "engine/core/Routine.h"
#include "tutorial/GuidedTargets.h"

// Closes the popup on screen, unless it tells of a lost connection or the like.
void CloseOrdinaryPopup();

// Lets the player press only that target, as soon as it is there. Until then nothing can be pressed; when that takes too long,
// everything can, and the search goes on. `found` runs for each object that turns out to be the target.
Routine LeadTo(GuidedTarget target, Function<bool> isOver, Callback<SceneObject&> found);
