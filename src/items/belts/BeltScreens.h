#pragma once
#include "engine/core/Ref.h"

class Button;

// What the screens of belts and runes share.

// What leads nowhere looks so, and says why when it is tapped.
void SetLook(const Ref<Button>& button, bool looksEnabled);
void PlaySound(const char* clip);
