#pragma once
#include "engine/core/Event.h"

// The keyboard that a phone shows over the lower part of the screen. A desktop has none; tests may pretend.
class ScreenKeyboard {
public:
    static bool IsSupported();
    static bool IsVisible();
    static int GetHeight(); // pixels
    static Event<int> onHeightChanged;

    static void SetSupported(bool supported);
    static void SetHeight(int pixels); // 0 hides it
};
