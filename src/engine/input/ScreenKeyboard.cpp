#include "engine/input/ScreenKeyboard.h"

#include "engine/core/Reset.h"

static bool s_supported;
static int s_height;
static const OnReload s_reset([] { ScreenKeyboard::onHeightChanged.Clear(); });

Event<int> ScreenKeyboard::onHeightChanged;

bool ScreenKeyboard::IsSupported() { return s_supported; }
bool ScreenKeyboard::IsVisible() { return s_height > 0; }
int ScreenKeyboard::GetHeight() { return s_height; }
void ScreenKeyboard::SetSupported(bool supported) { s_supported = supported; }

void ScreenKeyboard::SetHeight(int pixels)
{
    if (s_height == pixels) return;
    s_height = pixels;
    onHeightChanged(pixels);
}
