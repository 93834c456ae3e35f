#pragma once
#include "engine/core/Ref.h"

class SceneObject;
class UITweenController;

// How both top menus show that the player has gained points.

inline constexpr float kVipGainSeconds = 3, kXpGainSeconds = 2.1f;

// Switches on the object of one tween, and switches off that of the other.
void ShowOneOf(const Ref<UITweenController>& shown, const Ref<UITweenController>& hidden);
void PlayOneOf(const Ref<UITweenController>& played, const Ref<UITweenController>& hidden); // and plays the first
// A copy of the animation, which plays at once; none without one.
Ref<SceneObject> PlayGain(const Ref<SceneObject>& animation, const Ref<SceneObject>& root, const char* state);
