#pragma once
#include "engine/core/Ref.h"

class Button;
class RectTransform;
class SceneObject;

// What the screens of belts and runes share.

// What leads nowhere looks so, and says why when it is tapped.
void SetLook(const Ref<Button>& button, bool looksEnabled);
void PlaySound(const char* clip);
// Lists keep rows ready beyond their frame: only what stands within it has been before the player's eyes.
bool IsInView(const SceneObject& tile, const RectTransform& frame);
