#pragma once
#include "engine/core/Ref.h"

class SceneObject;
class UITweenController;

// How both top menus show that the player has gained points.

// One of two tweens sits on a visible object, the other one on a hidden one.
void ShowOneOf(const Ref<UITweenController>& shown, const Ref<UITweenController>& hidden, bool plays = true);
// A copy of the animation, which plays at once; none without one.
Ref<SceneObject> PlayGain(const Ref<SceneObject>& animation, const Ref<SceneObject>& root, const char* state);
